namespace Halvost.Engine;

/// <summary>Offers every event of its node to code that subscribes, and one more for each frame of a long press.</summary>
public class EventTriggerListener : Component, IUpdated, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick,
    IInitializePotentialDrag, IBeginDrag, IDrag, IEndDrag, ISelect, IUpdateSelected
{
    public Action<PointerEvent>? OnClick, OnDown, OnUp, OnEnter, OnExit, OnInitializePotentialDragged, OnBeginDragged, OnDragging, OnEndDragged;
    public Action? OnSelected, OnUpdateSelect;

    /// <summary>Each frame of a long press, with the pointer's screen point.</summary>
    public Action<Vector2>? OnPress;

    /// <summary>Seconds from the press to the first <see cref="OnPress"/>.</summary>
    public float PressInvokeTime { get; set; }

    bool isDown;
    double pressTimer;

    /// <summary>The node's listener, added when it has none and switched on.</summary>
    public static EventTriggerListener Get(Node node)
    {
        var listener = node.GetOrAdd<EventTriggerListener>();
        listener.Enabled = true;
        return listener;
    }

    public void Update()
    {
        if (!isDown) return;
        if (pressTimer > PressInvokeTime) OnPress?.Invoke(Input.Pointer);
        else pressTimer += Time.DeltaTime;
    }

    void Hold(bool down)
    {
        pressTimer = 0;
        isDown = down;
    }

    protected override void OnDisable() => Hold(false);

    public void OnPointerClick(PointerEvent e) => OnClick?.Invoke(e);
    public void OnPointerEnter(PointerEvent e) => OnEnter?.Invoke(e);
    public void OnInitializePotentialDrag(PointerEvent e) => OnInitializePotentialDragged?.Invoke(e);
    public void OnBeginDrag(PointerEvent e) => OnBeginDragged?.Invoke(e);
    public void OnDrag(PointerEvent e) => OnDragging?.Invoke(e);
    public void OnEndDrag(PointerEvent e) => OnEndDragged?.Invoke(e);
    public void OnSelect() => OnSelected?.Invoke();
    public void OnUpdateSelected() => OnUpdateSelect?.Invoke();

    public void OnPointerDown(PointerEvent e)
    {
        OnDown?.Invoke(e);
        // The handler may have switched the node off.
        Hold(IsActive);
    }

    public void OnPointerUp(PointerEvent e)
    {
        OnUp?.Invoke(e);
        Hold(false);
    }

    public void OnPointerExit(PointerEvent e)
    {
        OnExit?.Invoke(e);
        Hold(false);
    }
}
