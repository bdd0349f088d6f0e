namespace Halvost.Battle;

/// <summary>Short effects that end by themselves, also when their battle has ended before.</summary>
public sealed class BattleEffectHelper(BattleServiceMgr serviceMgr) : IBattleEffectHelper
{
    public Node? CreateEffect(string path, BattlePoint pos, Vector2 direction = default, float scale = 0, Node? parent = null, Action? onOver = null)
    {
        var scene = serviceMgr.GetService<IBattleSceneHelper>();
        return (parent ?? scene.SkillRoot) is { } root ? Play(path, root, new(scene.ToScene(pos.X), (float)pos.Y), direction, scale, onOver) : null;
    }

    public Node? CreateEffect(string path, Node target, Vector2 direction = default, float scale = 0, Node? parent = null, Action? onOver = null) =>
        Play(path, parent ?? target, default, direction, scale, onOver);

    Node? Play(string path, Node root, Vector2 at, Vector2 direction, float scale, Action? onOver)
    {
        if (Effects.Play(path, root, at, scale == 0 ? 1 : scale, onOver) is not { } effect) return null;
        effect.Speed = serviceMgr.GetService<IBattleDataHelper>().TimeScale;
        effect.Node.Rotation = direction == default ? 0 : Math.Atan2(direction.Y, direction.X) * (180 / Math.PI);
        return effect.Node;
    }

    public void Update(double deltaTime) { }
    public void UpdateView(double deltaTime) { }
    public void Clear() { }
    public void Dispose() { }
}
