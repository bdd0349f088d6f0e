namespace Halvost.Engine;

enum ClipChannel : byte { Scale, ScaleX, ScaleY, X, Y, Rotate, Alpha, Color, Fill, Show, Event }

/// <summary>
/// A written animation, a plain function of time: so it can run backwards, stand still at any moment and be restarted.
/// <code>scale 0.7>1 0.25 outback; alpha 0>1 0.15; Light/rotate 0>360 6 linear loop; event 1 after 0.4</code>
/// Each part names a channel (of a child by its path), its values, the seconds, and, where wanted, an ease,
/// "after" seconds, "loop" or "yoyo". x and y count from the place in the template.
/// </summary>
public sealed class Clip
{
    internal sealed record Track(string Path, ClipChannel Channel, TweenValue[] Values, double Start, double Seconds, Ease Ease, bool Loop, bool BackAndForth);

    static readonly Dictionary<string, Clip> known = [];

    /// <summary>Clips that templates use by name.</summary>
    static readonly Dictionary<string, string> named = new()
    {
        ["pop"] = "scale 0.7>1 0.25 outback; alpha 0>1 0.12",
        ["fade"] = "alpha 0>1 0.2",
        ["rise"] = "y -60>0 0.3 outcubic; alpha 0>1 0.2",
        ["drop"] = "y 60>0 0.35 outback; alpha 0>1 0.15",
        ["left"] = "x -120>0 0.3 outcubic; alpha 0>1 0.2",
        ["right"] = "x 120>0 0.3 outcubic; alpha 0>1 0.2",
        ["stamp"] = "scale 2.2>1 0.18 inquad; alpha 0>1 0.08",
        ["pulse"] = "scale 1>1.06>1 1.1 inoutsine loop",
        ["blink"] = "alpha 1>0.35>1 0.9 inoutsine loop",
        ["spin"] = "rotate 0>-360 8 linear loop",
        ["float"] = "y -5>5 1.4 inoutsine yoyo",
        ["swing"] = "rotate -7>7 0.9 inoutsine yoyo",
        ["hop"] = "y 0>14>0 0.45 outquad loop",
        ["shake"] = "rotate 0>-9>9>-6>6>0 0.45 linear",
    };

    internal Track[] Tracks { get; private init; } = [];

    /// <summary>Seconds until everything has happened; one round when it goes on for ever.</summary>
    public double Seconds { get; private init; }
    public bool IsEndless { get; private init; }

    /// <summary>The clip of a text or a known name. The same text gives the same clip.</summary>
    public static Clip Parse(string text)
    {
        text = text.Trim();
        if (known.TryGetValue(text, out var clip)) return clip;
        var tracks = new List<Track>();
        foreach (var part in (named.GetValueOrDefault(text) ?? text).Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            tracks.Add(ParseTrack(part));
        var ends = tracks.Where(t => !t.Loop).Select(t => t.Start + t.Seconds).DefaultIfEmpty(0).Max();
        return known[text] = new Clip
        {
            Tracks = [.. tracks], IsEndless = tracks.Exists(t => t.Loop),
            Seconds = ends > 0 ? ends : tracks.Select(t => t.Start + t.Seconds).DefaultIfEmpty(0).Max(),
        };
    }

    static Track ParseTrack(string part)
    {
        FormatException Fault(string what) => new($"\"{part}\": {what}");
        double Number(string text) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var v) ? v : throw Fault($"\"{text}\" is no number");

        var words = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var slash = words[0].LastIndexOf('/');
        var (path, name) = slash < 0 ? ("", words[0]) : (words[0][..slash], words[0][(slash + 1)..]);
        if (!Enum.TryParse<ClipChannel>(name, true, out var channel)) throw Fault($"nothing called \"{name}\" can move");
        if (words.Length < 2) throw Fault("its values are missing");
        TweenValue[] values = [.. words[1].Split('>').Select(v => channel == ClipChannel.Color
            ? Color.TryParse(v, out var c) ? (TweenValue)c : throw Fault($"\"{v}\" is no colour") : new TweenValue(Number(v)))];
        double start = 0, seconds = 0;
        var ease = Ease.OutQuad;
        bool loop = false, yoyo = false, timed = false;
        for (var i = 2; i < words.Length; i++)
            if (words[i] is "loop" or "yoyo") (loop, yoyo) = (true, words[i] == "yoyo");
            else if (words[i] == "after" && i + 1 < words.Length) start = Number(words[++i]);
            else if (Enum.TryParse<Ease>(words[i], true, out var named) && !char.IsDigit(words[i][0])) ease = named;
            else if (!timed) (seconds, timed) = (Number(words[i]), true);
            else throw Fault($"\"{words[i]}\" says nothing here");
        if (loop && seconds <= 0) throw Fault("a loop needs seconds");
        return new(path, channel, values, start, seconds, ease, loop, yoyo);
    }

    internal static TweenValue At(Track track, double time)
    {
        var values = track.Values;
        var t = track.Seconds <= 0 ? (time >= track.Start ? 1 : 0) : (time - track.Start) / track.Seconds;
        if (track.Loop && t > 0)
        {
            var round = Math.Floor(t);
            t -= round;
            if (track.BackAndForth && round % 2 == 1) t = 1 - t;
        }
        if (t <= 0 || values.Length == 1) return values[0];
        if (t >= 1) return values[^1];
        var at = t * (values.Length - 1);
        var i = (int)at;
        return TweenValue.Lerp(values[i], values[i + 1], track.Ease.Apply(at - i));
    }
}
