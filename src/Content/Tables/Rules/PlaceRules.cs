/*
 * Checks that the tables for contests, rankings, the market, the farm, the guild and the dragon
 * fight agree with each other and with the limits of what can be shown. Check runs six passes that
 * hand nothing to one another: a pass reads rows from Tables, works out what must hold and reports
 * through the inherited Expect, with a row or table name and a text. Row order matters in several
 * of them: the market takes a workbench's Type as its place in the list, the guild takes the first
 * row as the root, and ranks must rise from row to row.
 */
namespace Halvost.Content.Tables;

/// <summary>Rankings, arena, market, farm, guild.</summary>
sealed class PlaceRules : TableRules
{
    protected override void Check()
    {
        CheckContests();
        CheckRankings();
        CheckMarket();
        CheckFarm();
        CheckGuild();
        CheckDragon();
    }

    void CheckContests()
    {
        var common = Tables.TbCommon.Data;
        // Both lists hold groups of activity types, so they are joined and then flattened: a type
        // in any group of either list needs its row.
        foreach (var type in common.OnceRankActivityList.Concat(common.LoopRankActivityList).SelectMany(group => group))
            Expect(Tables.TbTopRankingActivity.GetOrDefault(type) is not null, common, $"TbTopRankingActivity has no row for {type}");
        foreach (var contest in Tables.TbTopRankingActivity.DataList)
        {
            // The scores of all rounds go into one list, because a round's own keys cannot repeat
            // but two rounds can share one: rounds with 10, 20 and 20, 30 give 4 scores, 3 of them
            // distinct, and fail.
            var scores = contest.TaskRewards.SelectMany(round => round.Keys).ToList();
            Expect(scores.Distinct().Count() == scores.Count, contest, "a score stands twice: claims are kept by it");
            Expect(contest.TaskRewards.Count > 0 && contest.TaskRewards.Count == contest.TaskRoundRewards.Count, contest, "each round needs its tasks and its reward");
            Expect(contest.TaskRewards.TrueForAll(r => r.Count is > 0 and <= 6) && contest.RankRewards.Count <= 7 && contest.Packs.Count <= 7, contest, "up to 6 tasks, 7 ranks and 7 packs can be shown");
            Expect(Rises(contest.RankRewards.Keys), contest, "the ranks must rise");
            Expect(contest.Packs.Keys.All(id => Tables.TbShopItem.GetOrDefault(id) is { ShopItems.Count: <= 3 }), contest, "a pack is missing, or has more than 3 things");
            // LastPlaceholder gives the index of the last placeholder, so 0 means that the text
            // takes exactly one figure, {0}.
            Expect(LastPlaceholder(contest.TaskDesc) == 0, contest, "TaskDesc must take the score");
        }
    }

    void CheckRankings()
    {
        foreach (var race in Tables.TbRankLeader.DataList)
            Expect(race.AllReward.Count == 3 && Tables.TbMainStage.GetOrDefault(race.Stage) is not null, race, "needs a main stage and exactly 3 rewards for all");
        var paid = Tables.TbTotalChargeRewards.Data;
        Expect(TypeOf(paid.ShowRole) == PropsType.Leader && TypeOf(paid.ShowSkill) == PropsType.Skill, paid, "shows a leader and a skill");
        Expect(paid.Rewards.Count is > 0 and <= 9 && Rises(paid.Rewards.Keys), paid, "needs 1 to 9 sums that rise");

        CheckRanks("TbRankArenaReward", Tables.TbRankArenaReward.DataList.Select(r => r.Id));
        CheckRanks("TbGreenHouseRankReward", Tables.TbGreenHouseRankReward.DataList.Select(r => r.Id));
        foreach (var season in Tables.TbGreenHouseRankReward.DataList)
            Expect(season.Rewards.Count <= 5, season, "only 5 rewards can be shown");
        foreach (var ticket in (ReadOnlySpan<PropsType>)[PropsType.RandomRoll, PropsType.AssignRoll])
            Expect(Tables.TbRankArenaScore.GetOrDefault(ticket) is not null, "TbRankArenaScore", $"{ticket} has no row");
    }

