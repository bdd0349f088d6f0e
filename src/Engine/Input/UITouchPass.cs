/*
 * Takes the events that reach its node and looks again at the same screen point for other nodes
 * that handle them. PassEvent does that search, topmost hit first; Select, Deselect and Submit
 * reach it through PassKeys. A running drag is not searched for again: the node that took
 * InitializePotentialDrag stays in CacheGameObject, gets Drag, Scroll and EndDrag directly, and is
 * let go after the last.
 */
namespace Halvost.Engine;

/// <summary>A layer that catches touches and hands each on to what lies below it: to the first taker, or to all.</summary>
public sealed class UITouchPass : Component, IPointerEnter, IPointerDown, IPointerUp, IPointerClick,
    IInitializePotentialDrag, IBeginDrag, IDrag, IEndDrag, IScroll, ISelect, IDeselect, ISubmit
{
    /// <summary>
    /// When false, a hit without a taker whose graphic is a RaycastTarget hides what lies below it.
    /// When true, nothing hides anything and PassEvent returns null.
    /// </summary>
    public bool PassAll { get; set; }

    /// <summary>Who took the running drag: it keeps it when the pointer leaves.</summary>
    public Node? CacheGameObject { get; private set; }

    readonly PointerEvent keys = new();
    readonly List<RaycastHit> result = [];

    public void OnPointerClick(PointerEvent e) => PassEvent(e, PointerKind.Click);
    public void OnPointerUp(PointerEvent e) => PassEvent(e, PointerKind.Up);
    public void OnPointerEnter(PointerEvent e) => PassEvent(e, PointerKind.Enter);
    public void OnSelect() => PassKeys(PointerKind.Select);
    public void OnDeselect() => PassKeys(PointerKind.Deselect);
    public void OnSubmit() => PassKeys(PointerKind.Submit);

    public void OnPointerDown(PointerEvent e)
    {
        PassEvent(e, PointerKind.Down);
        foreach (var input in Input.Events)
            if (input is { Kind: InputKind.KeyDown, Key: Key.Enter }) PointerSystem.Execute(e.Current.Node, PointerKind.Submit, e);
    }

    public void OnInitializePotentialDrag(PointerEvent e) => CacheGameObject = PassEvent(e, PointerKind.InitializePotentialDrag);
    public void OnBeginDrag(PointerEvent e) => PassEvent(e, PointerKind.BeginDrag);
    public void OnDrag(PointerEvent e) => PointerSystem.Execute(CacheGameObject, PointerKind.Drag, e);
    public void OnScroll(PointerEvent e) => PointerSystem.Execute(CacheGameObject, PointerKind.Scroll, e);

    public void OnEndDrag(PointerEvent e)
    {
        PointerSystem.Execute(CacheGameObject, PointerKind.EndDrag, e);
        CacheGameObject = null;
    }

    /// <summary>
    /// These kinds come without an event, so one is filled in here: the pointer gives the place,
    /// and this node as the current one makes PassEvent skip it.
    /// </summary>
    void PassKeys(PointerKind kind)
    {
        keys.Position = Input.Pointer;
        keys.Current = new(Node, null!);
        PassEvent(keys, kind);
    }

    /// <summary>Who took the event; none when nobody did or all were asked.</summary>
    public Node? PassEvent(PointerEvent e, PointerKind kind)
    {
        var self = e.Current.Node ?? e.DragTarget;
        // A handler may hand on another event through this very layer.
        var hits = result.Count == 0 ? result : [];
        PointerSystem.RaycastAll(e.Position, hits);
        // The list is emptied even after an exception, because a filled one counts as a pass still
        // running.
        try
        {
            foreach (var hit in hits)
            {
                // In a pass to all, an earlier handler may have destroyed a node further down the
                // list.
                if (hit.Node == self || hit.Node.IsDestroyed) continue;
                var handler = PointerSystem.GetHandler(hit.Node, kind);
                if (PassAll)
                {
                    if (handler is not null && handler.Get<UITouchPass>() is null) PointerSystem.Execute(handler, kind, e);
                }
                else if (handler is not null)
                {
                    // Another layer ends the search: it would look at the same point, could find
                    // itself there and hand the event on for ever.
                    if (handler.Get<UITouchPass>() is not null) return null;
                    PointerSystem.Execute(handler, kind, e);
                    return handler;
                }
                else if (hit.Node.Graphic is { RaycastTarget: true }) return null;
            }
            return null;
        }
        finally { hits.Clear(); }
    }
}
