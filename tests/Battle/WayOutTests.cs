namespace Halvost.Tests.Battle;

/// <summary>Whoever leaves while the last blow is still seen gets what he has fought for.</summary>
public sealed class WayOutTests : IDisposable
{
    const int mighty = 100_000_000;

    readonly Field field = new(isSeen: true);

    public void Dispose() => field.End();

    static T? Window<T>() where T : UIWindow => UniWindowHelper.GetWindow<T>() is { IsOpen: true, IsPrepared: true } window ? window : null;

    void Fell(BattleServiceMgr duel, Unit unit)
    {
        duel.GetService<IBattleUnitHelper>().DoUnitDeltaHp(unit, unit, new(-unit.CurHp * 2, DeltaHpType.NormalAtk, IsFinal: true));
        field.Step(10);
    }

    static PlayerBattleData Build()
    {
        var build = DataMgr.Inst.GetPlayerBattleData();
        build.Stats[(int)StatsType.HP] = $"{mighty}";
        return build;
    }

    [Fact]
    public void GivingUpAWonDuelOfTheArenaWinsIt()
    {
        field.Until(BattleArenaPvpMgr.Made.EnterBattle(new(new(), Build(), new(), Build())));
        var window = Window<UIArenaBattle>()!.Comps;
        field.Step(30);
        field.Tap(window.mBtnClose.Node, 1);
        Fell(BattleArenaPvpMgr.Inst.ServiceMgr, BattleArenaPvpMgr.Inst.ServiceMgr.GetService<IBattleUnitHelper>().GetLeader(BattleCamp.Enemy)!);
        Assert.Null(BattleArenaPvpMgr.Inst.FightResult);
        field.Tap(window.mArenaPopExitBattleCompsSubArenaPopExitBattle.mBtnExit.Node, 1);
        Assert.Equal((true, 1.0), (BattleArenaPvpMgr.Inst.FightResult, Time.Scale));
        field.Until(() => Window<UIArenaBattleSettle>() is not null);
        // The world has made no such match.
        field.Step(10);
        Assert.Equal(1, field.Errors.RemoveAll(error => error.StartsWith("C2SLeagueSettleRankMatch refused", StringComparison.Ordinal)));
    }

    [Fact]
    public void GivingUpAWonDuelAtTheFarmChasesTheThiefAway()
    {
        var (pet, stats) = (TableMgr.Tables.TbPet.DataList[0].Id, new Dictionary<StatsType, BigInteger> { [StatsType.HP] = mighty, [StatsType.ATK] = 1 });
        field.Until(BattleFarmPvpMgr.Made.EnterFarmBattle(new(pet, stats, pet, stats), new() { PetId = pet, PetLevel = 1, BaseData = new() }));
        field.Step(30);
        Fell(BattleFarmPvpMgr.Inst.ServiceMgr, BattleFarmPvpMgr.Inst.Units.EnemyPet!);
        field.Tap(Window<UIFarmPvp>()!.Comps.mBtnExit.Node, 1);
        field.Until(() => Window<UIFarmPvpResult>() is not null);
        Assert.True(Window<UIFarmPvpResult>()!.Comps.mTransWin.IsActive);
    }

    [Fact]
    public void LeavingTheDragonOverAFallenHeroReportsTheDamage()
    {
        Guild.DragonWeekTests.Join(field.World, field.Player);
        field.Until(BattleDragonFightMgr.Made.EnterBattle(new() { PlayerBattleData = Build(), DragonCurHp = 400 }));
        field.Step(30);
        Fell(BattleDragonFightMgr.Inst.ServiceMgr, BattleDragonFightMgr.Inst.ServiceMgr.GetService<IBattleUnitHelper>().GetLeader(BattleCamp.Player)!);
        Assert.Null(BattleDragonFightMgr.Inst.FightResult);
        field.Tap(Window<UIDragonFight>()!.Comps.mBtnQuit.Node, 1);
        Assert.NotNull(BattleDragonFightMgr.Inst.FightResult);
        field.Until(() => BattleDragonFightMgr.Inst.IsShown == false);
    }

    /// <summary>After the last enemy's fall, and after his own in the dream, which is rewarded either way. What was counted during the fight has come to its end.</summary>
    [Theory]
    [InlineData(StageType.Coin, "207.6A")]
    [InlineData(StageType.Relic, "4/4")]
    [InlineData(StageType.Trait, "")]
    public void LeavingADungeonThatIsOverWaitsForItsReward(StageType type, string count)
    {
        QuitDungeonEvent? end = null;
        field.Hear<QuitDungeonEvent>(e => end = e).Hear<BattleUnitCreated>(e =>
        {
            if (e.Unit is not Leader) return;
            e.Unit.SetBaseStats(StatsType.HP, mighty, true);
            // The world doubts a dream's damage that nobody could do.
            if (type != StageType.Trait) e.Unit.SetBaseStats(StatsType.ATK, mighty, true);
        });
        var stages = field.Player.Data.StageData;
        (stages.CurMainStageId, stages.MaxPassedStageIds[(int)StageType.Main]) = (101, 100);
        field.LogIn();
        UniSoundHelper.InitGroups();
        UniWindowHelper.OpenWindowAsync<UIMain>();
        UniWindowHelper.OpenWindowAsync<UIDungeons>();
        field.Until(() => Window<UIDungeons>() is not null);
        EnterDungeonEvent.SendEventMessage(type, 1, []);
        field.Until(() => Field.Battle.Stage is DungeonStage && Field.Units.CurEnemies.Count > 0);
        field.Step(30);
        if (type != StageType.Trait) field.Until(() => Field.Battle.Stage!.IsOver);
        else
        {
            field.Step(300);
            Fell(Field.Battle.ServiceMgr, Field.Units.Leader!);
        }
        field.Tap(Window<UIDungeons>()!.Comps.mBtnQuit.Node, 1);
        Assert.Null(end);
        var last = "";
        while (end is null)
        {
            last = type == StageType.Coin ? Window<UIDungeons>()!.Comps.mTmpCoinStageNum.Value : type == StageType.Relic ? Window<UIMain>()!.Comps.mTmpRelicStageWave.Value : "";
            field.Step();
        }
        Assert.Equal((true, count), (end.Won, last));
    }
}
