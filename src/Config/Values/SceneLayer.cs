namespace Cfg;

[Value]
public sealed partial record SceneLayer : TableRecordBase
{
    public int AnchorHeight { get; init; }
    public int Order { get; init; }
    public int Rate { get; init; }
    public bool IsRandom { get; init; }
    public Interval ItemGap { get; init; } = new();
    [Asset] public List<string> Items { get; init; } = [];
}
