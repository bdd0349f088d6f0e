namespace Halvost.UI;

/// <summary>A page that shows by itself how much the player has of something.</summary>
public interface IPurse
{
    /// <summary>Where it is shown; null for what this page does not count.</summary>
    Node? PlaceOf(PropsType type);
}

// Where each kind of item flies to.
public sealed partial class UIFloat
{
    public enum DestinationType
    {
        GoldBar, GemBar, Slime, EquipmentEnhance, Stage, Shop, MineDrill, MinePickaxe, MineBomb, MineOre, Pet, Scissors, Chest, AutoMergeKey,
        DragonCrystal, TraitCoin, MarketCoinBar, MarketPointBar, FlowerExp, FarmVip, FarmVipExp, ArenaCoin, Seed1, Seed2, Seed3,
        FlowerUncommon, FlowerEpic, FlowerMythic, Mastery,
    }

    static DestinationType? DestinationOf(PropsType type, int index) => type switch
    {
        PropsType.Gold => DestinationType.GoldBar,
        PropsType.Gem => DestinationType.GemBar,
        PropsType.Crystal or PropsType.RelicCoin or PropsType.Gear or PropsType.Weapon or PropsType.Armor or PropsType.Skill => DestinationType.Slime,
        PropsType.CP or PropsType.PP => DestinationType.Mastery,
        PropsType.OreCube or PropsType.ResearchScroll => DestinationType.MineOre,
        PropsType.Pickaxe => DestinationType.MinePickaxe,
        PropsType.Drill => DestinationType.MineDrill,
        PropsType.Bomb => DestinationType.MineBomb,
        PropsType.Pet => DestinationType.Pet,
        PropsType.Chest => DestinationType.Chest,
        PropsType.AutoMergeKey => DestinationType.AutoMergeKey,
        PropsType.DragonCrystal => DestinationType.DragonCrystal,
        PropsType.TraitCoin => DestinationType.TraitCoin,
        PropsType.Scissors => DestinationType.Scissors,
        PropsType.MarketCoin => DestinationType.MarketCoinBar,
        PropsType.MarketPoint => DestinationType.MarketPointBar,
        PropsType.StarAsh or PropsType.MagicGearTicket or PropsType.SkillTicket or PropsType.PetTicket or PropsType.Cash => DestinationType.Shop,
        PropsType.WeaponEnhanceScroll or PropsType.ShieldEnhanceScroll or PropsType.NecklaceEnhanceScroll or PropsType.RingEnhanceScroll => DestinationType.EquipmentEnhance,
        PropsType.FlowerUncommonExp or PropsType.FlowerEpicExp or PropsType.FlowerMythicExp => DestinationType.FlowerExp,
        PropsType.FarmVipPot or PropsType.FarmVipThief or PropsType.FarmVipSpeedThief or PropsType.FarmVipGuard => DestinationType.FarmVip,
        PropsType.GreenHouseVIPExp => DestinationType.FarmVipExp,
        PropsType.ArenaCoin => DestinationType.ArenaCoin,
        PropsType.FlowerUncommon => DestinationType.FlowerUncommon,
        PropsType.FlowerEpic => DestinationType.FlowerEpic,
        PropsType.FlowerMythic => DestinationType.FlowerMythic,
        PropsType.Seed when index is >= 10001 and <= 10003 => DestinationType.Seed1 + index - 10001,
        _ => DungeonVisit.IsKey(type) ? DestinationType.Stage : null,
    };

    /// <summary>A point of this window; the middle of the world when nobody shows the item's place now.</summary>
    (Vector2 Position, float Scale) GetDestPosAndScale(DestinationType destination)
    {
        var target = TargetOf(destination);
        var scale = destination switch
        {
            DestinationType.GoldBar or DestinationType.GemBar => UniWindowHelper.GetWindow<UIResBar>()?.Root.LocalScale.X,
            DestinationType.MarketCoinBar or DestinationType.MarketPointBar => target?.LocalScale.X,
            _ => null,
        };
        // Windows lie in one world, whatever sheet they are on.
        return (target is null ? Root.WorldToLocal(default) : ToHere(target), scale ?? 1);
    }

