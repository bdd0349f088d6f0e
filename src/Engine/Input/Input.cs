namespace Halvost.Engine;

public enum InputKind : byte { PointerDown, PointerMove, PointerUp, Scroll, KeyDown, KeyUp, Text, Composition, FocusLost }

public enum Key : byte
{
    None, Enter, Escape, Backspace, Delete, Tab, Space, Left, Right, Up, Down, Home, End, PageUp, PageDown,
    A, C, V, X, Z, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Other,
}

[Flags]
public enum KeyModifiers : byte { None = 0, Shift = 1, Control = 2, Alt = 4 }

/// <summary>One thing that the player did. Positions are screen points (pixels, y up).</summary>
public readonly record struct InputEvent(InputKind Kind, Vector2 Position = default, Vector2 Delta = default, Key Key = Key.None,
    KeyModifiers Modifiers = KeyModifiers.None, string? Text = null);

/// <summary>
/// What happened since the last step, in order, a quick tap's press and release included. The window's back end and
/// tests put events in; the pointer and text widgets take them out at the start of a step.
/// </summary>
public static class Input
{
    static List<InputEvent> queue = [], current = [];

    /// <summary>Where the pointer is, and whether it is down.</summary>
    public static Vector2 Pointer { get; private set; }
    public static bool IsDown { get; private set; }

    /// <summary>Seconds since the pointer was last down or the wheel turned.</summary>
    public static double StillSeconds => IsDown ? 0 : Time.UnscaledNow - lastTouch;

    /// <summary>Seconds since anybody did anything: also a mouse that moves is somebody, and so is who has begun the game.</summary>
    public static double AloneSeconds => IsDown ? 0 : Time.UnscaledNow - lastSign;

    static double lastTouch = double.NegativeInfinity, lastSign;

    /// <summary>
    /// The place of the text cursor on the screen while a field has focus, none otherwise: the back end switches text
    /// entry and its composition window on and off by it.
    /// </summary>
    public static RectF? TextCursor { get; set; }

    public static void Push(in InputEvent e) => queue.Add(e);

    /// <summary>The step's events; valid until the next step.</summary>
    public static IReadOnlyList<InputEvent> Events => current;

    internal static void BeginStep()
    {
        (queue, current) = (current, queue);
        queue.Clear();
        foreach (var e in current) Track(e);
    }

    static void Track(in InputEvent e)
    {
        if (e.Kind is InputKind.PointerDown or InputKind.PointerMove or InputKind.PointerUp) Pointer = e.Position;
        if (IsDown || e.Kind is InputKind.PointerDown or InputKind.Scroll) lastTouch = Time.UnscaledNow;
        // A screen that locks itself takes the focus, too.
        if (e.Kind != InputKind.FocusLost) lastSign = Time.UnscaledNow;
        if (e.Kind == InputKind.PointerDown) IsDown = true;
        if (e.Kind is InputKind.PointerUp or InputKind.FocusLost) IsDown = false;
    }

    internal static void Reset()
    {
        queue.Clear();
        current.Clear();
        IsDown = false;
        lastTouch = double.NegativeInfinity;
        lastSign = 0;
        TextCursor = null;
    }

    // Shorthands for tests and for the scripted player.
    public static void Press(Vector2 at) => Push(new(InputKind.PointerDown, at));
    public static void Move(Vector2 at) => Push(new(InputKind.PointerMove, at));
    public static void Release(Vector2 at) => Push(new(InputKind.PointerUp, at));
    public static void Type(string text) => Push(new(InputKind.Text, Text: text));
}
