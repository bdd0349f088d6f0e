namespace Halvost.Game;

public sealed record FarmBattleTimeUpdateEvent(float ReaminningTime) : IEventMessage
{
    public static void SendEventMessage(float reaminningTime) => Events.Send(new FarmBattleTimeUpdateEvent(reaminningTime));
}

public sealed record FarmDeportationResultEvent(bool Result) : IEventMessage
{
    public static void SendEventMessage(bool result) => Events.Send(new FarmDeportationResultEvent(result));
}

/// <summary>Something on the farm, or on the one that is visited, is no longer as it was.</summary>
public sealed record FarmChangeEvent : Signal<FarmChangeEvent>;

/// <summary>The farms that are offered, or followed, are others.</summary>
public sealed record FarmListEvent : Signal<FarmListEvent>;

/// <summary>Another farm is on the screen.</summary>
public sealed record FarmVisitEvent : Signal<FarmVisitEvent>;
