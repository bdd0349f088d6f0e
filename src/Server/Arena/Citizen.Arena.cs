namespace Halvost.Server;

public sealed partial class Citizen
{
    /// <summary>A duel of a season: when it ended, and his score after it.</summary>
    readonly record struct Bout(long At, int Score);

    internal World World => world;

    long season = -1;
    Bout[] bouts = [];

    /// <summary>His score in a season at that moment, without what players have won from him. Strong ones rise, and all have good and bad days.</summary>
    public int ArenaScore(Contest contest, long time)
    {
        if (season != contest.Start) (season, bouts) = (contest.Start, Fight(contest));
        var (low, high) = (0, bouts.Length);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (bouts[middle].At <= time) low = middle + 1;
            else high = middle;
        }
        return low == 0 ? All.TbCommon.Data.ArenaInitScore : bouts[low - 1].Score;
    }

    /// <summary>The whole season, with opponents who stand where he does.</summary>
    Bout[] Fight(Contest contest)
    {
        // Points of lead that the ablest can hold, what the least able lack, and the distance at which one in eleven wins.
        const double reach = 1000, lack = 160, scale = 400;
        var (row, chance) = (All.TbRankArenaScore.Get(Cfg.PropsType.RandomRoll), Chance($"arena {contest.Start}"));
        var able = Math.Clamp(1 - (rank + 0.5) / Population.Count + 0.1 * (chance.NextDouble() - 0.5), 0, 1);
        var level = All.TbCommon.Data.ArenaInitScore + reach * Math.Pow(able, 1.6) - lack * (1 - able);
        var aDay = 3 + chance.Next(5) + 5 * able;
        var (score, all) = (All.TbCommon.Data.ArenaInitScore, new List<Bout>());
        var gap = GameCalendar.Day / aDay;
        for (var at = contest.Start + gap * chance.NextDouble(); at < contest.End; at += gap * (0.4 + 1.2 * chance.NextDouble()))
        {
            // Chance is drawn also for duels that he missed, so that the rest of his season stays the same.
            var (wins, margin) = (chance.NextDouble() < 1 / (1 + Math.Pow(10, (score - level) / scale)), chance.Next(-row.RankScoreAbsMax / 3, row.RankScoreAbsMax / 3 + 1));
            if (at < Came) continue;
            score = Math.Max(0, score + (wins ? row.WinRankScore + margin : row.LoseRankScore));
            all.Add(new((long)at, score));
        }
        return [.. all];
    }
}
