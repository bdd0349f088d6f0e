namespace Halvost.UI;

/// <summary>Plugs callbacks into the six events of the clips that play beside it.</summary>
public sealed class AnimationCallBack : Component, IClipEvents
{
    /// <summary>A callback runs once and is forgotten.</summary>
    public bool ClearAfterInvoke { get; set; } = true;

    public Action? Callback1, Callback2, Callback3, Callback4, Callback5, Callback6;
    public Action<Node>? CallbackWithGo1, CallbackWithGo2, CallbackWithGo3;

    public void OnClipEvent(int number)
    {
        switch (number)
        {
            case 1: Call(ref Callback1); Call(ref CallbackWithGo1); break;
            case 2: Call(ref Callback2); Call(ref CallbackWithGo2); break;
            case 3: Call(ref Callback3); Call(ref CallbackWithGo3); break;
            case 4: Call(ref Callback4); break;
            case 5: Call(ref Callback5); break;
            case 6: Call(ref Callback6); break;
        }
    }

    // Forgotten before it runs, so that it may plug in its successor.
    void Call(ref Action? callback)
    {
        var call = callback;
        if (ClearAfterInvoke) callback = null;
        call?.Invoke();
    }

    void Call(ref Action<Node>? callback)
    {
        var call = callback;
        if (ClearAfterInvoke) callback = null;
        call?.Invoke(Node);
    }
}
