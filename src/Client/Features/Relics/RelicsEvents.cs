namespace Halvost.Game;

public sealed record RelicUnlockedEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new RelicUnlockedEvent(id));
}

public sealed record RelicEnhancedEvent(int Id, int Level) : IEventMessage
{
    public static void SendEventMessage(int id, int level) => Events.Send(new RelicEnhancedEvent(id, level));
}

public sealed record ChangeUsingRelicEvent(int Index, int Id, int Level) : IEventMessage
{
    public static void SendEventMessage(int index, int id, int level) => Events.Send(new ChangeUsingRelicEvent(index, id, level));
}

public sealed record RelicListSwitchEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new RelicListSwitchEvent(id));
}
