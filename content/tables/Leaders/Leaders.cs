namespace Halvost.Content.Tables;

/// <summary>Leaders, their figures and their outfits.</summary>
sealed class Leaders : ITableSource
{
    /// <summary>Each a skin of his figure and a portrait, by the second half of its name.</summary>
    internal static readonly SortedDictionary<int, string[]> Outfits = new()
    {
        [Ids.Leaders.Rowan] = ["royal", "ember", "forest"],
        [Ids.Leaders.Mira] = ["dusk", "snow", "blossom"],
        [Ids.Leaders.Juno] = ["night"],
        [Ids.Leaders.Iris] = ["frost"],
        [Ids.Leaders.Bram] = ["gold"],
        [Ids.Leaders.Sable] = ["blood"],
    };

    public void AddTo(TableRows rows)
    {
        Add(rows, Ids.Leaders.Rowan, Quality.C, 0, "knight", "head/1", Ids.Bullets.LeaderSlash, StatsType.ATK,
            Ratio(StatsType.ATK, 500), Ratio(StatsType.HP, 1000), Plain(StatsType.CHC, 500), Ratio(StatsType.ATK, 1500), Plain(StatsType.CHD, 2000));
        Add(rows, Ids.Leaders.Mira, Quality.B, 1200, "archer", "head/2", Ids.Bullets.LeaderArrow, StatsType.ATK,
            Ratio(StatsType.ASPD, 500), Ratio(StatsType.ATK, 1000), Plain(StatsType.DS, 1000), Ratio(StatsType.ATK, 2000), Plain(StatsType.TS, 1000));
        Add(rows, Ids.Leaders.Juno, Quality.A, 0, "rogue", "head/3", Ids.Bullets.LeaderSlash, StatsType.ATK,
            Plain(StatsType.CHC, 1000), Ratio(StatsType.ATK, 1500), Plain(StatsType.EVA, 500), Plain(StatsType.CHD, 3000), Ratio(StatsType.ASPD, 1500));
        Add(rows, Ids.Leaders.Iris, Quality.A, 3600, "mage", "head/8", Ids.Bullets.LeaderMagic, StatsType.HP,
            Plain(StatsType.SkillTime, 1000), Ratio(StatsType.HPR, 3000), Plain(StatsType.SD, 2500), Ratio(StatsType.HP, 2500), Plain(StatsType.SkillTime, 2000));
        Add(rows, Ids.Leaders.Bram, Quality.S, 6000, "warden", "head/5", Ids.Bullets.LeaderSlash, StatsType.HP,
            Ratio(StatsType.HP, 2000), Plain(StatsType.DR, 800), Ratio(StatsType.ATK, 2000), Plain(StatsType.DRBoss, 1500), Ratio(StatsType.HP, 5000));
        Add(rows, Ids.Leaders.Sable, Quality.SS, 0, "corsair", "head/6", Ids.Bullets.LeaderSlash, StatsType.ATK,
            Plain(StatsType.CG, 2000), Plain(StatsType.CHC, 1500), Ratio(StatsType.ATK, 4000), Plain(StatsType.ADBoss, 3000), Plain(StatsType.CHD, 6000));
    }

    /// <param name="gems">Price in gems; 0 when they do not buy him.</param>
    /// <param name="look">The figure's skin.</param>
    static void Add(TableRows rows, int id, Quality quality, int gems, string look, string icon, int bullet, StatsType star, params List<StatsAdd> effects)
    {
        var name = TextIds.NameOf(PropsType.Leader, id);
        var outfits = Outfits[id];
        List<int> skins = [.. outfits.Select((_, i) => Ids.Leaders.Skin(id, i + 1))];
        rows.Add(Figure.Hero(look).Style(Ids.Styles.Leader(id), name) with { Bullet = bullet });
        rows.Add(new CfgLeader
        {
            Id = id,
            UnlockGem = gems,
            Quality = quality,
            Effects = effects,
            // The level read is the number of stars: without any, this gives 0.
            StarStats = new() { Type = star, IsRatio = true, Value = new() { Base = 1000, Delta = 1000, Grade = 1 } },
            Skill = Ids.Skills.Leader(id),
            Skins = skins,
            UnitStyleId = Ids.Styles.Leader(id),
            Name = name,
            IconPath = icon,
            GrayIconPath = icon + "@gray",
        });
        // The outfits of the others are presents.
        var isSewn = id is Ids.Leaders.Rowan or Ids.Leaders.Mira or Ids.Leaders.Iris;
        rows.Add(skins.Select((skin, i) => new CfgLeaderSkin
        {
            Id = skin,
            LeaderId = id,
            Quality = quality,
            ShardsId = isSewn ? Ids.Props.LeaderSkinShards : 0,
            ShardsNum = isSewn ? 50 : 0,
            Effects = [Ratio(StatsType.ATK, 2000), Ratio(StatsType.HP, 2000)],
            Skill = Ids.Skills.Leader(id),
            Name = TextIds.NameOf(PropsType.LeaderSkin, skin),
            SkinName = $"{look}-{outfits[i]}",
            IconPath = $"head/{look}-{outfits[i]}",
        }));
    }

    static StatsAdd Ratio(StatsType type, int value) => new() { Type = type, Value = value, IsRatio = true };

    /// <summary>For stats that are ratios themselves.</summary>
    static StatsAdd Plain(StatsType type, int value) => new() { Type = type, Value = value };
}
