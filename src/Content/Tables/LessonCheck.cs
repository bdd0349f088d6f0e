namespace Halvost.Content.Tables;

/// <summary>Lessons that name windows or elements which do not exist, and parameters that nobody could read.</summary>
sealed class LessonCheck
{
    const string Space = "Halvost.UI.", Home = Space + "UIMainCombine";

    readonly Dictionary<string, TemplateElement> templates = [];
    readonly TemplateExpander expander;
    readonly List<string> faults = [];

    LessonCheck(string content)
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(content, "windows"), "*.xml", SearchOption.AllDirectories))
            try { templates[Path.GetFileNameWithoutExtension(file)] = TemplateElement.Parse(file, File.ReadAllText(file)); }
            // The windows' own check tells.
            catch (TemplateException) { }
        expander = new(name => templates.GetValueOrDefault(name));
    }

    public static IEnumerable<string> Run(TableRows rows, string content)
    {
        var check = new LessonCheck(content);
        foreach (var guide in Rows<CfgGuide>(rows))
        {
            if (guide.StartUI.Length > 0) check.FindWindow(guide, guide.StartUI);
            check.Look(guide, guide.Conditions, typeof(GuideConditionType));
            check.Look(guide, guide.Triggers, typeof(GuideTriggerType));
            // A lesson that waits for a page holds back every popup until the player happens to open it.
            if (!guide.IsWeak && guide.StartUI is not ("" or Home)) check.Fault(guide, "starts on the bare home screen or anywhere; a page's lesson is triggered by the opening of the page");
        }
        var hints = Rows<CfgGuide>(rows).Where(guide => guide.IsWeak).Select(guide => guide.Id).ToHashSet();
        foreach (var step in Rows<CfgGuideStep>(rows))
        {
            check.Look(step, step.Conditions, typeof(GuideConditionType));
            check.Look(step, step.Triggers, typeof(GuideTriggerType));
            if (hints.Contains(step.GuideId) && step.ActionType != GuideActionType.PushTask) check.Fault(step, "a hint can't lead the player");
            if (!hints.Contains(step.GuideId) && step.Triggers.Exists(t => t.Type == (int)GuideTriggerType.WindowClosed)) check.Fault(step, "nothing can be touched while it waits, so nobody could close the window");
            var (count, targets, touches) = step.ActionType switch
            {
                GuideActionType.Dialog => (7, Range.EndAt(0), -1),
                GuideActionType.MaskShow => (3, 2..3, -1),
                GuideActionType.MaskClick => (4, 3..4, 2),
                GuideActionType.MaskDrag => (4, 0..2, 3),
                GuideActionType.MaskDialogShow => (10, 9..10, -1),
                GuideActionType.MaskDialogClick => (11, 10..11, 9),
                GuideActionType.MaskClickBestWeapon or GuideActionType.MaskClickBestArmor or GuideActionType.MaskClickBestSkill or GuideActionType.MaskClickBestPet => (2, Range.EndAt(0), -1),
                GuideActionType.ResetSkillCd or GuideActionType.UIDungeonJump => (1, Range.EndAt(0), -1),
                _ => (0, Range.EndAt(0), -1),
            };
            if (step.ActionParams.Count < count)
            {
                check.Fault(step, $"{step.ActionType} takes {count} parameters");
                continue;
            }
            foreach (var target in step.ActionParams[targets]) check.Find(step, target);
            if (touches >= 0 && step.ActionParams[touches] == "2" && step.Conditions.Count == 0) check.Fault(step, "would never end: its conditions must cease to hold");
        }
        return check.faults;
    }

    static IEnumerable<T> Rows<T>(TableRows rows) => rows.Of(Cfg.Tables.Files.First(table => table.Item2 == typeof(T)).File).Cast<T>();

    void Fault(TableRecordBase row, string what) => faults.Add($"{TableBuilder.Place(row)}: {TableCheck.NameOf(row)}: {what}");

    void Look(TableRecordBase row, List<GuideConfig> configs, Type kinds)
    {
        foreach (var config in configs)
            if (!Enum.IsDefined(kinds, config.Type)) Fault(row, $"there is no {kinds.Name} {config.Type}");
            else if (Enum.ToObject(kinds, config.Type) is GuideConditionType.TopWindow or GuideTriggerType.WindowOpened or GuideTriggerType.WindowClosed)
                foreach (var window in config.Params) FindWindow(row, window);
    }

    void FindWindow(TableRecordBase row, string name)
    {
        if (!name.StartsWith(Space, StringComparison.Ordinal) || !templates.ContainsKey(name[Space.Length..])) Fault(row, $"there is no window {name}");
    }

    void Find(CfgGuideStep step, string target)
    {
        var way = target.Split('/');
        if (!templates.ContainsKey(way[0]))
        {
            Fault(step, $"there is no window {way[0]}");
            return;
        }
        if (way.Length == 2 && Enum.TryParse<GuidePlace>(way[1], out _)) return;
        var template = way[0];
        for (var i = 1; i < way.Length; i++)
        {
            var field = template.Length == 0 ? null : TemplateField.Of(expander.Expand(templates[template])).Find(f => f.Name == way[i]);
            var isNumbered = field?.IsList == true && i + 1 < way.Length && int.TryParse(way[i + 1], out var number) && number < field.Elements.Count;
            if (field is null || field.IsList && !isNumbered)
            {
                Fault(step, $"{target}: there is no {way[i]}{(field is null ? "" : " of that number")}");
                return;
            }
            if (field.IsList) i++;
            template = field.IsCell ? field.Type[..^"Comps".Length] : "";
        }
    }
}
