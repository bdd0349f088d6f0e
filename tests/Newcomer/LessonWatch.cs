namespace Halvost.Tests.Newcomer;

/// <summary>Notes every step of a lesson that holds the player, or that the game has to leave out.</summary>
sealed class LessonWatch
{
    /// <summary>Seconds for somebody who does at once what is shown.</summary>
    const double LongestStep = 15;

    readonly Dictionary<int, double> steps = [];

    public List<string> Faults { get; } = [];

    /// <summary>Lessons that have shown something.</summary>
    public HashSet<int> Seen { get; } = [];

    public LessonWatch()
    {
        var events = new EventGroup();
        events.AddListener<GuideStepStartEvent>(e =>
        {
            if (IsHint(e.GuideStepId)) return;
            steps[e.GuideStepId] = Time.UnscaledNow;
            Seen.Add(TableMgr.Tables.TbGuideStep.Get(e.GuideStepId).GuideId);
        });
        events.AddListener<GuideStepOverEvent>(e =>
        {
            if (steps.Remove(e.GuideStepId, out var since)) Judge(e.GuideStepId, since);
        });
        Log.MessageReceived += (text, _, _) =>
        {
            if (text.Contains("is left out", StringComparison.Ordinal)) Faults.Add(text);
        };
    }

    /// <summary>Steps under way.</summary>
    public string Current => string.Join(' ', steps.Keys);

    static bool IsHint(int step) => TableMgr.Tables.TbGuide.Get(TableMgr.Tables.TbGuideStep.Get(step).GuideId).IsWeak;

    void Judge(int step, double since)
    {
        if (Time.UnscaledNow - since is var time and > LongestStep) Faults.Add($"step {step} stood for {time:0} s");
    }

    /// <summary>Also those that still stand.</summary>
    public void End()
    {
        foreach (var (step, since) in steps) Judge(step, since);
        steps.Clear();
    }
}
