namespace Halvost.Game;

/// <summary>Runs or stops the market's simulation.</summary>
public sealed record MarketGameRunSwitchEvent(bool Enable) : IEventMessage
{
    public static void SendEventMessage(bool enable) => Events.Send(new MarketGameRunSwitchEvent(enable));
}

/// <summary>The record is another one, or much of it has changed.</summary>
public sealed record MarketDataChange : Signal<MarketDataChange>;

public sealed record UIMarketOfflineUpdateEvent : Signal<UIMarketOfflineUpdateEvent>;

public sealed record MarketWorkbenchUnlockEvent(int Type, int Level) : IEventMessage
{
    public static void SendEventMessage(int type, int level) => Events.Send(new MarketWorkbenchUnlockEvent(type, level));
}

public sealed record MarketWorkbenchUnlockSiteEvent(int Type, int SiteState, int SiteIndex) : IEventMessage
{
    public static void SendEventMessage(int type, int siteState, int siteIndex) =>
        Events.Send(new MarketWorkbenchUnlockSiteEvent(type, siteState, siteIndex));
}

public sealed record MarketWorkbenchUpgradeEvent(int Type, int OldLevel, int NewLevel) : IEventMessage
{
    public static void SendEventMessage(int type, int oldLevel, int newLevel) =>
        Events.Send(new MarketWorkbenchUpgradeEvent(type, oldLevel, newLevel));
}

public sealed record MarketAbilityUpgradeEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new MarketAbilityUpgradeEvent(id));
}

public sealed record MarketQuestCompleteEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new MarketQuestCompleteEvent(id));
}

public sealed record MarketConsumerTaskCompleteEvent(int Type) : IEventMessage
{
    public static void SendEventMessage(int type) => Events.Send(new MarketConsumerTaskCompleteEvent(type));
}

public sealed record MarketBoughtProductEvent(int Index) : IEventMessage
{
    public static void SendEventMessage(int index) => Events.Send(new MarketBoughtProductEvent(index));
}
