namespace Halvost.UI;

/// <summary>The key closes what lies on top: it clicks the cross, wherever a finger could.</summary>
public static class EscapeKey
{
    static readonly List<Button> buttons = [];
    static readonly List<RaycastHit> hits = [];

    public static void Update()
    {
        for (var i = 0; i < Input.Events.Count; i++)
            if (Input.Events[i] is { Kind: InputKind.KeyDown, Key: Key.Escape }) Press();
    }

    static void Press()
    {
        // It ends the typing first.
        if (PointerSystem.Selected?.Get<InputField>() is not null) return;
        for (var i = WindowManager.Stack.Count - 1; i >= 0; i--)
        {
            if (WindowManager.Stack[i] is not { IsOpen: true, IsCreated: true } window) continue;
            buttons.Clear();
            window.Root.GetInChildren(buttons);
            if (buttons.Find(static button => Closes(button) && IsReachable(button.Node)) is not { } close) continue;
            // These crosses give something up.
            if (window is not (UIContinueBoss or UIFlyChest)) PointerSystem.Execute(close.Node, PointerKind.Click);
            return;
        }
    }

    /// <summary>A cross, or where a window ends by a touch anywhere. Whoever leaves a fight has to click.</summary>
    static bool Closes(Button button) => button.Node.IsActive &&
        (button is UIButtonSuper cross ? cross.GetButtonSound(ButtonSoundType.Click)?.UISoundType == nameof(SoundType.CommonClose) : button.Node.Name == "Close");

    static bool IsReachable(Node node)
    {
        hits.Clear();
        PointerSystem.RaycastAll(Camera.Main!.WorldToScreen(node.LocalToWorld(node.Rect.Center)), hits);
        return hits is [var top, ..] && PointerSystem.GetHandler(top.Node, PointerKind.Click) == node;
    }
}
