using System.Runtime.CompilerServices;
using static Cfg.RarityType;

namespace Halvost.Content.Tables;

/// <summary>Items that stand for a row of another table: their Index is its id.</summary>
sealed partial class Props
{
    static void AddThings(TableRows rows)
    {
        rows.Add(
            Thing(PropsType.ActivityChest, Ids.ActivityChests.Wood, Common, "icon/chest-1"),
            Thing(PropsType.ActivityChest, Ids.ActivityChests.Iron, Uncommon, "icon/chest-2"),
            Thing(PropsType.ActivityChest, Ids.ActivityChests.Silver, Rare, "icon/chest-3"),
            Thing(PropsType.ActivityChest, Ids.ActivityChests.Idle, Common, "icon/pouch"),
            Thing(PropsType.FlyCoinChest, Ids.ActivityChests.FlyGold, Rare, "icon/fly-gold"),
            Thing(PropsType.FlyGemChest, Ids.ActivityChests.FlyGem, Epic, "icon/fly-gem"),
            Thing(PropsType.FlySkillCdChest, Ids.ActivityChests.FlySkillCd, Rare, "icon/fly-cooldown"),
            Thing(PropsType.FlyGearRollChest, Ids.ActivityChests.FlyGear, Rare, "icon/fly-gear"),
            Thing(PropsType.FlySkillRollChest, Ids.ActivityChests.FlySkill, Rare, "icon/fly-skill"),
            Thing(PropsType.FlyPetRollChest, Ids.ActivityChests.FlyPet, Rare, "icon/fly-pet"));

        rows.Add(Gear(PropsType.Weapon, "weapon"));
        rows.Add(Gear(PropsType.Armor, "shield"));
        rows.Add(Skills.Collected().Select(skill => Thing(PropsType.Skill, skill.Id, skill.Rarity, skill.IconPath, skill.SourceFile!, skill.SourceLine)));

        rows.Add(Pets(Ids.Pets.Slime, "slime", [Common, Uncommon, Epic]));
        rows.Add(Pets(Ids.Pets.Dryad, "dryad", [Common, Rare, Legendary]));
        rows.Add(Pets(Ids.Pets.Golem, "golem", [Common, Rare]));
        rows.Add(Pets(Ids.Pets.Bird, "bird", [Common, Uncommon]));
        rows.Add(Pets(Ids.Pets.Bat, "bat", [Common, Rare]));
        rows.Add(Pets(Ids.Pets.Boar, "boar", [Uncommon, Epic]));
        rows.Add(Pets(Ids.Pets.DragonEgg, "dragon-egg", [Rare, Epic]));
        rows.Add(Pets(Ids.Pets.Wolf, "wolf", [Uncommon, Rare, Mythic]));
        rows.Add(Pets(Ids.Pets.Dragon, "dragon", [Legendary, Mythic, Exotic]));
        rows.Add(Pets(Ids.Pets.Ghost, "ghost", [Uncommon, Legendary]));
        rows.Add(Pets(Ids.Pets.WingedHorse, "winged-horse", [Epic, Mythic]));
        rows.Add(Pets(Ids.Pets.WheelBeast, "wheel-beast", [Legendary, Exotic]));

        rows.Add(
            Thing(PropsType.Leader, Ids.Leaders.Rowan, Common, "head/1"),
            Thing(PropsType.Leader, Ids.Leaders.Mira, Uncommon, "head/2"),
            Thing(PropsType.Leader, Ids.Leaders.Juno, Epic, "head/3"),
            Thing(PropsType.Leader, Ids.Leaders.Iris, Epic, "head/8"),
            Thing(PropsType.Leader, Ids.Leaders.Bram, Legendary, "head/5"),
            Thing(PropsType.Leader, Ids.Leaders.Sable, Mythic, "head/6"));
        foreach (var (leader, outfits) in Leaders.Outfits)
            rows.Add(outfits.Select((_, i) => Thing(PropsType.LeaderSkin, Ids.Leaders.Skin(leader, i + 1), leader < Ids.Leaders.Bram ? Epic : Legendary, "icon/skin")));

        rows.Add(Relics.All.Select(relic => Thing(PropsType.Relic, relic.Id, relic.Rarity, relic.IconPath, relic.SourceFile!, relic.SourceLine)));
        rows.Add(
            Thing(PropsType.Seed, 10001, Uncommon, "icon/seed-1"),
            Thing(PropsType.Seed, 10002, Epic, "icon/seed-2"),
            Thing(PropsType.Seed, 10003, Mythic, "icon/seed-3"));
        rows.Add(Numbered(PropsType.Plant, "icon/plant", [Common, Uncommon, Rare, Epic, Legendary, Mythic]));

        rows.Add(Numbered(PropsType.Head, "head/{0}", [Common, Common, Common, Uncommon, Uncommon, Uncommon, Rare, Rare, Rare, Epic, Epic, Legendary, Legendary, Mythic]));
        rows.Add(Numbered(PropsType.HeadBox, "frame/{0}", [Common, Uncommon, Rare, Epic, Legendary, Mythic, Exotic]));
        rows.Add(Numbered(PropsType.PlayerTitle, "icon/title", [Rare, Epic, Legendary]).Select(row => row with { Index = row.Id }));
        rows.Add(Numbered(PropsType.FirstChargeGift, "icon/first-gift", [Epic, Legendary, Mythic]));
        for (var fund = PropsType.FundGift1; fund <= PropsType.FundGift9; fund++)
            rows.Add(One(fund, Legendary, $"icon/fund-{fund - PropsType.FundGift1 + 1}"));
        rows.Add(Numbered(PropsType.GuildBox, "guild/cloth-{0}", [.. Enumerable.Repeat(Common, 12)]));
        rows.Add(Numbered(PropsType.GuildIcon, "guild/emblem-{0}", [.. Enumerable.Repeat(Common, 12)]));
    }

    static IEnumerable<CfgProps> Gear(PropsType type, string art, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        MagicGear.Rarities.Select((rarity, i) => Thing(type, i + 1, rarity, MagicGear.Icon(art, i + 1), file, line));

    static IEnumerable<CfgProps> Pets(int family, string art, RarityType[] rarities,
        [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        rarities.Select((rarity, i) => Thing(PropsType.Pet, family + i + 1, rarity, "pet/" + art, file, line));

    /// <summary>Items with the numbers 1, 2, 3...</summary>
    static IEnumerable<CfgProps> Numbered(PropsType type, string icon, RarityType[] rarities,
        [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        rarities.Select((rarity, i) => Thing(type, i + 1, rarity, icon.Replace("{0}", $"{i + 1}", StringComparison.Ordinal), file, line));

    /// <summary>What can be said of all things of a kind stands at the kind's first id.</summary>
    static CfgProps Thing(PropsType type, int index, RarityType rarity, string icon, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        var id = Ids.Props.Of(type, index);
        return new(file, line)
        {
            Id = id,
            Type = type,
            Rarity = rarity,
            Name = TextIds.PropsName(id),
            Desc = TextIds.PropsDesc(Ids.Props.Of(type)),
            GetDesc = type is PropsType.Head or PropsType.HeadBox or PropsType.PlayerTitle ? TextIds.PropsGet(id) : 0,
            Icon = icon,
            Index = index,
        };
    }
}
