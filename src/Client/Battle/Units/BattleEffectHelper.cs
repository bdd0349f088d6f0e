using System.Numerics;

namespace Halvost.Battle;

/// <summary>Short effects that end by themselves.</summary>
public sealed partial class BattleEffectHelper : IBattleEffectHelper
{
    public Node? CreateEffect(string path, BattlePoint pos, Vector2 direction = default, float scale = 0, Node? parent = null, Action? onOver = null) => null;
    public Node? CreateEffect(string path, Node target, Vector2 direction = default, float scale = 0, Node? parent = null, Action? onOver = null) => null;

    public void Update(double deltaTime) { }
    public void UpdateView(double deltaTime) { }
    public void Clear() { }
    public void Dispose() { }
}
