namespace Halvost.Server;

/// <summary>From Monday to Sunday the best run through Dreamland counts, by its damage.</summary>
sealed class TraitWeek() : WeekRanking(RankActivity.TraitDamageRank, SystemUnLockType.TraitStage)
{
    public override IReadOnlyList<Item> Prize(RankActivity type, int rank) => RankPrizes.Of(TableMgr.Tables.TbTraitStage.Data.RankRewards, rank);

    /// <summary>He gets stronger by the day, so his last run was his best.</summary>
    public override BigInteger Score(Citizen citizen, Contest contest, long time)
    {
        var last = citizen.Visits(contest, time).LastOrDefault().At;
        if (last == 0 || citizen.StageAt(last) < (TableMgr.Tables.TbSystemUnLock.GetByType(SystemUnLockType.TraitStage)?.StageId ?? 0)) return 0;
        return citizen.DamageAt(last) * (80 + citizen.Chance($"dreams {contest.Start}").Next(50)) / 100;
    }
}
