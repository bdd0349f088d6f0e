namespace Halvost.Game;

public sealed record OfflineReceiveEvent(bool IsAd) : IEventMessage
{
    public static void SendEventMessage(bool isAd) => Events.Send(new OfflineReceiveEvent(isAd));
}
