namespace Halvost.Game;

public sealed record AdRewardEvent(AdType AdType) : IEventMessage
{
    public static void SendEventMessage(AdType adType) => Events.Send(new AdRewardEvent(adType));
}

public sealed record AdResetEvent : Signal<AdResetEvent>;
public sealed record BattleBufferEvent : Signal<BattleBufferEvent>;
public sealed record BattleBlessingUpdateEvent : Signal<BattleBlessingUpdateEvent>;
