using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>
/// The rows of one lesson, step by step. What a step asks for stands in its conditions: they hold as long as it is still to
/// be done and can be done, for a lesson that was cut off begins again at its first step.
/// </summary>
sealed class Lesson
{
    /// <summary>The merge board is the top window: nothing lies over the home screen.</summary>
    public const string Home = "UIMainCombine";

    readonly List<CfgGuideStep> steps = [];
    readonly CfgGuide guide;
    readonly string file;
    readonly int line;

    /// <param name="task">The main task that the lesson belongs to. Who is beyond it never sees the lesson.</param>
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

    /// <summary>A hand taps the one thing that can be touched, until the conditions no longer hold.</summary>
    /// <param name="words">Number of what the cat says to it; 0 for nothing.</param>
    /// <param name="once">One touch will do: no condition tells that it was done.</param>
    public Lesson Tap(string target, int words = 0, bool once = false, params GuideConfig[] conditions)
    {
        List<string> tap = ["0.2", "0", once ? "1" : "2", target];
        return words == 0 ? Step(GuideActionType.MaskClick, tap, conditions) : Step(GuideActionType.MaskDialogClick, [.. Talk(words, isDark: true), .. tap], conditions);
    }

    /// <summary>The best thing of a page that tells which it is.</summary>
    public Lesson TapBest(GuideActionType kind, params GuideConfig[] conditions) => Step(kind, ["0.2", "0"], conditions);

    /// <summary>Shows a place without a hand.</summary>
    public Lesson Show(string target, int words, int seconds, params GuideConfig[] conditions) =>
        Step(GuideActionType.MaskDialogShow, [.. Talk(words, isDark: true), "0.2", $"{seconds}", target], conditions);

    public Lesson Drag(string from, string to, int words = 0, params GuideConfig[] conditions) =>
        Step(GuideActionType.MaskDrag, [from, to, "1", "2", .. words == 0 ? [] : Talk(words, isDark: true)], conditions);

    /// <summary>The hero's page opens with what was seen last: from there to one of its tabs.</summary>
    public Lesson TurnTo(int tab)
    {
        string[] pages = ["UISlime", "UISkills", "UIRelic", "UIMastery", "UICharacteristic"];
        for (var i = 0; i < pages.Length; i++)
            if (i != tab) Tap($"UISlimeTab/mCharacterTabCompsTabList/{tab}/mBtnTab", conditions: [OnTop(pages[i])]);
        return this;
    }

    /// <summary>Closes everything over the home screen.</summary>
    public Lesson GoHome() => Step(GuideActionType.BackToMainTab, [], []);

    public void AddTo(TableRows rows)
    {
        rows.Add(guide);
        for (var i = 0; i < steps.Count; i++)
            rows.Add(steps[i] with { NextId = i + 1 < steps.Count ? steps[i + 1].Id : 0 });
    }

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

    /// <summary>The task is under way, or a later one is.</summary>
    public static GuideConfig IsToDo(int task) => On(GuideConditionType.TaskState, task, 0);

    /// <summary>The reward waits.</summary>
    public static GuideConfig IsComplete(int task) => On(GuideConditionType.TaskState, task, 1);

    public static GuideConfig IsUpTo(int task) => On(GuideConditionType.TaskIdBelow, task + 1);

    static string FullName(string window) => "Halvost.UI." + window;
}
