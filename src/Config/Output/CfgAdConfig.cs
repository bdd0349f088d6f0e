namespace Cfg.Output;

/// <summary>A place in the game where an ad can be watched.</summary>
[Table]
public sealed partial record CfgAdConfig : TableRecordBase
{
    public int Id { get; init; }
    public AdType AdType { get; init; }
    /// <summary>Seconds to the next view; for ads that give a time, that time.</summary>
    public int AdTime { get; init; }
    public int DayFreeCnt { get; init; }
    public int AdFirstFreeTime { get; init; }
    /// <summary>Views a day.</summary>
    public int AdTimesLimit { get; init; }
    [Text] public int AdText { get; init; }
    /// <summary>For the three summons: the first view of the day, then all others.</summary>
    public List<GradeReward> AdRewards { get; init; } = [];

    /// <param name="exp">Views of this ad so far.</param>
    /// <returns>Whether the top level is reached, which takes its experience too.</returns>
    public bool GetLvAndExp(int exp, out int currExp, out GradeReward gradeReward)
    {
        gradeReward = AdRewards[0];
        currExp = exp;
        foreach (var row in AdRewards)
        {
            gradeReward = row;
            if (currExp < row.Exp)
                return false;
            currExp -= row.Exp;
        }

        currExp = 0;
        return true;
    }
}
