/*
 * Simulates and draws short-lived particles as a ParticleStyle describes them. RunAll advances the
 * enabled sources by the frame's time; Advance ages, moves and removes particles and then has Bear
 * add new ones, and Draw turns the living into quads without changing them. The living fill the
 * first Count slots of the array, in no fixed order. Their places are in the node's own space, or
 * in world space when the style's World is set, and Bear, Advance and Draw have to agree on that.
 */
namespace Halvost.Engine;

/// <summary>A source of particles. It draws in its place among the other nodes, in windows and scenes alike.</summary>
public sealed class ParticleGraphic : Graphic
{
    struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Life, Size, Turn, Spin;
    }

    static readonly List<ParticleGraphic?> running = [];
    /// <summary>
    /// Shared by the sources and begun at a fixed number, so the same order of calls gives the same
    /// choices.
    /// </summary>
    static uint seed = 12345;

    Particle[] particles = [];
    Sprite? sprite;
    /// <summary>
    /// due carries the fraction of a birth over to the next step; age counts from Restart, delay
    /// included.
    /// </summary>
    float due, age;
    /// <summary>
    /// Set when the delay has passed and the first burst is born. Until then IsOver stays false,
    /// though nothing lives yet.
    /// </summary>
    bool begun;

    public ParticleStyle Style
    {
        get;
        set
        {
            field = value;
            sprite = null;
        }
    } = new();

    /// <summary>New ones are born. Switching it off lets the living ones end.</summary>
    public bool IsEmitting { get; set; } = true;

    /// <summary>Speed of its time.</summary>
    public double Speed { get; set; } = 1;

    /// <summary>Mixed with the style's colours.</summary>
    public Color StartColor { get; set; } = Color.White;

    public int Count { get; private set; }

    /// <summary>Nothing lives and nothing more will come.</summary>
    public bool IsOver => Count == 0 && begun && (!IsEmitting || Style.Rate <= 0 && age > Style.Delay || Style.Seconds > 0 && age > Style.Delay + Style.Seconds);

    public void Burst(int count)
    {
        for (var i = 0; i < count; i++) Bear(0);
    }

    public void Clear() => Count = 0;

    /// <summary>From the beginning, with its first burst.</summary>
    public void Restart()
    {
        Count = 0;
        due = age = 0;
        begun = false;
    }

    /// <summary>Begins as if it had run for so many seconds.</summary>
    public void Warm(float seconds)
    {
        // Whole steps only, so the time is rounded up: 0.25 runs three steps, 0.3 seconds.
        for (; seconds > 0; seconds -= 0.1f) Advance(0.1f);
    }

    /// <summary>
    /// Keeps the upper 24 bits, which a float holds exactly, so the result is at least 0 and below
    /// 1.
    /// </summary>
    static float Chance() => ((seed = seed * 1664525 + 1013904223) >> 8) / (float)(1 << 24);

    static float Choose(Span2 from) => from.At(Chance());

    void Bear(float early)
    {
        if (Count == particles.Length) Array.Resize(ref particles, Math.Max(16, Count * 2));
        var s = Style;
        var angle = Choose(s.Angle) * (MathF.PI / 180);
        var way = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        Vector2 place;
        // The flight direction also picks the place, so particles leave the ring outwards.
        if (s.Ring) place = way * s.Area;
        else place = new Vector2(Chance() * 2 - 1, Chance() * 2 - 1) * s.Area;
        var speed = way * Choose(s.Speed);
        var size = Choose(s.Vary);
        if (s.World)
        {
            // Fixed in world space at birth, scale included, because Draw takes the node's own
            // transform out again for these.
            place = Node.LocalToWorld(place);
            speed = Vector2.TransformNormal(speed, Node.World);
            size *= MatrixMath.ScaleOf(Node.World);
        }
        particles[Count++] = new()
        {
            Place = place, Speed = speed, Life = Math.Max(0.01f, Choose(s.Life)), Age = early, Size = size,
            Turn = s.Faces ? angle * (180 / MathF.PI) : Choose(s.Turn), Spin = Choose(s.Spin),
        };
    }

    void Advance(float dt)
    {
        var s = Style;
        var gravity = s.World ? Vector2.TransformNormal(s.Gravity, Node.World) : s.Gravity;
        // Exponential, so the loss does not depend on the frame rate: a drag of 1 leaves about 37%
        // after a second, however it is divided.
        var keep = s.Drag > 0 ? MathF.Exp(-s.Drag * dt) : 1;
        for (var i = 0; i < Count;)
        {
            ref var p = ref particles[i];
            p.Age += dt;
            if (p.Age >= p.Life)
            {
                // The last particle fills the gap and i stays, so that the moved one is advanced
                // in this step too.
                particles[i] = particles[--Count];
                continue;
            }
            p.Speed = (p.Speed + gravity * dt) * keep;
            p.Place += p.Speed * dt;
            p.Turn = s.Faces ? MathF.Atan2(p.Speed.Y, p.Speed.X) * (180 / MathF.PI) : p.Turn + p.Spin * dt;
            i++;
        }
        age += dt;
        if (age < s.Delay || !IsEmitting) return;
        if (!begun)
        {
            begun = true;
            Burst(s.Burst);
        }
        if (s.Rate <= 0 || s.Seconds > 0 && age > s.Delay + s.Seconds) return;
        // At a rate of 20 and steps of 0.016 this grows by 0.32: the fourth step reaches 1.28,
        // bears one and keeps 0.28.
        due += dt * s.Rate;
        for (; due >= 1; due--) Bear(0);
    }

    internal static void RunAll()
    {
        // Sources enabled during the pass wait for the next one. Disabled ones leave a null, so
        // the indexes hold until the end.
        var end = running.Count;
        for (var i = 0; i < end; i++)
            if (running[i] is { } source) source.Advance((float)(Time.DeltaTime * source.Speed));
        running.RemoveAll(static p => p is null);
    }

    internal static void ResetAll() => running.Clear();

    protected override void OnCreate()
    {
        particles = [];
        RaycastTarget = false;
        Restart();
    }

    protected override void OnEnable() => running.Add(this);

    protected override void OnDisable()
    {
        var at = running.IndexOf(this);
        if (at >= 0) running[at] = null;
    }

    public override void Draw(DrawList list, in DrawState state)
    {
        if (Count == 0) return;
        sprite ??= Figures.Sprites?.Invoke(Style.Sprite) ?? Solid.Sprite;
        var s = Style;
        var m = state.ToScreen;
        if (s.World)
        {
            if (!Matrix3x2.Invert(Node.World, out var back)) return;
            // From world to the node's space, then to the screen.
            m = back * m;
        }
        var unit = MatrixMath.ScaleOf(m);
        var (whole, t) = (sprite.Size, sprite.Trim);
        var most = Math.Max(whole.X, whole.Y);
        // One region serves the whole draw, chosen for the larger end of Size so that it suits the
        // biggest moment of a life.
        var region = Atlas.Find(sprite, Math.Max(s.Size.From, s.Size.To) * unit / most);
        if (region.IsEmpty) return;
        // What is visible of the picture, from its middle, in parts of its longer side.
        float x0 = (t.X - whole.X / 2) / most, x1 = (t.Right - whole.X / 2) / most, y0 = (whole.Y / 2 - t.Top) / most, y1 = (whole.Y / 2 - t.Y) / most;
        // A negative determinant means that the way to the screen flips one axis, so turns must
        // run the other way.
        var mirror = m.M11 * m.M22 - m.M12 * m.M21 > 0 ? 1 : -1;
        for (var i = 0; i < Count; i++)
        {
            ref var p = ref particles[i];
            var k = p.Age / p.Life;
            var size = s.Size.At(k) * p.Size * unit;
            if (size <= 0.3f) continue;
            var tint = DrawList.Tint(Color.Lerp(s.From, s.To, k) * StartColor * Color, state);
            // Only alpha shrinks, the colour stays: at an Add of 1 alpha is 0.
            tint.W *= 1 - s.Add;
            var (sin, cos) = p.Turn == 0 ? (0, 1) : MathF.SinCos(p.Turn * (MathF.PI / 180) * mirror);
            Vector2 at = m.Apply(p.Place.X, p.Place.Y), right = new Vector2(cos, sin) * size, down = new Vector2(-sin, cos) * size;
            list.Quad(region, at + right * x0 + down * y0, at + right * x1 + down * y0, at + right * x1 + down * y1, at + right * x0 + down * y1, tint, state.Clip);
        }
    }
}
