namespace Halvost.Game;

// The way of a lesson through its steps.
public sealed partial class GuideMgr
{
    /// <summary>Steps with a higher number show nothing.</summary>
    const int LastShownStep = 899999;

    /// <summary>Until a mask ends by itself, whatever happens.</summary>
    const float LongestMask = 90;

    OpenWindowOperation? uiguideOperation;

    bool IsToDo(CfgGuideStep step) => IsMeetAllConditions(step.Conditions) || IsInterrupted(step);

    /// <summary>Goes to the step, or to the first after it that is still to be done. False when there is none.</summary>
    bool TryContinueGuideStep(Course course, int id)
    {
        var steps = TableMgr.Tables.TbGuideStep;
        var step = steps.Get(id);
        while (!IsToDo(step))
        {
            if (step.NextId == 0) return false;
            Log.Info($"{course.Guide.Id} {step.Id} 条件不满足，跳过该引导步");
            step = steps.Get(step.NextId);
        }
        Log.Info($"StartGuide Step {step.Id}");
        SdkEventHelp.Current?.GuideStart(course.Guide.Id, step.Id);
        (course.Step, course.IsActing) = (step, false);
        // A hint never keeps touches away.
        if (!course.Guide.IsWeak) course.Mask = UIWaitingSwitchEvent.Open(-1, LongestMask);
        if (step.Triggers.Count == 0 || step.Triggers.Exists(HasCome)) DoAction(course);
        return true;
    }

    /// <summary>Once is enough, however often its trigger comes.</summary>
    void DoAction(Course course)
    {
        if (course.IsActing) return;
        course.IsActing = true;
        var step = course.Step!;
        Tween.DelayedCall(step.ActionDelay, () =>
        {
            if (course.Step == step) Show(course, step).Forget();
        }).SetUpdate(true);
    }

    async Task Show(Course course, CfgGuideStep step)
    {
        // What it asks for may have come about meanwhile.
        if (!IsToDo(step))
        {
            GuideStepOverEvent.SendEventMessage(step.Id);
            return;
        }
        if (step.PauseBattle) SwitchBattles(false);
        GuideStepStartEvent.SendEventMessage(step.Id);
        if (step.Id > LastShownStep || !await TryOpen(step)) GuideStepOverEvent.SendEventMessage(step.Id);
        else if (course.Step == step) Unmask(course);
    }

    async Task<bool> TryOpen(CfgGuideStep step)
    {
        try
        {
            // While it loads, a window keeps only the last of what it is to show.
            while (uiguideOperation is { IsDone: false } earlier) await earlier;
            return await (uiguideOperation = UniWindowHelper.OpenWindowAsync(new UIGuide.Args(step))) is not null;
        }
        catch (Exception e)
        {
            Log.Error($"Step {step.Id} cannot be shown and is left out: {e.Message}");
            return false;
        }
    }

    static void Unmask(Course course)
    {
        if (course.Mask != 0) UIWaitingSwitchEvent.Close(course.Mask);
        course.Mask = 0;
    }

    static void SwitchBattles(bool running)
    {
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, running);
        MarketGameRunSwitchEvent.SendEventMessage(running);
    }

    void OnFinishGuideStep(int id)
    {
        var course = current?.Step?.Id == id ? current : hints.Find(hint => hint.Step?.Id == id);
        if (course?.Step is not { } ended) return;
        SdkEventHelp.Current?.GuideOver(course.Guide.Id, id);
        Unmask(course);
        var goesOn = ended.NextId != 0 && TryContinueGuideStep(course, ended.NextId);
        // A pause goes over into a next step that has one too and does not have to wait for anything.
        if (ended.PauseBattle && !(goesOn && course.Step is { PauseBattle: true, Triggers.Count: 0 })) SwitchBattles(true);
        if (!goesOn) FinishGuide(course);
    }
}
