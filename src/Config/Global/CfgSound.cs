namespace Cfg.Global;

[Table]
public sealed partial record CfgSound : TableRecordBase
{
    public SoundType Type { get; init; }
    public SoundGroupType Group { get; init; }
    public float Volume { get; init; }
    public bool IsConstant { get; init; }
    [Asset] public string Path { get; init; } = "";
}
