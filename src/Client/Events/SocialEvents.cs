using Buf;
using Cfg;
using Halvost.Engine;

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

public sealed record FarmBattleTimeUpdateEvent(float ReaminningTime) : IEventMessage
{
    public static void SendEventMessage(float reaminningTime) => Events.Send(new FarmBattleTimeUpdateEvent(reaminningTime));
}

public sealed record FarmDeportationResultEvent(bool Result) : IEventMessage
{
    public static void SendEventMessage(bool result) => Events.Send(new FarmDeportationResultEvent(result));
}

public sealed record UIDungeonJumpEvent(int Index) : IEventMessage
{
    public static void SendEventMessage(int index) => Events.Send(new UIDungeonJumpEvent(index));
}

public sealed record DungeonDailyNumUpdate : Signal<DungeonDailyNumUpdate>;
public sealed record ChatUpdateEvent : Signal<ChatUpdateEvent>;
public sealed record MailChangeEvent : Signal<MailChangeEvent>;

public sealed record SendClientMailEvent(MailData MailData) : IEventMessage
{
    public static void SendEventMessage(MailData mailData) => Events.Send(new SendClientMailEvent(mailData));
}

public sealed record RankingInfosUpdateEvent(bool IsInit) : IEventMessage
{
    public static void SendEventMessage(bool isInit) => Events.Send(new RankingInfosUpdateEvent(isInit));
}

/// <summary>The score of a ranking grew by so much, or reached so much.</summary>
public sealed record RankingScoreHandleEvent(RankActivity Type, ulong DeltaScore, ulong FinalScore) : IEventMessage
{
    public static void Delta(RankActivity type, ulong deltaScore) => Events.Send(new RankingScoreHandleEvent(type, deltaScore, 0));
    public static void Final(RankActivity type, ulong finalScore) => Events.Send(new RankingScoreHandleEvent(type, 0, finalScore));
}