    Vector2 ToHere(Node target) => Root.WorldToLocal(target.WorldCenter);

    /// <summary>On the topmost page that counts it.</summary>
    static Node? PurseOf(PropsType type)
    {
        for (var i = WindowManager.Stack.Count - 1; i >= 0; i--)
            if (WindowManager.Stack[i] is { IsCreated: true } and IPurse page && page.PlaceOf(type) is { } place) return place;
        return null;
    }

    static Node? TargetOf(DestinationType destination) => destination switch
    {
        DestinationType.GoldBar => UniWindowHelper.GetWindow<UIResBar>()?.Comps.mImgGold.Node,
        DestinationType.GemBar => UniWindowHelper.GetWindow<UIResBar>()?.Comps.mImgGem.Node,
        DestinationType.Slime => Tab(UIMainTab.Tab_Slime),
        DestinationType.Mastery => Element(destination) ?? Tab(UIMainTab.Tab_Slime),
        DestinationType.Stage => Tab(UIMainTab.Tab_Stage),
        DestinationType.Shop => Tab(UIMainTab.Tab_Shop),
        DestinationType.Pet => Tab(UIMainTab.Tab_Pet),
        // They are given away on the character page.
        >= DestinationType.FlowerUncommon and <= DestinationType.FlowerMythic => Element(destination) ?? Tab(UIMainTab.Tab_Slime),
        >= DestinationType.MineDrill and <= DestinationType.MineOre => Element(destination) ?? Tab(UIMainTab.Tab_Mine),
        _ => Element(destination),
    };

    /// <summary>The elements of other features' windows, by the names that they have in their templates.</summary>
    public static (Type Window, string Element)? ElementOf(DestinationType destination) => destination switch
    {
        DestinationType.EquipmentEnhance => (typeof(UIMainCombine), "Enhance"),
        DestinationType.Mastery => (typeof(UILeaderSelect), "CP"),
        DestinationType.Chest => (typeof(UIMainCombine), "Open"),
        DestinationType.AutoMergeKey => (typeof(UIMainCombine), "Auto"),
        DestinationType.Scissors => (typeof(UIMain), "AssignmentBoom"),
        DestinationType.MineDrill => (typeof(UIMineGame), "drill"),
        DestinationType.MinePickaxe => (typeof(UIMineGame), "pickax"),
        DestinationType.MineBomb => (typeof(UIMineGame), "bomb"),
        DestinationType.MineOre => (typeof(UIMineGame), "iconMine"),
        DestinationType.DragonCrystal => (typeof(UIPassCard), "Lv"),
        DestinationType.MarketCoinBar => (typeof(UIGameMarketMain), "GoldIcon"),
        DestinationType.MarketPointBar => (typeof(UIGameMarketMain), "PointIcon"),
        DestinationType.FlowerExp => (typeof(UICharacteristic), "loveList"),
        DestinationType.FarmVip => (typeof(UIFarm), "Left"),
        DestinationType.FarmVipExp => (typeof(UIFarmMall), "Lv"),
        DestinationType.ArenaCoin => (typeof(UIArena), "ResImg1"),
        >= DestinationType.Seed1 and <= DestinationType.FlowerMythic => (typeof(UIFarm), $"Res_{destination - DestinationType.Seed1}"),
        _ => null,
    };

    static Node? Tab(int index) => UniWindowHelper.GetWindow<UIMainTab>()?.Toggles[index].mImgIcon.Node;

    /// <summary>While its window is open.</summary>
    static Node? Element(DestinationType destination) =>
        ElementOf(destination) is var (window, element) && WindowManager.Get(window) is { IsPrepared: true } open ? open.Root.FindDeep(element) : null;
}
