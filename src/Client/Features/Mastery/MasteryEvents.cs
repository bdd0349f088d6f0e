using Cfg.Mastery;

namespace Halvost.Game;

public sealed record UIMasterySelectEvent(CfgMastery CfgMastery) : IEventMessage
{
    public static void SendEventMessage(CfgMastery cfgMastery) => Events.Send(new UIMasterySelectEvent(cfgMastery));
}

public sealed record MasteryUpgradeEvent(int Id, int NewLevel) : IEventMessage
{
    public static void SendEventMessage(int id, int newLevel) => Events.Send(new MasteryUpgradeEvent(id, newLevel));
}
