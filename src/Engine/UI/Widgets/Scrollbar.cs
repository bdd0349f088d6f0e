namespace Halvost.Engine;

/// <summary>Shows and moves the place of a <see cref="ScrollRect"/>. 0 is the left or lower end.</summary>
public class Scrollbar : Selectable, IPointerDown, IDrag
{
    public Action<float>? onValueChanged;

    float value;

    public float Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (this.value == value) return;
            this.value = value;
            Show();
            onValueChanged?.Invoke(value);
        }
    }

    /// <summary>Length of the handle, 0 to 1.</summary>
    public float HandleSize { get; set { field = Math.Clamp(value, 0.06f, 1); Show(); } } = 0.2f;
    public bool Vertical { get; set { field = value; Show(); } } = true;
    public Node? Handle { get; set { field = value; Show(); } }

    /// <summary>What the scrolled view shows; calls nobody.</summary>
    internal void Follow(float place, float size)
    {
        if (MathF.Abs(place - value) < 0.0005f && MathF.Abs(size - HandleSize) < 0.0005f) return;
        value = Math.Clamp(place, 0, 1);
        HandleSize = size;
    }

    void Show()
    {
        if (Handle is not { } handle) return;
        float from = value * (1 - HandleSize), to = from + HandleSize;
        handle.AnchorMin = Vertical ? new(0, from) : new(from, 0);
        handle.AnchorMax = Vertical ? new(1, to) : new(to, 1);
    }

    void Drag(PointerEvent e)
    {
        if (!CanInteract || HandleSize >= 1 || e.Camera is not { } camera) return;
        var track = Handle?.Parent ?? Node;
        var p = camera.ScreenToLocal(e.Position, track);
        var r = track.Rect;
        var at = Vertical ? (p.Y - r.Y) / Math.Max(1, r.Height) : (p.X - r.X) / Math.Max(1, r.Width);
        Value = (at - HandleSize / 2) / (1 - HandleSize);
    }

    void IPointerDown.OnPointerDown(PointerEvent e) => Drag(e);
    void IDrag.OnDrag(PointerEvent e) => Drag(e);
}
