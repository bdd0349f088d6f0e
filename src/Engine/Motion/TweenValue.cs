namespace Halvost.Engine;

/// <summary>What a tween moves: up to four numbers. Numbers, points and colours turn into it and back by themselves.</summary>
public readonly record struct TweenValue(double X, double Y = 0, double Z = 0, double W = 0)
{
    public static implicit operator TweenValue(float v) => new(v);
    public static implicit operator TweenValue(double v) => new(v);
    public static implicit operator TweenValue(Vector2 v) => new(v.X, v.Y);
    public static implicit operator TweenValue(Color c) => new(c.R, c.G, c.B, c.A);

    public static implicit operator float(TweenValue v) => (float)v.X;
    public static implicit operator double(TweenValue v) => v.X;
    public static implicit operator Vector2(TweenValue v) => new((float)v.X, (float)v.Y);
    public static implicit operator Color(TweenValue v) => new((float)v.X, (float)v.Y, (float)v.Z, (float)v.W);

    public static TweenValue operator +(in TweenValue a, in TweenValue b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z, a.W + b.W);
    public static TweenValue operator *(in TweenValue a, double k) => new(a.X * k, a.Y * k, a.Z * k, a.W * k);

    /// <summary>Exact at both ends.</summary>
    public static TweenValue Lerp(in TweenValue a, in TweenValue b, double t) => t == 0 ? a : t == 1 ? b :
        new(a.X + (b.X - a.X) * t, a.Y + (b.Y - a.Y) * t, a.Z + (b.Z - a.Z) * t, a.W + (b.W - a.W) * t);
}

/// <summary>A property that can be tweened. Make one for each property, not for each tween.</summary>
public abstract class TweenChannel
{
    internal abstract TweenValue Read(TweenCore tween);
    internal abstract void Write(TweenCore tween, in TweenValue value);
}

public sealed class TweenChannel<T>(Func<T, TweenValue> read, Action<T, TweenValue> write) : TweenChannel where T : class
{
    internal override TweenValue Read(TweenCore tween) => read((T)tween.Target!);
    internal override void Write(TweenCore tween, in TweenValue value) => write((T)tween.Target!, value);
}

/// <summary>For tweens of a getter and a setter.</summary>
sealed class CallChannel<T>(Func<T, TweenValue> from, Func<TweenValue, T> to) : TweenChannel
{
    internal override TweenValue Read(TweenCore tween) => from(((Func<T>)tween.Getter!)());
    internal override void Write(TweenCore tween, in TweenValue value) => ((Action<T>)tween.Setter!)(to(value));
}

/// <summary>Whole numbers are told when they change, so that a countdown writes its text once a second.</summary>
sealed class WholeChannel<T>(Func<T, long> from, Func<long, T> to) : TweenChannel
{
    internal override TweenValue Read(TweenCore tween) => new(from(((Func<T>)tween.Getter!)()));

    internal override void Write(TweenCore tween, in TweenValue value)
    {
        var whole = (long)Math.Round(value.X, MidpointRounding.AwayFromZero);
        if (tween.ToldWhole && tween.LastWhole == whole) return;
        (tween.ToldWhole, tween.LastWhole) = (true, whole);
        ((Action<T>)tween.Setter!)(to(whole));
    }
}
