namespace Halvost.Engine;

/// <summary>The events that a handler can take, one for each interface.</summary>
public enum PointerKind : byte
{
    Enter, Exit, Down, Up, Click, InitializePotentialDrag, BeginDrag, Drag, EndDrag, Scroll, Select, Deselect, UpdateSelected, Submit,
}

static class PointerKinds
{
    public static bool Takes(Component c, PointerKind kind) => kind switch
    {
        PointerKind.Enter => c is IPointerEnter,
        PointerKind.Exit => c is IPointerExit,
        PointerKind.Down => c is IPointerDown,
        PointerKind.Up => c is IPointerUp,
        PointerKind.Click => c is IPointerClick,
        PointerKind.InitializePotentialDrag => c is IInitializePotentialDrag,
        PointerKind.BeginDrag => c is IBeginDrag,
        PointerKind.Drag => c is IDrag,
        PointerKind.EndDrag => c is IEndDrag,
        PointerKind.Scroll => c is IScroll,
        PointerKind.Select => c is ISelect,
        PointerKind.Deselect => c is IDeselect,
        PointerKind.UpdateSelected => c is IUpdateSelected,
        _ => c is ISubmit,
    };

    public static void Call(Component c, PointerKind kind, PointerEvent e)
    {
        switch (kind)
        {
            case PointerKind.Enter: ((IPointerEnter)c).OnPointerEnter(e); break;
            case PointerKind.Exit: ((IPointerExit)c).OnPointerExit(e); break;
            case PointerKind.Down: ((IPointerDown)c).OnPointerDown(e); break;
            case PointerKind.Up: ((IPointerUp)c).OnPointerUp(e); break;
            case PointerKind.Click: ((IPointerClick)c).OnPointerClick(e); break;
            case PointerKind.InitializePotentialDrag: ((IInitializePotentialDrag)c).OnInitializePotentialDrag(e); break;
            case PointerKind.BeginDrag: ((IBeginDrag)c).OnBeginDrag(e); break;
            case PointerKind.Drag: ((IDrag)c).OnDrag(e); break;
            case PointerKind.EndDrag: ((IEndDrag)c).OnEndDrag(e); break;
            case PointerKind.Scroll: ((IScroll)c).OnScroll(e); break;
            case PointerKind.Select: ((ISelect)c).OnSelect(); break;
            case PointerKind.Deselect: ((IDeselect)c).OnDeselect(); break;
            case PointerKind.UpdateSelected: ((IUpdateSelected)c).OnUpdateSelected(); break;
            default: ((ISubmit)c).OnSubmit(); break;
        }
    }
}
