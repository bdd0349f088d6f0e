namespace Halvost.Game;

public sealed record ArenaDataChangeEvent : Signal<ArenaDataChangeEvent>;

public sealed record BattleArenaTimeUpd(int RemainingTime) : IEventMessage
{
    public static void SendEventMessage(int remainingTime) => Events.Send(new BattleArenaTimeUpd(remainingTime));
}

public sealed record BattleArenaTimeUpdateEvent(float ReaminningTime) : IEventMessage
{
    public static void SendEventMessage(float reaminningTime) => Events.Send(new BattleArenaTimeUpdateEvent(reaminningTime));
}

public sealed record BattleArenaResultEvent(bool Result) : IEventMessage
{
    public static void SendEventMessage(bool result) => Events.Send(new BattleArenaResultEvent(result));
}
