using System.Runtime.CompilerServices;
using Cfg.Market;

namespace Halvost.Content.Tables;

/// <summary>
/// The market: four workbenches, each worth fourteen times the one before. Whoever looks in for an hour or two a day has all
/// of them at the top towards the end of the week. Times are in ten-thousandths of a second, speeds in ten-thousandths of a
/// scene unit.
/// </summary>
sealed class Markets : ITableSource
{
    const int Minute = 60, Hour = 3600, Second = 10_000;
    const int Benches = 4, Levels = 60;
    const double BenchGrowth = 14, PriceGrowth = 1.10, CostGrowth = 1.22;

    public void AddTo(TableRows rows)
    {
        rows.Add(new CfgMarketBase
        {
            Days = 7,
            WorkerBaseSpeed = 25_000,
            TakeTaskTime = Second,
            ConsumerBaseSpeed = 20_000,
            WorkerLeaderIds = [Ids.Leaders.Rowan, Ids.Leaders.Mira, Ids.Leaders.Iris, Ids.Leaders.Bram],
            ConsumerStyles = [.. Enumerable.Range(1, 3).Select(Ids.Styles.Customer)],
            FixedShopItems =
            [
                [Offer(Ids.Props.Gem, 50, 20), Offer(Ids.Props.SkillTicket, 5, 25), Offer(Ids.Props.Crystal, 100, 20)],
                [Offer(Ids.Props.IdleGold, 2, 20), Offer(Ids.Props.PetTicket, 5, 25), Offer(Ids.Props.Teardrop, 10, 30)],
                [Offer(Ids.Props.Gem, 50, 20), Offer(Ids.Props.MagicGearTicket, 5, 25), Offer(Ids.Props.RelicKey, 2, 25)],
            ],
            RandomShopItems = [Copy(RarityType.Epic, 1, 80), Copy(RarityType.Rare, 1, 50), Copy(RarityType.Uncommon, 2, 30), Copy(RarityType.Common, 4, 20)],
            OfflineRewardsDelta = 20_000,
            OfflineShowTime = 5 * Minute,
            OfflineMaxTime = 8 * Hour,
            AdOfflineTime = Hour,
            GemOfflineCost = 50,
            FlyBoxRewardsDelta = 3000,
            DoubleRewardsTimeCost = 30,
            AdDoubleRewardsTime = 10 * Minute,
            RefreshShopCost = [20, 40, 60, 100],
            EquipmentIcon = [.. Enumerable.Range(1, Benches).Select(bench => $"market/item-{bench}")],
        });
        for (var bench = 0; bench < Benches; bench++)
            rows.Add(Bench(bench));
        AddAbilities(rows);
        AddQuests(rows);
    }

    static CfgMarketWorkbench Bench(int type)
    {
        List<BigInteger> prices = [.. Enumerable.Range(0, Levels).Select(step => Curve.Grow(5 * Math.Pow(BenchGrowth, type), PriceGrowth, step))];
        return new()
        {
            Type = type,
            UnlockFrontLevel = type == 0 ? 0 : 10 * type,
            // The first is open from the start.
            UnlockCost = type == 0 ? 0 : Curve.Grow(40 * (type + 0.5), BenchGrowth, type),
            StarLevel = [5, 10, 15, 20, 30, 40, 50, Levels],
            Name = TextIds.BenchName(type),
            SiteCount = [.. Enumerable.Range(1, Levels).Select(level => level < 10 ? 1 : 2)],
            // A price of a few coins does not rise with each level. Such a level saves time instead.
            CreateTime = [.. Enumerable.Range(1, Levels).Select(level => (3 + type) * Second - level / 10 * Second / 4 - (level - prices.Take(level).Distinct().Count()) * Second / 10)],
            Price = prices,
            UpgradeCost = [.. Enumerable.Range(0, Levels).Select(step => Curve.Grow(15 * Math.Pow(BenchGrowth, type), CostGrowth, step))],
        };
    }

