using Cfg.Ranking;

namespace Halvost.Rules;

/// <summary>Which contests run when: those that come once, one group after the other, then the others in turn for ever.</summary>
public static class ContestCalendar
{
    /// <param name="dayStart">When a day of the server begins; 1 is its first.</param>
    public static IEnumerable<(RankActivity Type, long Start, long End)> At(long time, Func<int, long> dayStart)
    {
        var common = TableMgr.Tables.TbCommon.Data;
        return Of(common.OnceRankActivityList, common.OnceRankActivityOpen, isLoop: false).Concat(Of(common.LoopRankActivityList, common.LoopRankActivityOpen, isLoop: true));

        IEnumerable<(RankActivity, long, long)> Of(List<List<RankActivity>> groups, int openDay, bool isLoop)
        {
            var rows = groups.ConvertAll(group => group.Select(TableMgr.Tables.TbTopRankingActivity.GetOrDefault).OfType<CfgTopRankingActivity>().ToList());
            var (round, start) = (rows.Sum(LengthOf), dayStart(openDay));
            if (openDay < 1 || round <= 0 || time < start || !isLoop && time >= start + round) yield break;
            start += (time - start) / round * round;
            foreach (var group in rows)
            {
                if (time < start + LengthOf(group))
                {
                    foreach (var row in group)
                        if (time < start + row.Time) yield return (row.Type, start, start + row.Time);
                    yield break;
                }
                start += LengthOf(group);
            }
        }
    }

    static long LengthOf(List<CfgTopRankingActivity> group) => group.Select(row => (long)row.Time).DefaultIfEmpty().Max();
}