    void CheckRanks(string table, IEnumerable<int> ids)
    {
        // The ids are taken in row order. 1, 2, 3, -1 passes: SkipLast sets the closing -1 aside,
        // which would break the rise. The test of Count comes first so that ranks[^1] is not read
        // from an empty list, and it also refuses a table that has nothing but -1.
        var ranks = ids.ToList();
        Expect(ranks.Count > 1 && ranks[^1] == -1 && Rises(ranks.SkipLast(1)), table, "the ranks must rise, and -1 for all others comes last");
    }

    void CheckMarket()
    {
        const int benchCount = MarketPlaces.Benches, deskPlaces = MarketPlaces.DeskPlaces;
        var (market, benches, abilities) = (Tables.TbMarketBase.Data, Tables.TbMarketWorkbench.DataList, Tables.TbMarketAbility.DataList);
        // The 1 is the worker who is there without any ability. If the WorkerNum abilities add 1,
        // 1 and 2, there are 5 workers, and WorkerLeaderIds needs 5 entries.
        Expect(market.WorkerLeaderIds.Count == 1 + Sum(MarketAbility.WorkerNum), market, $"with all abilities there are {1 + Sum(MarketAbility.WorkerNum)} workers, and WorkerLeaderIds has {market.WorkerLeaderIds.Count}");
        Expect(1 + Sum(MarketAbility.ConsumerNum) <= deskPlaces, "TbMarketAbility", $"the desk has room for {deskPlaces} customers");
        Expect(market.FixedShopItems.Count > 0 && market.ConsumerStyles.Count > 0 && market.RefreshShopCost.Count > 0, market, "a list is empty");
        // Row order counts here, not just the set of types: the quests below use their Param as an
        // index into benches, which finds the right workbench only while Type and place are the
        // same.
        Expect(benches.Select(b => b.Type).SequenceEqual(Enumerable.Range(0, benchCount)), "TbMarketWorkbench", $"needs the types 0 to {benchCount - 1}");
        // Pairs of item and number, from the first thing in each free row that the page Unlock has
        // for the market. The offers below are looked up in this set.
        var free = Tables.TbShopItem.OfPage(ShopItemPage.Unlock).Where(row => row is { SubPage: (int)SystemUnLockType.GameMarket, BuyType: ShopBuyType.Free })
            .Select(row => (row.ShopItems[0].Id, (int)row.ShopItems[0].Num)).ToHashSet();
        // Pairs each item that MarketShop.IsCopied accepts with the random offers of its rarity.
        // An item whose rarity has no such offer gives no pair and asks for no free row.
        var copies = Tables.TbProps.DataList.Where(MarketShop.IsCopied).SelectMany(item => market.RandomShopItems.Where(copy => copy.Rarity == item.Rarity).Select(copy => (item.Id, copy.NumRange)));
        // A free row hands out one fixed number, so an offer's range must be a single value: 5 to
        // 5 can be matched with a row, 5 to 6 cannot.
        foreach (var (item, number) in market.FixedShopItems.SelectMany(offers => offers).Select(offer => (offer.PropsId, offer.NumRange)).Concat(copies))
            Expect(number.Min == number.Max && free.Contains((item, number.Min)), market, $"the shop has no free row with {number.Max} of {item}");
        foreach (var bench in benches)
        {
            var levels = bench.Price.Count;
            Expect(bench.SiteCount.TrueForAll(sites => sites <= MarketPlaces.SitesPerBench), bench, $"has room for {MarketPlaces.SitesPerBench} sites");
            Expect(levels > 0 && bench.SiteCount.Count == levels && bench.CreateTime.Count == levels && bench.UpgradeCost.Count == levels, bench, "the lists for its levels must be of one length");
            // Starts at 2 because level 1 has nothing before it; level 2 compares index 1 with
            // index 0. One gain is enough: with prices 10 and 10 the level still passes if its
            // CreateTime falls from 5 to 4.
            for (var level = 2; level <= levels; level++)
                Expect(bench.Price[level - 1] > bench.Price[level - 2] || bench.CreateTime[level - 1] < bench.CreateTime[level - 2], bench, $"level {level} brings nothing");
            // Compares two conditions, so it works both ways: type 0 must have no
            // UnlockFrontLevel, and any other type must have one above 0.
            Expect((bench.UnlockFrontLevel > 0) == (bench.Type > 0), bench, "all but the first open with a level of the one before");
            // With 30 levels, stars at 10, 20 and 30 pass, while 10 and 20 fail because the last
            // star would come before the last level.
            Expect(Rises(bench.StarLevel) && bench.StarLevel.Count is > 0 and <= 8 && bench.StarLevel[^1] == levels, bench, $"needs up to 8 stars, the last at level {levels}");
        }

        foreach (var ability in abilities)
        {
            // Goes by the order of the enum: the types up to and including CreateCutTime act on
            // workbenches and must list some in ParamList. A new type must be placed on the right
            // side of it.
            Expect(ability.Type > MarketAbility.CreateCutTime || ability.ParamList.Count > 0, ability, "is for no workbench");
            // LastPlaceholder gives -1 for a text without placeholders.
            Expect(LastPlaceholder(ability.Desc) == (ability.Type == MarketAbility.PriceRatio ? 0 : -1), ability, "its text has the wrong figures: only prices take one");
        }

        foreach (var quest in Tables.TbMarketQuest.DataList)
        {
            // With a lower id in front of each quest, following FrontId goes steadily down and
            // cannot run in a circle.
            Expect(quest.FrontId < quest.Id, quest, "comes before what must be done first");
            Expect(quest.Type <= MarketQuest.AbilityCompleted && quest.Param < benchCount, quest, "asks for something that the market does not count");
            Expect(quest.Type != MarketQuest.AbilityCompleted || Tables.TbMarketAbility.GetOrDefault(quest.TargetValue) is not null, quest, $"there is no ability {quest.TargetValue}");
            // TargetValue is read by the quest's type: here it is a level, bounded by the number
            // of prices of that workbench, and for AbilityCompleted it is the id of an ability.
            Expect(quest.Type != MarketQuest.WorkbenchLevel || quest.TargetValue <= benches[quest.Param].Price.Count, quest, "the workbench cannot reach that level");
        }

        // Adds up Param over the abilities of one type, as if all were bought; a type without
        // abilities gives 0.
        int Sum(MarketAbility type) => abilities.Where(a => a.Type == type).Sum(a => a.Param);
    }

