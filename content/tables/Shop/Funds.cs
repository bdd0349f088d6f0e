using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>Funds: steps of progress in one thing, each with a present for all and a greater one for who has bought in.</summary>
sealed class Funds : ITableSource
{
    const int Steps = 12;

    public void AddTo(TableRows rows) => rows.Add(
        Fund(FundType.FundEquipmentEnhance, 10, 175, Ids.Props.RandomEnhanceScroll, 10, "enhance"),
        Fund(FundType.FundDungeonGem, 1, Dungeons.Levels, Ids.Props.PetTicket, 11, "gem"),
        // Shown as gold: so many hours of it.
        Fund(FundType.FundDungeonGold, 1, Dungeons.Levels, Ids.Props.IdleGold, 2, "gold") with { UnlockPropId = Ids.Props.Gold },
        Fund(FundType.FundDungeonCrystal, 1, Dungeons.Levels, Ids.Props.Crystal, 100, "crystal"),
        Fund(FundType.FundDungeonLeaderLevel, 5, 93, Ids.Props.Teardrop, 5, "hero"),
        Fund(FundType.FundDungeonArena, 3, 113, Ids.Props.ArenaCoin, 60, "arena"),
        Fund(FundType.FundDungeonMine, 20, 680, Ids.Props.Pickaxe, 25, "mine"),
        Fund(FundType.FundDungeonResearch, 3, 113, Ids.Props.ResearchScroll, 3, "research"),
        Fund(FundType.FundDungeonGreenHouse, 1, Farm.Levels, Ids.Props.Fertilizer, 5, "greenhouse", steps: Farm.Levels),
        Fund(FundType.FundDragonFight, 1, 12, Ids.Props.GuildCoin, 60, "dragon"));

    /// <param name="first">What the first step asks for; the others rise evenly to the last.</param>
    /// <param name="number">Of the item for everyone, who gets more of it with each step. Who has paid gets five times that, and gems.</param>
    static CfgFund Fund(FundType type, int first, int last, int item, int number, string art, int steps = Steps, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
    {
        FundType = type,
        UnlockPropId = item,
        RequireNum = [.. Enumerable.Range(0, steps).Select(i => first + (last - first) * i / (steps - 1))],
        NoneReward = [.. Enumerable.Range(0, steps).Select(i => new List<Item> { Reward.Of(item, Grown(number, i)) })],
        HighReward = [.. Enumerable.Range(0, steps).Select(i => new List<Item> { Reward.Of(item, 5 * Grown(number, i)), Reward.Of(Ids.Props.Gem, Gems(i)) })],
        ShopId = Ids.Shop.Fund(type),
        // What comes back in gems alone, against buying gems.
        RatioTitle = $"{Enumerable.Range(0, steps).Sum(Gems) * 100 / (ShopItems.FundPrice * ShopItems.GemsPerYuan)}%",
        Title = TextIds.FundName(type),
        LvTitle = TextIds.FundLevel(type),
        ItemBg = "fund/" + art,
        DetailBg = "fund/" + art,
    };

    static int Gems(int step) => 200 + 100 * step;

    static int Grown(int number, int step) => number + number * step / 6;
}
