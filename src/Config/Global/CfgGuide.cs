namespace Cfg.Global;

/// <summary>A lesson for new players.</summary>
[Table]
public sealed partial record CfgGuide : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>Any one of them starts the lesson.</summary>
    public List<GuideConfig> Triggers { get; init; } = [];
    /// <summary>All of them must hold.</summary>
    public List<GuideConfig> Conditions { get; init; } = [];
    public string StartUI { get; init; } = "";
    [Ref(typeof(CfgGuideStep))] public int FirstStep { get; init; }
    /// <summary>Runs beside the others instead of waiting for its turn.</summary>
    public bool IsWeak { get; init; }
    public bool ShowFailedTips { get; init; }
}
