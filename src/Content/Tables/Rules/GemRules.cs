using Cfg.Ranking;

namespace Halvost.Content.Tables;

/// <summary>Gems buy what helps, but never as many gems as they cost; and what brings gems has a limit or a wait.</summary>
sealed class GemRules : TableRules
{
    /// <param name="Row">Whose place a fault names.</param>
    /// <param name="Brings">In the mean, where chance decides.</param>
    sealed record Deal(TableRecordBase Row, int Item, double Price, List<(int Id, double Number)> Brings);

    // Gems that come of one of an item at best, by whatever way; what is not here brings none.
    readonly Dictionary<int, double> worth = [];
    int gem;

    protected override void Check()
    {
        if (Tables.TbProps.Get(PropsType.Gem, 0) is not { } row) return;
        worth.Clear();
        worth[gem = row.Id] = 1;
        var deals = Deals().Where(deal => deal.Price > 0).ToList();
        // So many may follow each other: gems buy a ticket, which brings coins, which buy a key, which brings gems.
        const int steps = 20;
        for (var i = 0; i < steps; i++)
            foreach (var deal in deals)
                if (deal.Item != gem) worth[deal.Item] = Math.Max(worth.GetValueOrDefault(deal.Item), Worth(deal.Brings) / deal.Price);

        // Where spent gems count, some come back.
        var back = Back(RankActivity.DiamondScoreRank);
        foreach (var deal in deals)
            if (deal.Item == gem && Worth(deal.Brings) + back * deal.Price is var gems) Expect(gems < deal.Price, deal.Row, $"brings {gems:0} gems for {deal.Price:0}");
        CheckLimits();
    }

    double Worth(IEnumerable<(int Id, double Number)> items) => items.Sum(item => worth.GetValueOrDefault(item.Id) * item.Number);

    static List<(int, double)> Of(IEnumerable<Item> items) => [.. items.Select(item => (item.Id, (double)item.Num))];
    static List<(int, double)> Of(IEnumerable<Drops> drops) => [.. drops.Select(drop => (drop.DropsId, (double)drop.Num * drop.Possibility / 10_000))];

    IEnumerable<Deal> Deals()
    {
        foreach (var item in Tables.TbShopItem.DataList)
            if (item is { BuyType: ShopBuyType.Prop, PropPrice: [var price, ..] }) yield return new(item, price.Id, (double)price.Num, Of(item.ShopItems));

        var common = Tables.TbCommon.Data;
        yield return new(common, common.AdTurntableProp.Id, (double)common.AdTurntableProp.Num, Of(common.TurnTable));
        yield return new(common, common.GuildGemBuildCost.Id, (double)common.GuildGemBuildCost.Num, Of([common.GuildGemBuildRewardProp]));
        foreach (var income in Tables.TbOfflineReward.DataList) yield return new(income, common.AdOfflineProp.Id, (double)common.AdOfflineProp.Num, [(gem, income.AdGem)]);

        foreach (var door in Tables.TbDungeonEnter.DataList)
            if (Dungeon.Of(door.Type, Tables) is { } dungeon)
                for (var level = 1; level <= dungeon.Levels; level++) yield return new(door, door.KeyPropsId, 1, Of(dungeon.Rewards(level)));
        foreach (var duel in Tables.TbRankArenaScore.DataList)
            if (duel.CostProp is [var ticket, ..]) yield return new(duel, ticket.Id, (double)ticket.Num, Of(duel.WinReward));

        foreach (var item in Tables.TbProps.DataList)
        {
            if (item.Type is PropsType.ActivityChest or (>= PropsType.FlyCoinChest and <= PropsType.FlyPetRollChest) && Tables.TbActivityChest.GetOrDefault(item.Index) is { } chest)
                yield return new(chest, item.Id, 1, Of(chest.DropList));
            if (item.Type is PropsType.Pickaxe or PropsType.Drill or PropsType.Bomb)
                foreach (var layer in Tables.TbMine.DataList)
                    yield return new(layer, item.Id, 1, [.. Digging.Finds(layer, Digging.BlowsOf(item.Type)).Select(find => (find.Item.DropsId, find.Times * (double)find.Item.Num * find.Item.Possibility / 10_000))]);
        }

        foreach (var (ticket, contest) in ((PropsType, RankActivity)[])
            [(PropsType.SkillTicket, RankActivity.SkillScoreRank), (PropsType.PetTicket, RankActivity.PetScoreRank), (PropsType.MagicGearTicket, RankActivity.MagicGearScoreRank),
                (PropsType.OreCube, RankActivity.ResearchScoreRank), (PropsType.Crystal, RankActivity.LeaderScoreRank), (PropsType.RelicCoin, RankActivity.RelicScoreRank),
                (PropsType.FlowerUncommon, RankActivity.TraitScoreRank)])
            if (Tables.TbTopRankingActivity.GetOrDefault(contest) is { } row)
                foreach (var (score, rewards) in Goals(row)) yield return new(row, Tables.TbProps.Get(ticket, 0)!.Id, score, rewards);
    }

