/*
 * Plays the introduction to the bomb: OnRefresh resets the picture and starts the countdown, then
 * the guide steps that OnStepOver knows change the picture one after another. The last of these
 * steps and the button both run GoOn, which plays the closing animation and only then replaces
 * this window with UIAssignmentBoomDetail. When the time runs out, the window closes without going
 * on.
 */
namespace Halvost.UI;

/// <summary>The first look at the bomb. What the cat tells moves the picture on, and leads to the tasks.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIAssignmentBoom : UIWindow<UIAssignmentBoomComps>
{
    // Steps of the lesson, by their numbers.
    const int SeesSomebody = 11303, SeesTheFuse = 11305, HearsOfScissors = 11306, SetsOut = 11307;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnReceive.onClick = GoOn;

    protected override void OnRefresh()
    {
        Listen<GuideStepOverEvent>(e => OnStepOver(e.GuideStepId));
        // Registered before the check below, so the event is sent even when no set is found and
        // the window closes at once.
        AtClose(() =>
        {
            AssignmentBoomTaskStartEvent.SendEventMessage();
        });
        if (TableMgr.Tables.TbAssignmentBoom.GetOrDefault(DataMgr.Inst.Data.AssignmentBoom.StartCfgId) is not { } set)
        {
            Close();
            return;
        }
        Comps.mBombHeroCompsHero.Show(set);
        // An earlier showing may have left the zoom at 1.15 and both animations visible.
        Comps.mRectZoom.LocalScale = new(1);
        Comps.mDAnimFuse.Node.SetActive(false);
        Comps.mDAnimCut.Node.SetActive(false);
        this.CountDown(Comps.mTmpTime, DataMgr.Inst.Data.AssignmentBoom.EndTime, TimeHelper.Seconds2ClockTime, Close);
        UniWindowHelper.PlayWindowAnim(true, Comps.mRectBomb);
    }

    void OnStepOver(int step)
    {
        switch (step)
        {
            case SeesSomebody:
                Comps.mRectZoom.DoScale(1.15f, 0.4).SetEase(Ease.OutQuad);
                Comps.mDAnimFuse.Node.SetActive(true);
                break;
            case SeesTheFuse:
                Comps.mDAnimCut.Node.SetActive(true);
                break;
            case HearsOfScissors:
                Comps.mDAnimClock.Restart();
                break;
            case SetsOut:
                GoOn();
                break;
        }
    }

    void GoOn() => UniWindowHelper.PlayWindowAnim(false, Comps.mRectBomb, () =>
    {
        Close();
        UniWindowHelper.OpenWindowAsync<UIAssignmentBoomDetail>();
    });
}
