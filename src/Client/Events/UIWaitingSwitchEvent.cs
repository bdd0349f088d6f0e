namespace Halvost.Game;

/// <summary>Opens or closes one claim on the waiting mask, which blocks input at once and shows itself after a delay.</summary>
public sealed record UIWaitingSwitchEvent(int OpenId, bool IsOpen, float DelayShowTime, float DelayCloseTime, bool IsForceClose) : IEventMessage
{
    /// <summary>Of the claim opened last; counts up over the whole run.</summary>
    public static int Id { get; private set; }

    /// <summary>Returns the id to close the claim with.</summary>
    /// <param name="delayShowTime">Seconds until the mask can be seen.</param>
    /// <param name="delayCloseTime">Seconds until the claim ends by itself.</param>
    public static int Open(float delayShowTime, float delayCloseTime)
    {
        var id = ++Id;
        Events.Send(new UIWaitingSwitchEvent(id, true, delayShowTime, delayCloseTime, false));
        return id;
    }

    public static void Close(int id, bool isForceClose = false) => Events.Send(new UIWaitingSwitchEvent(id, false, 0, 0, isForceClose));
}
