namespace Cfg.Battle;

/// <summary>The door of a dungeon.</summary>
[Table]
public sealed partial record CfgDungeonEnter : TableRecordBase
{
    public StageType Type { get; init; }
    [Text] public int Name { get; init; }
    [Text] public int Desc { get; init; }
    public SystemUnLockType UnLockType { get; init; }
    [IdOf(typeof(CfgProps))] public int KeyPropsId { get; init; }
    [Asset] public string CoverPath { get; init; } = "";
    /// <summary>Stands beside its name while it is fought.</summary>
    [Asset] public string FlagPath { get; init; } = "";
    /// <summary>What the card on the page of dungeons is painted on.</summary>
    [Asset] public string CardPath { get; init; } = "";
}
