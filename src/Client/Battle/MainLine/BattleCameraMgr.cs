using System.Numerics;
using Halvost.Game;

namespace Halvost.Battle;

/// <summary>Follows the leader along the road.</summary>
public sealed partial class BattleCameraMgr : Singleton<BattleCameraMgr>
{
    double speed = 5;

    /// <summary>In hundredths of a scene unit.</summary>
    public long PosX { get; private set; }

    public Camera? Camera { get; private set; }

    public void Init()
    {
        speed = 5;
        Reset();
    }

    public void Reset() => PosX = 0;

    public void SetSpeed(double value) => speed = value;

    public void UpdateCameraPos(long target, double deltaTime) => PosX = (long)Math.Floor(PosX + (target - PosX) * Math.Clamp(speed * deltaTime, 0, 1));

    public void SwitchCamera(bool enable)
    {
        if (Camera is not null) Camera.Enabled = enable;
    }

    public Vector2 ToScreen(Vector2 world) => Camera?.WorldToScreen(world) ?? default;
}
