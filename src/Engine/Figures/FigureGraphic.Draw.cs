namespace Halvost.Engine;

// The pose of the moment, worked out when it is drawn.
public sealed partial class FigureGraphic
{
    struct BonePose { public float Rotate, X, Y, ScaleX, ScaleY; }
    struct SlotPose { public Color Tint; public float Alpha, Order; public string? Look; }

    /// <summary>What stands in for the skin's own part. No sprite: nothing is shown there.</summary>
    readonly record struct Other(Sprite? Sprite, string? Look);

    Dictionary<int, Other> others = [];
    BonePose[] bones = [];
    SlotPose[] slots = [];
    Matrix3x2[] places = [];
    int[] order = [];
    bool stale = true;

    public bool HasSlot(string name) => Data?.SlotOf(name) >= 0;

    /// <summary>Puts a sprite by name into a slot, held where the figure holds such things; null empties the slot.</summary>
    public void SetAttachment(string slot, string? sprite) => Put(slot, new(sprite is null ? null : Figures.Sprites?.Invoke(sprite), null));
    public void SetAttachment(string slot, Sprite? sprite) => Put(slot, new(sprite, null));

    /// <summary>Shows another look of the skin in a slot; one that it does not have shows nothing.</summary>
    public void SetLook(string slot, string look) => Put(slot, new(null, look));

    /// <summary>Gives a slot back to the skin.</summary>
    public void ResetAttachment(string slot)
    {
        if (Data?.SlotOf(slot) is >= 0 and var i) others.Remove(i);
    }

    void Put(string slot, Other other)
    {
        if (Data?.SlotOf(slot) is >= 0 and var i) others[i] = other;
    }

    void MakePose()
    {
        if (Data is not { } data) return;
        if (bones.Length != data.Bones.Count) (bones, places) = (new BonePose[data.Bones.Count], new Matrix3x2[data.Bones.Count]);
        if (slots.Length != data.Slots.Count) (slots, order) = (new SlotPose[data.Slots.Count], new int[data.Slots.Count]);
        stale = true;
    }

    void Pose(FigureData data)
    {
        stale = false;
        Array.Fill(bones, new() { ScaleX = 1, ScaleY = 1 });
        Array.Fill(slots, new() { Tint = Color.White, Alpha = 1 });
        for (var i = 0; i < tracks.Length; i++)
        {
            if (tracks[i]?.Current is not { } entry) continue;
            var weight = entry.Weight;
            if (entry.From is { Animation: not null } from && weight < 1) Apply(from, 1 - weight, i > 0 && entry.Animation is not null ? 1 : 1 - weight, i > 0);
            if (entry.Animation is not null) Apply(entry, weight, weight, i > 0);
        }
        for (var i = 0; i < places.Length; i++)
        {
            var (bone, pose) = (data.Bones[i], bones[i]);
            var (sin, cos) = MathF.SinCos(pose.Rotate * (MathF.PI / 180));
            var m = new Matrix3x2(cos * pose.ScaleX, sin * pose.ScaleX, -sin * pose.ScaleY, cos * pose.ScaleY, 0, 0);
            var moved = bone.Pivot + new Vector2(pose.X, pose.Y) - Vector2.TransformNormal(bone.Pivot, m);
            (m.M31, m.M32) = (moved.X, moved.Y);
            places[i] = bone.Parent < 0 ? m : m * places[bone.Parent];
        }
        // Few slots ever change places, so this is one look at each.
        for (var i = 0; i < order.Length; i++)
        {
            var at = i;
            while (at > 0 && order[at - 1] + slots[order[at - 1]].Order > i + slots[i].Order) at--;
            if (at < i) Array.Copy(order, at, order, at + 1, i - at);
            order[at] = i;
        }
    }

