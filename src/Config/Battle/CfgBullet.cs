namespace Cfg.Battle;

/// <summary>Something that flies from an attacker to its target.</summary>
[Table]
public sealed partial record CfgBullet : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>0 straight, 1 an arc, 2 a fall.</summary>
    public int FlyType { get; init; }
    public int DeltaHeight { get; init; }
    /// <summary>The flight takes as long as the fall, not as the way to the target.</summary>
    public bool MainAxisY { get; init; }
    public bool ArrivedHit { get; init; }
    /// <summary>Must be faster than the leader walks.</summary>
    public int Speed { get; init; }
    public int HitRange { get; init; }
    /// <summary>In ten-thousandths of a second, as DelayHide.</summary>
    public int DelayMove { get; init; }
    public int DelayHide { get; init; }
    public bool HitShake { get; init; }
    public bool HitNoRotatation { get; init; }
    /// <summary>A picture; with a skin, the figure of somebody who runs there.</summary>
    [Asset] public string ResPath { get; init; } = "";
    public string Skin { get; init; } = "";
    /// <summary>Of the figure.</summary>
    public float Scale { get; init; }
    [Asset] public string HitEffectPath { get; init; } = "";
}
