namespace Halvost.Engine;

/// <summary>
/// Raises its own click and release, then hands the events on: to a chosen node, to the one being dragged, or to
/// everything under the pointer. The tutorial's masks let taps through with it.
/// </summary>
public sealed class UIEventPasser : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick,
    IInitializePotentialDrag, IBeginDrag, IDrag, IEndDrag
{
    public enum EventType { None, Click, Up }

    public Node? TargetGameObject { get; set; }

    /// <summary>What is not handed on.</summary>
    public EventType DisableType { get; set; }

    public Action<PointerEvent>? OnClick, OnUp;

    /// <summary>False: the receivers get the end of the drag without its place.</summary>
    public Func<PointerEvent, bool>? OnEndDragFunc;

    readonly List<RaycastHit> result = [];
    Node? dragGo;
    PointerEvent? beginDragData;

    public void OnPointerDown(PointerEvent e) => PassEvent(e, PointerKind.Down);
    public void OnPointerEnter(PointerEvent e) => PassEvent(e, PointerKind.Enter);
    public void OnPointerExit(PointerEvent e) => PassEvent(e, PointerKind.Exit);
    public void OnInitializePotentialDrag(PointerEvent e) => PassEvent(e, PointerKind.InitializePotentialDrag);
    public void OnDrag(PointerEvent e) => PassEvent(e, PointerKind.Drag);

    public void OnPointerUp(PointerEvent e)
    {
        OnUp?.Invoke(e);
        PassEvent(e, PointerKind.Up);
    }

    public void OnPointerClick(PointerEvent e)
    {
        OnClick?.Invoke(e);
        if (DisableType != EventType.Click) PassEvent(e, PointerKind.Click);
    }

    public void OnBeginDrag(PointerEvent e)
    {
        beginDragData = new();
        PassEvent(e, PointerKind.BeginDrag);
        if (TargetGameObject is null || PointerSystem.Selected == TargetGameObject) dragGo = PointerSystem.Selected;
    }

    public void OnEndDrag(PointerEvent e)
    {
        var real = OnEndDragFunc?.Invoke(e) ?? true;
        PassEvent(real ? e : beginDragData ?? new(), PointerKind.EndDrag);
        dragGo = null;
        beginDragData = null;
    }

    public void PassEvent(PointerEvent e, PointerKind kind)
    {
        if ((TargetGameObject ?? dragGo) is { } only)
        {
            // Handing an event to itself would never end.
            if (only != Node) PointerSystem.Execute(only, kind, e);
            return;
        }
        var hits = result.Count == 0 ? result : [];
        PointerSystem.RaycastAll(e.Position, hits);
        foreach (var hit in hits)
            if (hit.Node != Node && hit.Node != e.Current.Node) PointerSystem.Execute(hit.Node, kind, e);
        hits.Clear();
    }
}
