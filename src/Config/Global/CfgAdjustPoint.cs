namespace Cfg.Global;

[Table]
public sealed partial record CfgAdjustPoint : TableRecordBase
{
    public AdjustPointType Type { get; init; }
    public string Key { get; init; } = "";
}
