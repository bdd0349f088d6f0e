namespace Halvost.Engine;

/// <summary>Something that reacts to touches and shows whether it can.</summary>
public abstract class Selectable : Component
{
    const float DisabledDark = 0.25f;

    bool dark;

    public virtual bool interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Node is not null) ShowState();
        }
    } = true;

    /// <summary>Darkens itself while it is not <see cref="interactable"/>.</summary>
    public virtual bool ShowsDisabled { get; set; } = true;

    /// <summary>Whether it reacts now: its own switch and those of the groups above.</summary>
    public bool CanInteract
    {
        get
        {
            if (!interactable) return false;
            for (var at = Node; at is not null; at = at.Parent)
                if (at.Group is { Enabled: true } group)
                {
                    if (!group.Interactable) return false;
                    if (group.IgnoreParentGroups) break;
                }
            return true;
        }
    }

    protected override void OnCreate() => ShowState();

    void ShowState()
    {
        var now = !interactable && ShowsDisabled;
        if (now == dark) return;
        dark = now;
        Darken(now);
    }

    /// <summary>Shows that it can't be touched now.</summary>
    protected virtual void Darken(bool isDark)
    {
        var group = Node.GetOrAdd<CanvasGroup>();
        (group.Fill, group.FillStrength) = isDark ? (Color.Black, DisabledDark) : (Color.White, 0);
    }

    /// <summary>Passes a press or drag that is not wanted here to who would have it otherwise.</summary>
    protected static void HandOnDrag(Node from, PointerEvent e)
    {
        var next = PointerSystem.GetHandler(from.Parent, PointerKind.Drag);
        e.DragTarget = next;
        if (next is null) return;
        PointerSystem.Execute(next, PointerKind.InitializePotentialDrag, e);
        PointerSystem.Execute(next, PointerKind.BeginDrag, e);
    }
}
