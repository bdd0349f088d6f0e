namespace Halvost.Game;

// A set of tasks that ends at a time.
public sealed partial class DataMgr
{
    const string assignmentBoomKey = "AssignmentBoom";

    public bool AssignmentBoomTaskIsOpenning() => TimeHelper.GetTimeStamp() < Data.AssignmentBoom.EndTime;

    /// <summary>It has run out, or was played on another device, and does not come again.</summary>
    public bool IsAssignmentBoomOver => Data.AssignmentBoom.EndTime is > 0 and var end ? end <= TimeHelper.GetTimeStamp() : TimedTasks.Rewards.Any(row => GetShopBuyCnt(row) > 0);

    /// <summary>It begins when its system opens, or later for whoever was away in that moment; never a second time.</summary>
    public void TryStartAssignmentBoomTask()
    {
        if (TableMgr.Tables.TbAssignmentBoom.GetOrDefault(Data.AssignmentBoom.StartCfgId) is { } running)
            Data.AssignmentBoom.EndTime = StoredTime.Mend(Data.AssignmentBoom.EndTime, TimeHelper.GetTimeStamp(), running.TaskTime);
        if (!IsOpen(SystemUnLockType.CatBomb) || Data.AssignmentBoom.EndTime != 0 || TimedTasks.Set is not { } set || TimedTasks.Rewards.Any(row => GetShopBuyCnt(row) > 0)) return;
        StartAssignmentBoomTask(set);
        AssignmentBoomTaskStartEvent.SendEventMessage();
    }

    public void StartAssignmentBoomTask(CfgAssignmentBoom row)
    {
        var boom = Data.AssignmentBoom;
        boom.Receives.Clear();
        boom.EndTime = (int)(TimeHelper.GetTimeStamp() + row.TaskTime);
        boom.StartCfgId = row.Id;
        AccountStore.Save(assignmentBoomKey, boom);
        Badge(CheckBoomBadge).Ask();
    }

    public void AssignmentBoomReceive(int index)
    {
        var boom = Data.AssignmentBoom;
        if (boom.StartCfgId <= 0 || boom.Receives.Contains(index))
        {
            Log.Error($"限时任务领取错误,当前Id={boom.StartCfgId} ");
            return;
        }
        boom.Receives.Add(index);
        AccountStore.Save(assignmentBoomKey, boom);
        Badge(CheckBoomBadge).Ask();
    }

    /// <summary>Ends the set when all its rewards were taken.</summary>
    public void AssignmentBoomComplete()
    {
        var boom = Data.AssignmentBoom;
        if (TableMgr.Tables.TbAssignmentBoom.GetOrDefault(boom.StartCfgId) is not { } row || boom.Receives.Count < row.Rewards.Count) return;
        boom.Receives.Clear();
        (boom.EndTime, boom.StartCfgId) = (0, 0);
        AccountStore.Save(assignmentBoomKey, boom);
        Badge(CheckBoomBadge).Ask();
        AssignmentBoomTaskStartEvent.SendEventMessage();
    }
}
