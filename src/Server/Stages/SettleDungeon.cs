namespace Halvost.Server;

/// <summary>A dungeon was won, or its owner sweeps a level that he has won before. Only here a visit is paid for.</summary>
sealed class SettleDungeon : Handler<C2SSettleDungeon, S2CSettleDungeon>
{
    const int one = 10000;

    protected override S2CSettleDungeon Answer(Call call, C2SSettleDungeon request)
    {
        var (player, type, level) = (call.Player, (StageType)request.StageType, request.StageId);
        var (stages, bag, hasCard) = (player.Data.StageData, player.Bag, ShopLimits.HasMonthCard(player.Data.ShopData));
        var best = stages.MaxPassedStageIds.GetValueOrDefault(request.StageType);
        Call.Require(TableMgr.Tables.TbDungeonEnter.GetOrDefault(type) is not null, reason: "no such dungeon");
        var (door, dungeon, isDream) = (TableMgr.Tables.TbDungeonEnter.Get(type), Dungeon.Of(type), type == StageType.Trait);
        Call.Require(isDream ? level >= 0 : level >= 1 && level <= dungeon.Levels, reason: "no such level");
        Call.Require(player.IsOpen(door.UnLockType), reason: "not open yet");
        if (request.IsSweep) Call.Require(hasCard && (isDream ? level == best && stages.TraitStageMaxDamage is not ("" or "0") : level <= best), reason: "may not be swept");
        else if (isDream) Rank(player, level, Damage(request.VerifyDatas));
        else Call.Require(level <= best + 1 && IsWon(dungeon, level, request.VerifyDatas), reason: "was not won");

        var (paid, got) = (new Receipt(), new Receipt());
        if (DungeonVisit.FreeLeft(type, hasCard, stages) > 0) stages.StagePassNumDaily[request.StageType] = stages.StagePassNumDaily.GetValueOrDefault(request.StageType) + 1;
        else paid = bag.Pay(door.KeyPropsId, 1);
        foreach (var reward in dungeon.Rewards(level, isFirst: level > best))
            if (call.World.Random.Next(one) < reward.Possibility) got.Add(bag.Add(reward.DropsId, reward.Num));
        stages.MaxPassedStageIds[request.StageType] = Math.Max(best, level);
        player.Did(TaskActionType.Dungeon, kind: request.StageType);
        return new() { StageData = stages, DropDatas = { got.Gains }, CostDatas = { paid.Costs } };
    }

    /// <summary>The log must have the death of everyone who stood in the way.</summary>
    static bool IsWon(Dungeon dungeon, int level, IEnumerable<StageVerifyData> log)
    {
        var fallen = log.Where(part => part.StageType == (int)dungeon.Type && part.StageId == level)
            .SelectMany(part => MainLine.Kills(part.Records).Select(kill => (part.WaveIndex, kill.Index))).Distinct().ToLookup(kill => kill.WaveIndex);
        return Enumerable.Range(0, dungeon.Waves(level)).All(wave => fallen[wave].Count() >= dungeon.EnemiesInWave);
    }

    /// <summary>The best run of the week counts for the ranking, that of all time is kept.</summary>
    static void Rank(Player player, int level, BigInteger damage)
    {
        Call.Require(DreamRun.CanReach(level, damage), reason: $"level {level} takes more than {damage}");
        Call.Require(damage <= FightLog.MostOf(player, TableMgr.Tables.TbTraitStage.Data.LimitTime), reason: $"{damage} is more than he can do");
        var stages = player.Data.StageData;
        stages.TraitStageMaxDamage = Bag.Text(BigInteger.Max(damage, stages.TraitStageMaxDamage.Length > 0 ? Bag.Parse(stages.TraitStageMaxDamage) : 0));
        Contests.Reach(player, RankActivity.TraitDamageRank, damage);
    }

    /// <summary>What the enemy has lost, by the log. What he recovers takes nothing from it.</summary>
    static BigInteger Damage(IEnumerable<StageVerifyData> log) => log.Where(part => part.StageType == (int)StageType.Trait).SelectMany(part => part.Records)
        .Aggregate(BigInteger.Zero, (sum, record) => sum + BigInteger.Max(0, -FightLog.Change(record)));
}
