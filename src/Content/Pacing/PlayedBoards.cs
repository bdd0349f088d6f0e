using Buf;

namespace Halvost.Content;

/// <summary>The merge boards of a simulated player and what he enhances. The gold is in his own pocket.</summary>
/// <param name="worn">Called when he wears another piece.</param>
sealed class PlayedBoards(Cfg.Tables tables, Func<SystemUnLockType, bool> isOpen, Action worn)
{
    readonly List<CombineBoard> boards = [];
    readonly List<(int First, int Second)> pairs = [];

    public EquipmentEnhanceData Enhanced { get; } = new();

    public BigInteger WeaponChest => boards.Count == 0 ? 0 : boards[0].ChestCost;

    /// <summary>Levels of the worn pieces.</summary>
    public IEnumerable<KeyValuePair<EquipmentType, int>> Worn => boards.Where(b => b.UsingLevel > 0).Select(b => KeyValuePair.Create(b.Type, b.UsingLevel));
    public int LevelOf(EquipmentType type) => boards.Find(b => b.Type == type)?.UsingLevel ?? 0;

    /// <summary>Opens a chest, and before it a cell where one is lacking.</summary>
    /// <returns>Of which kind; null when gold or room was lacking.</returns>
    public EquipmentType? OpenChest(BigInteger gold, out BigInteger cost)
    {
        AddBoards();
        // The worst piece is the cheapest to better; a weapon is worth more than the rest.
        var next = boards.MinBy(b => (double)b.ChestCost * (b.Type == EquipmentType.Weapon ? 0.5 : 1))!;
        var cell = next.FirstLocked;
        cost = cell >= 0 && next.FirstEmpty < 0 && next.UnlockCost(cell) < 20 * next.ChestCost ? next.Unlock(cell, gold).Cost : 0;
        var chest = next.OpenChest(gold - cost);
        cost += chest.Cost;
        Wear(next);
        return chest.Done ? next.Type : null;
    }

    public EquipmentType? Merge()
    {
        foreach (var board in boards)
        {
            board.FindPairs(pairs);
            if (pairs.Count == 0) continue;
            board.Drop(pairs[0].First, pairs[0].Second);
            Wear(board);
            return board.Type;
        }
        return null;
    }

    /// <summary>Buys one level of one place, when it costs no more gold than the limit.</summary>
    /// <param name="payScrolls">False when he has too few.</param>
    public EquipmentType? Enhance(BigInteger limit, Func<Item, bool> payScrolls, out BigInteger cost)
    {
        cost = 0;
        if (!isOpen(SystemUnLockType.EquipmentEnhance)) return null;
        foreach (var board in boards)
        {
            var row = tables.TbEquipmentEnhance.Get(board.Type);
            if (!Enhanced.TypeEnhanceData.TryGetValue((int)board.Type, out var places))
                Enhanced.TypeEnhanceData[(int)board.Type] = places = new() { Levels = { new int[row.Names.Count] }, BreakNums = { new int[row.Names.Count] } };
            for (var place = 0; place < places.Levels.Count; place++)
            {
                var level = places.Levels[place];
                if (row.UnlockLevels[place] > board.UsingLevel || level >= row.Stats.Count || row.Stats[level][place].Cost > limit) continue;
                if (Enhancing.NextBreak(row, place, places.BreakNums[place]) == level)
                {
                    var needed = row.BreakCost[place][level];
                    if (needed.EquipLevel > board.UsingLevel || !payScrolls(needed.Cost)) continue;
                    places.BreakNums[place]++;
                }
                cost = row.Stats[level][place].Cost;
                places.Levels[place]++;
                return board.Type;
            }
        }
        return null;
    }

    void AddBoards()
    {
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            var isThere = type switch
            {
                EquipmentType.Shield => isOpen(SystemUnLockType.EquipmentShield),
                EquipmentType.Necklace => isOpen(SystemUnLockType.EquipmentNecklace),
                EquipmentType.Ring => isOpen(SystemUnLockType.EquipmentRing),
                _ => true,
            };
            if (!isThere || boards.Exists(b => b.Type == type)) continue;
            var board = new CombineBoard(type);
            foreach (var cell in tables.TbEquipmentCombineGridUnlock.DataList)
                if (cell.Type == type) board.Cells.Add(cell.Cost.IsZero ? CombineBoard.Empty : CombineBoard.Locked);
            boards.Add(board);
        }
    }

    void Wear(CombineBoard board)
    {
        var before = board.UsingLevel;
        board.WearBest();
        if (before != board.UsingLevel) worn();
    }
}