    static void AddAbilities(TableRows rows)
    {
        var next = 1;
        rows.Add(
            Able(120, MarketAbility.ConsumerNum, 1, "market/desk"),
            Able(250, MarketAbility.WorkerNum, 1, "icon/hero"),
            Price(500, 5000, 0),
            Able(1500, MarketAbility.WorkerMoveSpeed, 2000, "icon/speed"),
            Quick(3000, 0),
            Able(6000, MarketAbility.ConsumerNum, 1, "market/desk"),
            Able(9000, MarketAbility.WorkerNum, 1, "icon/hero"),
            Price(12_000, 5000, 1),
            Quick(40_000, 1),
            Price(80_000, 10_000, 0),
            Able(100_000, MarketAbility.WorkerMoveSpeed, 3000, "icon/speed"),
            Able(150_000, MarketAbility.ConsumerNum, 1, "market/desk"),
            Able(200_000, MarketAbility.WorkerNum, 1, "icon/hero"),
            Price(300_000, 5000, 2),
            Quick(800_000, 2),
            Price(3_000_000, 10_000, 1),
            Price(6_000_000, 5000, 3),
            Quick(20_000_000, 3),
            Able(50_000_000, MarketAbility.WorkerMoveSpeed, 5000, "icon/speed"),
            Price(200_000_000, 10_000, 0, 1, 2, 3));

        // One more of something, or faster: the text is the same for all of the type.
        CfgMarketAbility Able(BigInteger cost, MarketAbility type, int number, string icon, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
        {
            Id = next++,
            Cost = cost,
            Type = type,
            Param = number,
            Name = TextIds.AbilityName(type),
            Desc = TextIds.AbilityDesc(type),
            Icon = icon,
        };

        CfgMarketAbility Price(BigInteger cost, int more, params List<int> benches) => OfBench(Able(cost, MarketAbility.PriceRatio, more, $"market/item-{benches[0] + 1}"), benches);

        // By half a second.
        CfgMarketAbility Quick(BigInteger cost, int bench) => OfBench(Able(cost, MarketAbility.CreateCutTime, Second / 2, $"market/bench-{bench + 1}"), [bench]);

        static CfgMarketAbility OfBench(CfgMarketAbility ability, List<int> benches) => ability with
        {
            ParamList = benches,
            Name = benches.Count > 1 ? ability.Name : TextIds.AbilityName(ability.Type, benches[0]),
        };
    }

    /// <summary>Points for the market's own shop; the last brings a portrait.</summary>
    static void AddQuests(TableRows rows)
    {
        var next = 1;
        rows.Add(
            Reach(0, 5, 20), Sell(0, 20, 20), Learn(1, 20), Reach(0, 10, 20), Work(2, 30),
            Reach(1, 1, 30), Sell(1, 30, 30), Reach(1, 10, 30), Reach(0, 20, 30), Work(3, 40),
            Reach(2, 1, 40), Sell(2, 50, 40), Reach(1, 20, 40), Learn(11, 40), Reach(2, 20, 50),
            Reach(3, 1, 50), Work(4, 50), Sell(3, 100, 60), Reach(0, 40, 60), Reach(2, 40, 80),
            Reach(3, 40, 100), Sell(3, 500, 100), Learn(20, 120), Reach(3, 60, 200) with { Rewards = Reward.Sure(Ids.Props.Of(PropsType.Head, 4), 1) });

        CfgMarketQuest Reach(int bench, int level, int points) => Quest(MarketQuest.WorkbenchLevel, level, bench, points, TextIds.BenchLevel(bench));

        CfgMarketQuest Sell(int bench, int number, int points) => Quest(MarketQuest.ItemsSaleNum, number, bench, points, TextIds.BenchSales(bench));

        CfgMarketQuest Work(int workers, int points) => Quest(MarketQuest.WorkerNumOwned, workers, 0, points, TextIds.MarketWorkers);

        CfgMarketQuest Learn(int ability, int points) => Quest(MarketQuest.AbilityCompleted, ability, 0, points, TextIds.MarketLearn);

        CfgMarketQuest Quest(MarketQuest type, int target, int bench, int points, int text) =>
            new() { Id = next, FrontId = next++ - 1, Type = type, TargetValue = target, Param = bench, Rewards = Reward.Sure(Ids.Props.MarketPoint, points), Desc = text };
    }

    /// <summary>The world knows one amount of each thing.</summary>
    static MarketShopItem Offer(int item, int number, int price) => new() { PropsId = item, NumRange = new() { Min = number, Max = number }, Price = price };

    /// <summary>Of something that the player has, or one step less rare.</summary>
    static MarketShopRarityItem Copy(RarityType rarity, int number, int price) => new() { Rarity = rarity, NumRange = new() { Min = number, Max = number }, Price = price };
}
