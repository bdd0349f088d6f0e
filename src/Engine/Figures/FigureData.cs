namespace Halvost.Engine;

/// <summary>A point that parts turn, move and grow about, in the figure's own units with y up.</summary>
public sealed record FigureBone(string Name, int Parent, Vector2 Pivot);

/// <summary>A place in the drawing order that shows one part, which follows a bone.</summary>
/// <param name="Hold">Where a sprite from elsewhere is held: its pivot comes to this point.</param>
/// <param name="HoldTurn">Degrees.</param>
public sealed record FigureSlot(string Name, int Bone, string Look, Vector2 Hold, float HoldTurn, float HoldSize);

public enum FigureChannel : byte { Rotate, X, Y, ScaleX, ScaleY, Alpha, Tint, Look, Order }

/// <summary>One value over the time of an animation. Times are fractions of it.</summary>
public sealed class FigureTimeline(int target, FigureChannel channel, float[] times, TweenValue[] values, char[] eases, string[]? looks)
{
    public int Target => target;
    public FigureChannel Channel => channel;

    int KeyAt(float t)
    {
        var i = 0;
        while (i + 1 < times.Length && times[i + 1] <= t) i++;
        return i;
    }

    public string LookAt(float t) => looks![KeyAt(t)];

    public TweenValue At(float t)
    {
        var i = KeyAt(t);
        if (i + 1 == times.Length || t <= times[i]) return values[i];
        var k = (t - times[i]) / (times[i + 1] - times[i]);
        return TweenValue.Lerp(values[i], values[i + 1], eases[i] switch
        {
            's' => 0,
            'l' => k,
            'i' => k * k,
            'o' => k * (2 - k),
            'b' => Ease.OutBack.Apply(k),
            _ => k * k * (3 - 2 * k),
        });
    }
}

public sealed record FigureAnimation(string Name, float Seconds, FigureTimeline[] Timelines);

/// <summary>A rig: bones, slots and animations. What it looks like is decided by its skins, which are sprites.</summary>
public sealed partial class FigureData
{
    const string Missing = "missing";

    readonly Dictionary<string, FigureAnimation> animations;
    readonly Dictionary<string, FigureSkin> skins = [];

    FigureData(string name, string skin, FigureBone[] bones, FigureSlot[] slots, Dictionary<string, FigureAnimation> animations)
    {
        (Name, DefaultSkin, Bones, Slots) = (name, skin, bones, slots);
        this.animations = animations;
    }

    public string Name { get; }
    public string DefaultSkin { get; }
    public IReadOnlyList<FigureBone> Bones { get; }
    public IReadOnlyList<FigureSlot> Slots { get; }
    public IReadOnlyCollection<FigureAnimation> Animations => animations.Values;

    public FigureAnimation? Find(string animation) => animations.GetValueOrDefault(animation);

    public int SlotOf(string name)
    {
        for (var i = 0; i < Slots.Count; i++)
            if (Slots[i].Name == name) return i;
        return -1;
    }

    /// <summary>The skin of that name, the default one for an empty or unknown name.</summary>
    public FigureSkin Skin(string name)
    {
        if (name.Length == 0 || DefaultSkin == Missing) name = DefaultSkin;
        if (skins.TryGetValue(name, out var skin)) return skin;
        skin = new(this, name);
        if (skin.IsEmpty && name != DefaultSkin)
        {
            Log.Error($"The figure {Name} has no skin {name}");
            skin = Skin(DefaultSkin);
        }
        return skins[name] = skin;
    }
}

/// <summary>The sprites of one skin, found once. They are named "figure/FIGURE/SKIN/SLOT", other looks of a slot "...SLOT.LOOK".</summary>
public sealed class FigureSkin
{
    readonly string start;
    readonly FigureData figure;
    readonly Sprite?[] usual;
    readonly Dictionary<(int, string), Sprite?> looks = [];

    internal FigureSkin(FigureData figure, string name)
    {
        (this.figure, Name, start) = (figure, name, $"figure/{figure.Name}/{name}/");
        usual = new Sprite?[figure.Slots.Count];
        for (var i = 0; i < usual.Length; i++)
        {
            var slot = figure.Slots[i];
            usual[i] = Figures.Sprites?.Invoke(start + slot.Name + (slot.Look.Length > 0 ? "." + slot.Look : ""));
        }
    }

    internal FigureSkin(FigureData figure, string name, Sprite only) => (this.figure, Name, start, usual) = (figure, name, "", [only]);

    public string Name { get; }
    public bool IsEmpty => Array.TrueForAll(usual, s => s is null);

    public Sprite? Usual(int slot) => usual[slot];

    /// <summary>Null when this skin has nothing of that name there.</summary>
    public Sprite? Look(int slot, string look)
    {
        if (look.Length == 0) return usual[slot];
        if (looks.TryGetValue((slot, look), out var sprite)) return sprite;
        return looks[(slot, look)] = Figures.Sprites?.Invoke($"{start}{figure.Slots[slot].Name}.{look}");
    }
}
