using System.Runtime.CompilerServices;
using Cfg;
using Cfg.Global;

namespace Halvost.Content.Tables;

/// <summary>
/// Lessons: a cat says in a few words what has just opened, and hands point at whatever the current task needs. A lesson
/// never asks for a tap on a certain button: the hints do, and they know where it is.
/// </summary>
sealed class Guides : ITableSource
{
    enum When { GuideFinished = 1, WindowOpened = 3, StagePassed = 7, BossStageFailed = 8, MainStageStarted = 10 }

    enum If { GuideNotDone = 1, TaskIdBelow = 2, BoomTaskOpen = 9 }

    const int FirstWords = 1;

    public void AddTo(TableRows rows)
    {
        Lesson(rows, Ids.Guides.First, [], lines: 3, pauses: true);
        AddHints(rows);
        Lesson(rows, 11, [On(When.StagePassed, 3)], lines: 2);
        Lesson(rows, 12, [On(When.StagePassed, 6)], lines: 2);
        Lesson(rows, 13, [On(When.StagePassed, 8)], lines: 1);
        Lesson(rows, 14, [On(When.StagePassed, 10)], lines: 2);
        Lesson(rows, 15, [On(When.StagePassed, 12)], lines: 2);
        Lesson(rows, 16, [On(When.StagePassed, 16)], lines: 1);
        Lesson(rows, 17, [On(When.StagePassed, 18)], lines: 2);
        Lesson(rows, 18, [On(When.StagePassed, 24)], lines: 2);
        Lesson(rows, 19, [On(When.StagePassed, 36)], lines: 1);
        Lesson(rows, 20, [On(When.StagePassed, 40)], lines: 2);
        Lesson(rows, 21, [On(When.StagePassed, 55)], lines: 1);
        Lesson(rows, 22, [On(When.BossStageFailed)], lines: 2);
        AddBomb(rows);
    }

    /// <summary>Runs beside everything else until the tasks have shown it all.</summary>
    static void AddHints(TableRows rows)
    {
        const int guide = 2, lastTask = 45;
        List<GuideConfig> open = [On(If.TaskIdBelow, lastTask)];
        rows.Add(new CfgGuide { Id = guide, Triggers = [On(When.GuideFinished, Ids.Guides.First), On(When.MainStageStarted)], Conditions = [On(If.GuideNotDone, guide), .. open], FirstStep = Step(guide, 1), IsWeak = true });
        rows.Add(new CfgGuideStep { Id = Step(guide, 1), GuideId = guide, Conditions = open, ActionType = GuideActionType.PushTask });
    }

    /// <summary>The window with the bomb moves on with these steps, by their numbers.</summary>
    static void AddBomb(TableRows rows)
    {
        const int guide = 113;
        int[] steps = [11301, 11303, 11305, 11306, 11307];
        rows.Add(new CfgGuide { Id = guide, Triggers = [On(When.WindowOpened, "Halvost.UI.UIAssignmentBoom")], Conditions = [On(If.GuideNotDone, guide), On(If.BoomTaskOpen)], FirstStep = steps[0] });
        for (int i = 0; i < steps.Length; i++)
            rows.Add(Line(guide, steps[i], i + 1 < steps.Length ? steps[i + 1] : 0, i + 1, isDark: false));
    }

    /// <param name="lines">How often the cat speaks.</param>
    /// <param name="pauses">Whether the fight waits.</param>
    static void Lesson(TableRows rows, int guide, List<GuideConfig> triggers, int lines, bool pauses = false,
        [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        rows.Add(new CfgGuide(file, line) { Id = guide, Triggers = triggers, Conditions = [On(If.GuideNotDone, guide)], FirstStep = Step(guide, FirstWords), ShowFailedTips = true });
        for (int i = 1; i <= lines; i++)
            rows.Add(Line(guide, Step(guide, i), i < lines ? Step(guide, i + 1) : 0, i, isDark: true) with { PauseBattle = pauses });
    }

    static CfgGuideStep Line(int guide, int step, int next, int number, bool isDark)
    {
        const string place = "-80", catOnTheLeft = "0", figure = "beast", animation = "idle", forEver = "0";
        return new()
        {
            Id = step,
            GuideId = guide,
            NextId = next,
            ActionType = GuideActionType.Dialog,
            ActionParams = [isDark ? "1" : "0", place, catOnTheLeft, figure, animation, forEver, $"{TextIds.GuideLine(guide, number)}"],
        };
    }

    static int Step(int guide, int number) => guide * 100 + number;

    static GuideConfig On(When trigger, params List<object> values) => new() { Type = (int)trigger, Params = [.. values.Select(v => $"{v}")] };

    static GuideConfig On(If condition, params List<object> values) => new() { Type = (int)condition, Params = [.. values.Select(v => $"{v}")] };
}
