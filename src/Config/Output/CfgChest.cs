namespace Cfg.Output;

/// <summary>What is in a chest, for the server.</summary>
[Table]
public sealed partial record CfgChest : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgProps))] public int PropIdLimit { get; init; }
    public List<RollPool> PropProbability { get; init; } = [];
}
