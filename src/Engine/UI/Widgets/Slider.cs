namespace Halvost.Engine;

/// <summary>A value between two ends, dragged by its handle or only shown as a bar.</summary>
public class Slider : Selectable, IPointerDown, IInitializePotentialDrag, IBeginDrag, IDrag
{
    /// <summary>At each change, whoever made it: the player, code or a tween.</summary>
    public Action<float>? onValueChanged;

    float value;

    public Slider() => ShowsDisabled = false;

    public float Value
    {
        get => value;
        set => Set(value, tell: true);
    }

    public float Min { get; set { field = value; Set(this.value, tell: false); } }
    public float Max { get; set { field = value; Set(this.value, tell: false); } } = 1;
    public bool WholeNumbers { get; set; }
    public bool Vertical { get; set { field = value; Show(); } }

    /// <summary>Stretched to the value, or filled when it is a filled image.</summary>
    public Node? Fill { get; set { field = value; Show(); } }
    public Node? Handle { get; set { field = value; Show(); } }

    /// <summary>0 to 1.</summary>
    public float NormalizedValue
    {
        get => Max > Min ? Math.Clamp((value - Min) / (Max - Min), 0, 1) : 0;
        set => Value = Min + (Max - Min) * value;
    }

    public void SetQuietly(float to) => Set(to, tell: false);

    void Set(float to, bool tell)
    {
        if (WholeNumbers) to = MathF.Round(to);
        to = Math.Clamp(to, Math.Min(Min, Max), Math.Max(Min, Max));
        var changed = to != value && !float.IsNaN(to);
        if (changed) value = to;
        Show();
        if (changed && tell) onValueChanged?.Invoke(value);
    }

    void Show()
    {
        var t = NormalizedValue;
        if (Fill is { } fill)
        {
            if (fill.Graphic is Image { Type: ImageType.Filled } image) image.FillAmount = t;
            else if (Vertical) fill.AnchorMax = new(fill.AnchorMax.X, t);
            else fill.AnchorMax = new(t, fill.AnchorMax.Y);
        }
        if (Handle is not { } handle) return;
        handle.AnchorMin = Vertical ? new(handle.AnchorMin.X, t) : new(t, handle.AnchorMin.Y);
        handle.AnchorMax = Vertical ? new(handle.AnchorMax.X, t) : new(t, handle.AnchorMax.Y);
    }

    void Follow(PointerEvent e)
    {
        // Asked at every step: a listener may lock the slider in the middle of a drag.
        if (!CanInteract || e.Camera is not { } camera) return;
        var track = Handle?.Parent ?? Fill?.Parent ?? Node;
        var p = camera.ScreenToLocal(e.Position, track);
        var r = track.Rect;
        NormalizedValue = Vertical ? (p.Y - r.Y) / Math.Max(1, r.Height) : (p.X - r.X) / Math.Max(1, r.Width);
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (CanInteract) Follow(e);
        else if (e.Pressed == Node) e.Pressed = PointerSystem.ExecuteUpward(Node.Parent, PointerKind.Down, e);
    }

    void IInitializePotentialDrag.OnInitializePotentialDrag(PointerEvent e) { }

    // A bar that only shows something must not stop the list that it lies in.
    void IBeginDrag.OnBeginDrag(PointerEvent e)
    {
        if (!CanInteract) HandOnDrag(Node, e);
    }

    void IDrag.OnDrag(PointerEvent e) => Follow(e);
}
