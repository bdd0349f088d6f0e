using Buf;
using Cfg;
using Halvost.Engine;

namespace Halvost.Game;

public sealed record FarmBattleTimeUpdateEvent(float ReaminningTime) : IEventMessage
{
    public static void SendEventMessage(float reaminningTime) => Events.Send(new FarmBattleTimeUpdateEvent(reaminningTime));
}

public sealed record FarmDeportationResultEvent(bool Result) : IEventMessage
{
    public static void SendEventMessage(bool result) => Events.Send(new FarmDeportationResultEvent(result));
}
