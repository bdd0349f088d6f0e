using System.Runtime.CompilerServices;
using Cfg.Flower;
using static Cfg.RarityType;

namespace Halvost.Content.Tables;

/// <summary>The farm: seeds, what grows from them, the greenhouse and its club.</summary>
sealed class Farm : ITableSource
{
    public const int Levels = 10;
    const int Minute = 60, Hour = 3600;

    public void AddTo(TableRows rows)
    {
        // The game knows these three by their numbers.
        rows.Add(
            Seed(10001, Uncommon, (Common, 6000, 10 * Minute), (Uncommon, 3500, 20 * Minute), (Rare, 500, Hour)),
            Seed(10002, Epic, (Rare, 6000, Hour), (Epic, 3500, 2 * Hour), (Legendary, 500, 4 * Hour)),
            Seed(10003, Mythic, (Epic, 5000, 2 * Hour), (Legendary, 4000, 4 * Hour), (Mythic, 1000, 8 * Hour)));
        // Moonshades, of which the best traits come, grow nowhere else for who pays nothing.
        rows.Add(
            Plant(Common, 1, 10, 0, 1),
            Plant(Uncommon, 2, 20, 0, 2),
            Plant(Rare, 4, 40, 8, 0),
            Plant(Epic, 5, 0, 20, 0),
            Plant(Legendary, 6, 0, 40, 8),
            Plant(Mythic, 7, 0, 0, 25));

        for (var level = 1; level <= Levels; level++)
        {
            var above = level - 1;
            rows.Add(new CfgGreenHouseLevel
            {
                Level = level,
                Exp = Curve.Whole(60, 1.6, above),
                // More of each flower, by its kind.
                Effect1 = above,
                Effect2 = above / 2,
                Effect3 = above / 3,
                // In ten-thousandths.
                Effect4 = 300 * above,
                Effect5 = 200 * above,
                Effect6 = 200 * above,
                Name = TextIds.PropsName(Ids.Props.GreenHouseExp),
            });
            rows.Add(new CfgGreenHouseVIP
            {
                Level = level,
                Exp = Curve.Whole(60, 1.5, above),
                Effect1 = 300 * above,
                Effect2 = 200 * above,
                Effect3 = 500 * above,
                Effect4 = 400 * above,
                Name = TextIds.PropsName(Ids.Props.GreenHouseVIPExp),
            });
        }

        rows.Add(
            Season(1, 500, 60, PropsType.HeadBox, 3),
            Season(2, 400, 50, PropsType.HeadBox, 3),
            Season(3, 300, 40, PropsType.HeadBox, 3),
            Season(10, 250, 30),
            Season(50, 200, 20),
            Season(200, 150, 10),
            Season(-1, 80, 5));
        rows.Add(
            Score(PropsType.FlowerUncommon, 1),
            Score(PropsType.FlowerEpic, 3),
            Score(PropsType.FlowerMythic, 8));
    }

    static CfgSeed Seed(int id, RarityType rarity, (RarityType Plant, int Chance, int Time) first, (RarityType Plant, int Chance, int Time) second, (RarityType Plant, int Chance, int Time) third,
        [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        (RarityType Plant, int Chance, int Time)[] all = [first, second, third];
        return new(file, line)
        {
            Id = id,
            Seed = PropsType.Seed,
            Rarity = rarity,
            SummonPossibilities = [.. all.Select(p => new SummonPossibility { Rarity = p.Plant, Possibility = p.Chance })],
            Plant = [.. all.Select(p => p.Plant)],
            GrowTime = [.. all.Select(p => p.Time)],
            Name = TextIds.NameOf(PropsType.Seed, id),
        };
    }

    /// <param name="picture">Of the farm's plants.</param>
    /// <param name="dewbells">The three numbers are flowers of the three kinds; at most two kinds can be shown.</param>
    static CfgPlant Plant(RarityType rarity, int picture, int dewbells, int duskflames, int moonshades, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        (int Item, int Number)[] flowers = [(Ids.Props.FlowerUncommon, dewbells), (Ids.Props.FlowerEpic, duskflames), (Ids.Props.FlowerMythic, moonshades)];
        return new(file, line)
        {
            Id = (int)rarity,
            Flowers = dewbells > 0 && duskflames == 0 ? PropsType.FlowerUncommon : moonshades > 0 ? PropsType.FlowerMythic : PropsType.FlowerEpic,
            Rarity = rarity,
            FlowerDrops = [.. flowers.Where(f => f.Number > 0).Select(f => Reward.Sure(f.Item, f.Number))],
            ExpDrops = Reward.Sure(Ids.Props.GreenHouseExp, 5 * (int)rarity),
            Name = TextIds.NameOf(PropsType.Plant, (int)rarity),
            ResPath = $"farm/plant-{picture}",
            SkeletonPath = $"farm/plant-{picture}",
        };
    }

    static CfgGreenHouseRankReward Season(int rank, int gems, int flowers, PropsType extra = PropsType.Fertilizer, int index = 0, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line) { Id = rank, Rewards = [Reward.Of(Ids.Props.Gem, gems), Reward.Of(Ids.Props.FlowerMythic, flowers), Reward.Of(Ids.Props.Of(extra, index), extra == PropsType.Fertilizer ? 10 : 1)] };

    /// <summary>Somebody else's flowers count double.</summary>
    static CfgGreenHouseRankScore Score(PropsType flower, int score, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line) { Flowers = flower, GainScore = score, StealScore = 2 * score };
}
