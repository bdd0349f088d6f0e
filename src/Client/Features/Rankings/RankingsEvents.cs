namespace Halvost.Game;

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
