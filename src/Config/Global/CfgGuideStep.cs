namespace Cfg.Global;

/// <summary>A step of a lesson.</summary>
[Table]
public sealed partial record CfgGuideStep : TableRecordBase
{
    /// <summary>Above 899999 nothing is shown.</summary>
    public int Id { get; init; }
    [IdOf(typeof(CfgGuide))] public int GuideId { get; init; }
    [IdOf(typeof(CfgGuideStep))] public int NextId { get; init; }
    public bool PauseBattle { get; init; }
    public List<GuideConfig> Conditions { get; init; } = [];
    /// <summary>The step waits for one of them; without any it begins at once.</summary>
    public List<GuideConfig> Triggers { get; init; } = [];
    public float ActionDelay { get; init; }
    public GuideActionType ActionType { get; init; }
    public List<string> ActionParams { get; init; } = [];
}
