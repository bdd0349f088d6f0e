using Cfg.Global;

namespace Cfg.Output;

[Table]
public sealed partial record CfgChest : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgProps))] public int PropIdLimit { get; init; }
    public List<RollPool> PropProbability { get; init; } = [];
}
