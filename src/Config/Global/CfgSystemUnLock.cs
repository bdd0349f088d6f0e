namespace Cfg.Global;

/// <summary>When a part of the game opens. A part without a row never does.</summary>
[Table]
public sealed partial record CfgSystemUnLock : TableRecordBase
{
    public int Id { get; init; }
    public SystemUnLockType Type { get; init; }
    [Text] public int SystemName { get; init; }
    /// <summary>What it is, for who sees it open; 0 where a lesson, a task or its own window tells.</summary>
    [Text] public int Words { get; init; }
    /// <summary>What beckons then, named as in lessons; empty for nothing.</summary>
    public string Place { get; init; } = "";
    /// <summary>The main stage after this one opens it; 0 with OpenDay below 2 is open from the start.</summary>
    public int StageId { get; init; }
    public int OpenDay { get; init; }
    /// <summary>Locked whatever else holds.</summary>
    public bool Invalid { get; init; }
}
