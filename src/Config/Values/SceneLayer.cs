namespace Cfg;

/// <summary>A layer of scenery that moves at its own speed.</summary>
[Value]
public sealed partial record SceneLayer : TableRecordBase
{
    public int AnchorHeight { get; init; }
    public int Order { get; init; }
    /// <summary>In percent of the battle's movement.</summary>
    public int Rate { get; init; }
    public bool IsRandom { get; init; }
    /// <summary>In hundredths of a scene unit, as AnchorHeight.</summary>
    public Interval ItemGap { get; init; } = new();
    [Asset] public List<string> Items { get; init; } = [];
}