    /// <summary>All that a contest has given to whoever reaches a score.</summary>
    static IEnumerable<(int Score, List<(int, double)> Rewards)> Goals(CfgTopRankingActivity contest)
    {
        var all = new List<(int, double)>();
        foreach (var (round, reward) in contest.TaskRewards.Zip(contest.TaskRoundRewards))
            foreach (var (score, items) in round.OrderBy(goal => goal.Key))
            {
                all.AddRange(Of(items));
                if (score == round.Keys.Max()) all.AddRange(Of(reward));
                yield return (score, [.. all]);
            }
    }

    /// <summary>Gems that come back for each point of a contest.</summary>
    double Back(RankActivity contest) =>
        Tables.TbTopRankingActivity.GetOrDefault(contest) is { } row ? Goals(row).Select(goal => Worth(goal.Rewards) / goal.Score).DefaultIfEmpty().Max() : 0;

    void CheckLimits()
    {
        foreach (var item in Tables.TbShopItem.DataList)
            Expect(item.BuyType == ShopBuyType.Iap || item.PurchaseLimit > 0 || item.ShopItems.TrueForAll(i => !HoldsGems(i.Id)), item, "brings gems without a limit");
        // Videos that bring gems, a dungeon run or another reward again.
        foreach (var type in (ReadOnlySpan<AdType>)[AdType.OfflineReward, AdType.FlyChest, AdType.LotteryTurntableAd, AdType.GemStage, AdType.CoinStage, AdType.RelicStage, AdType.TraitStage, AdType.DoubleDungeonRewards, AdType.Task, AdType.Mail])
            if (Tables.TbAdConfig.GetByAdType(type) is { } video) Expect(video.AdTimesLimit > 0 || video.AdTime > 0, video, "brings gems without a limit or a wait");
        var common = Tables.TbCommon.Data;
        foreach (var income in Tables.TbOfflineReward.DataList) Expect(income.FreeGem == 0 || income is { ItemCollectTime: > 0, ActivityChestId.Count: > 0 }, income, "its gems come with chests, and it brings none");
        Expect(common.ChestMaxLimit > 0 || common.ChestCoolDown > 0, common, "winged chests need ChestMaxLimit or ChestCoolDown");
        foreach (var duel in Tables.TbRankArenaScore.DataList)
            Expect(duel.CostProp.Count > 0 || Worth(Of(duel.WinReward)) == 0, duel, "brings gems for nothing");
    }

    bool HoldsGems(int item) =>
        item == gem || TypeOf(item) == PropsType.ActivityChest && Tables.TbActivityChest.GetOrDefault(Tables.TbProps.Get(item).Index) is { } chest && chest.DropList.Exists(drop => drop.DropsId == gem);
}