    void CheckFarm()
    {
        Expect(Tables.TbSeed.DataList.Select(s => s.Id).SequenceEqual([10001, 10002, 10003]), "TbSeed", "the farm knows the seeds 10001, 10002 and 10003, in this order");
        foreach (var seed in Tables.TbSeed.DataList)
        {
            // The lists are read side by side: one index stands for a chance, the rarity that
            // grows and its time.
            Expect(seed.SummonPossibilities.Count == seed.Plant.Count && seed.Plant.Count == seed.GrowTime.Count, seed, "its three lists must be of one length");
            Expect(seed.SummonPossibilities.Sum(p => p.Possibility) == 10_000, seed, "the chances must add up to 10000");
            Expect(seed.Plant.TrueForAll(rarity => Tables.TbPlant.DataList.Exists(p => p.Rarity == rarity)), seed, "no plant has the rarity that grows from it");
        }

        // The range follows the order of PropsType, so the flower kinds must stay between
        // FlowerUncommon and FlowerMythic there.
        foreach (var plant in Tables.TbPlant.DataList)
            Expect(plant.FlowerDrops.Count is > 0 and <= 2 && plant.FlowerDrops.TrueForAll(d => TypeOf(d.DropsId) is >= PropsType.FlowerUncommon and <= PropsType.FlowerMythic), plant, "must bear 1 or 2 kinds of flowers");
        ExpectNumbered(Tables.TbGreenHouseLevel.DataList, level => level.Level);
        ExpectNumbered(Tables.TbGreenHouseVIP.DataList, level => level.Level);
        foreach (var level in Tables.TbGreenHouseLevel.DataList)
            Expect(level.Exp > 0, level, "Exp must be above 0");
        foreach (var level in Tables.TbGreenHouseVIP.DataList)
            Expect(level.Exp > 0, level, "Exp must be above 0");
    }

