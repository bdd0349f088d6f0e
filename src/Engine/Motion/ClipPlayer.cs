namespace Halvost.Engine;

/// <summary>Hears the "event" parts of the clips that play beside it.</summary>
public interface IClipEvents
{
    /// <param name="number">1 to 6.</param>
    void OnClipEvent(int number);
}

/// <summary>Plays clips on its node and the nodes below. It runs on while the node is hidden.</summary>
public abstract class ClipPlayer : Component
{
    static readonly List<ClipPlayer> running = [];

    readonly record struct Target(Node? Node, Vector2 Place);

    Clip? clip;
    Target[]? targets;
    double time;
    bool backwards, playing, listed;

    protected Clip? Shown => clip;

    /// <summary>Begins whenever the node is shown.</summary>
    public bool PlayOnEnable { get; set; }

    /// <summary>1 is as written; 0 stands still.</summary>
    public double Speed { get; set; } = 1;

    public bool IsPlaying => playing;

    /// <summary>Seconds from the beginning.</summary>
    public double Time => time;

    /// <summary>At the end of the clip or of each of its rounds, and when playing backwards has reached the start.</summary>
    public Action? OnStepComplete;

    protected void Show(Clip next)
    {
        if (clip == next) return;
        PutBack();
        (clip, targets, time) = (next, null, 0);
    }

    protected void Begin(double from, bool back)
    {
        (time, backwards) = (from, back);
        if (clip is null) return;
        playing = true;
        if (!listed) running.Add(this);
        listed = true;
        Pose();
    }

    /// <summary>Stays as it is now; <see cref="Play"/> goes on.</summary>
    public void Pause() => playing = false;

    public void Play()
    {
        if (clip is null || playing) return;
        Begin(!clip.IsEndless && !backwards && time >= clip.Seconds ? 0 : time, backwards);
    }

    /// <summary>Shows a moment of the clip, 0 to 1, and stands still there.</summary>
    public void ShowMoment(double fraction)
    {
        if (clip is null) return;
        time = Math.Clamp(fraction, 0, 1) * clip.Seconds;
        playing = false;
        Pose();
    }

    // A copy moves its own nodes.
    protected override void OnCreate() => (targets, playing, listed) = (null, false, false);

    protected override void OnEnable()
    {
        if (PlayOnEnable && clip is not null) Begin(0, false);
    }

    protected override void OnDestroy() => playing = false;

    internal static void RunAll()
    {
        // What begins during the run waits for the next frame.
        var end = running.Count;
        var kept = 0;
        for (var i = 0; i < running.Count; i++)
        {
            var player = running[i];
            if (i < end && player.playing)
                try { player.Run(); }
                catch (Exception e)
                {
                    player.playing = false;
                    Log.Exception(e, player.Node.Path);
                }
            player.listed = player.playing;
            if (player.playing) running[kept++] = player;
        }
        running.RemoveRange(kept, running.Count - kept);
    }

    internal static void Reset() => running.Clear();

    void Run()
    {
        var step = Engine.Time.DeltaTime * Speed;
        if (step == 0) return;
        var (before, length) = (time, clip!.Seconds);
        if (backwards)
        {
            time = Math.Max(0, Math.Min(time, length) - step);
            if (Node.IsActive) Pose();
            if (time > 0) return;
            playing = backwards = false;
            OnStepComplete?.Invoke();
            return;
        }
        time += step;
        var over = length > 0 && Math.Floor(time / length + 1e-9) > Math.Floor(before / length + 1e-9);
        if (!clip.IsEndless && time + 1e-9 >= length) (time, playing, over) = (length, false, true);
        if (Node.IsActive || !playing) Pose();
        var shown = clip;
        foreach (var track in shown.Tracks)
            if (track.Channel == ClipChannel.Event && before <= track.Start && (time > track.Start || !playing))
                Node.Get<IClipEvents>()?.OnClipEvent((int)track.Values[0].X);
        if (over && clip == shown) OnStepComplete?.Invoke();
    }

    void Pose()
    {
        if (clip is null) return;
        targets ??= [.. clip.Tracks.Select(t => Find(t.Path))];
        for (var i = 0; i < targets.Length; i++)
            if (targets[i].Node is { IsDestroyed: false } node)
                Apply(node, clip.Tracks[i], Clip.At(clip.Tracks[i], time), targets[i].Place);
    }

    Target Find(string path)
    {
        var node = path.Length == 0 ? Node : Node.Find(path) ?? Node.FindDeep(path);
        if (node is null) Log.Warn($"{Node.Path}: a clip moves \"{path}\", which is not there");
        return new(node, node?.AnchoredPosition ?? default);
    }

