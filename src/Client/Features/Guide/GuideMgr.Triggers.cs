using System.Text.Json;

namespace Halvost.Game;

// What starts a lesson, or lets a step begin.
public sealed partial class GuideMgr
{
    void ListenForTriggers()
    {
        eventGroup.Clear();
        eventGroup.AddListener<GuideStepOverEvent>(e =>
        {
            Log.Info($"GuideStepOverEvent: {e.GuideStepId}");
            OnFinishGuideStep(e.GuideStepId);
            TryTriggerGuide(GuideTriggerType.StepFinished, e.GuideStepId);
        });
        eventGroup.AddListener<WindowOpenedEvent>(e => TryTriggerGuide(GuideTriggerType.WindowOpened, 0, e.Window.FullName!));
        eventGroup.AddListener<WindowClosedEvent>(e => TryTriggerGuide(GuideTriggerType.WindowClosed, 0, e.Window.FullName!));
        eventGroup.AddListener<AssignmentChange>(e =>
        {
            if (e.IsCompleted) TryTriggerGuide(GuideTriggerType.TaskCompleted, e.AssignmentId);
        });
        eventGroup.AddListener<AssignmentComplete>(e => TryTriggerGuide(GuideTriggerType.TaskRewarded, e.AssignmentId));
        eventGroup.AddListener<StagePassedEvent>(e => TryTriggerGuide(GuideTriggerType.StagePassed, e.StageId));
        eventGroup.AddListener<StageFailedEvent>(e =>
        {
            if (e.IsBoss) TryTriggerGuide(GuideTriggerType.BossStageFailed, e.StageId);
        });
        eventGroup.AddListener<PropsNumUpdateEvent>(e =>
        {
            if (e.DeltaNum.Sign > 0) TryTriggerGuide(GuideTriggerType.PropsGained, e.Cfg.Id);
        });
        eventGroup.AddListener<UpdateStageInfoEvent>(e =>
        {
            if (e is { StageType: StageType.Main, CurrentStageWaveIndex: 0 }) TryTriggerGuide(GuideTriggerType.MainStageStarted, e.CurrentStageId);
        });
        eventGroup.AddListener<EcoModeSwitchEvent>(e =>
        {
            SwitchRunning(!e.Enable);
            if (!e.Enable) WindowPopupMgr.Inst.TryPopupWinddow();
        });
    }

    void TryTriggerGuide(GuideTriggerType type, int value, string window = "")
    {
        GuideConfig? Find(List<GuideConfig> triggers)
        {
            foreach (var trigger in triggers)
                if (trigger.Type == (int)type && (trigger.Params.Count == 0 || (window.Length > 0 ? trigger.Params[0] == window : Number(trigger, 0) == value))) return trigger;
            return null;
        }
        static void Tell(GuideConfig trigger) => Log.Info($"CheckTriggers True: {JsonSerializer.Serialize(trigger, GameJson.Options)}");

        foreach (var guide in openGuides)
            if (Find(guide.Triggers) is { } start && TryAddTodoGuide(guide.Id)) Tell(start);
        if (current is { IsActing: false, Step: { } step } && Find(step.Triggers) is { } next)
        {
            Tell(next);
            DoAction(current);
        }
        for (var i = hints.Count - 1; i >= 0; i--)
            if (hints[i] is { IsActing: false, Step: { } hint } && Find(hint.Triggers) is not null) DoAction(hints[i]);
    }

    /// <summary>What a step waits for is there already: it will not come again.</summary>
    static bool HasCome(GuideConfig trigger)
    {
        if (trigger.Params.Count == 0) return false;
        var task = AssignmentService.Inst.AssignmentData.CurId;
        return (GuideTriggerType)trigger.Type switch
        {
            GuideTriggerType.GuideFinished => DataMgr.Inst.Data.DoneGuides.Contains(Number(trigger, 0)),
            GuideTriggerType.WindowOpened => WindowManager.Named(trigger.Params[0]) is not null,
            GuideTriggerType.WindowClosed => WindowManager.Named(trigger.Params[0]) is null,
            GuideTriggerType.TaskCompleted => task > Number(trigger, 0) ||
                task == Number(trigger, 0) && AssignmentService.Inst.GetAssignment(out _, out var isComplete, out _) && isComplete,
            GuideTriggerType.TaskRewarded => task > Number(trigger, 0),
            GuideTriggerType.StagePassed => StageService.Inst.GetMaxStageId(StageType.Main, 0) >= Number(trigger, 0),
            GuideTriggerType.PropsGained => DataMgr.Inst.GetPropsNum(Number(trigger, 0)).Sign > 0,
            GuideTriggerType.MainStageStarted => StageService.Inst.StageData.CurMainStageId == Number(trigger, 0),
            _ => false,
        };
    }
}