    /// <param name="weight">Share of the way from the setup pose, for the body's track, whose shares add up.</param>
    /// <param name="over">Share with which an upper track covers the lower ones.</param>
    void Apply(FigureEntry entry, float weight, float over, bool covers)
    {
        var t = entry.Moment;
        foreach (var line in entry.Animation!.Timelines)
        {
            if (line.Channel == FigureChannel.Look)
            {
                if (weight >= 0.5f) slots[line.Target].Look = line.LookAt(t);
                continue;
            }
            var value = line.At(t);
            if (line.Channel == FigureChannel.Tint)
            {
                slots[line.Target].Tint = Color.Lerp(slots[line.Target].Tint, value, weight);
                continue;
            }
            ref var to = ref Field(line);
            var still = line.Channel is FigureChannel.ScaleX or FigureChannel.ScaleY or FigureChannel.Alpha ? 1 : 0;
            to = covers ? to + ((float)value.X - to) * over : to + ((float)value.X - still) * weight;
        }
    }

    ref float Field(FigureTimeline line)
    {
        switch (line.Channel)
        {
            case FigureChannel.Rotate: return ref bones[line.Target].Rotate;
            case FigureChannel.X: return ref bones[line.Target].X;
            case FigureChannel.Y: return ref bones[line.Target].Y;
            case FigureChannel.ScaleX: return ref bones[line.Target].ScaleX;
            case FigureChannel.ScaleY: return ref bones[line.Target].ScaleY;
            case FigureChannel.Alpha: return ref slots[line.Target].Alpha;
            default: return ref slots[line.Target].Order;
        }
    }

    /// <summary>Where a bone's point is now, in the node's own units.</summary>
    public Vector2 PointOf(string bone)
    {
        if (Data is not { } data) return Foot;
        if (stale) Pose(data);
        for (var i = 0; i < data.Bones.Count; i++)
            if (data.Bones[i].Name == bone) return Vector2.Transform(data.Bones[i].Pivot, places[i]) * FigureScale * Zoom + Foot;
        return Foot;
    }

    Vector2 Foot => Node.Rect is var r ? new(r.X + r.Width / 2, r.Y) : default;

    public override void Draw(DrawList list, in DrawState state)
    {
        if (Data is not { } data || skin is null || Color.A <= 0) return;
        var foot = Foot;
        var stand = new Matrix3x2(FigureScale.X * Zoom.X, 0, 0, FigureScale.Y * Zoom.Y, foot.X, foot.Y) * state.ToScreen;
        // Half of a battle's figures wait beyond the edge: they need no pose.
        var reach = Reach * MatrixMath.ScaleOf(stand);
        if (stand.M31 + reach < state.Clip.X || stand.M31 - reach > state.Clip.Right) return;
        if (stale) Pose(data);
        var own = state;
        if (FillStrength > own.FillStrength) (own.Fill, own.FillStrength) = (FillColor, FillStrength);
        foreach (var i in order)
        {
            ref var pose = ref slots[i];
            if (pose.Alpha <= 0.002f) continue;
            var slot = data.Slots[i];
            var held = false;
            Sprite? sprite;
            if (others.Count > 0 && others.TryGetValue(i, out var other))
            {
                held = other.Look is null;
                sprite = held ? other.Sprite : skin.Look(i, other.Look!);
            }
            else sprite = pose.Look is { } look ? skin.Look(i, look) ?? skin.Usual(i) : skin.Usual(i);
            if (sprite is null) continue;
            var (size, pivot) = (sprite.Size, sprite.Pivot);
            if (held)
            {
                own.ToScreen = Matrix3x2.CreateScale(slot.HoldSize) * Matrix3x2.CreateRotation(slot.HoldTurn * (MathF.PI / 180))
                    * Matrix3x2.CreateTranslation(slot.Hold) * places[slot.Bone] * stand;
            }
            else
            {
                // Parts are drawn in place: their pivot is the figure's foot.
                own.ToScreen = places[slot.Bone] * stand;
                size *= PartScale;
            }
            var color = (Color * pose.Tint).WithAlpha(Color.A * pose.Alpha * pose.Tint.A);
            list.Sprite(sprite, new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y), color, own);
        }
    }

    /// <summary>No part of a figure is further from its foot.</summary>
    const float Reach = 400;

    /// <summary>Parts are drawn twice as fine as other pictures, for the windows that show a figure large.</summary>
    public const float PartScale = 0.5f;
}