    /// <summary>Another clip counts its ways from the same place.</summary>
    void PutBack()
    {
        if (targets is null || clip is null) return;
        for (var i = 0; i < targets.Length; i++)
            if (clip.Tracks[i].Channel is ClipChannel.X or ClipChannel.Y && targets[i].Node is { IsDestroyed: false } node) node.AnchoredPosition = targets[i].Place;
    }

    static void Apply(Node node, Clip.Track track, TweenValue v, Vector2 place)
    {
        switch (track.Channel)
        {
            case ClipChannel.Scale: node.LocalScale = new((float)v.X); break;
            case ClipChannel.ScaleX: node.LocalScale = new((float)v.X, node.LocalScale.Y); break;
            case ClipChannel.ScaleY: node.LocalScale = new(node.LocalScale.X, (float)v.X); break;
            case ClipChannel.X: node.AnchoredPosition = new(place.X + (float)v.X, node.AnchoredPosition.Y); break;
            case ClipChannel.Y: node.AnchoredPosition = new(node.AnchoredPosition.X, place.Y + (float)v.X); break;
            case ClipChannel.Rotate: node.Rotation = v.X; break;
            case ClipChannel.Alpha:
                // A node with children fades with them.
                if (node.Group is { } group) group.Alpha = (float)v.X;
                else if (node.ChildCount == 0 && node.Graphic is { } leaf) leaf.Color = leaf.Color.WithAlpha((float)v.X);
                else node.Add(new CanvasGroup { Alpha = (float)v.X });
                break;
            case ClipChannel.Color: if (node.Graphic is { } graphic) graphic.Color = v; break;
            case ClipChannel.Fill: if (node.Graphic is Image image) image.FillAmount = (float)v.X; break;
            case ClipChannel.Show: node.SetActive(v.X != 0); break;
        }
    }
}

/// <summary>One written animation that code restarts or plays backwards: how panels come and go.</summary>
public sealed class TweenAnimation : ClipPlayer
{
    public string Clip { get; set { field = value; Show(Engine.Clip.Parse(value)); } } = "";

    public void Restart() => Begin(0, false);

    /// <summary>From its end, or from where it is, back to the start.</summary>
    public void PlayBackwards() => Begin(Math.Min(Time > 0 ? Time : double.MaxValue, Shown?.Seconds ?? 0), true);

    /// <summary>To the beginning, and stands still.</summary>
    public void Rewind() => ShowMoment(0);
}

/// <summary>Plays a written animation from its beginning.</summary>
public sealed class Animation : ClipPlayer
{
    public string Clip { get; set { field = value; Show(Engine.Clip.Parse(value)); } } = "";

    public void Restart() => Begin(0, false);
    public void Stop() => ShowMoment(0);
}

/// <summary>
/// Named animations of which one shows: <c>idle: y 0>6 1 yoyo | Type=1: scale 0>1 0.3; event 1 after 0.9</c>. A state
/// named "PARAMETER=NUMBER" begins when the parameter gets that number, one named like a trigger when that is set.
/// </summary>
public sealed class Animator : ClipPlayer
{
    readonly Dictionary<string, Clip> states = [];
    Dictionary<string, int> numbers = [];

    public string Clip
    {
        get;
        set
        {
            field = value;
            states.Clear();
            foreach (var state in value.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                var colon = state.IndexOf(':');
                states[colon < 0 ? "" : state[..colon].Trim()] = Engine.Clip.Parse(state[(colon + 1)..]);
            }
            if (states.Count > 0) Show(states.First().Value);
        }
    } = "";

    protected override void OnCreate()
    {
        base.OnCreate();
        numbers = [];
    }

    /// <summary>The name of the state that shows.</summary>
    public string State { get; private set; } = "";

    /// <summary>Plays a state from a moment on, 0 to 1. With a speed of 0 it is a pose.</summary>
    public bool Play(string state, double from = 0)
    {
        if (!states.TryGetValue(state, out var next)) return false;
        State = state;
        Show(next);
        if (Speed == 0) ShowMoment(from);
        else Begin(from * next.Seconds, false);
        return true;
    }

    public int GetInteger(string name) => numbers.GetValueOrDefault(name, -1);

    public void SetInteger(string name, int value)
    {
        if (numbers.TryGetValue(name, out var old) && old == value) return;
        numbers[name] = value;
        Play($"{name}={value}");
    }

    public void SetTrigger(string name) => Play(name);
}
