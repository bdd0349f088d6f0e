namespace Halvost.Tests.Assignments;

/// <summary>The last boss falls just in time, and the line breaks before the game hears of it.</summary>
public sealed class LateBossTests
{
    [Fact]
    public void WhatWasEarnedWithoutALineCountsToo()
    {
        using var game = new Field(hasWire: true);
        var (last, wire) = (TimedTasks.Set!.TaskStageId[^1], game.Wire!);
        game.Change(player =>
        {
            player.Pass(last - 1);
            player.Unlock(SystemUnLockType.CatBomb);
            (player.Data.StageData.CurMainStageId, player.Data.StageData.CurMainStageWaveIndex) = (last, TableMgr.Tables.TbMainStage.Get(last).WaveCount);
        });
        DataMgr.Inst.TryStartAssignmentBoomTask();
        game.Step(60);

        wire.Rule = _ => { };
        BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.MainLine).Add(new() { Target = new() { Type = BattleRoleType.Enemy, Index = 1, NewHp = "0" }, DeltaValue = "-1" });
        var at = StageService.Inst.StageData;
        var boss = StageService.Inst.RequestMainStageUpdate(StageVerifyType.StageVerifyPass, at.CurMainStageId, at.CurMainStageWaveIndex, at.CurMainInLoop);
        game.Step(5);
        var bomb = DataMgr.Inst.Data.AssignmentBoom;
        bomb.EndTime = (int)TimeHelper.GetTimeStamp();
        AccountStore.Save("AssignmentBoom", bomb);
        // The home screen asks as soon as the time is over.
        DataMgr.Inst.FetchAssignmentBoom();
        game.Step(5);
        wire.Rule = null;
        wire.Cut();
        Assert.Equal(ErrorCode.None, game.Until(boss).Error);
        DataMgr.Inst.FetchAssignmentBoom();
        game.Step(60);
        Assert.Equal((last, 1), (DataMgr.PassedMainStage, (int)game.Player.Bag.Count(TimedTasks.Set.PropId)));
    }

    /// <summary>The world has handed a reward over, and the line breaks with the answer. The next login brings it, and then the answer, too.</summary>
    [Fact]
    public void ARewardThatIsAnsweredTwiceIsHeldBackOnce()
    {
        using var game = new Field(hasWire: true);
        var (first, wire, isCut) = (TimedTasks.Set!.TaskStageId[0], game.Wire!, false);
        game.Change(player =>
        {
            player.Pass(first - 1);
            player.Unlock(SystemUnLockType.CatBomb);
        });
        DataMgr.Inst.TryStartAssignmentBoomTask();
        game.Step(60);
        game.Change(player => player.Pass(first));
        wire.Rule = frame =>
        {
            if (isCut || frame.Id != Msg.S2CShopBuy) wire.Forward(frame);
            else wire.Cut();
            isCut |= frame.Id == Msg.S2CShopBuy;
        };
        var fetched = DataMgr.Inst.FetchAssignmentBoom();
        game.Until(() => fetched.IsCompleted);
        var item = TimedTasks.Rewards[0].ShopItems[0];
        var owned = DataMgr.Inst.GetPropsNum(item.Id);
        Assert.Equal((true, owned - item.Num), (isCut, DataMgr.Inst.GetUIPropsNum(item.Id)));
        DataMgr.Inst.ShowBoomReward(0);
        Assert.Equal(owned, DataMgr.Inst.GetUIPropsNum(item.Id));
    }
}
