namespace Halvost.Game;

/// <summary>
/// Leads new players step by step. Main lessons come one after the other, when nobody is busy, and offers wait for them; hints run beside them
/// and hold nothing up. Both are rows of the guide tables. UIGuide shows their steps and tells when one is over.
/// </summary>
public sealed partial class GuideMgr : Singleton<GuideMgr>
{
    /// <summary>A lesson under way, and its step.</summary>
    sealed class Course(CfgGuide guide)
    {
        public readonly CfgGuide Guide = guide;
        public CfgGuideStep? Step;
        /// <summary>The step no longer waits: it is shown, or about to be.</summary>
        public bool IsActing;
        /// <summary>Id of the mask that keeps touches away until the step is shown; 0 for none.</summary>
        public int Mask;
    }

    readonly EventGroup eventGroup = new();

    /// <summary>Those that were not done when the main page was entered.</summary>
    readonly List<CfgGuide> openGuides = [];
    readonly List<Course> hints = [];
    Course? current;
    bool running;

    /// <summary>Ids in the order of their turns, the current one included.</summary>
    public List<int> MainGuides { get; } = [];
    public List<int> WeakGuides { get; } = [];

    static TbGuide Guides => TableMgr.Tables.TbGuide;

    /// <summary>A main lesson leads the player right now.</summary>
    public bool IsMainGuiding => running && current?.Step is not null;

    /// <summary>Nothing leads the player, and nothing waits to.</summary>
    public bool IsMainGuidesOver => !running || current?.Step is null && MainGuides.Count == 0;

    /// <summary>Whether who has lost may be told what makes him stronger.</summary>
    public bool IsMainGuidingShowFailedTips => !IsMainGuiding || current!.Guide.ShowFailedTips;

    public override void OnUpdate()
    {
        if (running) TryDoGuide();
    }

    public override void OnDestroy() => eventGroup.Clear();

    /// <summary>Entering the main page: takes up what the player had begun.</summary>
    public void Init()
    {
        openGuides.Clear();
        openGuides.AddRange(Guides.DataList.Where(guide => !DataMgr.Inst.Data.DoneGuides.Contains(guide.Id)));
        ListenForTriggers();
        var doing = DataMgr.Inst.Data.DoingGuides;
        for (var i = doing.Count - 1; i >= 0; i--)
            if (!TryQueue(doing[i], Leaves.Task) && !IsQueued(doing[i])) doing.RemoveAt(i);
        // Nobody is there to see what would end the power saving.
        WindowPopupMgr.Inst.MayShow = () => !IsMainGuiding && !UniWindowHelper.HasWindow<UIPowerModel>();
        WindowPopupMgr.Inst.MayOffer = () => IsMainGuidesOver && Stillness.IsThere;
    }

    bool IsQueued(int id) => MainGuides.Contains(id) || WeakGuides.Contains(id);

    /// <summary>Lets guides start, or not.</summary>
    public void SwitchRunning(bool isOn)
    {
        if (!TableMgr.Tables.TbCommon.Data.GuideEnable) return;
        var begins = isOn && !running;
        running = isOn;
        if (begins) TryDoGuide();
    }

    /// <summary>Gives a lesson its place in the queue, if its conditions hold.</summary>
    public bool TryAddTodoGuide(int id) => TryQueue(id, Leaves.Nothing);

    bool TryQueue(int id, Leaves leaves)
    {
        if (Guides.GetOrDefault(id) is not { } guide || IsQueued(id) || !Hold(guide.Conditions, guide.IsWeak ? Leaves.Nothing : leaves | Leaves.Places)) return false;
        Log.Info($"Add Togo Guide: {id} CurrentGuideId:{current?.Guide.Id ?? 0} Step:{current?.Step?.Id ?? 0}");
        (guide.IsWeak ? WeakGuides : MainGuides).Add(id);
        DataMgr.Inst.AddDoingGuides(id);
        return true;
    }

    void TryDoGuide()
    {
        for (var i = 0; current is null && i < MainGuides.Count;)
        {
            var guide = Guides.Get(MainGuides[i]);
            if (!Hold(guide.Conditions, Leaves.Task | Leaves.Places)) MainGuides.RemoveAt(i);
            else if (!MayStart(guide)) i++;
            else if (!Hold(guide.Conditions, Leaves.Task)) MainGuides.RemoveAt(i);
            else StartGuide(guide);
        }
        for (var i = WeakGuides.Count - 1; i >= 0 && hints.Count < WeakGuides.Count; i--)
        {
            var guide = Guides.Get(WeakGuides[i]);
            if (hints.Exists(hint => hint.Guide == guide)) continue;
            if (!IsMeetAllConditions(guide.Conditions)) WeakGuides.RemoveAt(i);
            else if (guide.StartUI.Length == 0 || UniWindowHelper.CheckTopWindowName(WindowManager.Named(guide.StartUI))) StartGuide(guide);
        }
    }

    /// <summary>Nobody is disturbed, but for the very first lesson, with which the game begins.</summary>
    static bool MayStart(CfgGuide guide) => guide.StartUI.Length == 0 ||
        UniWindowHelper.CheckTopWindowName(WindowManager.Named(guide.StartUI)) && (guide.Id == TableMgr.Tables.TbInitial.Data.InitialGuide || Stillness.IsThere);

    void StartGuide(CfgGuide guide)
    {
        var course = new Course(guide);
        if (guide.IsWeak) hints.Add(course);
        else current = course;
        Log.Info($"Start Guide:{guide.Id}");
        SdkEventHelp.Current?.GuideStart(guide.Id, 0);
        GuideStartEvent.SendEventMessage(guide.Id);
        if (!TryContinueGuideStep(course, guide.FirstStep)) FinishGuide(course);
    }

    void FinishGuide(Course course)
    {
        var guide = course.Guide;
        if (guide.IsWeak) hints.Remove(course);
        else current = null;
        (guide.IsWeak ? WeakGuides : MainGuides).Remove(guide.Id);
        course.Step = null;
        SdkEventHelp.Current?.GuideOver(guide.Id, 0);
        DataMgr.Inst.RemoveDoingGuides(guide.Id);
        DataMgr.Inst.SetCompletedGuide(guide.Id);
        Log.Info($"FinishGuide {guide.Id} Weak:{guide.IsWeak}");
        TryTriggerGuide(GuideTriggerType.GuideFinished, guide.Id);
        GuideOverEvent.SendEventMessage(guide.Id);
    }
}
