using static Halvost.Content.Tables.Lesson;

namespace Halvost.Content.Tables;

/// <summary>The way to the market, its first workbench, and somebody who works there.</summary>
sealed class MarketLesson : ITableSource
{
    public int Order => 1;

    public void AddTo(TableRows rows)
    {
        var opensAfter = rows.StageOf(SystemUnLockType.GameMarket);
        const string market = "UIGameMarketMain", bench = $"{market}/mMarketWorkbenchCompsBenches/0/mBtnBench";
        // Whoever was kept from it then gets it with one of the next stages.
        new Lesson(Ids.Guides.Market, rows.TaskAt(opensAfter + 10), [.. Enumerable.Range(opensAfter, 10).SelectMany(stage => (GuideConfig[])[On(GuideTriggerType.StagePassed, stage), On(GuideTriggerType.MainStageStarted, stage + 1)])])
            .Way("UIMain/mBtnActivity", 1)
            .Way("UIActivity/mBtnMarket")
            .Tap(bench, once: true, conditions: Needs(0))
            .Tap($"{market}/mBtnUnlock", conditions: Needs(0))
            .Tap(bench, conditions: Needs(1))
            .Tap($"{market}/{GuidePlace.WorkerBox}", 2, conditions: Needs(2))
            .AddTo(rows);

        static GuideConfig Needs(int step) => On(GuideConditionType.MarketStart, step);
    }
}
