using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>
/// The rows of one lesson, step by step. A deed says in its conditions whether it is still to be done and can be done; all
/// else follows from that: the lesson comes as long as one of its deeds waits, also for who has left in the middle, and the
/// ways to what is done are left out.
/// </summary>
sealed class Lesson
{
    /// <summary>The merge board is the top window: nothing lies over the home screen.</summary>
    const string Home = "UIMainCombine";

    readonly List<CfgGuideStep> steps = [];

    /// <summary>Those for which alone nobody is called.</summary>
    readonly HashSet<int> ways = [];
    readonly CfgGuide guide;
    readonly string file;
    readonly int line;

    /// <param name="task">The main task that the lesson belongs to. Who is beyond it when it would become due never sees the lesson.</param>
    /// <param name="triggers">What starts it.</param>
    public Lesson(int id, int task, List<GuideConfig> triggers, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        (this.file, this.line) = (file, line);
        guide = new(file, line)
        {
            Id = id,
            Triggers = triggers,
            Conditions = [On(GuideConditionType.GuideNotDone, id), On(GuideConditionType.TaskIdBelow, task + 1)],
            StartUI = FullName(Home),
            FirstStep = id * 100 + 1,
        };
    }

    public Lesson When(params GuideConfig[] conditions)
    {
        guide.Conditions.AddRange(conditions);
        return this;
    }

    /// <summary>The cat says something; a tap anywhere goes on, and the fight waits for it.</summary>
    public Lesson Say(int words, params GuideConfig[] conditions) =>
        Step(GuideActionType.Dialog, Talk(words, isDark: true), conditions, pauses: true);

    /// <summary>A hand taps the one thing that can be touched, until the conditions no longer hold or its window is covered.</summary>
    /// <param name="words">Number of what the cat says to it; 0 for nothing.</param>
    /// <param name="once">One touch will do: no condition tells that it was done.</param>
    public Lesson Tap(string target, int words = 0, bool once = false, params GuideConfig[] conditions) =>
        Tap(target, PageOf(target), words, once, conditions);

    /// <summary>Leads to the deeds that follow, up to the way home. It is left out when none of them waits.</summary>
    public Lesson Way(string target, int words = 0) => Way(target, PageOf(target), words);

    Lesson Way(string target, string page, int words = 0)
    {
        ways.Add(steps.Count);
        return Tap(target, page, words, once: false, []);
    }

    Lesson Tap(string target, string page, int words, bool once, GuideConfig[] conditions)
    {
        List<string> tap = ["0.2", "0", once ? "1" : "2", target];
        conditions = [.. conditions, OnTop(page)];
        return words == 0 ? Step(GuideActionType.MaskClick, tap, conditions) : Step(GuideActionType.MaskDialogClick, [.. Talk(words, isDark: true), .. tap], conditions);
    }

    /// <summary>The reward of what was learnt. Who has done the rest by himself takes it without the cat, too.</summary>
    public Lesson TakeReward(string target, int task)
    {
        ways.Add(steps.Count);
        return Tap(target, conditions: IsComplete(task));
    }

    /// <summary>The best thing of a page that tells which it is.</summary>
    public Lesson TapBest(GuideActionType kind, string page, params GuideConfig[] conditions) => Step(kind, ["0.2", "0"], [.. conditions, OnTop(page)]);

    /// <summary>Shows a place without a hand.</summary>
    public Lesson Show(string target, int words, int seconds, params GuideConfig[] conditions) =>
        Step(GuideActionType.MaskDialogShow, [.. Talk(words, isDark: true), "0.2", $"{seconds}", target], [.. conditions, OnTop(PageOf(target))]);

    public Lesson Drag(string from, string to, int words = 0, params GuideConfig[] conditions) =>
        Step(GuideActionType.MaskDrag, [from, to, "1", "2", .. words == 0 ? [] : Talk(words, isDark: true)], [.. conditions, OnTop(PageOf(from))]);

