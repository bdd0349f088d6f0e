namespace Halvost.Game;

// What must hold for lessons and their steps.
public sealed partial class GuideMgr
{
    /// <summary>What is not asked for.</summary>
    [Flags]
    enum Leaves
    {
        Nothing = 0,
        /// <summary>Who is due a lesson gets it, though he is a task further by now.</summary>
        Task = 1,
        /// <summary>What can be seen counts when the lesson begins, not when it becomes due.</summary>
        Places = 2,
        /// <summary>The way there is part of the lesson.</summary>
        Windows = 4,
    }

    public bool IsMeetAllConditions(List<GuideConfig> conditions) => Hold(conditions, Leaves.Nothing);

    /// <summary>
    /// Only something that the lesson knows nothing of is in the way of the step: it has come by itself over its page, as
    /// the income of a long night does. The lesson goes on once it has gone.
    /// </summary>
    public static bool IsInterrupted(CfgGuideStep step) =>
        step.Conditions.Find(static condition => condition.Type == (int)GuideConditionType.TopWindow) is { } place
        && WindowManager.Named(place.Params[0]) is { } page && UniWindowHelper.FindTop(page) is { } top && top != page
        && !IsAbout(Guides.Get(step.GuideId), top.WindowName) && Hold(step.Conditions, Leaves.Windows);

    static bool IsAbout(CfgGuide guide, string window)
    {
        for (var id = guide.FirstStep; id != 0;)
        {
            var step = TableMgr.Tables.TbGuideStep.Get(id);
            foreach (var condition in step.Conditions)
                if (condition.Type == (int)GuideConditionType.TopWindow && condition.Params[0] == window) return true;
            id = step.NextId;
        }
        return false;
    }

    static bool Hold(List<GuideConfig> conditions, Leaves leaves)
    {
        foreach (var condition in conditions)
        {
            var left = (GuideConditionType)condition.Type switch
            {
                GuideConditionType.TaskIdBelow => Leaves.Task,
                GuideConditionType.PlaceShown => Leaves.Places,
                GuideConditionType.TopWindow => Leaves.Windows,
                _ => Leaves.Nothing,
            };
            if ((leaves & left) == 0 && !(condition.Type == (int)GuideConditionType.StepsWait ? DoStepsWait(condition, leaves) : IsMet(condition))) return false;
        }
        return true;
    }

    static bool DoStepsWait(GuideConfig condition, Leaves leaves)
    {
        for (var i = 0; i < condition.Params.Count; i++)
            if (Hold(TableMgr.Tables.TbGuideStep.Get(Number(condition, i)).Conditions, leaves | Leaves.Windows)) return true;
        return false;
    }

    static bool IsMet(GuideConfig condition)
    {
        var (data, account) = (DataMgr.Inst, DataMgr.Inst.Data);
        return (GuideConditionType)condition.Type switch
        {
            GuideConditionType.GuideNotDone => !account.DoneGuides.Contains(Number(condition, 0)),
            GuideConditionType.TaskIdBelow => AssignmentService.Inst.AssignmentData.CurId < Number(condition, 0),
            GuideConditionType.GemAtLeast => data.UIGemNum >= Number(condition, 0),
            GuideConditionType.MineDepthAtMost => data.GetMineDepth() <= Number(condition, 0),
            GuideConditionType.TopWindow => UniWindowHelper.CheckTopWindowName(WindowManager.Named(condition.Params[0])),
            GuideConditionType.PropsAtLeast => data.GetPropsNum(Number(condition, 0)) >= Number(condition, 1),
            GuideConditionType.GuideDone => account.DoneGuides.Contains(Number(condition, 0)),
            GuideConditionType.EquipLevelBelow => data.GetUsingEquipmentLevel((EquipmentType)Number(condition, 0)) < Number(condition, 1),
            GuideConditionType.BoomTaskOpen => data.AssignmentBoomTaskIsOpenning(),
            GuideConditionType.MineDepthAtLeast => data.GetMineDepth() >= Number(condition, 0),
            GuideConditionType.OpenDaysAtLeast => UserService.Inst.PlayerData.ServerData.OpenDays >= Number(condition, 0),
            GuideConditionType.TaskState => AssignmentService.Inst.GetAssignment(out var task, out var isComplete, out _) &&
                task!.Id >= Number(condition, 0) && isComplete == (Number(condition, 1) == 1),
            GuideConditionType.MarketStart => data.GetMarketStart() == Number(condition, 0),
            GuideConditionType.SkillsByHand => !SkillBtnsComps.IsAuto,
            GuideConditionType.Collected => GetCollected(Number(condition, 0)) == Number(condition, 1),
            GuideConditionType.PlaceShown => GuideTargets.Find(condition.Params[0]) is not null,
            GuideConditionType.TaskIs => AssignmentService.Inst.GetAssignment(out var task, out var isComplete, out _) &&
                task!.Id == Number(condition, 0) && isComplete == (Number(condition, 1) == 1),
            GuideConditionType.DungeonOpen => data.GetDungeonEntries((StageType)Number(condition, 0)) > 0,
            GuideConditionType.PotEmpty => FarmService.Inst.Data.LandData is var pots && Number(condition, 0) < pots.Count && pots[Number(condition, 0)].LandState == LandState.Empty,
            GuideConditionType.SystemOpen => !SystemUnLockMgr.Inst.CheckSystemIsLocked((SystemUnLockType)Number(condition, 0)),
            _ => true,
        };
    }

    /// <summary>0: he has none, 1: he uses none, 2: he uses some.</summary>
    static int GetCollected(int kind)
    {
        var data = DataMgr.Inst;
        var (isUsing, hasSome) = kind switch
        {
            0 => (IsAnyUsed(data.Skills.Using), data.Skills.Levels.Count > 0),
            1 => (IsAnyUsed(data.Pets.Using), data.Pets.Levels.Count > 0),
            2 => (IsAnyUsed(data.Data.RelicData.UsingRelicIds), data.GetOwnedRelicCount(true) > 0),
            _ => (data.Weapons.UsingId > 0, data.Weapons.Levels.Count > 0),
        };
        return isUsing ? 2 : hasSome ? 1 : 0;

        static bool IsAnyUsed(IList<int> slots)
        {
            for (var i = 0; i < slots.Count; i++)
                if (slots[i] > 0) return true;
            return false;
        }
    }

    static int Number(GuideConfig config, int index) => int.Parse(config.Params[index], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
}
