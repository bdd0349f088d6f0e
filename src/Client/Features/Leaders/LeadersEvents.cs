namespace Halvost.Game;

public sealed record UsingLeaderChangeEvent(int LeaderId, int SkinId) : IEventMessage
{
    public static void SendEventMessage(int leaderId, int skinId) => Events.Send(new UsingLeaderChangeEvent(leaderId, skinId));
}

public sealed record LeaderUpgradeEvent(int LeaderId, int NewLevel, int Levels = 1) : IEventMessage
{
    public static void SendEventMessage(int leaderId, int newLevel, int levels = 1) => Events.Send(new LeaderUpgradeEvent(leaderId, newLevel, levels));
}
