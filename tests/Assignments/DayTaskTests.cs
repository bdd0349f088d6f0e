using Halvost.Tests.Shop;

namespace Halvost.Tests.Assignments;

/// <summary>The tasks of the day under a finger, counted by the whole world.</summary>
public sealed class DayTaskTests : IDisposable
{
    readonly ShopFloor floor = new();

    public void Dispose() => floor.Dispose();

    static CfgAssignmentDay Row(TaskActionType action) => TableMgr.Tables.TbAssignmentDay.Get((int)action);

    /// <summary>Wherever it stands in the list: what can be claimed comes first.</summary>
    static TaskCellComps Cell(CfgAssignmentDay task)
    {
        var rows = ShopFloor.Window<UITaskDay>().Comps.mLVSRectRows;
        var title = L10nHelper.Text(task.Localization, Math.Min(task.NumRequire, DataMgr.Inst.Data.AssignmentDaily.GetValueOrDefault(task.Id)), task.NumRequire);
        return Enumerable.Range(0, rows.Count).Select(rows.CellAt<TaskCellComps>).First(cell => cell?.mTmpTitle.Value == title)!;
    }

    [Fact]
    public void TheListFollowsTheWorldAndARewardIsTakenOnce()
    {
        var waves = Row(TaskActionType.EnemyWave);
        floor.Open<UIPictorialBookTab>();
        floor.Table.Field.Until(ShopFloor.IsOpen<UITaskDay>);
        floor.Do(player => player.Did(TaskActionType.EnemyWave, waves.NumRequire - 1));
        Assert.Equal($"{waves.NumRequire - 1}/{waves.NumRequire}", Cell(waves).mTmpDone.Value);
        floor.Do(player => player.Did(TaskActionType.EnemyWave, 5));
        Assert.Equal($"{waves.NumRequire}/{waves.NumRequire}", Cell(waves).mTmpDone.Value);

        var tickets = floor.Player.Bag.Count(waves.Reward.DropsId);
        floor.Tap(Cell(waves).mBtnClaim.Node);
        Assert.Equal((tickets + waves.Reward.Num, tickets + waves.Reward.Num), (floor.Player.Bag.Count(waves.Reward.DropsId), DataMgr.Inst.GetPropsNum(waves.Reward.DropsId)));
        Assert.Equal([waves.Id], DataMgr.Inst.Data.AssignmentDailyReceives);
        // A claimed task is one of those that the last task counts.
        Assert.Equal(1, DataMgr.Inst.Data.AssignmentDaily[Row(TaskActionType.DayTask).Id]);
    }

    [Fact]
    public void OneRewardIsForAVideo()
    {
        var last = Row(TaskActionType.DayTask);
        floor.Table.Field.Unlock(last.Condition);
        floor.Do(player => player.Did(TaskActionType.DayTask, last.NumRequire));
        floor.Open<UITaskDay>();
        floor.Tap(Cell(last).mBtnClaim.Node);
        Assert.Empty(floor.Player.Data.AssignmentDailyData.ReceiveIds);
        floor.Table.Field.Until(() => floor.Player.Data.AssignmentDailyData.ReceiveIds.Contains(last.Id));
    }

    /// <summary>The next row moves up under the finger, and is another kind.</summary>
    [Fact]
    public void ADoubleClickTakesARewardAndBeginsNoVideo()
    {
        var (waves, last) = (Row(TaskActionType.EnemyWave), Row(TaskActionType.DayTask));
        floor.Table.Field.Unlock(last.Condition);
        floor.Do(player =>
        {
            player.Did(TaskActionType.EnemyWave, waves.NumRequire);
            player.Did(TaskActionType.DayTask, last.NumRequire);
        });
        floor.Open<UITaskDay>();
        var place = Field.At(Cell(waves).mBtnClaim.Node);
        floor.Table.Field.Tap(place, 12);
        Assert.Equal(place, Field.At(Cell(last).mBtnClaim.Node));
        floor.Table.Field.Tap(place, 300);
        Assert.Equal([waves.Id], floor.Player.Data.AssignmentDailyData.ReceiveIds);
    }

    [Theory]
    [InlineData("what is not done", false, ErrorCode.TaskProgressLimit, TaskActionType.EnemyWave)]
    [InlineData("what belongs to a locked system", true, ErrorCode.Error, TaskActionType.UngradeSlime)]
    [InlineData("what needs the card", true, ErrorCode.Error, TaskActionType.MineTile)]
    [InlineData("what was never a task", true, ErrorCode.Error, TaskActionType.GetCrystalStart)]
    public void TheWorldRefuses(string what, bool isDone, ErrorCode error, TaskActionType action)
    {
        floor.Do(player =>
        {
            if (action == TaskActionType.MineTile) player.Unlock(SystemUnLockType.SecretShop);
            if (isDone) player.Data.AssignmentDailyData.ProgressMap[(int)action] = 1000;
        });
        var (said, _) = floor.Table.Field.Until(AssignmentDailyService.Inst.RequestReceiveAssignmentDaily((int)action));
        Assert.True(error == said, $"{what}: {said}");
        Assert.Empty(floor.Player.Data.AssignmentDailyData.ReceiveIds);
        Assert.Equal(1, floor.Table.Field.Errors.RemoveAll(e => e.Contains("refused", StringComparison.Ordinal)));
    }

    [Fact]
    public void WhatIsNamedTwicePaysOnce()
    {
        var merges = Row(TaskActionType.EnemyWave);
        floor.Do(player => player.Did(TaskActionType.EnemyWave, merges.NumRequire));
        var (error, reply) = floor.Table.Field.Until(AssignmentDailyService.Inst.RequestReceiveAssignmentDaily(merges.Id, merges.Id));
        Assert.Equal((ErrorCode.None, $"{merges.Reward.Num}"), (error, reply!.DropDatas.Single().Num));
    }
}
