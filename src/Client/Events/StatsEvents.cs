namespace Halvost.Game;

public sealed record FightPowerChangeEvent(BigInteger NewValue, BigInteger DeltaValue) : IEventMessage
{
    public static void SendEventMessage(BigInteger newValue, BigInteger deltaValue) => Events.Send(new FightPowerChangeEvent(newValue, deltaValue));
}

public sealed record CombineStatsUpdateEvent : Signal<CombineStatsUpdateEvent>;
public sealed record AdStatsUpdateEvent : Signal<AdStatsUpdateEvent>;
public sealed record BookStatsUpdateEvent : Signal<BookStatsUpdateEvent>;
public sealed record EuipStatsValueChange : Signal<EuipStatsValueChange>;
public sealed record LeaderStatsEnhanceUpgrade : Signal<LeaderStatsEnhanceUpgrade>;
public sealed record MasteryStatsUpdateEvent : Signal<MasteryStatsUpdateEvent>;
public sealed record PetStatsUpdateEvent : Signal<PetStatsUpdateEvent>;
public sealed record SkillStatsEnhanceUpdateEvent : Signal<SkillStatsEnhanceUpdateEvent>;
public sealed record TraitStatsUpdateEvent : Signal<TraitStatsUpdateEvent>;
public sealed record ReSearchUpgradeEvent : Signal<ReSearchUpgradeEvent>;
public sealed record RelicStatsUpdateEvent : Signal<RelicStatsUpdateEvent>;
public sealed record GuildStatsUpdateEvent : Signal<GuildStatsUpdateEvent>;
public sealed record CombineEnhanceStatsChange : Signal<CombineEnhanceStatsChange>;

public sealed record BaseStatsLevelUpdateEvent(StatsType Type, int Level) : IEventMessage
{
    public static void SendEventMessage(StatsType type, int level) => Events.Send(new BaseStatsLevelUpdateEvent(type, level));
}
