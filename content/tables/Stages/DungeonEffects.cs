namespace Halvost.Content.Tables;

/// <summary>Rules that make one visit to a dungeon unlike the next. Their texts take the percentages of the first three changes.</summary>
sealed class DungeonEffects : ITableSource
{
    const int Count = 10;

    public static IEnumerable<int> All => Enumerable.Range(1, Count);

    /// <summary>Levels take them in turn.</summary>
    public static int ForLevel(int level) => (level - 1) % Count + 1;

    public void AddTo(TableRows rows) => rows.Add(
        Own(1, "green", Ratio(StatsType.ATK, 3000)),
        Own(2, "green", Plain(StatsType.CHC, 2000), Plain(StatsType.CHD, 5000)),
        Own(3, "blue", Plain(StatsType.SD, 5000)),
        Own(4, "gold", Ratio(StatsType.ASPD, 3000)),
        Own(5, "violet", Ratio(StatsType.ATK, 5000, after: 20)),
        Own(6, "blue", Ratio(StatsType.HP, 5000), Ratio(StatsType.HPR, 5000)),
        Foes(7, "red", Ratio(StatsType.HP, 2000)),
        Foes(8, "red", Plain(StatsType.EVA, 1000)),
        Foes(9, "red", Ratio(StatsType.ATK, 5000, after: 15)),
        Foes(10, "green", Plain(StatsType.DR, -2000)));

    static CfgDungeonEffect Own(int id, string colour, params List<StageStatsAdd> changes) => Row(id, colour) with { AttackerEffects = changes };

    static CfgDungeonEffect Foes(int id, string colour, params List<StageStatsAdd> changes) => Row(id, colour) with { EnemyEffects = changes };

    static CfgDungeonEffect Row(int id, string colour) => new()
    {
        Id = id,
        Name = TextIds.EffectName(id),
        Dsc = TextIds.EffectDesc(id),
        Bg = "kit/label-" + colour,
    };

    /// <param name="after">Seconds.</param>
    static StageStatsAdd Ratio(StatsType type, int value, int after = 0) => Plain(type, value, after) with { IsRatio = true };

    static StageStatsAdd Plain(StatsType type, int value, int after = 0) => new() { Type = type, Value = value, Delay = after };
}
