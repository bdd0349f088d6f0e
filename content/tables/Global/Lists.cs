namespace Halvost.Content.Tables;

/// <summary>Short tables that other parts look things up in.</summary>
sealed class Lists : ITableSource
{
    public void AddTo(TableRows rows)
    {
        // Copies for the next level of skills, pets and gear; the ranges hold the level that is reached.
        (int From, int Copies)[] steps = [(1, 2), (6, 4), (11, 7), (21, 11), (31, 16), (46, 25), (61, 40), (81, 70)];
        const int end = 101;
        rows.Add(steps.Select((step, i) => new CfgShardsUpgrade
        {
            Id = i + 1,
            LevelRange = new() { Min = step.From, Max = i + 1 < steps.Length ? steps[i + 1].From : end },
            SkillCost = step.Copies,
            PetCost = step.Copies,
            GearCost = step.Copies,
        }));
        rows.Add(Enumerable.Range(1, 3).Select(number => new CfgPlayerTitle { Id = Ids.Props.Of(PropsType.PlayerTitle, number), ResPath = $"title/{number}" }));

        // By blessings: three a day are free. They lead to the last rank within a month.
        int[] blessings = [3, 6, 9, 11, 12, 19, 25, 0];
        rows.Add(blessings.Select((exp, i) => new CfgAdVip { Id = i + 1, Exp = exp, StatsType1 = StatsType.ATK, Addition1 = 300 * i, StatsType2 = StatsType.HP, Addition2 = 300 * i }));
        rows.Add(Enum.GetValues<AdjustPointType>().Select(type => new CfgAdjustPoint { Type = type, Key = $"{type}" }));
    }
}
