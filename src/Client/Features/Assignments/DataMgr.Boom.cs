namespace Halvost.Game;

// A set of tasks that ends at a time.
public sealed partial class DataMgr
{
    const string assignmentBoomKey = "AssignmentBoom";

    /// <summary>What of it is owned and not shown yet, by its place.</summary>
    readonly Dictionary<int, Action> boomsHeldBack = [];

    Task? boomFetching;

    /// <summary>Something of it may be earned and not fetched.</summary>
    bool IsBoomOwed => Data.AssignmentBoom.StartCfgId != 0 && (!Data.AssignmentBoom.IsSettled || AssignmentBoomTaskIsOpenning());

    public bool AssignmentBoomTaskIsOpenning() => TimeHelper.GetTimeStamp() < Data.AssignmentBoom.EndTime;

    /// <summary>It has run out, or was played on another device, and does not come again.</summary>
    public bool IsAssignmentBoomOver => Data.AssignmentBoom.EndTime is > 0 and var end ? end <= TimeHelper.GetTimeStamp() : TimedTasks.Rewards.Any(row => GetShopBuyCnt(row) > 0);

    /// <summary>It begins when its system opens, or later for whoever was away in that moment; never a second time.</summary>
    public void TryStartAssignmentBoomTask()
    {
        if (TableMgr.Tables.TbAssignmentBoom.GetOrDefault(Data.AssignmentBoom.StartCfgId) is { } running && MendTime(assignmentBoomKey, Data.AssignmentBoom.EndTime, running.TaskTime) is var end && end != Data.AssignmentBoom.EndTime)
        {
            Data.AssignmentBoom.EndTime = end;
            AccountStore.Save(assignmentBoomKey, Data.AssignmentBoom);
            SaveTimes();
        }
        FetchAssignmentBoom();
        if (!IsOpen(SystemUnLockType.CatBomb) || Data.AssignmentBoom.EndTime != 0 || TimedTasks.Set is not { } set || TimedTasks.Rewards.Any(row => GetShopBuyCnt(row) > 0)) return;
        StartAssignmentBoomTask(set);
        AssignmentBoomTaskStartEvent.SendEventMessage();
    }

    public void StartAssignmentBoomTask(CfgAssignmentBoom row)
    {
        var boom = Data.AssignmentBoom;
        boom.Receives.Clear();
        boom.EndTime = BeginTime(assignmentBoomKey, (int)TimeHelper.GetTimeStamp() + row.TaskTime);
        (boom.StartCfgId, boom.IsSettled) = (row.Id, false);
        AccountStore.Save(assignmentBoomKey, boom);
        Badge(CheckBoomBadge).Ask();
        FetchAssignmentBoom();
    }

    /// <summary>
    /// The world hands each reward over as soon as its stage is passed, and the hero after the last: it doesn't know when the
    /// time is over. The bomb's window shows what is there. What was earned just before the game ended is fetched at its next start.
    /// </summary>
    public Task FetchAssignmentBoom() => boomFetching is { IsCompleted: false } running ? running : boomFetching = FetchEarnedBooms();

    async Task FetchEarnedBooms()
    {
        // The last boss may have fallen while the line was down.
        if (IsBoomOwed && !AssignmentBoomTaskIsOpenning()) await NetworkMgr.Inst.AllAnswered();
        if (!IsBoomOwed) return;
        var (boom, rewards) = (Data.AssignmentBoom, TimedTasks.Rewards);
        for (var place = 0; place < rewards.Count; place++)
        {
            if (HasBoomReward(place) || !TimedTasks.IsEarned(place, PassedMainStage, GetShopBuyCnt)) continue;
            if (await ShopService.Inst.RequestShopBuy(rewards[place].Id, shows: false) is not { Ok: true, Reply: var reply }) return;
            // A login may have come between the purchase and its answer, and have held it back already.
            ShowBoomReward(place);
            boomsHeldBack[place] = HoldBack(reply!.DropDatas.Drop2List());
        }
        if (boom != Data.AssignmentBoom || AssignmentBoomTaskIsOpenning()) return;
        boom.IsSettled = true;
        AccountStore.Save(assignmentBoomKey, boom);
        foreach (var place in boomsHeldBack.Keys.ToList()) ShowBoomReward(place);
        // Nobody has cut the last piece of the fuse.
        if (TimedTasks.Set is { } set && GetShopBuyCnt(rewards[^1]) > 0) WindowPopupMgr.Inst.PushOffer(new UILeaderNewObtain.Args(TableMgr.Tables.TbProps.Get(set.PropId).Index), Greeting.Prize);
    }

    /// <summary>The hero may have been bought, too.</summary>
    public bool HasBoomReward(int place) => TimedTasks.Rewards[place] is var row &&
        (GetShopBuyCnt(row) > 0 || row.ShopItems is [{ CfgProps: { Type: PropsType.Leader } hero }] && IsLeaderOwned(hero.Index));

    /// <summary>The counts rise when it is claimed. False when they have it already, as after a clock that was wrong.</summary>
    public bool ShowBoomReward(int place)
    {
        if (!boomsHeldBack.Remove(place, out var show)) return false;
        show();
        return true;
    }

    /// <summary>What an earlier login has fetched and nobody has cut loose yet is still seen to come when it is.</summary>
    void HoldBackBooms()
    {
        foreach (var place in boomsHeldBack.Keys.ToList()) ShowBoomReward(place);
        if (Data.AssignmentBoom.IsSettled || !AssignmentBoomTaskIsOpenning()) return;
        var rewards = TimedTasks.Rewards;
        for (var place = 0; place < rewards.Count; place++)
            if (GetShopBuyCnt(rewards[place]) > 0 && !Data.AssignmentBoom.Receives.Contains(place)) boomsHeldBack[place] = HoldBack([.. rewards[place].ShopItems.Select(item => (item.CfgProps, item.Num))]);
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
