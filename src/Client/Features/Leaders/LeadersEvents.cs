namespace Halvost.Game;

public sealed record UsingLeaderChangeEvent(int LeaderId, int SkinId) : IEventMessage
{
    public static void SendEventMessage(int leaderId, int skinId) => Events.Send(new UsingLeaderChangeEvent(leaderId, skinId));
}

public sealed record LeaderUpgradeEvent(int LeaderId, int NewLevel) : IEventMessage
{
    public static void SendEventMessage(int leaderId, int newLevel) => Events.Send(new LeaderUpgradeEvent(leaderId, newLevel));
}
