namespace Halvost.UI;

/// <summary>The diary of the first days. The last task of each opens with a video.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIActivityDiary : UIPopup<UIActivityDiaryComps>
{
    readonly OneAtATime claims = new();
    const int DoneText = 920002, LeftText = 920003;

    readonly SortedDictionary<int, List<CfgAssignmentDiary>> _dayDict = [];
    TabGroup days = null!;

    /// <summary>From 1.</summary>
    int _tabPage = 1;

    static Diary7Data Data => Diary7Service.Inst.Data;
    List<CfgAssignmentDiary> Today => _dayDict[_tabPage];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var task in TableMgr.Tables.TbAssignmentDiary.DataList)
        {
            if (!_dayDict.TryGetValue(task.Day, out var tasks)) _dayDict[task.Day] = tasks = [];
            tasks.Add(task);
        }
        days = new TabGroup(Comps.mBtnDayList, index => ShowDay(index + 1));
        Comps.mBtnAllRec.onClick = () => claims.Run(ClaimAll);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<Diary7DataChangeEvent>(_ => SetData());
        Listen<ActivityProgressEvent>(_ => Fill());
        _tabPage = DayToOpen();
        SetData();
    }

    /// <summary>The first on which there is something to take, else to do.</summary>
    int DayToOpen()
    {
        var open = TableMgr.Tables.TbAssignmentDiary.DataList.FindAll(task => !DataMgr.Inst.ActivityByDiary7IsLock(task.Day));
        return (open.Find(DataMgr.Inst.CanClaim) ?? open.Find(task => !Data.ReceiveAssignmentIds.Contains(task.Id)))?.Day ?? 1;
    }

    void SetData()
    {
        var left = DataMgr.Inst.GetActivityByDiary7EndTime();
        if (left < 1)
        {
            Close();
            return;
        }
        this.CountDown(Comps.mTmpQuestTime, TimeHelper.GetTimeStamp() + left, v => L10nHelper.Text(LeftText) + TimeHelper.InWords(v), Close);
        for (var i = 0; i < Comps.mBtnDayList.Count; i++)
        {
            var isLocked = DataMgr.Inst.ActivityByDiary7IsLock(i + 1);
            foreach (var look in (ReadOnlySpan<string>)["On", "Off"])
                if (Comps.mBtnDayList[i].Node.Find(look)?[0].Get<Text>() is { } label) label.Value = L10nHelper.Text(TextId.DayNumber, i + 1);
            Comps.mBtnDayList[i].interactable = !isLocked;
            Comps.mDayBadgeCompsBadgeList[i].mTransLock.SetActive(isLocked);
        }
        days.Select(_tabPage - 1);
    }

    void ShowDay(int day)
    {
        _tabPage = day;
        Comps.mLVSRectRows.Clear();
        Fill();
    }

    void Fill()
    {
        var tasks = Today;
        Comps.mLVSRectRows.Show<TaskCellComps>(tasks.Count, (cell, i) => Fill(cell, tasks[i]));
        Comps.mTmpQuestProgress.Value = L10nHelper.Text(DoneText, Data.ReceiveAssignmentIds.Count, TableMgr.Tables.TbAssignmentDiary.DataList.Count);
        foreach (var (day, all) in _dayDict) ShowBadge(Comps.mDayBadgeCompsBadgeList[day - 1].mRedPointCompsRedPoint, day, all);
        Comps.mImgAllRec.Sprite = Templates.Sprites?.Invoke(tasks.Exists(DataMgr.Inst.CanClaim) ? "kit/button-green" : "kit/button-gray");
        FillExtras();
    }

    static void ShowBadge(RedPointComps badge, int day, List<CfgAssignmentDiary> tasks)
    {
        badge.Hide();
        if (DataMgr.Inst.ActivityByDiary7IsLock(day)) return;
        if (tasks.Exists(DataMgr.Inst.CanClaim)) badge.Show(RedDotType.RedDot);
        else if (!SystemUnLockMgr.Inst.CheckItemIsUnlocked(tasks[^1].LockCfg)) badge.Show(RedDotType.Ad);
    }

    void Fill(TaskCellComps cell, CfgAssignmentDiary task)
    {
        var (isDone, count) = DataMgr.Inst.CheckAssigmentProgress(task);
        var offer = Data.ReceiveAssignmentIds.Contains(task.Id) ? TaskOffer.Claimed
            : !SystemUnLockMgr.Inst.CheckItemIsUnlocked(task.LockCfg) ? TaskOffer.Video
            : isDone ? TaskOffer.Claim
            : TaskOffer.None;
        cell.Show(AssignmentMgr.Describe(task), count, task.NumRequire,
            task.Reward.Id, task.Reward.Num, offer, offer == TaskOffer.Video ? TextId.Unlock : TextId.Claim);
        cell.mBtnClaim.onClick = offer switch
        {
            TaskOffer.Claim => () => claims.Run(() => Claim(task)),
            TaskOffer.Video => () => new VideoLock(task.LockCfg, Fill).Offer(),
            _ => null,
        };
    }

    void FillExtras()
    {
        var (extras, count) = (TableMgr.Tables.TbAssignmentDiaryExtra.DataList, Data.ReceiveAssignmentIds.Count);
        for (var i = 0; i < Comps.mDiaryExtraCompsExtraList.Count; i++)
        {
            var (cell, extra) = (Comps.mDiaryExtraCompsExtraList[i], extras[i]);
            var isTaken = Data.ReceiveExtraRewardIds.Contains(extra.Id);
            cell.mRewardPropCompsReward.SetProp(extra.Reward.Id, extra.Reward.Num);
            cell.mRewardPropCompsReward.SetRec(!isTaken && count >= extra.Progress, isTaken);
            cell.mRewardPropCompsReward.SetClick(() => claims.Run(() => TakeExtra(cell, extra)));
            cell.mTmpprogress.SetNumber(extra.Progress);
        }
        Comps.mSliderProgress.Value = ShareOf(extras, count);
    }

    /// <summary>The rewards stand at equal distances, however many tasks lie between them.</summary>
    static float ShareOf(List<CfgAssignmentDiaryExtra> extras, int count)
    {
        var reached = extras.TakeWhile(extra => extra.Progress <= count).Count();
        if (reached == extras.Count) return 1;
        var before = reached == 0 ? 0 : extras[reached - 1].Progress;
        var part = (float)(count - before) / (extras[reached].Progress - before);
        return reached == 0 ? part / 2 / extras.Count : (reached - 0.5f + part) / extras.Count;
    }

    async Task Claim(CfgAssignmentDiary task)
    {
        var (error, reply) = await Diary7Service.Inst.RequestReceiveDiary7(task.Id);
        if (error != ErrorCode.None) return;
        SdkEventHelp.Current?.SuperGoReceiveReward(task.Id);
        Take(reply!.DropDatas);
    }

    async Task ClaimAll()
    {
        var tasks = Today.FindAll(DataMgr.Inst.CanClaim);
        if (tasks.Count == 0) return;
        var (error, reply) = await Diary7Service.Inst.RequestReceiveDiary7(tasks.Select(task => task.Id));
        if (error != ErrorCode.None) return;
        foreach (var task in tasks) SdkEventHelp.Current?.SuperGoReceiveReward(task.Id);
        Take(reply!.DropDatas);
    }

    async Task TakeExtra(DiaryExtraComps cell, CfgAssignmentDiaryExtra extra)
    {
        if (Data.ReceiveExtraRewardIds.Contains(extra.Id) || Data.ReceiveAssignmentIds.Count < extra.Progress)
        {
            UniWindowHelper.ShowResTips(extra.Reward.Id, cell.Root.WorldPosition);
            return;
        }
        var (error, reply) = await Diary7Service.Inst.RequestReceiveDiary7ExtraReward(extra.Id);
        if (error != ErrorCode.None) return;
        SdkEventHelp.Current?.SuperGoExtraReceiveReward(extra.Id);
        Take(reply!.DropDatas);
    }

    void Take(IReadOnlyCollection<DeltaProps> drops)
    {
        drops.HandlerUICommGet();
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward, 256);
        Fill();
    }

}
