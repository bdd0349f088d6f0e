/*
 * Runs the bomb event: Fill draws a cell for each stage and its reward, and a tap on a claimable
 * one starts Receive. Receive settles the reward, flies the scissors to the matching fuse piece,
 * cuts it and fills the cells again. Once every reward is received, Fill starts Free, which
 * settles the hero and opens its window. The flag _isFlyAnim lets only one Receive or Free run at
 * a time, so every way out of them before the window closes has to release it.
 */
namespace Halvost.UI;

/// <summary>Stages to pass in time: each cuts a piece of a fuse and brings a reward, and all of them free a hero.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIAssignmentBoomDetail : UIPopup<UIAssignmentBoomDetailComps>
{
    /// <summary>
    /// A stage given here is first drawn as not passed and turns claimable after GrowSeconds.
    /// </summary>
    public sealed record Args(int PassedStageId) : WindowArgs<UIAssignmentBoomDetail>;

    const int CutText = 5004005, DoneText = 5004006;
    const int TickPriority = 512;
    const double FlySeconds = 0.7, CutSeconds = 0.3, GrowSeconds = 0.5;

    /// <summary>Shown as if it were still to be done, for a moment.</summary>
    int _passStageId = -1;

    /// <summary>
    /// Handle of the looping tick, or -1 when none plays; OnRefresh checks it so that a second
    /// refresh does not start another loop.
    /// </summary>
    int _playSoundId = -1;

    /// <summary>Scissors are on their way, or the hero is.</summary>
    bool _isFlyAnim;

    /// <summary>The piece that was tapped meanwhile; it is cut next.</summary>
    int next = -1;

    /// <summary>
    /// Null when the event is not open or its set is unknown; OnRefresh then closes the window.
    /// </summary>
    static CfgAssignmentBoom? Set => DataMgr.Inst.AssignmentBoomTaskIsOpenning() ? TableMgr.Tables.TbAssignmentBoom.GetOrDefault(DataMgr.Inst.Data.AssignmentBoom.StartCfgId) : null;
    static bool IsReceived(int place) => DataMgr.Inst.Data.AssignmentBoom.Receives.Contains(place);
    /// <summary>
    /// With main stage 20 passed and _passStageId 20, stage 20 still counts as not passed, while 19
    /// does.
    /// </summary>
    bool IsPassed(int stage) => stage <= DataMgr.PassedMainStage && stage != _passStageId;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        (_isFlyAnim, next) = (false, -1);
        _passStageId = Given<Args>()?.PassedStageId ?? -1;
        Comps.mImgScissors.Node.SetActive(false);
        AtClose(End);
        if (Set is not { } set)
        {
            Close();
            return;
        }
        if (_playSoundId < 0) _playSoundId = UniSoundHelper.PlaySound(SoundType.BombTimeCount, TickPriority, loop: true);
        var leader = BombHeroComps.LeaderOf(set);
        Comps.mBombHeroCompsHero.Show(set);
        SpriteLoadHelper.LoadGrade(Comps.mImgQuality, leader.Quality);
        Comps.mTmpName.Value = L10nHelper.Text(leader.Name);
        this.CountDown(Comps.mTmpTime, DataMgr.Inst.Data.AssignmentBoom.EndTime, TimeHelper.Seconds2ClockTime, CloseAnimated);
        // Pieces whose reward was received earlier start at scale 0, as if already cut.
        for (var i = 0; i < Comps.mImgFuseList.Count; i++) Comps.mImgFuseList[i].Node.LocalScale = new(IsReceived(i) ? 0 : 1);
        // While something flies, its end fills them.
        Listen<StagePassedEvent>(_ =>
        {
            if (!_isFlyAnim) Fill(set);
        });
        Fill(set);
        // The first Fill has drawn the stage as undone; clearing the id and filling again shows it
        // as claimable.
        if (_passStageId >= 0)
            Tween.DelayedCall(GrowSeconds, () =>
            {
                _passStageId = -1;
                SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance);
                Fill(set);
            }).SetId(this);
    }

    /// <summary>Whatever still moves: nothing ticks on behind a closed window.</summary>
    void End()
    {
        if (_playSoundId >= 0) UniSoundHelper.StopSound(_playSoundId);
        _playSoundId = -1;
        Tween.Kill(this);
        // The bar's tween has the slider as its id, so killing those of the window does not reach
        // it.
        Tween.Kill(Comps.mSliderProgress);
        AssignmentBoomTaskStartEvent.SendEventMessage();
    }

    void Fill(CfgAssignmentBoom set)
    {
        var received = 0;
        for (var i = 0; i < Comps.mTaskCellCompsCellList.Count; i++)
        {
            // The click handler needs its own copy of the index: a for loop has one variable i,
            // which every handler would otherwise see at its final value.
            var (cell, place) = (Comps.mTaskCellCompsCellList[i], i);
            cell.Root.SetActive(i < set.Rewards.Count);
            if (i >= set.Rewards.Count) continue;
            if (IsReceived(i)) received++;
            var (reward, stage) = (set.Rewards[i], set.TaskStageId[i]);
            var offer = IsReceived(i) ? TaskOffer.Claimed : IsPassed(stage) ? TaskOffer.Claim : TaskOffer.None;
            // A stage not counted as passed is capped at one below its goal. Just after stage 20
            // is passed the cell reads 19 of 20, then 20 of 20 once _passStageId is cleared.
            cell.Show(AssignmentMgr.DescribeStage(stage), Math.Min(DataMgr.PassedMainStage, IsPassed(stage) ? stage : stage - 1), stage, reward.DropsId, reward.Num, offer, CutText);
            if (offer == TaskOffer.Claim) cell.mBtnClaim.onClick = () => Receive(set, place).Forget();
        }
        Comps.mTmpProgress.Value = L10nHelper.Text(DoneText, received, set.Rewards.Count);
        Comps.mSliderProgress.DoValue((float)received / set.Rewards.Count, GrowSeconds).SetId(Comps.mSliderProgress);
        // Free returns at once while _isFlyAnim is set, so a refill in the middle of a flight does
        // not start it.
        if (received == set.Rewards.Count) Free(set).Forget();
    }

    /// <summary>Mostly it is there already.</summary>
    static async Task<bool> Take(int place)
    {
        await DataMgr.Inst.FetchAssignmentBoom();
        return DataMgr.Inst.HasBoomReward(place);
    }

    async Task Receive(CfgAssignmentBoom set, int place)
    {
        // Only the latest tap is kept; an earlier waiting one is replaced.
        if (_isFlyAnim)
        {
            next = place;
            return;
        }
        _isFlyAnim = true;
        var isTaken = await Take(place);
        var isNew = DataMgr.Inst.ShowBoomReward(place);
        // Booked before the test for an open window, so a reward that was taken is recorded even
        // if the player closed the window during the wait.
        if (isTaken)
        {
            DataMgr.Inst.AssignmentBoomReceive(place);
            SdkEventHelp.Current?.AssignmentBoomReceiveReward(place);
        }
        if (!isTaken || !IsOpen)
        {
            // Without this release, later taps would only be stored in next and never run.
            _isFlyAnim = false;
            return;
        }
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward, 256);
        var (cell, fuse, scissors) = (Comps.mTaskCellCompsCellList[place], Comps.mImgFuseList[place].Node, Comps.mImgScissors.Node);
        if (isNew) TableMgr.Tables.TbProps.Get(set.Rewards[place].DropsId).Handler(set.Rewards[place].Num, cell.mRewardPropCompsReward.Root);
        var (from, to) = (cell.mBtnClaim.Node.WorldPosition, fuse.WorldPosition);
        // The middle point of a quadratic curve, shifted left by place + 2. For place 0 that is 2
        // units, and halfway through the flight the scissors are 1 unit left of the straight line,
        // since the middle point weighs one half there.
        var bend = new Vector2((from.X + to.X) / 2 - place - 2, (from.Y + to.Y) / 2);
        scissors.WorldPosition = from;
        scissors.SetActive(true);
        Tween.Values(0f, 1f, FlySeconds, t => scissors.WorldPosition = (1 - t) * (1 - t) * from + 2 * t * (1 - t) * bend + t * t * to).SetEase(Ease.InOutSine).SetId(this).OnComplete(() =>
        {
            scissors.DoPunchRotation(20, CutSeconds);
            fuse.DoScale(0, CutSeconds).SetEase(Ease.InBack).SetId(this).OnComplete(() =>
            {
                scissors.SetActive(false);
                // Released before Fill, because Fill may start Free after the last piece, and
                // before the waiting tap, which would otherwise just be stored again.
                _isFlyAnim = false;
                Fill(set);
                if (next >= 0 && !IsReceived(next)) Receive(set, next).Forget();
                next = -1;
            });
        });
    }

    /// <summary>All pieces are cut.</summary>
    async Task Free(CfgAssignmentBoom set)
    {
        if (_isFlyAnim) return;
        _isFlyAnim = true;
        // The hero's reward has the place after the last piece: with 5 rewards the pieces are 0 to
        // 4 and the hero is 5.
        if (!await Take(set.Rewards.Count))
        {
            _isFlyAnim = false;
            return;
        }
        DataMgr.Inst.ShowBoomReward(set.Rewards.Count);
        DataMgr.Inst.AssignmentBoomComplete();
        // Fill has started the progress bar over the same GrowSeconds, so it has time to fill up
        // before the window goes.
        await Tasks.Delay(GrowSeconds);
        // The window may have been closed during the waits; the hero is shown either way.
        if (IsOpen) Close();
        await UniWindowHelper.OpenWindowAsync(new UILeaderNewObtain.Args(TableMgr.Tables.TbProps.Get(set.PropId).Index));
    }
}
