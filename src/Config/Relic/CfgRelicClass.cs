namespace Cfg.Relic;

/// <summary>A class of relics; one relic of each is in use.</summary>
[Table]
public sealed partial record CfgRelicClass : TableRecordBase
{
    public RelicClass Class { get; init; }
    public int MaxLevel { get; init; }
    [IdOf(typeof(CfgRelic))] public List<int> Ids { get; init; } = [];
    [Text] public int Name { get; init; }
    [Asset] public string BgPath { get; init; } = "";
    [Asset] public string IconPath { get; init; } = "";
}
