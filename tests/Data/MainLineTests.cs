using Cfg.Equipment;
using Halvost.Tests.Net;

namespace Halvost.Tests.Data;

/// <summary>The game's store and the world's answers, together: gold, stage and board must come out the same on both sides.</summary>
public sealed class MainLineTests : IDisposable
{
    const EquipmentType Weapon = EquipmentType.Weapon;
    const int Waves = 2, Enemies = 3, Coins = 10;

    readonly Online online;

    public MainLineTests()
    {
        var stage = new CfgMainStage { WaveCount = Waves, Nnumbers = [1, 2], CoinDrop = Coins };
        online = new(tables: new TableRows()
            .Add(new CfgProps { Id = Online.Coin, Type = PropsType.Gold }, new CfgProps { Id = Online.Stone, Type = PropsType.Gem })
            .Add(new CfgInitial { InitialResources = [new() { Id = Online.Coin, Num = 5 }], InitialEquipments = new() { [Weapon] = 1 } })
            .Add(stage with { Id = 1, BossDrops = [new() { DropsId = Online.Stone, Num = 4, Possibility = 10000 }, new() { DropsId = Online.Stone, Num = 50 }] }, stage with { Id = 2 })
            .Add(Enumerable.Range(1, 30).Select(level => new CfgEquipment { Id = level, Type = Weapon, Level = level, Stats = [new() { Type = StatsType.CG, Value = level >= 2 ? 5000 : 0 }] }))
            .Add(Enumerable.Range(1, 30).Select(level => new CfgEquipmentChestCost { Id = level, Type = Weapon, Level = level, Cost = 8 }))
            .Add(Enumerable.Range(1, 30).Select(level => new CfgEquipmentChestUpgrade { Level = level, Exp = 100 }))
            .Add(new CfgStats { StatsType = StatsType.CG })
            .Add(new CfgAssignment { Id = 1, TaskActionType = TaskActionType.Enemy, NumRequire = 4, Reward = new() { DropsId = Online.Stone, Num = 1 } },
                new CfgAssignment { Id = 2, TaskActionType = TaskActionType.Adverture, NumRequire = 1, Reward = new() { DropsId = Online.Stone, Num = 1 } })
            .Add(new CfgCommon { EquipmentChestExp = 1 }));
        online.Enter();
    }

    public void Dispose() => online.Dispose();

    static DataMgr Store => DataMgr.Inst;
    StageData Server => online.Player.Data.StageData;