    void CheckGuild()
    {
        ExpectNumbered(Tables.TbGuildLevel.DataList, level => level.Level);
        // The pattern matches a last row with this Exp, so an empty table fails as well.
        Expect(Tables.TbGuildLevel.DataList is [.., { Exp: int.MaxValue }], "TbGuildLevel", "the last level's Exp must be out of reach: there is no level after it");
        foreach (var level in Tables.TbGuildLevel.DataList)
            Expect(level.Buff.Count is > 0 and <= 8, level, "1 to 8 bonuses can be shown");

        var nodes = Tables.TbGuildTree.DataList;
        foreach (var node in nodes)
        {
            // Both sides must agree: a first row with a condition fails, and so does a later row
            // without one.
            Expect((node == nodes[0]) == (node.Condition.Count == 0), node, "the first row, and no other, is the root");
            Expect(node.Pos is >= 0 and <= 2, node, "Pos must be 0 to 2");
            // Lines run from a node to those that name it in their Condition, so these are
            // counted.
            Expect(nodes.Count(n => n.Condition.Contains(node.Id)) <= 3, node, "only 3 lines can leave a node");
        }
    }

    void CheckDragon()
    {
        var dragon = Tables.TbDragonFight.Data;
        // The number of StatsIds sets the number of levels, and the lists for the pass and the
        // effects are measured against it.
        var levels = dragon.StatsIds.Count;
        Expect(levels >= 15, dragon, "needs 15 levels: it rises that often");
        Expect(dragon.PassFreeRewards.Count == levels && dragon.PassAdvRewards.Count == levels && dragon.StageEffects.TrueForAll(set => set.Count == levels), dragon, "the rewards of the pass and all sets of effects must be as long as StatsIds");
        Expect(dragon.StageEffects.Count > 0 && dragon.StageEffects.SelectMany(set => set).All(effects => effects.Count <= 5), dragon, "needs a set of effects, of up to 5 at a time");
        // Comparing with true lets a missing effect through, as its result is null; what is
        // reported is an effect that exists and changes HP.
        foreach (var id in dragon.StageEffects.SelectMany(set => set).SelectMany(effects => effects).Distinct())
            Expect(Tables.TbDungeonEffect.GetOrDefault(id)?.EnemyEffects.Exists(change => change.Type == StatsType.HP) != true, dragon, $"effect {id} changes the dragon's hit points, which the whole guild shares");
        Expect(dragon.PackIds.Count == 3 && dragon.PackIds.TrueForAll(id => Tables.TbShopItem.GetOrDefault(id) is { ShopItems.Count: <= 5 }), dragon, "needs 3 packs of up to 5 things");
        Expect(dragon.LimitTime > 0 && dragon.FreeFightNum > 0, dragon, "nobody could fight");
        foreach (var id in dragon.StatsIds.Concat(Tables.TbTraitStage.Data.StatsIds))
        {
            if (Tables.TbEnemyStats.GetOrDefault(id) is { } stats)
                Expect(stats.Stats.Count(s => s.Type == StatsType.HP) == 1, stats, "needs exactly one HP");
        }
    }
}
