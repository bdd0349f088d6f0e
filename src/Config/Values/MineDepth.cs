using Cfg.Gameplay;

namespace Cfg;

[Value]
public sealed partial record MineDepth : TableRecordBase
{
    [Ref(typeof(CfgMine))] public List<int> MineId { get; init; } = [];
    public Interval Interval { get; init; } = new();
}
