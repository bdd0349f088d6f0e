namespace Halvost.UI;

/// <summary>The path of growth. Its rewards are claimed one after the other, the last after a video.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIActivityGrowUp : UIPopup<UIActivityGrowUpComps>
{
    readonly OneAtATime claims = new();
    const int DoneText = 910003, EarlierText = 910006;

    static List<CfgAssignmentGrowUp> Steps => TableMgr.Tables.TbAssignmentGrowUp.DataList;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<ActivityProgressEvent>(_ => Fill());
        Comps.mLVSRectRows.Clear();
        Fill();
        ScrollToNext(0);
    }

    void ScrollToNext(double seconds) => Comps.mLVSRectRows.ScrollTo(Math.Clamp(MoxiGrowUpService.Inst.NextId - 2, 0, Steps.Count - 1), seconds);

    void Fill()
    {
        var done = MoxiGrowUpService.Inst.Data.ReceiveIds.Count;
        Comps.mTmpDone.Value = L10nHelper.Text(DoneText, done, Steps.Count);
        Comps.mSliderDone.Value = (float)done / Steps.Count;
        Comps.mLVSRectRows.Show<TaskCellComps>(Steps.Count, (cell, i) => Fill(cell, Steps[i]));
    }

    void Fill(TaskCellComps cell, CfgAssignmentGrowUp step)
    {
        var data = MoxiGrowUpService.Inst.Data;
        var count = data.ProgressMap.TryGetValue(step.Id, out var progress) ? progress : 0;
        var isShut = !SystemUnLockMgr.Inst.CheckItemIsUnlocked(step.LockCfg);
        var offer = data.ReceiveIds.Contains(step.Id) ? TaskOffer.Claimed
            : step.Id != MoxiGrowUpService.Inst.NextId ? TaskOffer.Locked
            : count < step.NumRequire ? TaskOffer.None
            : isShut ? TaskOffer.Video
            : TaskOffer.Claim;
        var words = step.TaskActionType == TaskActionType.Adverture ? AssignmentMgr.DescribeStage(step.NumRequire) : L10nHelper.Text(step.Localization);
        cell.Show(words, count, step.NumRequire, step.Reward.DropsId, step.Reward.Num, offer, offer == TaskOffer.Video ? TextId.Unlock : TextId.Claim);
        cell.mBtnClaim.onClick = offer switch
        {
            TaskOffer.Claim => () => claims.Run(() => Claim(step, cell)),
            TaskOffer.Video => () => new VideoLock(step.LockCfg, Fill).Offer(),
            TaskOffer.Locked => () => ShowCommonTipsEvent.SendEventMessage(EarlierText),
            _ => null,
        };
    }

    async Task Claim(CfgAssignmentGrowUp step, TaskCellComps cell)
    {
        var (error, reply) = await MoxiGrowUpService.Inst.RequestReceiveMoxiGrowUp(step.Id);
        if (error != ErrorCode.None) return;
        reply!.DropDatas.Handler(cell.mRewardPropCompsReward.Root);
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward, 256);
        SdkEventHelp.Current?.AWangReceiveReward(step.Id);
        Fill();
        ScrollToNext(0.25);
    }

}
