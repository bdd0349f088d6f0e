using System.Numerics;

namespace Cfg.Battle;

[Table]
public sealed partial record CfgScene : TableRecordBase
{
    public int Id { get; init; }
    public Vector3 EnvironmentColor { get; init; }
    public List<SceneLayer> Layers { get; init; } = [];
}
