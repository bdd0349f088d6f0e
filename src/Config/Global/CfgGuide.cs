namespace Cfg.Global;

[Table]
public sealed partial record CfgGuide : TableRecordBase
{
    public int Id { get; init; }
    public List<GuideConfig> Triggers { get; init; } = [];
    public List<GuideConfig> Conditions { get; init; } = [];
    public string StartUI { get; init; } = "";
    [Ref(typeof(CfgGuideStep))] public int FirstStep { get; init; }
    public bool IsWeak { get; init; }
    public bool ShowFailedTips { get; init; }
}