    /// <summary>The hero's page opens with what was seen last: from there to one of its tabs.</summary>
    public Lesson TurnTo(int tab)
    {
        string[] pages = ["UISlime", "UISkills", "UIRelic", "UIMastery", "UICharacteristic"];
        for (var i = 0; i < pages.Length; i++)
            if (i != tab) Way($"UISlimeTab/mCharacterTabCompsTabList/{tab}/mBtnTab", pages[i]);
        return this;
    }

    /// <summary>Closes everything over the home screen.</summary>
    public Lesson GoHome() => Step(GuideActionType.BackToMainTab, [], []);

    public void AddTo(TableRows rows)
    {
        // A way leads no further than home.
        var deeds = new List<int>();
        for (var i = steps.Count - 1; i >= 0; i--)
        {
            var step = steps[i];
            if (step.ActionType == GuideActionType.BackToMainTab) deeds.Clear();
            else if (ways.Contains(i)) step.Conditions.AddRange(Wait(deeds));
            else if (IsDeed(step)) deeds.Add(step.Id);
            steps[i] = step with { NextId = i + 1 < steps.Count ? steps[i + 1].Id : 0 };
        }
        guide.Conditions.AddRange(Wait([.. steps.Where((step, i) => !ways.Contains(i) && IsDeed(step)).Select(step => step.Id)]));
        rows.Add(guide);
        rows.Add(steps);
    }

    /// <summary>Not only a window that is closed on the way, or something that is only shown.</summary>
    static bool IsDeed(CfgGuideStep step) => step.Conditions.Exists(condition => condition.Type != (int)GuideConditionType.TopWindow);

    static GuideConfig[] Wait(List<int> steps) => steps.Count == 0 ? [] : [On(GuideConditionType.StepsWait, [.. steps])];

    Lesson Step(GuideActionType action, List<string> parameters, GuideConfig[] conditions, bool pauses = false)
    {
        steps.Add(new(file, line)
        {
            Id = guide.FirstStep + steps.Count,
            GuideId = guide.Id,
            PauseBattle = pauses,
            Conditions = [.. conditions],
            ActionDelay = 0.1f,
            ActionType = action,
            ActionParams = parameters,
        });
        return this;
    }

    List<string> Talk(int words, bool isDark) => Talk(guide.Id, words, isDark);

    /// <param name="height">Of the cat, from the middle of the screen. Without it she finds a place beside what she speaks about.</param>
    public static List<string> Talk(int guide, int words, bool isDark, string height = "")
    {
        const string catOnTheLeft = "0", figure = "beast/cat", animation = "idle", forEver = "0";
        return [isDark ? "1" : "0", height, catOnTheLeft, figure, animation, forEver, $"{TextIds.GuideLine(guide, words)}"];
    }

    // ---- conditions and triggers ----

    public static GuideConfig On(GuideConditionType condition, params List<object> values) => new() { Type = (int)condition, Params = [.. values.Select(v => $"{v}")] };
    public static GuideConfig On(GuideTriggerType trigger, params List<object> values) => new() { Type = (int)trigger, Params = [.. values.Select(v => $"{v}")] };

    /// <summary>Nothing lies over the window.</summary>
    public static GuideConfig OnTop(string window) => On(GuideConditionType.TopWindow, FullName(window));

    /// <summary>The task is under way.</summary>
    public static GuideConfig IsToDo(int task) => On(GuideConditionType.TaskIs, task, 0);

    /// <summary>The reward waits.</summary>
    public static GuideConfig IsComplete(int task) => On(GuideConditionType.TaskIs, task, 1);

    /// <summary>The player has at least so many.</summary>
    public static GuideConfig Has(int item, BigInteger? number = null) => On(GuideConditionType.PropsAtLeast, item, number ?? 1);

    public static GuideConfig IsOpen(SystemUnLockType system) => On(GuideConditionType.SystemOpen, (int)system);

    static string FullName(string window) => "Halvost.UI." + window;

    /// <summary>The window that must lie on top for the place to be touched. Three make up the home screen.</summary>
    static string PageOf(string target) => target[..target.IndexOf('/')] is var window and not ("UIMain" or "UIMainTab") ? window : Home;
}
