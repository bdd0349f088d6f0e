namespace Halvost.Tests.Battle;

/// <summary>A visit to a place that only these tests know.</summary>
public sealed class StageKindTests : IDisposable
{
    /// <summary>One guard behind the other; the first rises once.</summary>
    sealed class Cave : BattleStage
    {
        int guards;
        bool hasRisen;

        public List<string> Story { get; } = [];
        public override int SceneId => TableMgr.Tables.TbGemStage.Get(Data.CurStageId).SceneId;
        public override int LimitTime => 20;

        protected override void OnInit() => Listeners.AddListener<BattleUnitCreated>(e => Story.Add($"{e.Unit.GetType().Name} at {Battle.Updater.LogicTickPassTime:0}"));

        public override void CreateStageEnemies()
        {
            if (!Units.StepForward()) Put(isPre: false);
            if (guards < 2) Put(isPre: true);
        }

        void Put(bool isPre)
        {
            var guard = Units.CreateEnemy<Enemy>(TableMgr.Tables.TbGemStage.Get(1).EnemyStats[0], TableMgr.Tables.TbGemStage.Get(1).EnemyStyles[0], 700 + 500 * guards++, 0);
            guard.SetBaseStats(StatsType.ATK, 0, true);
            Units.NewWave(isPre).Add(guard);
        }

        protected override bool IsLastFight => false;
        protected override void GoOn(System.Numerics.BigInteger bossHp) { }
        protected override void OnStart() => Story.Add($"starts with {string.Join(' ', Data.StageEffects)}");
        protected override void OnSecond(int remaining) => Story.Add($"{remaining} s");

        public override bool OnEnemyDead(Enemy enemy)
        {
            if (hasRisen) return base.OnEnemyDead(enemy);
            hasRisen = true;
            enemy.SetBaseStats(StatsType.HP, 500, true);
            BattleWaveClear.SendEventMessage(7, Battle.Run);
            return false;
        }

        public override Task OnStageWaveClear(int jumpWaveIndex)
        {
            Story.Add($"cleared {jumpWaveIndex}");
            if (jumpWaveIndex != 0) return Task.CompletedTask;
            if (Units.PreEnemies.Count > 0) CreateStageEnemies();
            else QuitDungeonEvent.SendEventMessage(Data.CurStageType, Data.CurStageId, [], 0);
            return Task.CompletedTask;
        }

        protected override Task OnStageFailed()
        {
            Story.Add("failed");
            QuitDungeonEvent.SendEventMessage();
            return Task.CompletedTask;
        }
    }

    readonly Type? other = BattleStage.Kinds.GetValueOrDefault(StageType.Gem);
    readonly Referee referee = new((_, _) => { });
    readonly Field field;

    public StageKindTests()
    {
        BattleStage.Kinds[StageType.Gem] = typeof(Cave);
        field = new(null, new() { Handlers = [referee] });
    }

    public void Dispose()
    {
        field.Dispose();
        if (other is null) BattleStage.Kinds.Remove(StageType.Gem);
        else BattleStage.Kinds[StageType.Gem] = other;
    }

    Cave Enter()
    {
        EnterDungeonEvent.SendEventMessage(StageType.Gem, 1, [3, 4]);
        field.Until(() => Field.Battle.Stage is Cave);
        return (Cave)Field.Battle.Stage!;
    }

    static void KillGuard()
    {
        var guard = Field.Units.CurEnemies[0];
        Field.Units.DoUnitDeltaHp(Field.Units.Leader!, guard, new(-guard.CurHp, DeltaHpType.Skill, IsFinal: true));
    }

    [Theory]
    [InlineData("won", true)]
    [InlineData("time", false)]
    [InlineData("fall", false)]
    [InlineData("login", false)]
    public void AVisitEndsOnTheMainLine(string how, bool hasWon)
    {
        var ends = new List<bool>();
        field.Hear<QuitDungeonEvent>(e => ends.Add(e.Won));
        var cave = Enter();
        Assert.Equal(["Leader at 0", "Enemy at 0", "Enemy at 0", "starts with 3 4"], cave.Story);
        switch (how)
        {
            case "won":
                for (var i = 0; i < 3; i++, field.Step(2)) KillGuard();
                Assert.Equal(["cleared 7", "cleared 0", "cleared 0"], cave.Story[4..]);
                break;
            case "fall": Field.Units.DoUnitDeltaHp(Field.Units.Leader!, Field.Units.Leader!, new(-Field.Units.Leader!.CurHp, IsFinal: true)); break;
            case "login": ServerLoginSuccussEvent.SendEventMessage(); break;
            default:
                Field.Units.Leader!.SetBaseStats(StatsType.ATK, 0, false);
                field.Until(() => cave.Story[^1] == "failed");
                Assert.Equal([.. Enumerable.Range(0, 20).Reverse().Select(s => $"{s} s"), "failed"], cave.Story[4..]);
                break;
        }
        field.Until(() => Field.Battle.Stage is MainStage);
        var told = cave.Story.Count;
        field.Until(() => referee.Reports[^1].VerifyType == StageVerifyType.StageVerifyPass);
        Assert.Equal((told, hasWon, 1), (cave.Story.Count, ends[0], ends.Count));
        // What fell in the cave is no affair of the main line.
        Assert.Equal(5, referee.Reports.Sum(r => r.Records.Count(record => record.Target.Type == BattleRoleType.Enemy && record.Target.NewHp[0] is '-' or '0')));
        Assert.Empty(field.Errors);
    }

    /// <summary>The same message comes from a dungeon that was swept while the main line went on.</summary>
    [Fact]
    public void NobodyLeavesTheMainLineWhoIsOnIt()
    {
        var run = Field.Battle.Run;
        QuitDungeonEvent.SendEventMessage(StageType.Gem, 1, [], 0);
        Assert.Equal(run, Field.Battle.Run);
    }
}
