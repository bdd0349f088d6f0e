namespace Cfg.Global;

/// <summary>A sound and how it is played.</summary>
[Table]
public sealed partial record CfgSound : TableRecordBase
{
    public SoundType Type { get; init; }
    public SoundGroupType Group { get; init; }
    public float Volume { get; init; }
    /// <summary>Loaded at the start, for sounds that must come at once.</summary>
    public bool IsConstant { get; init; }
    [Asset] public string Path { get; init; } = "";
}
