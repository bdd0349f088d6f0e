using System.Text.Json;

namespace Halvost.UI;

/// <summary>
/// Shows the steps of lessons. One leads: it darkens the screen but for what is to be touched. Hints point at things
/// beside it, and stay away as long as it does. It closes with the last step.
/// </summary>
[Window(Constants.UIGuide)]
public sealed partial class UIGuide : UIWindow<UIGuideComps>
{
    public sealed record Args(CfgGuideStep Step) : WindowArgs<UIGuide>;

    readonly List<CfgGuideStep> steps = [];
    readonly Dictionary<CfgGuideStep, UIGuideWeak> weakGuideDict = [];

    static readonly Dictionary<GuideActionType, string> bestThings = new()
    {
        [GuideActionType.MaskClickBestWeapon] = $"UIEquipment/{GuidePlace.BestWeapon}",
        [GuideActionType.MaskClickBestArmor] = $"UIEquipment/{GuidePlace.BestArmor}",
        [GuideActionType.MaskClickBestSkill] = $"UISkills/{GuidePlace.BestSkill}",
        [GuideActionType.MaskClickBestPet] = $"UIPet/{GuidePlace.BestPet}",
    };

    /// <summary>A hint shows a hand: nothing else needs to point at the same.</summary>
    public bool IsPointing
    {
        get
        {
            // Asked in every frame.
            foreach (var hint in weakGuideDict.Values)
                if (hint.IsPointing) return true;
            return false;
        }
    }

    protected override void OnCreate()
    {
        Comps.mOBtnDialogMask.onClick = () => OnTouched();
        Comps.mUEPShowArea.OnClick = _ => OnTouched();
        Comps.mUEPStartMaskDragArea.OnEndDragFunc = e => OnDropped(e, end);
        // Equal pieces merge both ways.
        Comps.mUEPTargetMaskDragArea.OnEndDragFunc = e => OnDropped(e, start);
    }

    protected override void OnRefresh()
    {
        if (Given<Args>()?.Step is not { } step || steps.Contains(step)) return;
        steps.Add(step);
        try { Run(step); }
        catch (Exception e)
        {
            Log.Error($"{e.Message}\n{step.ActionType} {JsonSerializer.Serialize(step.ActionParams)}");
            // Who has opened the window has to know first that it is open.
            Tween.DelayedCall(0, () => OnGuideStepOver(step)).SetUpdate(true);
        }
        ShowHints();
    }

    protected override void OnUpdate()
    {
        // What has to be answered lies below this window, and so does what has come by itself.
        var isAside = UniWindowHelper.GetWindow<UITips>() is { IsAsking: true } || force is not null && touched == 0 && GuideMgr.IsInterrupted(force);
        if (Comps.mTransForce.ActiveSelf == isAside) Comps.mTransForce.SetActive(!isAside);
        if (force is not null && !isAside) LeadOn(Time.UnscaledDeltaTime);
        FollowWords();
        foreach (var hint in weakGuideDict.Values) hint.Update();
    }

    protected override void OnClose()
    {
        EndForce();
        foreach (var hint in weakGuideDict.Values) hint.Dispose();
        weakGuideDict.Clear();
        steps.Clear();
    }

    void Run(CfgGuideStep step)
    {
        var p = step.ActionParams;
        switch (step.ActionType)
        {
            case GuideActionType.Dialog:
                SetDialog(step, p, isDark: p[0] == "1", canTap: true);
                Lead(step, "");
                break;
            case GuideActionType.MaskShow:
                Lead(step, p[2], delay: Seconds(p[0]), lasts: Seconds(p[1]));
                break;
            case GuideActionType.MaskClick:
                Lead(step, p[3], delay: Seconds(p[0]), turn: Seconds(p[1]), touches: Touches(p[2]));
                break;
            case GuideActionType.MaskDrag:
                if (p.Count > 4) SetDialog(step, p[4..], isDark: false, canTap: false);
                Lead(step, p[0], end: p[1], isDark: p[2] == "1", touches: Touches(p[3]));
                break;
            case GuideActionType.MaskDialogShow:
                SetDialog(step, p, isDark: false, canTap: false);
                Lead(step, p[9], delay: Seconds(p[7]), lasts: Seconds(p[8]), isDark: p[0] == "1");
                break;
            case GuideActionType.MaskDialogClick:
                SetDialog(step, p, isDark: false, canTap: false);
                Lead(step, p[10], delay: Seconds(p[7]), turn: Seconds(p[8]), touches: Touches(p[9]), isDark: p[0] == "1");
                break;
            case GuideActionType.MaskClickBestWeapon or GuideActionType.MaskClickBestArmor or GuideActionType.MaskClickBestSkill or GuideActionType.MaskClickBestPet:
                Lead(step, bestThings[step.ActionType], delay: Seconds(p[0]), turn: Seconds(p[1]), touches: step.Conditions.Count > 0 ? TouchKind.UntilDone : TouchKind.Once);
                break;
            case GuideActionType.PushTask:
                var hint = weakGuideDict[step] = new UIGuidePushTask();
                hint.Init(GuideWeakComps.New(Comps.mTransWeak), step, OnGuideStepOver);
                break;
            default:
                Act(step);
                Tween.DelayedCall(0, () => OnGuideStepOver(step)).SetUpdate(true);
                break;
        }
    }

    /// <summary>What is done at once and shows nothing here.</summary>
    static void Act(CfgGuideStep step)
    {
        switch (step.ActionType)
        {
            case GuideActionType.BackToMainTab:
                UniWindowHelper.BackToMain();
                break;
            case GuideActionType.ResetSkillCd:
                ResetSkillCdEvent.SendEventMessage(Halvost.Battle.BattleCamp.Player, (int)Seconds(step.ActionParams[0]));
                break;
            case GuideActionType.UIDungeonJump:
                UIDungeonJumpEvent.SendEventMessage((int)Seconds(step.ActionParams[0]));
                break;
            default:
                Log.Error($"Nobody knows how to show {step.ActionType}");
                break;
        }
    }

    void ShowHints()
    {
        foreach (var hint in weakGuideDict.Values) hint.SwitchVisible(force is null);
    }

    void OnGuideStepOver(CfgGuideStep step)
    {
        if (!steps.Remove(step)) return;
        if (force == step) EndForce();
        if (weakGuideDict.Remove(step, out var hint)) hint.Dispose();
        GuideStepOverEvent.SendEventMessage(step.Id);
        ShowHints();
        if (steps.Count == 0) Close();
    }
}
