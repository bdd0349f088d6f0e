namespace Halvost.Battle;

public enum MagicBulletState { Normal, Following, Attack }

/// <summary>The skill that a steered bullet belongs to: it decides everything but the flying.</summary>
public interface IMagicBulletHelper
{
    void OnSwitchState(MagicBullet bullet);
    float GetSpeed(MagicBulletState state);

    /// <summary>Seconds between two calls of <see cref="OnGapOver"/>.</summary>
    float GetGapTime(MagicBulletState state);
    void OnGapOver(MagicBullet bullet);

    /// <summary>Degrees a second.</summary>
    float GetRotateSpeed(MagicBulletState oldState, MagicBulletState newState);

    /// <summary>The point to circle about; none flies straight on.</summary>
    BattlePoint? GetRotateCenter(MagicBullet bullet);

    /// <summary>May give the bullet a target.</summary>
    void SetTarget(MagicBullet bullet);
    bool CheckHit(BattlePoint position, Unit target);
    void OnHit(MagicBullet bullet);
}

/// <summary>Circles about until it finds a target. Its owner updates it.</summary>
public sealed class MagicBullet
{
    IMagicBulletHelper helper = null!;
    float gapTimer, gapTime = 0.2f;

    public int Index { get; set; }
    public BattlePoint Position { get; private set; }
    public Vector2 Direction { get; private set; }
    public float Speed { get; private set; }
    public float RotateSpeed { get; private set; }
    public MagicBulletState CurState { get; private set; }
    public Unit? Target { get; set; }
    public DeltaHpInfo DeltaHpInfo { get; set; }

    public void Init(IMagicBulletHelper owner, BattlePoint start, Vector2 direction) => (helper, Position, Direction) = (owner, start, direction);

    public void SwitchState(MagicBulletState state)
    {
        if (CurState == MagicBulletState.Attack) return;
        var old = CurState;
        CurState = state;
        (Speed, RotateSpeed, gapTime) = (helper.GetSpeed(state), helper.GetRotateSpeed(old, state), helper.GetGapTime(state));
        helper.OnSwitchState(this);
    }

    public void Update(double deltaTime)
    {
        var way = Unit(Direction) * (float)(Speed * deltaTime);
        Position += new BattlePoint(way.X, way.Y);
        if (Target is null && helper.GetRotateCenter(this) is { } center) TurnTo(center, (float)(RotateSpeed * deltaTime));
        if (Target is not null && helper.CheckHit(Position, Target))
        {
            helper.OnHit(this);
            Target = null;
        }
        gapTimer += (float)deltaTime;
        if (gapTimer <= gapTime) return;
        gapTimer -= gapTime;
        helper.OnGapOver(this);
        if (Target is not null) return;
        helper.SetTarget(this);
        if (Target is { } found) Direction = Between(found.Pos, Position);
    }

    void TurnTo(BattlePoint center, float degrees)
    {
        var (to, from) = (Unit(Between(center, Position)), Unit(Direction));
        if (to == default || from == default) return;
        var angle = MathF.Atan2(to.X * from.Y - to.Y * from.X, Vector2.Dot(to, from)) * (180 / MathF.PI);
        if (MathF.Abs(angle) <= degrees) return;
        var (sin, cos) = MathF.SinCos(-MathF.Sign(angle) * degrees * (MathF.PI / 180));
        Direction = new(Direction.X * cos - Direction.Y * sin, Direction.X * sin + Direction.Y * cos);
    }

    static Vector2 Between(BattlePoint to, BattlePoint from) => new((float)(to.X - from.X), (float)(to.Y - from.Y));

    static Vector2 Unit(Vector2 v) => v.Length() < 1e-5f ? default : Vector2.Normalize(v);
}
