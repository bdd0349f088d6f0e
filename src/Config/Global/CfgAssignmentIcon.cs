namespace Cfg.Global;

/// <summary>What the game knows of a kind of task.</summary>
[Table(KeyFields = 2)]
public sealed partial record CfgAssignmentIcon : TableRecordBase
{
    public TaskActionType TaskActionType { get; init; }
    /// <summary>What it is about, when there are several: the name of a dungeon, of a kind of item or of equipment.</summary>
    public string Type2 { get; init; } = "";
    [Asset] public string IconPath { get; init; } = "";
    /// <summary>With {0} for the level of a dungeon, where a task asks for that and not for visits. A main stage has its own, by its difficulty.</summary>
    [Text] public int Text { get; init; }
    public TaskPlace Place { get; init; }
    /// <summary>What must be open to do it.</summary>
    public SystemUnLockType System { get; init; }
}
