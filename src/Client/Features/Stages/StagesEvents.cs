namespace Halvost.Game;

public sealed record UIDungeonJumpEvent(int Index) : IEventMessage
{
    public static void SendEventMessage(int index) => Events.Send(new UIDungeonJumpEvent(index));
}

public sealed record DungeonDailyNumUpdate : Signal<DungeonDailyNumUpdate>;
