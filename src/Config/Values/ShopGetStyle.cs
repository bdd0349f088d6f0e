namespace Cfg;

[Value]
public sealed partial record ShopGetStyle : TableRecordBase
{
    public string BgColor { get; init; } = "";
    public int Icon1 { get; init; }
    public int Icon2 { get; init; }
    public int Icon3 { get; init; }
}
