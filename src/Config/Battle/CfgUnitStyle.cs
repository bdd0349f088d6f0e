namespace Cfg.Battle;

/// <summary>The look and body of whatever fights or walks about.</summary>
[Table]
public sealed partial record CfgUnitStyle : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
    public SoundType AtkSfx { get; init; }
    /// <summary>A leader without one never hits.</summary>
    [Ref(typeof(CfgBullet))] public int Bullet { get; init; }
    /// <summary>Before scaling; y is the bullet's height at the start.</summary>
    public Vector2 ShootPos { get; init; }
    public int Height { get; init; }
    public int ShadowType { get; init; }
    /// <summary>Half of x, scaled, is the unit's half width when it is hit.</summary>
    public Vector2 ShadowSize { get; init; }
    /// <summary>0 short, 1 long with a number, 2 none.</summary>
    public int HpBarType { get; init; }
    public float Scale { get; init; }
    public string Skin { get; init; } = "";
    [Asset] public string ResPath { get; init; } = "";
    public Vector2 HittedEffPos { get; init; }
    [Asset] public string HittedEffPath { get; init; } = "";
    [Asset] public string DeathEffPath { get; init; } = "";
}
