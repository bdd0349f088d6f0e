using Buf;
using Cfg;
using Cfg.Battle;
using Cfg.Global;
using Halvost.Battle;
using Halvost.Engine;
using Halvost.Game;

namespace Halvost.Tests.Battle;

public sealed class StageTests
{
    /// <summary>The game's tables with another first stage and other settings.</summary>
    static TableRows Rows(Func<CfgMainStage, CfgMainStage>? stage = null, Func<CfgCommon, CfgCommon>? common = null, Func<CfgEnemyStats, CfgEnemyStats>? enemies = null) =>
        Field.Rows().Change(stage).Change(common).Change(enemies);

    static Field Start(Referee referee, TableRows? rows = null) => new(rows, new() { Handlers = [referee] });

    static CfgEnemyStats Strong(CfgEnemyStats row) => row with { Stats = [.. row.Stats.Select(s => s.Type == StatsType.HP ? new() { Type = s.Type, Value = 1_000_000_000 } : s.Type == StatsType.ATK ? new() { Type = s.Type } : s)] };

    [Fact]
    public void AWaveIsReportedOnceAndTheNextStandsAhead()
    {
        var referee = new Referee((stage, _) => stage.CurMainStageWaveIndex = 1);
        using var field = Start(referee, Rows(s => s with { Nnumbers = [3, 2], WaveStart = 900, WaveGap = 800 }));
        Assert.Equal((5, 900L), (Field.Units.CurEnemies.Count, Field.Units.CurEnemies[0].PosX));
        Assert.Equal((5, 1700L), (Field.Units.PreEnemies.Count, Field.Units.PreEnemies[0].PosX));
        Assert.Equal([2, 3, 4, 5, 6], Field.Units.CurEnemies.Select(e => e.Index));
        var waiting = Field.Units.PreEnemies.ToArray();
        field.Until(() => referee.Reports.Count > 0);
        field.Step(10);
        var report = Assert.Single(referee.Reports);
        Assert.Equal((StageVerifyType.StageVerifyPass, 1, 0, false), (report.VerifyType, report.StageId, report.WaveIndex, report.InLoop));
        Assert.Equal([2, 3, 4, 5, 6], report.Records.Where(r => r.Target.Type == BattleRoleType.Enemy && r.Target.NewHp[0] is '-' or '0').Select(r => r.Target.Index).Order());
        Assert.Equal(waiting, Field.Units.CurEnemies);
        Assert.Equal(1, Field.Battle.Data.CurStageWaveIndex);
        Assert.Empty(field.Errors);
    }

    [Theory]
    [InlineData(1, 2100)]
    [InlineData(2, 1050)]
    public void ABossThatLastsTooLongWins(int speed, int frames)
    {
        var referee = new Referee((stage, report) => (stage.CurMainInLoop, stage.CurMainStageWaveIndex) = (report.VerifyType == StageVerifyType.StageVerifyFail, report.VerifyType == StageVerifyType.StageVerifyFail ? 0 : 4));
        var rows = Rows(common: c => c with { BossLimitTime = 30, SpeedUpRatio2 = 2 }, enemies: Strong).Change<CfgStats>(s => s.StatsType == StatsType.BattleTimeLimit ? s with { Default = 55000 } : s);
        using var field = Start(referee, rows);
        var tips = new List<string>();
        field.Hear<ShowCommonTipsEvent>(e => tips.Add(e.Tips));
        // The server puts the player before the boss.
        ChallengeBossEvent.SendEventMessage();
        field.Until(() => Field.Units.CurEnemies is [{ IsBoss: true }]);
        Assert.Equal(35, Field.Battle.Data.CountDownTime);
        BattleSpeedChangeEvent.SendEventMessage(speed);
        var started = Time.Frame;
        field.Until(() => tips.Count > 0);
        Assert.InRange(Time.Frame - started, frames - 2, frames + 2);
        Assert.Equal([L10nHelper.GetLanguage(402003)!], tips);
        field.Until(() => Field.Units.CurEnemies.Count == 5);
        Assert.Equal((true, -1), (Field.Battle.Data.InLoop, Field.Battle.Data.CountDownTime));
        Assert.Equal([StageVerifyType.StageVerifyRechallenge, StageVerifyType.StageVerifyFail], referee.Reports.Select(r => r.VerifyType));
        Assert.Empty(field.Errors);
    }
}
