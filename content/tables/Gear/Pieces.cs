using Cfg.Equipment;

namespace Halvost.Content.Tables;

/// <summary>
/// The merge board: pieces, chests, cells. Each level of a piece is worth <see cref="PieceGrowth"/> of the one before, later less, so two
/// merged pieces are worth less than their sum but save cells, and a chest level saves more merges than it costs gold.
/// </summary>
sealed class Pieces : ITableSource
{
    public const int Levels = 35;
    const int ChestLevels = 30, Cells = 15, OpenCells = 5;
    // From here on a player has other ways to grow, and half of them shouldn't pale beside one merge.
    const int Young = 24;
    const double PieceGrowth = 1.4, LateGrowth = 1.28, ChestCostGrowth = 1.8, ChestExpGrowth = 1.4, CellCostGrowth = 3;

    public void AddTo(TableRows rows)
    {
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            rows.Add(Count(Levels).Select(level => new CfgEquipment
            {
                Id = Id(type, level),
                Type = type,
                Level = level,
                Stats = [.. Stats(type, level)],
                Rarity = (RarityType)((level + 4) / 5),
                Icon = level,
                Name = TextIds.PieceName(type, level),
            }));
            // Jewellery costs more: it opens when gold is no longer scarce.
            double price = type is EquipmentType.Weapon or EquipmentType.Shield ? 10 : 12;
            rows.Add(Count(ChestLevels).Select(level => new CfgEquipmentChestCost
            {
                Id = Id(type, level),
                Type = type,
                Level = level,
                Cost = Curve.Grow(price, ChestCostGrowth, level - 1),
            }));
            rows.Add(Count(Cells).Select(cell => new CfgEquipmentCombineGridUnlock
            {
                Id = Id(type, cell),
                Type = type,
                Pos = cell,
                Cost = cell <= OpenCells ? 0 : Curve.Grow(100, CellCostGrowth, cell - OpenCells - 1),
            }));
        }

        rows.Add(Count(ChestLevels).Select(level => new CfgEquipmentChestUpgrade
        {
            Level = level,
            // There is no way past the last one.
            Exp = level == ChestLevels ? int.MaxValue : Curve.Whole(20, ChestExpGrowth, level - 1),
            Rarity = (RarityType)Math.Min((level + 4) / 5, 7),
        }));
    }

    static IEnumerable<StatsValue> Stats(EquipmentType type, int level)
    {
        return type switch
        {
            EquipmentType.Weapon => [Of(StatsType.ATK, 10)],
            EquipmentType.Shield => [Of(StatsType.HP, 100)],
            EquipmentType.Necklace => [Of(StatsType.ATK, 4), Of(StatsType.HPR, 2)],
            _ => [Of(StatsType.HP, 40), Of(StatsType.ATK, 3)],
        };

        StatsValue Of(StatsType stat, int first) => new() { Type = stat, Value = Curve.Grow(first * Math.Pow(PieceGrowth, Math.Min(level, Young) - 1), LateGrowth, Math.Max(0, level - Young)) };
    }

    static int Id(EquipmentType type, int number) => ((int)type + 1) * 100 + number;

    static IEnumerable<int> Count(int last) => Enumerable.Range(1, last);
}
