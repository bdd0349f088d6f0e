namespace Cfg.Global;

/// <summary>A thing that is reported to the platform, and the name it has there.</summary>
[Table]
public sealed partial record CfgAdjustPoint : TableRecordBase
{
    public AdjustPointType Type { get; init; }
    public string Key { get; init; } = "";
}
