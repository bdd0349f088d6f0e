using System.Text.RegularExpressions;

namespace Halvost.Content.Tables;

/// <summary>
/// Every stat a unit can have. Ratios and speeds are in ten-thousandths (CHD 15000: a critical hit does
/// one and a half times the damage), ranges and walking speeds in hundredths of a scene unit.
/// </summary>
sealed partial class Stats : ITableSource
{
    enum Group { Basic = 1, Battle, World, Defence }

    public void AddTo(TableRows rows)
    {
        // The hero's page shows the first 28 rows, the merge board those that grow.
        rows.Add(Grouped(Group.Basic,
            new() { StatsType = StatsType.ATK, Default = 20, Growth = true },
            new() { StatsType = StatsType.HP, Default = 200, Growth = true },
            new() { StatsType = StatsType.HPR, Default = 2, Growth = true },
            new() { StatsType = StatsType.ASPD, Default = 10_000, Growth = true },
            new() { StatsType = StatsType.CHC, IsRatio = true, Growth = true },
            new() { StatsType = StatsType.CHD, Default = 15_000, IsRatio = true, Growth = true },
            new() { StatsType = StatsType.DS, IsRatio = true, Growth = true },
            new() { StatsType = StatsType.TS, IsRatio = true, Growth = true }));
        rows.Add(Grouped(Group.Battle, Ratios(
            StatsType.BasicATK, StatsType.SD, StatsType.SkillTime, StatsType.ATKPet, StatsType.ASPDPet,
            StatsType.ADNorm, StatsType.ADBoss, StatsType.FD, StatsType.EVAD)));
        rows.Add(Grouped(Group.Defence, Ratios(
            StatsType.DR, StatsType.DRBoss, StatsType.EVA, StatsType.CHCD, StatsType.SkillHPR, StatsType.HPRA, StatsType.HPRLA,
            StatsType.ArmorPower, StatsType.ArmorTime)));
        rows.Add(Grouped(Group.World,
            new() { StatsType = StatsType.CG, IsRatio = true },
            new() { StatsType = StatsType.OG, IsRatio = true },
            new() { StatsType = StatsType.ExpBonus, Default = 10_000, IsRatio = true },
            new() { StatsType = StatsType.ResearchTime, IsRatio = true },
            new() { StatsType = StatsType.PickaxeMax, Default = 30 },
            new() { StatsType = StatsType.PickaxeBonus, Default = 10_000, IsRatio = true },
            new() { StatsType = StatsType.OreCubeBonus, Default = 10_000, IsRatio = true },
            new() { StatsType = StatsType.BattleTimeLimit }));

        // What only the battle asks for.
        rows.Add(Dressed(
            new() { StatsType = StatsType.AR, Default = 330 },
            new() { StatsType = StatsType.MS, Default = 200 },
            new() { StatsType = StatsType.HR },
            new() { StatsType = StatsType.TraitHPR, IsRatio = true }));
    }

    static CfgStats[] Ratios(params StatsType[] types) => [.. types.Select(type => new CfgStats { StatsType = type, IsRatio = true })];

    static IEnumerable<CfgStats> Grouped(Group group, params CfgStats[] rows) => Dressed(rows).Select(row => row with
    {
        GroupName = TextIds.StatsGroup((int)group),
        DescName = row.Name,
        Desc = TextIds.StatsDesc(row.StatsType),
    });

    static IEnumerable<CfgStats> Dressed(params CfgStats[] rows) => rows.Select(row => row with
    {
        Name = TextIds.StatsName(row.StatsType),
        Icon = Icon(row.StatsType),
        IconGrey = Icon(row.StatsType) + "@gray",
    });

    internal static string Icon(StatsType type) => "stat/" + type switch
    {
        StatsType.OG => "offline-gold",
        StatsType.CHCD => "crit-guard",
        StatsType.OreCubeBonus => "ore-bonus",
        StatsType.BattleTimeLimit => "time-limit",
        // ADBoss: ad-boss.
        _ => Words().Replace($"{type}", "-").ToLowerInvariant(),
    };

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])")]
    private static partial Regex Words();
}
