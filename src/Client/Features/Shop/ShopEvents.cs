namespace Halvost.Game;

public enum ShopSummonType { Equipment, Skill, Pet }

public sealed record ShopItemBuySuccessEvent(int CfgId) : IEventMessage
{
    public static void SendEventMessage(int cfgId) => Events.Send(new ShopItemBuySuccessEvent(cfgId));
}

public sealed record ShopDataChangeEvent : Signal<ShopDataChangeEvent>;
public sealed record ShopSecretDataChangeEvent : Signal<ShopSecretDataChangeEvent>;
public sealed record ShopFirstBuyRecEvent : Signal<ShopFirstBuyRecEvent>;

public sealed record ShopExpUpdateEvent(ShopSummonType Type, int OldExp, int NewExp, int DeltaExp) : IEventMessage
{
    public static void SendEventMessage(ShopSummonType type, int oldExp, int newExp, int deltaExp) =>
        Events.Send(new ShopExpUpdateEvent(type, oldExp, newExp, deltaExp));
}

public sealed record UIShopTabClickEvent(int TabIndex) : IEventMessage
{
    public static void SendEventMessage(int tabIndex) => Events.Send(new UIShopTabClickEvent(tabIndex));
}

public sealed record UIShopGetCloseEvent(int Type) : IEventMessage
{
    public static void SendEventMessage(int type) => Events.Send(new UIShopGetCloseEvent(type));
}

public sealed record FirstChangeBuySuccessEvent : Signal<FirstChangeBuySuccessEvent>;
public sealed record FundChangeEvent : Signal<FundChangeEvent>;
