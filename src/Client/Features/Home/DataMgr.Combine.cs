namespace Halvost.Game;

// The merge board as the player plays it: at once, without waiting for the server, which replays every step later.
public sealed partial class DataMgr
{
    /// <summary>Steps that the server has not been sent, in their order.</summary>
    public List<CombineOperate> CombineOperates { get; } = [];

    CombineBoard? BoardOf(EquipmentType type) => Data.Boards.GetValueOrDefault(type);

    // ---- what windows ask ----

    /// <summary>The chest, the experience that its next level asks for, and its look.</summary>
    public (int Level, int Exp, int Need, RarityType Rarity) GetEuipmentChestLevelExp(EquipmentType type)
    {
        if (BoardOf(type) is not { } board) return default;
        var row = TableMgr.Tables.TbEquipmentChestUpgrade.Get(board.ChestLevel);
        return (board.ChestLevel, board.ChestExp, row.Exp, row.Rarity);
    }

    public IReadOnlyList<int> GetCombineCells(EquipmentType type) => BoardOf(type)?.Cells ?? [];
    public int GetGridsEmptyIndex(EquipmentType type) => BoardOf(type)?.FirstEmpty ?? -1;
    public int GetGridsNextLockGrid(EquipmentType type) => BoardOf(type)?.FirstLocked ?? -1;
    public int GetCombineGridEquipmentLevelIndex(EquipmentType type, int level) => BoardOf(type)?.Cells.IndexOf(level) ?? -1;

    /// <summary>The cell in which a piece lies by now: it may have been moved, merged, or raised by the chest. -1 when it is gone.</summary>
    public int FindPiece(EquipmentType type, int level, int lastIndex)
    {
        if (LevelAt(type, lastIndex) >= level) return lastIndex;
        var (cells, found) = (GetCombineCells(type), -1);
        for (var i = 0; i < cells.Count; i++)
            if (cells[i] >= level && (found < 0 || cells[i] < cells[found])) found = i;
        return found;
    }

    public int GetCombineGridMaxEquipmentLevel(EquipmentType type) => BoardOf(type)?.MaxLevel ?? 0;
    public bool IsUsingEquipmentGrid(EquipmentType type, int index) => BoardOf(type)?.IsUsing(index) ?? false;

    /// <summary>0 for none.</summary>
    public int GetUsingEquipmentLevel(EquipmentType type) => Data.Equipments.GetValueOrDefault(type);

    /// <summary>The live map: it follows the board.</summary>
    public Dictionary<EquipmentType, int> GetAllUsingEquipments() => Data.Equipments;

    /// <summary>Pairs of cells that can merge, lowest level first.</summary>
    /// <param name="combineIndexs">Cells that are on their way already.</param>
    public void GetCoupleGridIndexs(EquipmentType type, List<(int First, int Second)> pairs, IReadOnlyList<int>? combineIndexs = null, bool removeUsing = false)
    {
        pairs.Clear();
        BoardOf(type)?.FindPairs(pairs, combineIndexs, removeUsing);
    }

    public bool HasHighAutoMergeAdv() => GetPropsNum(PropsType.AutoMergeAdv).Sign > 0;
    public bool IsAutoCombine() => LocalDataMgr.Inst.GetInt(Constants.AutoCombineKey, 0, isGlobal: false) == 1;
    public void SwitchAutoCombine(bool enable) => LocalDataMgr.Inst.SetInt(Constants.AutoCombineKey, enable ? 1 : 0, isGlobal: false);

    /// <summary>Gives a picture of the leader what he wears.</summary>
    public void SetSpineEquipments(FigureGraphic figure) => SetSpineEquipments(figure, GetUsingEquipmentLevel);

    /// <param name="level">Of the piece that he wears; 0 for none.</param>
    public static void SetSpineEquipments(FigureGraphic figure, Func<EquipmentType, int> level)
    {
        foreach (var (type, slot) in (ReadOnlySpan<(EquipmentType, string)>)[(EquipmentType.Weapon, "weapon"), (EquipmentType.Shield, "shield")])
            if (figure.HasSlot(slot)) figure.SetAttachment(slot, UnitView.HeldSprite(type, level(type)));
    }

    // ---- steps ----

    public void BuyEquipment(EquipmentType type)
    {
        if (BoardOf(type) is not { } board || board.OpenChest(UIGoldNum) is not { Done: true } change) return;
        Record(type, CombineOp.OpenChest);
        // Handlers may take further steps, which refill the change.
        var (index, level, isUpgraded) = (change.Index, board.ChestLevel, change.ChestUpgraded);
        int[] raised = change.Raised.Count == 0 ? [] : [.. change.Raised];
        var cost = change.Cost;
        CombineChestExpUpdateEvent.SendEventMessage(type, level, board.ChestExp, isUpgraded);
        HandlePrePropsNum(PrePropsDeltaType.MainLine, PropsType.Gold, 0, -cost);
        CombineGridUpdateEvent.SendEventMessage(type, (index, level, CombineGridUpdateEvent.UpdateType.Buy));
        foreach (var i in raised) CombineGridUpdateEvent.SendEventMessage(type, (i, level, CombineGridUpdateEvent.UpdateType.Refresh));
        if (board.UsingIndex >= 0 && board.UsingLevel < level) TryAutoEquip(type, board.UsingIndex);
    }

