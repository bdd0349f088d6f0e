using System.Numerics;

namespace Cfg.Battle;

[Table]
public sealed partial record CfgUnitStyle : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
    public SoundType AtkSfx { get; init; }
    [Ref(typeof(CfgBullet))] public int Bullet { get; init; }
    public Vector2 ShootPos { get; init; }
    public int Height { get; init; }
    public int ShadowType { get; init; }
    public Vector2 ShadowSize { get; init; }
    public int HpBarType { get; init; }
    public float Scale { get; init; }
    public string Skin { get; init; } = "";
    [Asset] public string ResPath { get; init; } = "";
    public Vector2 HittedEffPos { get; init; }
    [Asset] public string HittedEffPath { get; init; } = "";
    [Asset] public string DeathEffPath { get; init; } = "";
}
