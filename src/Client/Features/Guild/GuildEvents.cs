namespace Halvost.Game;

public sealed record GuildInfoDataChangeEvent : Signal<GuildInfoDataChangeEvent>;
public sealed record GuildMemberChangeEvent : Signal<GuildMemberChangeEvent>;
public sealed record DragonFightDataUpdateEvent : Signal<DragonFightDataUpdateEvent>;

public sealed record DragonFightBattleInfoUpdate(float ReaminningTime, float HpRatio, bool IsInit) : IEventMessage
{
    public static void SendEventMessage(float reaminningTime, float hpRatio, bool isInit) =>
        Events.Send(new DragonFightBattleInfoUpdate(reaminningTime, hpRatio, isInit));
}

public sealed record DragonFightResultEvent(bool Result) : IEventMessage
{
    public static void SendEventMessage(bool result) => Events.Send(new DragonFightResultEvent(result));
}