    /// <summary>Drops a piece on another cell: it merges, moves, or changes places.</summary>
    public void CombineGrid(EquipmentType type, int draggingIndex, int targetIndex)
    {
        if (BoardOf(type) is not { } board) return;
        var isWorn = board.IsUsing(draggingIndex) || board.IsUsing(targetIndex);
        if (board.Drop(draggingIndex, targetIndex) is not { Done: true } change) return;
        var merged = change.Merged;
        Record(type, merged ? CombineOp.Combine : CombineOp.Drag, draggingIndex, targetIndex);
        if (merged)
        {
            if (isWorn)
            {
                if (IsAutoCombine() && RarityOf(board.Cells[targetIndex]) == RarityOf(board.Cells[targetIndex] - 1)) TryAutoEquip(type, targetIndex);
                else CheckNewLevelEquipment(type, targetIndex);
            }
            CombineSuccussEvent.SendEventMessage(type);
        }
        CombineGridUpdateEvent.SendEventMessage(type,
            (draggingIndex, board.Cells[draggingIndex], CombineGridUpdateEvent.UpdateType.Refresh),
            (targetIndex, board.Cells[targetIndex], merged ? CombineGridUpdateEvent.UpdateType.Combine : CombineGridUpdateEvent.UpdateType.Refresh));

        RarityType? RarityOf(int level) => TableMgr.Tables.TbEquipment.Get(type, level)?.Rarity;
    }

    /// <summary>Drops a piece on the place of the worn one.</summary>
    public void Drop2Equipment(EquipmentType type, int index)
    {
        if (LevelAt(type, index) > 0) CheckNewLevelEquipment(type, index);
    }

    int LevelAt(EquipmentType type, int index) => BoardOf(type) is { } board && index >= 0 && index < board.Cells.Count ? board.Cells[index] : 0;

    /// <summary>Shows the piece, and lets the player put it on.</summary>
    void CheckNewLevelEquipment(EquipmentType type, int index) => CombineNewLevelEvent.SendEventMessage(type, index, LevelAt(type, index));

    public void TryAutoEquip(EquipmentType type, int index)
    {
        if (BoardOf(type) is not { } board) return;
        var old = board.UsingIndex;
        if (!board.Equip(index).Done) return;
        Record(type, CombineOp.Equip, index);
        var level = Data.Equipments[type] = board.UsingLevel;
        CombineEquipmentUpdateEvent.SendEventMessage(type, level, index);
        if (old < 0) CombineGridUpdateEvent.SendEventMessage(type, (index, level, CombineGridUpdateEvent.UpdateType.Refresh));
        else CombineGridUpdateEvent.SendEventMessage(type, (index, level, CombineGridUpdateEvent.UpdateType.Refresh), (old, board.Cells[old], CombineGridUpdateEvent.UpdateType.Refresh));
        RefreshCombineBaseStats();
    }

    public void UnlockGrid(EquipmentType type, int index)
    {
        if (BoardOf(type) is not { } board || board.Unlock(index, UIGoldNum) is not { Done: true } change) return;
        Record(type, CombineOp.Unlock, index);
        HandlePrePropsNum(PrePropsDeltaType.MainLine, PropsType.Gold, 0, -change.Cost);
        // The next locked cell shows its price now.
        var next = board.FirstLocked;
        if (next < 0) CombineGridUpdateEvent.SendEventMessage(type, (index, 0, CombineGridUpdateEvent.UpdateType.Refresh));
        else CombineGridUpdateEvent.SendEventMessage(type, (index, 0, CombineGridUpdateEvent.UpdateType.Refresh), (next, CombineBoard.Locked, CombineGridUpdateEvent.UpdateType.Refresh));
    }

    public void RefreshCombineBaseStats() => RefreshStats(StatsSystem.CombineEquipments);

    [Stats<CombineStatsUpdateEvent>(StatsSystem.CombineEquipments)]
    void FillEquipmentStats(StatsEffects sum) => StatsSources.CombineEquipments(sum, Data.Equipments);

    void Record(EquipmentType type, CombineOp step, params ReadOnlySpan<int> cells)
    {
        var operate = new CombineOperate { Frame = (int)Time.Frame, Time = TimeHelper.GetTimeStampMs(), Type = (int)type, OpType = step };
        foreach (var cell in cells) operate.Params.Add(cell);
        CombineOperates.Add(operate);
    }
}
