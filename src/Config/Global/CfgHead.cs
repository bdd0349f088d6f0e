namespace Cfg.Global;

/// <summary>Faces to choose from, for the server.</summary>
[Table]
public sealed partial record CfgHead : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgProps))] public int UnlockPropsId { get; init; }
    [Asset] public string ResPath { get; init; } = "";
}
