using System.Runtime.CompilerServices;
using Cfg;
using Cfg.Output;

namespace Halvost.Content.Tables;

/// <summary>Funds: twelve steps of progress in one thing, each with a present for all and a greater one for who has bought in.</summary>
sealed class Funds : ITableSource
{
    const int Steps = 12;

    public void AddTo(TableRows rows) => rows.Add(
        Fund(FundType.FundEquipmentEnhance, first: 10, step: 15, Ids.Props.RandomEnhanceScroll, 10, "enhance"),
        Fund(FundType.FundDungeonGem, first: 1, step: 2, Ids.Props.PetTicket, 11, "gem"),
        // Shown as gold: so many hours of it.
        Fund(FundType.FundDungeonGold, first: 1, step: 2, Ids.Props.IdleGold, 2, "gold") with { UnlockPropId = Ids.Props.Gold },
        Fund(FundType.FundDungeonCrystal, first: 1, step: 2, Ids.Props.Crystal, 100, "crystal"),
        Fund(FundType.FundDungeonLeaderLevel, first: 5, step: 8, Ids.Props.Teardrop, 5, "hero"),
        Fund(FundType.FundDungeonArena, first: 3, step: 10, Ids.Props.ArenaCoin, 60, "arena"),
        Fund(FundType.FundDungeonMine, first: 20, step: 60, Ids.Props.Pickaxe, 25, "mine"),
        Fund(FundType.FundDungeonResearch, first: 3, step: 10, Ids.Props.ResearchScroll, 3, "research"),
        Fund(FundType.FundDungeonGreenHouse, first: 1, step: 1, Ids.Props.Fertilizer, 5, "greenhouse"),
        Fund(FundType.FundDragonFight, first: 1, step: 1, Ids.Props.GuildCoin, 60, "dragon"));

    /// <param name="first">Of the progress that the steps ask for.</param>
    /// <param name="number">Of the item for everyone, who gets more of it with each step. Who has paid gets five times that, and gems.</param>
    static CfgFund Fund(FundType type, int first, int step, int item, int number, string art, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
    {
        FundType = type,
        UnlockPropId = item,
        RequireNum = [.. Enumerable.Range(0, Steps).Select(i => first + step * i)],
        NoneReward = [.. Enumerable.Range(0, Steps).Select(i => new List<Item> { Reward.Of(item, Grown(number, i)) })],
        HighReward = [.. Enumerable.Range(0, Steps).Select(i => new List<Item> { Reward.Of(item, 5 * Grown(number, i)), Reward.Of(Ids.Props.Gem, Gems(i)) })],
        ShopId = Ids.Shop.Fund(type),
        // What comes back in gems alone, against buying gems.
        RatioTitle = $"{Enumerable.Range(0, Steps).Sum(Gems) * 100 / (ShopItems.FundPrice * ShopItems.GemsPerYuan)}%",
        Title = TextIds.FundName(type),
        LvTitle = TextIds.FundLevel(type),
        ItemBg = "fund/" + art,
        DetailBg = "fund/" + art,
    };

    static int Gems(int step) => 200 + 100 * step;

    static int Grown(int number, int step) => number + number * step / 6;
}
