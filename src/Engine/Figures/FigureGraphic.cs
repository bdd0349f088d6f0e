namespace Halvost.Engine;

/// <summary>
/// A figure that stands at the lower middle of its node's rectangle. In a scene, where a unit is a hundred times larger,
/// its <see cref="Zoom"/> is a hundredth.
/// </summary>
public sealed partial class FigureGraphic : Graphic
{
    /// <summary>Seconds in which one body animation passes into the next.</summary>
    public const double UsualMix = 0.1;

    FigureTrack?[] tracks = new FigureTrack?[3];
    FigureSkin? skin;
    int ticket;
    (string Path, string Skin)? wanted;

    public FigureData? Data { get; private set; }
    public string Skin => skin?.Name ?? "";

    /// <summary>Size and, when negative, mirror image.</summary>
    public Vector2 FigureScale { get; set; } = Vector2.One;

    /// <summary>How large, and when negative, how mirrored its place shows figures, whichever stands there.</summary>
    public Vector2 Zoom { get; set; } = Vector2.One;

    /// <summary>Speed of all its animations.</summary>
    public double TimeScale { get; set; } = 1;

    /// <summary>Mixed into the whole figure by its strength: a hit's white flash, a shadow's black.</summary>
    public Color FillColor { get; set; } = Color.White;
    public float FillStrength { get; set; }

    /// <summary>
    /// Takes another figure, in its setup pose and with "idle" if it has that. Until it is there the old one shows; of
    /// several requests the newest counts, and only it is told.
    /// </summary>
    public void Load(string path, string skinName = "", Action? onLoaded = null) => LoadAsync(path, skinName, onLoaded).Forget();

    async ValueTask LoadAsync(string path, string skinName, Action? onLoaded)
    {
        var mine = ++ticket;
        wanted = (path, skinName);
        var data = await Figures.Load(path);
        if (mine != ticket || IsDestroyed) return;
        Take(data, skinName);
        onLoaded?.Invoke();
    }

    public void Take(FigureData? data, string skinName = "")
    {
        ticket++;
        wanted = null;
        Data = data;
        skin = data?.Skin(skinName);
        ClearTracks();
        others.Clear();
        MakePose();
        if (HasAnimation("idle")) SetAnimation(0, "idle", true);
    }

    public void SetSkin(string name)
    {
        skin = Data?.Skin(name);
        stale = true;
    }

    // ---- animations ----

    public bool HasAnimation(string name) => Data?.Find(name) is not null;

    /// <summary>What plays on a track now.</summary>
    public FigureEntry? Current(int track) => tracks[track]?.Current;

    /// <summary>Plays on track 0, 1 or 2; higher ones lie over lower ones. Null, and nothing changes, when the figure has no such animation.</summary>
    public FigureEntry? SetAnimation(int track, string name, bool loop = false) =>
        Data?.Find(name) is { } found ? Track(track).Set(found, loop, track == 0 && Current(0) is not null ? UsualMix : 0) : null;

    /// <summary>After what is on the track: see <see cref="FigureEntry.Delay"/>.</summary>
    public FigureEntry? AddAnimation(int track, string name, bool loop = false, double delay = 0) =>
        Data?.Find(name) is { } found ? Track(track).Queue(found, loop, track == 0 ? UsualMix : 0, delay) : null;

    /// <summary>Lets what is on the track fade away.</summary>
    public FigureEntry SetEmptyAnimation(int track, double mix) => Track(track).Set(null, false, mix);
    public FigureEntry AddEmptyAnimation(int track, double mix, double delay) => Track(track).Queue(null, false, mix, delay);

    public void ClearTrack(int track)
    {
        tracks[track] = null;
        stale = true;
    }

    /// <summary>Stops everything; the figure takes its setup pose.</summary>
    public void ClearTracks()
    {
        Array.Clear(tracks);
        stale = true;
    }

    FigureTrack Track(int track)
    {
        stale = true;
        return tracks[track] ??= new();
    }

    internal void Advance(double dt)
    {
        dt *= TimeScale;
        for (var i = 0; i < tracks.Length; i++)
        {
            if (tracks[i] is not { Current: not null } track) continue;
            stale = true;
            if (dt > 0) track.Advance(dt);
        }
    }

    protected override void OnCreate()
    {
        // A copy begins anew with the same figure.
        tracks = new FigureTrack?[3];
        others = [];
        bones = [];
        if (wanted is { } w) Load(w.Path, w.Skin);
        else if (Data is { } data) Take(data, Skin);
    }

    protected override void OnEnable() => Figures.Add(this);
    protected override void OnDisable() => Figures.Remove(this);
}
