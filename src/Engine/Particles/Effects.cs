namespace Halvost.Engine;

/// <summary>
/// Short effects by name: several emitters and pictures that begin together. Written as
/// <code>
/// effect hit
///   particles sprite=kit/spark burst=8 ...
///   picture sprite=kit/glow size=120 clip=scale 0.2>1.2 0.2; alpha 1>0 0.2
/// effect blow = hit
/// </code>
/// </summary>
public static class Effects
{
    sealed record Part(ParticleStyle? Particles, string Sprite, float Size, Vector2 At, Color Color, string Clip);

    sealed record Effect(List<Part> Parts)
    {
        public float Seconds => Parts.Max(p => p.Particles?.Total ?? (float)Clip.Parse(p.Clip).Seconds);
    }

    static readonly Dictionary<string, Effect> known = [];
    static readonly Dictionary<string, Stack<EffectView>> idle = [];

    public static IReadOnlyCollection<string> Names => known.Keys;

    /// <summary>Adds the effects of a text. A fault names file and line.</summary>
    public static void Read(string file, string text)
    {
        Effect? effect = null;
        var number = 0;
        foreach (var written in text.Split('\n'))
        {
            number++;
            var line = written.Split("//")[0].Trim();
            if (line.Length == 0) continue;
            var space = line.IndexOf(' ');
            var rest = space < 0 ? "" : line[(space + 1)..].Trim();
            try
            {
                switch (space < 0 ? line : line[..space])
                {
                    case "effect" when rest.Split(" = ") is [var other, var same]:
                        known[other] = known.GetValueOrDefault(same) ?? throw new FormatException($"there is no effect {same} above");
                        effect = null;
                        break;
                    case "effect" when rest.Length > 0: known[rest] = effect = new([]); break;
                    case "particles" when effect is not null: effect.Parts.Add(new(ParticleStyle.Parse(rest), "", 0, default, default, "")); break;
                    case "picture" when effect is not null: effect.Parts.Add(Picture(rest)); break;
                    default: throw new FormatException("\"effect NAME\", \"particles ...\" or \"picture ...\" was expected");
                }
            }
            catch (FormatException e) { throw new FormatException($"{file}({number}): {e.Message}", e); }
        }
    }

    static Part Picture(string text)
    {
        var at = text.IndexOf("clip=", StringComparison.Ordinal);
        if (at < 0) throw new FormatException("a picture needs a clip=, which stands last");
        var clip = text[(at + 5)..];
        Clip.Parse(clip);
        // The other words are those of particles.
        var style = ParticleStyle.Parse(text[..at]);
        return new(null, style.Sprite, style.Size.From, style.Area, style.From, clip);
    }

    /// <summary>A path counts by its file name: "effect/hit" is "hit".</summary>
    static string NameOf(string path) => known.ContainsKey(path) ? path : Path.GetFileNameWithoutExtension(path);

    public static bool Has(string name) => known.ContainsKey(NameOf(name));

    /// <summary>
    /// Plays an effect under a node and takes it away when it is over. A scene's units are a hundred canvas units: give
    /// it a scale of 0.01 there. Null when there is no such effect.
    /// </summary>
    public static EffectView? Play(string name, Node under, Vector2 at = default, float scale = 1, Action? onOver = null, Color? color = null)
    {
        name = NameOf(name);
        if (!known.TryGetValue(name, out var effect)) return null;
        if (!idle.TryGetValue(name, out var rest)) idle[name] = rest = new();
        EffectView? view = null;
        while (view is null && rest.TryPop(out var old))
            if (!old.IsDestroyed) view = old;
        view ??= Make(name, effect);
        view.Node.SetParent(under);
        (view.Node.AnchoredPosition, view.Node.LocalScale) = (at, new(scale));
        view.Begin(effect.Seconds, color ?? Color.White, onOver);
        return view;
    }

    static EffectView Make(string name, Effect effect)
    {
        var node = new Node(name);
        node.SetActive(false);
        foreach (var part in effect.Parts)
        {
            var child = new Node("part", node) { AnchoredPosition = part.At };
            if (part.Particles is { } style)
            {
                child.Add(new ParticleGraphic { Style = style });
                continue;
            }
            var picture = new Image { Sprite = Figures.Sprites?.Invoke(part.Sprite), Color = part.Color, RaycastTarget = false };
            child.Add(picture);
            child.SizeDelta = new Vector2(part.Size) * (picture.Sprite is { } s ? s.Size / Math.Max(s.Size.X, s.Size.Y) : Vector2.One);
            child.Add(new Animation { Clip = part.Clip });
        }
        return node.Add(new EffectView(name));
    }

    internal static void Return(EffectView view)
    {
        view.Node.SetActive(false);
        view.Node.SetParent(null);
        if (idle.TryGetValue(view.Name, out var rest) && rest.Count < 32) rest.Push(view);
        else view.Node.Destroy();
    }

    internal static void Reset()
    {
        known.Clear();
        idle.Clear();
    }
}

/// <summary>An effect on its way. It goes back to its pool by itself.</summary>
public sealed class EffectView(string name) : Component, IUpdated
{
    double left;
    Action? onOver;

    public string Name => name;

    /// <summary>Of this showing only.</summary>
    public double Speed
    {
        get;
        set
        {
            field = value;
            foreach (var child in Node)
            {
                if (child.Graphic is ParticleGraphic particles) particles.Speed = value;
                if (child.Get<Animation>() is { } animation) animation.Speed = value;
            }
        }
    } = 1;

    internal void Begin(float seconds, Color color, Action? over)
    {
        (left, onOver) = (seconds, over);
        if (Speed != 1) Speed = 1;
        Node.SetActive(true);
        foreach (var child in Node)
        {
            if (child.Graphic is ParticleGraphic particles)
            {
                particles.StartColor = color;
                particles.Restart();
            }
            child.Get<Animation>()?.Restart();
        }
    }

    /// <summary>Ends it before its time, without its callback. One that is over may be another's already.</summary>
    public void Stop()
    {
        onOver = null;
        Effects.Return(this);
    }

    public void Update()
    {
        left -= Time.DeltaTime * Speed;
        if (left > 0) return;
        var call = onOver;
        onOver = null;
        Effects.Return(this);
        call?.Invoke();
    }
}
