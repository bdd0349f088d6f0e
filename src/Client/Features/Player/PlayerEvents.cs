namespace Halvost.Game;

/// <summary>The head, its frame or the title in use changed.</summary>
public sealed record UsingHeadChangeEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new UsingHeadChangeEvent(id));
}

public sealed record UsingHeadBoxChangeEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new UsingHeadBoxChangeEvent(id));
}

public sealed record UsingPlayerTitleChangeEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new UsingPlayerTitleChangeEvent(id));
}

/// <summary>The player has a new name.</summary>
public sealed record NickNameChangeEvent : Signal<NickNameChangeEvent>;
