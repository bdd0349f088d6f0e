namespace Halvost.Rules;

/// <summary>Which of the game's systems are open. The server decides by the stage and the day; the list it keeps is what counts.</summary>
public static class Unlocking
{
    /// <summary>Open from the start, whatever the list says.</summary>
    public static bool IsFree(CfgSystemUnLock rule) => !rule.Invalid && rule is { StageId: < 1, OpenDay: < 2 };

    /// <param name="open">The systems that the server has opened for the player.</param>
    public static bool IsLocked(SystemUnLockType type, ICollection<int> open) =>
        TableMgr.Tables.TbSystemUnLock.GetByType(type) is not { Invalid: false } rule || !IsFree(rule) && !open.Contains((int)type);

    /// <summary>Whether the server opens a system now.</summary>
    /// <param name="passedStage">Highest main stage passed.</param>
    /// <param name="openDay">Day of the player's server, from 1.</param>
    public static bool IsReached(CfgSystemUnLock rule, int passedStage, int openDay) =>
        !rule.Invalid && (rule.StageId < 1 || passedStage >= rule.StageId) && (rule.OpenDay < 2 || openDay >= rule.OpenDay);

    /// <summary>Slots that the stages passed have opened.</summary>
    /// <param name="stages">The stage that opens each slot.</param>
    /// <param name="system">What must be open before there are any.</param>
    public static int SlotCount(List<int> stages, SystemUnLockType system, int passedStage, ICollection<int> open) =>
        IsLocked(system, open) ? 0 : stages.FindLastIndex(stage => stage <= passedStage) + 1;
}
