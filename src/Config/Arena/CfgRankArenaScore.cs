namespace Cfg.Arena;

/// <summary>How a ticket's fights change the arena score.</summary>
[Table]
public sealed partial record CfgRankArenaScore : TableRecordBase
{
    public PropsType Prop { get; init; }
    /// <summary>Points of difference that change the score by one.</summary>
    public int RankScoreMulti { get; init; }
    public int RankScoreAbsMax { get; init; }
    public int WinRankScore { get; init; }
    public int LoseRankScore { get; init; }
    public List<Item> WinReward { get; init; } = [];
    public List<Item> LoseReward { get; init; } = [];
    public List<Item> CostProp { get; init; } = [];

    /// <summary>What a win against this opponent brings: more against a better one.</summary>
    public int GetWinScore(int ownScore, int opponentScore)
    {
        var difference = RankScoreMulti == 0 ? 0 : (opponentScore - ownScore) / RankScoreMulti;
        return WinRankScore + Math.Clamp(difference, -RankScoreAbsMax, RankScoreAbsMax);
    }
}
