namespace Halvost.Tests.Newcomer;

// He is a step ahead of the cat: what a lesson will ask for he does before it begins, until he has nothing left for it.
sealed partial class Curious
{
    /// <summary>Rounds through the steps of a lesson: what can be paid more than once is paid until it can't.</summary>
    const int Rounds = 3;

    public const int Everything = int.MaxValue;

    readonly HashSet<int> met = [];

    /// <summary>How many steps of a lesson he does by himself before it begins.</summary>
    public Func<int, int> StepsAhead { get; init; } = _ => 0;

    /// <summary>A lesson is due, and waits for still hands.</summary>
    bool GoesAhead()
    {
        if (GuideMgr.Inst.IsMainGuiding || !UniWindowHelper.CheckTopWindowName<UIMainCombine>()) return false;
        var lesson = GuideMgr.Inst.MainGuides.Find(id => !met.Contains(id));
        if (lesson == 0) return false;
        met.Add(lesson);
        var most = StepsAhead(lesson);
        for (var round = 0; round < (most == Everything ? Rounds : 1); round++)
        {
            var done = 0;
            for (var id = TableMgr.Tables.TbGuide.Get(lesson).FirstStep; id != 0 && done < most; done++)
            {
                // She has found him with still hands.
                if (GuideMgr.Inst.IsMainGuiding) return true;
                var step = TableMgr.Tables.TbGuideStep.Get(id);
                Do(step);
                id = step.NextId;
            }
        }
        if (!GuideMgr.Inst.IsMainGuiding) UniWindowHelper.BackToMain();
        return true;
    }

    void Do(CfgGuideStep step)
    {
        const double patience = 5;
        if (step.ActionType == GuideActionType.BackToMainTab) UniWindowHelper.BackToMain();
        var places = PlacesOf(step);
        // Only while its page lies on top can he see what it is about.
        if (places.Count == 0 || !IsPageOpen(step)) return;
        for (var end = Time.UnscaledNow + patience; Time.UnscaledNow < end && IsPageOpen(step) && !GuideMgr.Inst.IsMainGuiding; game.Wait(0.1))
        {
            if (GuideTargets.Find(places[0]) is not { } place || PlaceOf(place) is not { } at || GuideTargets.IsGrey(place)) continue;
            if (places.Count == 1) game.Tap(at);
            else if (GuideTargets.Find(places[1]) is { } to) game.Drag(place, to);
            break;
        }
        game.Wait(0.6);
    }

    /// <summary>What the step asks to touch, or to drag onto the other.</summary>
    static List<string> PlacesOf(CfgGuideStep step) => step.ActionType switch
    {
        GuideActionType.MaskClick => [step.ActionParams[3]],
        GuideActionType.MaskDialogClick => [step.ActionParams[10]],
        GuideActionType.MaskDrag => step.ActionParams[..2],
        GuideActionType.MaskClickBestSkill => [$"UISkills/{GuidePlace.BestSkill}"],
        GuideActionType.MaskClickBestPet => [$"UIPet/{GuidePlace.BestPet}"],
        _ => [],
    };

    static bool IsPageOpen(CfgGuideStep step) =>
        GuideMgr.Inst.IsMeetAllConditions(step.Conditions.FindAll(condition => condition.Type == (int)GuideConditionType.TopWindow));
}
