using System.Runtime.CompilerServices;
using static Cfg.RarityType;

namespace Halvost.Content.Tables;

/// <summary>All items. Kinds with a single item have Index 0; the others follow in <c>Things</c>.</summary>
sealed partial class Props : ITableSource
{
    public int Order => -2;

    public void AddTo(TableRows rows)
    {
        rows.Add(
            One(PropsType.Gold, Common, "icon/gold"),
            One(PropsType.Gem, Epic, "icon/gem"),
            One(PropsType.OreCube, Rare, "icon/ore-cube"),
            One(PropsType.Crystal, Rare, "icon/crystal"),
            One(PropsType.Teardrop, Epic, "icon/teardrop"),
            One(PropsType.CP, Rare, "icon/cp"),
            One(PropsType.PP, Epic, "icon/pp"),
            One(PropsType.RelicCoin, Rare, "icon/relic-coin"),
            One(PropsType.TraitCoin, Rare, "icon/trait-coin"),
            One(PropsType.StarAsh, Legendary, "icon/star-ash"),
            One(PropsType.CopperMine, Common, "icon/ore-copper"),
            One(PropsType.SliverMine, Uncommon, "icon/ore-silver"),
            One(PropsType.GoldMine, Rare, "icon/ore-gold"),
            One(PropsType.Scissors, Rare, "icon/scissors"),
            One(PropsType.MarketCoin, Common, "icon/market-coin"),
            One(PropsType.MarketPoint, Rare, "icon/market-point"),
            One(PropsType.AutoMergeKey, Rare, "icon/auto-key"),
            One(PropsType.MagicGearTicket, Rare, "icon/ticket-gear"),
            One(PropsType.SkillTicket, Rare, "icon/ticket-skill"),
            One(PropsType.PetTicket, Rare, "icon/ticket-pet"),
            One(PropsType.RandomTicket, Rare, "icon/ticket-random"),
            One(PropsType.RandomEnhanceScroll, Uncommon, "icon/scroll-random"),
            One(PropsType.WeaponEnhanceScroll, Uncommon, "icon/scroll-weapon"),
            One(PropsType.ShieldEnhanceScroll, Uncommon, "icon/scroll-shield"),
            One(PropsType.NecklaceEnhanceScroll, Uncommon, "icon/scroll-necklace"),
            One(PropsType.RingEnhanceScroll, Uncommon, "icon/scroll-ring"),
            One(PropsType.GemKey, Rare, "icon/key-gem"),
            One(PropsType.GoldKey, Rare, "icon/key-gold"),
            One(PropsType.RelicKey, Rare, "icon/key-relic"),
            One(PropsType.TraitKey, Rare, "icon/key-trait"),
            One(PropsType.Pickaxe, Common, "icon/pickaxe"),
            One(PropsType.Drill, Uncommon, "icon/drill"),
            One(PropsType.Bomb, Uncommon, "icon/bomb"),
            One(PropsType.Fertilizer, Uncommon, "icon/fertilizer"),
            One(PropsType.GreenHouseExp, Uncommon, "icon/greenhouse-exp"),
            One(PropsType.GreenHouseVIPExp, Epic, "icon/greenhouse-vip"),
            One(PropsType.FarmVipPot, Epic, "icon/farm-pot"),
            One(PropsType.FarmVipThief, Epic, "icon/thief"),
            One(PropsType.FarmVipSpeedThief, Epic, "icon/thief-fast"),
            One(PropsType.FarmVipGuard, Epic, "icon/guard"),
            One(PropsType.FlowerUncommon, Uncommon, "icon/flower-uncommon"),
            One(PropsType.FlowerEpic, Epic, "icon/flower-epic"),
            One(PropsType.FlowerMythic, Mythic, "icon/flower-mythic"),
            One(PropsType.FlowerUncommonExp, Uncommon, "icon/flower-exp-uncommon"),
            One(PropsType.FlowerEpicExp, Epic, "icon/flower-exp-epic"),
            One(PropsType.FlowerMythicExp, Mythic, "icon/flower-exp-mythic"),
            One(PropsType.RandomRoll, Rare, "icon/ticket-arena"),
            One(PropsType.AssignRoll, Epic, "icon/challenge"),
            One(PropsType.ArenaCoin, Rare, "icon/arena-coin"),
            One(PropsType.ArenaMedal, Epic, "icon/medal"),
            One(PropsType.IdleGold, Uncommon, "icon/idle-gold"),
            One(PropsType.RemoveAd365, Mythic, "icon/no-ads-365"),
            One(PropsType.RemoveAd, Legendary, "icon/no-ads"),
            One(PropsType.AutoBlessing, Legendary, "icon/auto-blessing"),
            One(PropsType.AutoMergeAdv, Legendary, "icon/auto-merge"),
            One(PropsType.ResearchScroll, Rare, "icon/ticket-research"),
            One(PropsType.Cash, Legendary, "icon/cash"),
            One(PropsType.MineChest, Rare, "icon/mine-chest"),
            One(PropsType.Gear, Rare, "icon/gear"),
            One(PropsType.LeaderSkinShards, Epic, "icon/skin-shards"),
            One(PropsType.PremiumPass, Legendary, "icon/premium-pass"),
            One(PropsType.PremiumPassPlus, Mythic, "icon/premium-pass-plus"),
            One(PropsType.DragonCrystal, Epic, "icon/dragon-crystal"),
            One(PropsType.GuildCoin, Rare, "icon/guild-coin"),
            One(PropsType.GuildTreeCoin, Rare, "icon/guild-tree-coin"),
            One(PropsType.DragonBall, Epic, "icon/dragon-orb"));
        AddThings(rows);
    }

    static CfgProps One(PropsType type, RarityType rarity, string icon, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        var id = Ids.Props.Of(type);
        return new(file, line) { Id = id, Type = type, Rarity = rarity, Name = TextIds.PropsName(id), Desc = TextIds.PropsDesc(id), Icon = icon };
    }
}
