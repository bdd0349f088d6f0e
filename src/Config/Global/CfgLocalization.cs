namespace Cfg.Global;

/// <summary>A text in all languages. The two characters \n break the line.</summary>
[Table]
public sealed partial record CfgLocalization : TableRecordBase
{
    public int Id { get; init; }
    public string Chinese { get; init; } = "";
    public string English { get; init; } = "";
    public string Korean { get; init; } = "";
}
