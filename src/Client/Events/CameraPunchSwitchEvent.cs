namespace Halvost.Game;

/// <summary>Lets the battle's camera shake, or keeps it still.</summary>
public sealed record CameraPunchSwitchEvent(bool Open) : IEventMessage
{
    public static void SendEventMessage(bool open) => Events.Send(new CameraPunchSwitchEvent(open));
}
