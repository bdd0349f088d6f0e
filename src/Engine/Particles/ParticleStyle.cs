namespace Halvost.Engine;

/// <summary>Two ends of a choice or of a life.</summary>
public readonly record struct Span2(float From, float To)
{
    public static implicit operator Span2(float v) => new(v, v);
    public float At(float t) => From + (To - From) * t;
}

/// <summary>
/// How particles are born, move and fade. Read from a line such as
/// <code>sprite=kit/spark burst=12 life=.3-.5 speed=120-260 angle=20-160 gravity=-500 size=26>4 color=#fff3a8>#ff7a3d00 spin=180 add=1</code>
/// "-" is a choice for each particle, ">" a change over its life. Lengths are the emitter's own units.
/// </summary>
public sealed record ParticleStyle
{
    public string Sprite { get; init; } = "effect/puff";
    /// <summary>Born a second while emitting, and at once at the start.</summary>
    public float Rate { get; init; }
    public int Burst { get; init; }
    /// <summary>Seconds that it emits; 0 for as long as it is switched on.</summary>
    public float Seconds { get; init; }
    /// <summary>Seconds before the first one.</summary>
    public float Delay { get; init; }
    public Span2 Life { get; init; } = 1;
    public Span2 Speed { get; init; }
    /// <summary>Degrees, 0 to the right, 90 up.</summary>
    public Span2 Angle { get; init; } = new(0, 360);
    public Vector2 Gravity { get; init; }
    /// <summary>Share of the speed lost a second.</summary>
    public float Drag { get; init; }
    public Span2 Size { get; init; } = 20;
    /// <summary>Each particle's own size, as a factor.</summary>
    public Span2 Vary { get; init; } = 1;
    public Color From { get; init; } = Color.White;
    public Color To { get; init; } = Color.White.WithAlpha(0);
    public Span2 Spin { get; init; }
    /// <summary>First rotation; "face" makes it look where it flies.</summary>
    public Span2 Turn { get; init; }
    public bool Faces { get; init; }
    /// <summary>Half width and half height of the place they are born in; with <see cref="Ring"/> on its edge.</summary>
    public Vector2 Area { get; init; }
    public bool Ring { get; init; }
    /// <summary>0 covers, 1 adds light.</summary>
    public float Add { get; init; }
    /// <summary>They stay behind when the emitter moves.</summary>
    public bool World { get; init; }

    /// <summary>When the last one has died after a single burst or a timed emission.</summary>
    public float Total => Delay + Seconds + Math.Max(Life.From, Life.To);

    public static ParticleStyle Parse(string text)
    {
        var style = new ParticleStyle();
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var at = word.IndexOf('=');
            if (at <= 0) throw new FormatException($"\"{word}\" is no NAME=VALUE");
            var (name, value) = (word[..at], word[(at + 1)..]);
            float Number(string t) => float.TryParse(t, NumberStyles.Float, CultureInfo.InvariantCulture, out var v) && float.IsFinite(v) ? v : throw new FormatException($"\"{t}\" in \"{word}\" is no number");
            Span2 Pair(char sign)
            {
                // A sign in front is the number's own.
                var cut = value.Length < 2 ? -1 : value.IndexOf(sign, 1);
                return cut < 0 ? (Span2)Number(value) : new(Number(value[..cut]), Number(value[(cut + 1)..]));
            }
            Color Colour(string t) => Color.TryParse(t, out var c) ? c : throw new FormatException($"\"{t}\" in \"{word}\" is no colour");
            Vector2 Point() => Pair(',') is var p && value.Contains(',') ? new(p.From, p.To) : throw new FormatException($"\"{word}\" needs two numbers");
            style = name switch
            {
                "sprite" => style with { Sprite = value },
                "rate" => style with { Rate = Number(value) },
                "burst" => style with { Burst = (int)Number(value) },
                "seconds" => style with { Seconds = Number(value) },
                "delay" => style with { Delay = Number(value) },
                "life" => style with { Life = Pair('-') },
                "speed" => style with { Speed = Pair('-') },
                "angle" => style with { Angle = Pair('-') },
                "gravity" => style with { Gravity = value.Contains(',') ? Point() : new(0, Number(value)) },
                "drag" => style with { Drag = Number(value) },
                "size" => style with { Size = Pair('>') },
                "vary" => style with { Vary = Pair('-') },
                "color" => value.Split('>') is [var a, var b] ? style with { From = Colour(a), To = Colour(b) } : style with { From = Colour(value), To = Colour(value).WithAlpha(0) },
                "spin" => style with { Spin = Pair('~') },
                "turn" => value == "face" ? style with { Faces = true } : style with { Turn = Pair('~') },
                "area" => style with { Area = value.Contains(',') ? Point() : new(Number(value)) },
                "ring" => style with { Ring = Number(value) != 0 },
                "add" => style with { Add = Number(value) },
                "world" => style with { World = Number(value) != 0 },
                _ => throw new FormatException($"particles have no \"{name}\""),
            };
        }
        return style;
    }
}
