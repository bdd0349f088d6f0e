namespace Halvost.UI;

// Somebody is tied to a bomb: the way there, and a set of stages that runs out.
public sealed partial class UIMain
{
    /// <summary>The lesson that goes with the first look at the bomb.</summary>
    const int BombLesson = 113;

    const int WayText = 5027008;

    /// <summary>From the second column it ends before the ways in on the other side.</summary>
    const float WayLength = 380, FirstStep = 20, StepLength = 217;

    void ListenToBomb()
    {
        Listen<AssignmentBoomTaskStartEvent>(_ => CheckAssignmentTaskBoom());
        Listen<GuideOverEvent>(_ => CheckAssignmentTaskBoom());
        Listen<StagePassedEvent>(e =>
        {
            if (e.StageType != StageType.Main) return;
            CheckStagePassScissorsFly(e.StageId);
            // The victory comes first.
            Tween.DelayedCall(OutcomeSeconds, () => CheckBoomHead(true)).SetId(Comps.mItemBoomHeadCompsBoomHead.mRectWay);
        });
        Comps.mOBtnSceneMiddle.onClick = () => UniWindowHelper.OpenWindowAsync<UIAssignmentBoom>();
        Comps.mItemBoomHeadCompsBoomHead.mBtnCircle.onClick = () =>
        {
            ShowCommonTipsEvent.SendEventMessage(L10nHelper.Text(WayText, BombStage));
            if (!Comps.mItemBoomHeadCompsBoomHead.mRectWay.ActiveSelf) CheckBoomHead(true);
        };
    }

    /// <summary>It lies on the main line's road until the cat has told of it, but in no boss's way.</summary>
    void ShowBomb() => Comps.mOBtnSceneMiddle.Node.SetActive(Comps.mBtnAssignmentBoom.Node.ActiveSelf && Comps.mTransMainStage.ActiveSelf && !isBossFought && !DataMgr.Inst.Data.DoneGuides.Contains(BombLesson));

    /// <summary>The running set of timed tasks, and what is left of its time.</summary>
    void CheckAssignmentTaskBoom()
    {
        var (button, boom) = (Comps.mBtnAssignmentBoom, DataMgr.Inst.Data.AssignmentBoom);
        Tween.Kill(button);
        var set = boom.EndTime > TimeHelper.GetTimeStamp() ? TableMgr.Tables.TbAssignmentBoom.GetOrDefault(boom.StartCfgId) : null;
        button.Node.SetActive(set is not null);
        ShowBomb();
        if (set is null)
        {
            DataMgr.Inst.FetchAssignmentBoom();
            return;
        }
        DataMgr.Inst.RefAssignmentBoomRedPoint();
        TimeHelper.CountTo(boom.EndTime, v =>
        {
            Comps.mImgAssignmentBoomCircle.FillAmount = (float)v / set.TaskTime;
            Comps.mTmpAssignmentBoomTime.Value = TimeHelper.Seconds2ClockTime(v);
        }).SetId(button).OnComplete(CheckAssignmentTaskBoom);
    }

    /// <summary>Its piece of the fuse is still to be cut. Whoever was thrown back passes it again.</summary>
    static bool IsWanted(int stage) => DataMgr.Inst.Data.AssignmentBoom is var boom && DataMgr.Inst.AssignmentBoomTaskIsOpenning() &&
        TableMgr.Tables.TbAssignmentBoom.GetOrDefault(boom.StartCfgId)?.TaskStageId.IndexOf(stage) is { } place and >= 0 && !boom.Receives.Contains(place);

    /// <summary>Marks a stage that the running set asks for.</summary>
    void CheckStageScissorsIcon()
    {
        var isWanted = IsWanted(StageService.Inst.StageData.CurMainStageId);
        Comps.mTransBossScissors.SetActive(isWanted && Comps.mTransWave.ActiveSelf);
        Comps.mTransStageScissors.SetActive(isWanted && Comps.mTransBossTimer.ActiveSelf);
    }

    /// <summary>Such a stage brings scissors, which lead on to the bomb.</summary>
    static void CheckStagePassScissorsFly(int stage)
    {
        if (!IsWanted(stage) || TableMgr.Tables.TbProps.Get(PropsType.Scissors, 0) is not { } scissors) return;
        // On the bomb's own page he may have used them before he is back.
        WindowPopupMgr.Inst.PushOffer(() => IsWanted(stage) ? new UICommGet.Args(new List<(CfgProps, BigInteger)> { (scissors, 1) }, stage) : null, Greeting.Prize);
        DataMgr.Inst.RefAssignmentBoomRedPoint();
    }

    static int BombStage => TableMgr.Tables.TbSystemUnLock.DataList.Find(row => row.Type == SystemUnLockType.CatBomb)?.StageId ?? 0;

    /// <summary>The hero's head runs towards the stage that opens the bomb.</summary>
    void CheckBoomHead(bool isAnim)
    {
        var (head, stage, goal) = (Comps.mItemBoomHeadCompsBoomHead, DataMgr.PassedMainStage, BombStage);
        isAnim &= IsVisible;
        head.Root.SetActive(stage < goal || isAnim && stage == goal);
        if (!head.Root.ActiveSelf) return;
        head.mTmpProgress.Value = string.Create(CultureInfo.InvariantCulture, $"{stage}/{goal}");
        if (!isAnim) return;
        var (way, share) = (head.mRectWay, Math.Min(1, (float)stage / goal));
        Tween.Kill(way);
        way.SetActive(true);
        way.SizeDelta = way.SizeDelta with { X = 0 };
        head.mTmpStage.Value = head.mTmpProgress.Value;
        Run(0);
        way.DoSize(new(WayLength, way.SizeDelta.Y), 0.1).SetEase(Ease.OutQuad).SetId(way);
        Tween.Values(0f, share, 0.5, Run).SetDelay(0.1).SetEase(Ease.OutQuad).SetId(way);
        Tween.DelayedCall(2.6, () => way.DoSize(new(0, way.SizeDelta.Y), 0.1).SetEase(Ease.OutQuad).SetId(way).OnComplete(() =>
        {
            way.SetActive(false);
            head.Root.SetActive(stage < goal);
        })).SetId(way);

        void Run(float value)
        {
            head.mImgFill.Node.SizeDelta = head.mImgFill.Node.SizeDelta with { X = FirstStep + StepLength * value };
            head.mImgHead.Node.AnchoredPosition = head.mImgHead.Node.AnchoredPosition with { X = FirstStep + StepLength * value };
        }
    }
}
