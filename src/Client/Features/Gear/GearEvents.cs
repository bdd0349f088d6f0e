namespace Halvost.Game;

public sealed record EquipUpgradeEvent : Signal<EquipUpgradeEvent>;

public sealed record UsingEquipChangeEvent(bool IsWeapon, int Id) : IEventMessage
{
    public static void SendEventMessage(bool isWeapon, int id = -1) => Events.Send(new UsingEquipChangeEvent(isWeapon, id));
}

public sealed record EquipmentEnhanceStatsLevelUpdateEvent(StatsType Type, int Level, bool IsMax) : IEventMessage
{
    public static void SendEventMessage(StatsType type, int level, bool isMax) =>
        Events.Send(new EquipmentEnhanceStatsLevelUpdateEvent(type, level, isMax));
}
