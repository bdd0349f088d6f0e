namespace Cfg.Battle;

[Table]
public sealed partial record CfgBullet : TableRecordBase
{
    public int Id { get; init; }
    public int FlyType { get; init; }
    public int DeltaHeight { get; init; }
    public bool MainAxisY { get; init; }
    public bool ArrivedHit { get; init; }
    public int Speed { get; init; }
    public int HitRange { get; init; }
    public int DelayMove { get; init; }
    public int DelayHide { get; init; }
    public bool HitShake { get; init; }
    public bool HitNoRotatation { get; init; }
    [Asset] public string ResPath { get; init; } = "";
    [Asset] public string HitEffectPath { get; init; } = "";
}
