namespace Cfg.Battle;

/// <summary>A place to fight in.</summary>
[Table]
public sealed partial record CfgScene : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>Red, green and blue up to 255.</summary>
    public Vector3 EnvironmentColor { get; init; }
    public List<SceneLayer> Layers { get; init; } = [];
}
