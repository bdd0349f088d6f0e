namespace Cfg.Global;

[Table]
public sealed partial record CfgGuideStep : TableRecordBase
{
    public int Id { get; init; }
    [IdOf(typeof(CfgGuide))] public int GuideId { get; init; }
    [IdOf(typeof(CfgGuideStep))] public int NextId { get; init; }
    public bool PauseBattle { get; init; }
    public List<GuideConfig> Conditions { get; init; } = [];
    public List<GuideConfig> Triggers { get; init; } = [];
    public float ActionDelay { get; init; }
    public GuideActionType ActionType { get; init; }
    public List<string> ActionParams { get; init; } = [];
}
