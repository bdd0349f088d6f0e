using System.Numerics;
using Cfg;
using Cfg.Equipment;
using Halvost.Rules;

namespace Halvost.Content;

sealed partial class PacingPlayer
{
    readonly List<CombineBoard> boards = [];
    readonly List<(int First, int Second)> pairs = [];
    readonly Dictionary<EquipmentType, int[]> enhanced = [];

    // Of any kind: what drops is random.
    double scrolls;

    void Open()
    {
        AddBoards();
        // The worst piece is the cheapest to better; a weapon is worth more than the rest.
        var next = boards.MinBy(b => (double)b.ChestCost * (b.Type == EquipmentType.Weapon ? 0.5 : 1))!;
        var cell = next.FirstLocked;
        if (cell >= 0 && next.FirstEmpty < 0 && next.UnlockCost(cell) < 20 * next.ChestCost) gold -= next.Unlock(cell, gold).Cost;
        gold -= next.OpenChest(gold).Cost;
        Wear(next);
    }

    void Merge()
    {
        foreach (var board in boards)
        {
            board.FindPairs(pairs);
            if (pairs.Count == 0) continue;
            board.Drop(pairs[0].First, pairs[0].Second);
            Wear(board);
            return;
        }
    }

    /// <summary>Buys one level of one place, when it costs little beside the chests.</summary>
    void Enhance()
    {
        if (!IsOpen(SystemUnLockType.EquipmentEnhance)) return;
        var limit = BigInteger.Min(gold, 15 * boards[0].ChestCost);
        foreach (var board in boards)
        {
            var row = tables.TbEquipmentEnhance.Get(board.Type);
            if (!enhanced.TryGetValue(board.Type, out var levels)) enhanced[board.Type] = levels = new int[row.Names.Count];
            for (var place = 0; place < levels.Length; place++)
            {
                var level = levels[place];
                if (row.UnlockLevels[place] > board.UsingLevel || level >= row.Stats.Count || row.Stats[level][place].Cost > limit) continue;
                if (row.BreakCost[place].TryGetValue(level, out var needed))
                {
                    // A player has a fair share of the scrolls for each kind.
                    var price = (double)needed.Cost.Num;
                    if (needed.EquipLevel > board.UsingLevel || price > scrolls) continue;
                    scrolls -= price;
                }
                gold -= row.Stats[level][place].Cost;
                levels[place]++;
                CountStats();
                return;
            }
        }
    }

    bool IsOpen(SystemUnLockType system) => tables.TbSystemUnLock.GetByType(system) is { } rule && rule.StageId <= Passed.Count;

    void AddBoards()
    {
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            var isOpen = type switch
            {
                EquipmentType.Shield => IsOpen(SystemUnLockType.EquipmentShield),
                EquipmentType.Necklace => IsOpen(SystemUnLockType.EquipmentNecklace),
                EquipmentType.Ring => IsOpen(SystemUnLockType.EquipmentRing),
                _ => true,
            };
            if (!isOpen || boards.Exists(b => b.Type == type)) continue;
            var board = new CombineBoard(type);
            foreach (var cell in tables.TbEquipmentCombineGridUnlock.DataList)
                if (cell.Type == type) board.Cells.Add(cell.Cost.IsZero ? CombineBoard.Empty : CombineBoard.Locked);
            boards.Add(board);
        }
    }

    void Wear(CombineBoard board)
    {
        var worn = board.UsingLevel;
        board.WearBest();
        if (worn != board.UsingLevel) CountStats();
    }

    void CountStats() => (attack, health, regeneration) = (Stat(StatsType.ATK), Stat(StatsType.HP), Stat(StatsType.HPR));

    double Stat(StatsType type)
    {
        double sum = (double)tables.TbStats.Get(type).Default, ratio = 10_000;
        foreach (var board in boards)
        {
            if (tables.TbEquipment.Get(board.Type, board.UsingLevel) is { } piece)
                foreach (var stat in piece.Stats)
                    if (stat.Type == type) sum += (double)stat.Value;
            if (!enhanced.TryGetValue(board.Type, out var levels)) continue;
            var steps = tables.TbEquipmentEnhance.Get(board.Type).Stats;
            for (var place = 0; place < levels.Length; place++)
                if (levels[place] > 0 && steps[levels[place] - 1][place].Stats is { IsRatio: true } bonus && bonus.Type == type)
                    ratio += (double)bonus.Value;
        }
        return sum * ratio / 10_000;
    }
}