    void Kill(params int[] indexes)
    {
        foreach (var index in indexes)
        {
            BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.MainLine).Add(new()
            {
                Frame = (int)Time.Frame, Target = new() { Type = BattleRoleType.Enemy, Index = index, NewHp = "-5" }, DeltaValue = "-100",
            });
            Store.HandlePrePropsNum(PrePropsDeltaType.MainLine, PropsType.Gold, 0, Coins * (10000 + Store.GetFinalStatsValue(StatsType.CG)) / 10000);
        }
        online.Step();
    }

    string Report(StageVerifyType type, int? wave = null)
    {
        var (error, _, drops) = online.Until(StageService.Inst.RequestMainStageUpdate(type, Store.Data.MainStageId, wave ?? Store.Data.MainStageWaveIndex, Store.Data.InLoop));
        online.Step(2);
        Assert.Equal(ErrorCode.None, error);
        Assert.Equal(Server, StageService.Inst.StageData);
        Assert.Equal(online.Player.Bag.Count(Online.Coin), Store.GetPropsNum(Online.Coin));
        Assert.Equal(Store.GetPropsNum(Online.Coin), Store.UIGoldNum);
        return $"{Server.CurMainStageId}/{Server.CurMainStageWaveIndex}{(Server.CurMainInLoop ? " loop" : "")} {string.Join(',', drops.Select(d => d.Num))}".Trim();
    }

    const StageVerifyType Pass = StageVerifyType.StageVerifyPass, Fail = StageVerifyType.StageVerifyFail, Again = StageVerifyType.StageVerifyRechallenge,
        Switch = StageVerifyType.StageVerifySwitch, PreSettle = StageVerifyType.StageVerifyPreSettle;

    [Fact]
    public void TheServerLeadsAlongTheMainLine()
    {
        Assert.Equal("1/1", Report(Pass));
        Assert.Equal("1/1", Report(Pass, wave: 0));
        Assert.Equal("1/1", Report(Switch));
        Assert.Equal("1/0 loop", Report(Fail));
        Assert.Equal("1/0 loop", Report(Fail));
        Assert.Equal("1/1 loop", Report(Pass));
        Assert.Equal("1/0 loop", Report(Pass));
        Assert.Equal("1/2", Report(Again));
        Assert.Equal("1/0 loop", Report(Fail));
        Assert.Equal("1/2", Report(Again));
        // Nobody has seen the boss fall.
        Assert.Equal("1/2", Report(Pass));
        Kill(2);
        Assert.Equal("2/0 4", Report(Pass));
        Assert.Equal((1, 4), (Store.Data.MaxMainStageId, Store.GetPropsNum(PropsType.Gem)));
        Assert.Equal("2/0 loop", Report(Fail));
        Assert.Equal("1/0 loop", Report(Fail));
        Assert.Equal("1/2", Report(Again));
        // His death may have been reported before.
        Kill(2);
        Assert.Equal("1/2", Report(PreSettle));
        // He has paid already.
        Assert.Equal("2/0", Report(Pass));
        Assert.Equal("2/2", Report(Again));
        Kill(2);
        Assert.Equal("2/0", Report(Pass));
        Assert.Equal(2, Store.Data.MaxMainStageId);
    }

    [Fact]
    public void EachKillIsPaidOnceAndMayPayForTheNextChest()
    {
        Store.BuyEquipment(Weapon);
        Assert.Empty(Store.CombineOperates);
        Kill(2, 3);
        Assert.Equal(25, Store.UIGoldNum);
        Store.BuyEquipment(Weapon);
        online.Step();
        Store.CombineGrid(Weapon, 1, 0);
        Store.TryAutoEquip(Weapon, 0);
        online.Step();
        // The new weapon brings half as much gold again.
        Kill(3, 4);
        Report(PreSettle);
        Assert.Equal(5 + 20 - 8 + 15, Store.GetPropsNum(Online.Coin));
        Assert.Equal([2, 0, 0, 0, 0], Store.GetCombineCells(Weapon).Take(5));
        Assert.Equal((3, 1), (AssignmentService.Inst.AssignmentData.Progress, AssignmentService.Inst.AssignmentData.CurId));

        // The log of the wave was complete: passing it pays nothing more, and the next one begins anew.
        Report(Pass);
        Assert.Equal(32, Store.GetPropsNum(Online.Coin));
        Kill(2);
        Report(Pass);
        Assert.Equal(32 + 3 * 15, Store.GetPropsNum(Online.Coin));
    }

    [Fact]
    public void AfterARestartTheWaveBringsItsGoldAgain()
    {
        Kill(2, 3);
        Report(PreSettle);
        online.Enter();
        Kill(2, 3);
        Report(PreSettle);
        Assert.Equal(5 + 4 * Coins, Store.GetPropsNum(Online.Coin));
    }

    [Fact]
    public void AStepThatTheServerCannotTakeBringsItsBoard()
    {
        Kill(2, 3, 4);
        for (var i = 0; i < 3; i++) Store.BuyEquipment(Weapon);
        Store.CombineGrid(Weapon, 0, 1);
        // The worn piece was merged away, and the server knows of one kill only.
        BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.MainLine).RemoveRange(0, 2);
        Report(PreSettle);
        Assert.Equal([0, 2, 0, 0, 0], Store.GetCombineCells(Weapon).Take(5));
        Assert.Equal((2, 1), (Store.GetUsingEquipmentLevel(Weapon), online.Player.Data.CombineData.Packets[0].UsingIndex));
    }

    [Fact]
    public void WhatThePlayerDoesMeanwhileStays()
    {
        Kill(2, 3);
        Store.BuyEquipment(Weapon);
        Store.CombineGrid(Weapon, 0, 1);
        var report = StageService.Inst.RequestMainStageUpdate(Pass, 1, 0, false);
        Store.BuyEquipment(Weapon);
        Assert.Equal([1, 2, 0], Store.GetCombineCells(Weapon).Take(3));
        online.Until(report);
        Assert.Equal([1, 2, 0], Store.GetCombineCells(Weapon).Take(3));
        Assert.Single(Store.CombineOperates);
        Assert.Equal(5 + 30 - 16, Store.UIGoldNum);
        Report(Switch);
        Assert.Equal([1, 2, 0], Store.GetCombineCells(Weapon).Take(3));
    }

    [Fact]
    public void ALostConnectionLosesNoStep()
    {
        Kill(2, 3, 4);
        Store.BuyEquipment(Weapon);
        // The answer never arrives; after the new login the game asks again.
        online.Wire.Rule = frame =>
        {
            if (frame.Id == Msg.S2CMainStageUpdate && frame.Connection == 1) online.Wire.Cut();
            else online.Wire.Forward(frame);
        };
        var report = StageService.Inst.RequestMainStageUpdate(Pass, 1, 0, false);
        Store.BuyEquipment(Weapon);
        online.Until(report, 60);
        Report(Switch);
        Assert.Equal(5 + 30 - 16, Store.GetPropsNum(Online.Coin));
        Assert.Equal([1, 1, 1, 0, 0], Store.GetCombineCells(Weapon).Take(5));
    }

    /// <summary>The world puts the best piece on for who comes back; the answer to what he had asked before brings it.</summary>
    [Fact]
    public void WhatWasWornAndMergedAwayIsWornAgainAfterALostConnection()
    {
        List<string> errors = [];
        Log.MessageReceived += (text, _, level) =>
        {
            if (level >= LogLevel.Error) errors.Add(text);
        };
        Kill(2, 3, 4);
        Store.BuyEquipment(Weapon);
        Store.CombineGrid(Weapon, 0, 1);
        Report(PreSettle);
        online.Wire.Rule = frame =>
        {
            if (frame.Id == Msg.C2SMainStageUpdate && frame.Connection == 1) online.Wire.Cut();
            else online.Wire.Forward(frame);
        };
        Assert.Equal(1, Store.GetUsingEquipmentLevel(Weapon));
        online.Until(StageService.Inst.RequestMainStageUpdate(Pass, 1, 0, false), 60);
        Report(Switch);
        Assert.Equal((2, 2), (Store.GetUsingEquipmentLevel(Weapon), online.Player.Own.Worn[(int)Weapon]));
        Assert.DoesNotContain(errors, error => error.StartsWith("Using", StringComparison.Ordinal));
    }

    [Fact]
    public void TheMainTaskIsCountedHereAtOnceAndThereForGood()
    {
        var task = AssignmentService.Inst;
        Assert.Equal(ErrorCode.TaskProgressLimit, online.Until(task.RequestReceive()).Error);
        var asked = 0;
        var events = new EventGroup();
        events.AddListener<PreSettleMainLineEvent>(_ => asked++);
        for (var i = 0; i < 4; i++)
        {
            Assert.Equal(i, task.AssignmentData.Progress);
            Kill(2 + i);
            StageEnemyDead.SendEventMessage(StageType.Main);
        }
        online.Step(2);
        Assert.Equal((4, 1), (task.AssignmentData.Progress, asked));
        // Three enemies make a wave; the server has seen no fourth.
        Report(PreSettle);
        Assert.Equal(3, task.AssignmentData.Progress);
        Report(Pass);
        Report(Pass);
        var (_, reply) = online.Until(task.RequestReceive());
        Assert.Equal((2, 0, "1"), (task.AssignmentData.CurId, task.AssignmentData.Progress, Assert.Single(reply!.DropDatas).Num));
        Kill(2);
        Report(Pass);
        Assert.Equal(1, task.AssignmentData.Progress);
        online.Until(task.RequestReceive());
        Assert.False(task.GetAssignment(out _, out _, out _));
    }
}
