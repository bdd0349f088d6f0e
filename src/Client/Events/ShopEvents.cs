using Cfg;
using Halvost.Engine;

namespace Halvost.Game;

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
public sealed record PassCardDataChangeEvent : Signal<PassCardDataChangeEvent>;
public sealed record TurntableDataChangeEvent : Signal<TurntableDataChangeEvent>;

public sealed record AdRewardEvent(AdType AdType) : IEventMessage
{
    public static void SendEventMessage(AdType adType) => Events.Send(new AdRewardEvent(adType));
}

public sealed record AdResetEvent : Signal<AdResetEvent>;
public sealed record BattleBufferEvent : Signal<BattleBufferEvent>;
public sealed record BattleBlessingUpdateEvent : Signal<BattleBlessingUpdateEvent>;

public sealed record OfflineReceiveEvent(bool IsAd) : IEventMessage
{
    public static void SendEventMessage(bool isAd) => Events.Send(new OfflineReceiveEvent(isAd));
}

public sealed record Diary7DataChangeEvent : Signal<Diary7DataChangeEvent>;

public enum ShopSummonType { Equipment, Skill, Pet }
