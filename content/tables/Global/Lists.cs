namespace Halvost.Content.Tables;

/// <summary>Short tables that other parts look things up in.</summary>
sealed class Lists : ITableSource
{
    public void AddTo(TableRows rows)
    {
        // Copies for the next level of skills, pets and gear; the ranges hold the level that is reached.
        (int From, int Copies)[] steps = [(1, 2), (6, 4), (11, 8), (21, 15), (31, 25), (46, 40), (61, 60), (81, 100)];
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

        int[] ads = [5, 10, 20, 35, 60, 100, 150, 0];
        // No additions: they would be shown, but no stats read them.
        rows.Add(ads.Select((exp, i) => new CfgAdVip { Id = i + 1, Exp = exp }));
        rows.Add(Enum.GetValues<AdjustPointType>().Select(type => new CfgAdjustPoint { Type = type, Key = $"{type}" }));
    }
}
