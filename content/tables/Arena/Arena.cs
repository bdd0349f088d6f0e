using System.Runtime.CompilerServices;
using Cfg.Arena;

namespace Halvost.Content.Tables;

/// <summary>The arena: what a season and a fight bring.</summary>
sealed class Arena : ITableSource
{
    const int AllOthers = -1;

    public void AddTo(TableRows rows)
    {
        rows.Add(
            Season(1, 1500, 60, PropsType.PlayerTitle, 3),
            Season(2, 1200, 45, PropsType.HeadBox, 5),
            Season(3, 1000, 35, PropsType.HeadBox, 5),
            Season(10, 800, 30, PropsType.Head, 9),
            Season(30, 600, 24),
            Season(80, 450, 18),
            Season(200, 300, 14),
            Season(AllOthers, 150, 10));
        rows.Add(
            Fight(PropsType.RandomRoll, 20, Ids.Props.RandomRoll, 30),
            // Who names his rival wins more, and loses more.
            Fight(PropsType.AssignRoll, 30, Ids.Props.AssignRoll, 50));
    }

    /// <param name="rank">The worst that still gets it.</param>
    static CfgRankArenaReward Season(int rank, int coins, int medals, PropsType extra = PropsType.Gem, int index = 0, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line) { Id = rank, Rewards = [Reward.Of(Ids.Props.ArenaCoin, coins), Reward.Of(Ids.Props.ArenaMedal, medals), Reward.Of(Ids.Props.Of(extra, index), extra == PropsType.Gem ? coins / 3 : 1)] };

    static CfgRankArenaScore Fight(PropsType ticket, int score, int cost, int coins, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
    {
        Prop = ticket,
        RankScoreMulti = 20,
        RankScoreAbsMax = 15,
        WinRankScore = score,
        LoseRankScore = -score / 2,
        WinReward = [Reward.Of(Ids.Props.ArenaCoin, coins)],
        LoseReward = [Reward.Of(Ids.Props.ArenaCoin, coins / 3)],
        CostProp = [Reward.Of(cost, 1)],
    };
}
