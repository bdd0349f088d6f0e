using Cfg;
using Cfg.Global;

namespace Halvost.Content.Tables;

/// <summary>Lessons for new players.</summary>
sealed class Guides : ITableSource
{
    enum Condition { GuideNotDone = 1, GuideDone = 7 }

    public void AddTo(TableRows rows)
    {
        // Begins at every login until it is done; its only step does not apply, which ends it.
        rows.Add(new CfgGuide { Id = Ids.Guides.First, Conditions = [If(Condition.GuideNotDone, Ids.Guides.First)], FirstStep = 900_001 });
        rows.Add(new CfgGuideStep { Id = 900_001, GuideId = Ids.Guides.First, Conditions = [If(Condition.GuideDone, Ids.Guides.First)] });
    }

    static GuideConfig If(Condition condition, int id) => new() { Type = (int)condition, Params = [$"{id}"] };
}
