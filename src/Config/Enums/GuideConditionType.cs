namespace Cfg;

/// <summary>What must hold for a lesson or a step of one. In brackets the parameters.</summary>
public enum GuideConditionType
{
    /// <summary>(lesson)</summary>
    GuideNotDone = 1,
    /// <summary>(task) The main task is an earlier one.</summary>
    TaskIdBelow = 2,
    /// <summary>(number)</summary>
    GemAtLeast = 3,
    /// <summary>(depth)</summary>
    MineDepthAtMost = 4,
    /// <summary>(window, full name) Nothing lies over it. Over the merge board: the bare home screen.</summary>
    TopWindow = 5,
    /// <summary>(item, number)</summary>
    PropsAtLeast = 6,
    /// <summary>(lesson)</summary>
    GuideDone = 7,
    /// <summary>(equipment type, level) Of the worn piece.</summary>
    EquipLevelBelow = 8,
    BoomTaskOpen = 9,
    /// <summary>(depth)</summary>
    MineDepthAtLeast = 10,
    /// <summary>(days) Of the server.</summary>
    OpenDaysAtLeast = 11,
    /// <summary>(task, 1 complete or 0 not) The main task is this or a later one, and in that state.</summary>
    TaskState = 12,

    /// <summary>(step) What a new market needs next: 0 a workbench, 1 its site, 2 a worker out of his box, 3 nothing.</summary>
    MarketStart = 13,

    /// <summary>Skills are cast by hand alone.</summary>
    SkillsByHand = 14,
    /// <summary>(0 skills, 1 pets, 2 relics, 3 magic weapons; 0 he has none, 1 he has some and uses none, 2 he uses some)</summary>
    Collected = 15,
    /// <summary>(place, as steps name it) It can be seen.</summary>
    PlaceShown = 16,
    /// <summary>(steps) One of them is to be done and can be: its conditions hold, but for the window that it needs.</summary>
    StepsWait = 17,
    /// <summary>(task, 1 complete or 0 not) The main task is this one, and in that state.</summary>
    TaskIs = 18,
    /// <summary>(stage type) The dungeon can be entered today.</summary>
    DungeonOpen = 19,
    /// <summary>(pot) Nothing grows there.</summary>
    PotEmpty = 20,
    /// <summary>(system)</summary>
    SystemOpen = 21,
}
