namespace Halvost.UI;

// The fifteen cells.
public sealed partial class UIMainCombine
{
    const double RunSeconds = 2, IdleSeconds = 5;

    readonly int[] shown = new int[CellCount];
    readonly List<(int First, int Second)> pairs = [];
    readonly DurationTimer combineTimer = new(RunSeconds);
    int combineSfxIndex;
    double idleTime;

    /// <summary>Between the two lower rows, which stay empty for the first minutes.</summary>
    public Vector2 FreeRows => (GetIndexGridItem(7).Root.WorldCenter + GetIndexGridItem(12).Root.WorldCenter) / 2;

    /// <summary>The cell on the screen that shows a place of the board's list. The list is shown from its end.</summary>
    public CombineGridComps GetIndexGridItem(int index) => Comps.mCombineGridCompsGridList[CellCount - 1 - index];

    void RefreshCells()
    {
        var cells = DataMgr.Inst.GetCombineCells(SelectingType);
        for (var i = 0; i < CellCount; i++) RefreshCombinePanelGrid(i, i < cells.Count ? cells[i] : -1, CombineGridUpdateEvent.UpdateType.Refresh, isNews: false);
    }

    /// <summary>What the server's board changes on the screen, and nothing else: a drag goes on while its piece is still there.</summary>
    void OnResync()
    {
        (offered, newest) = (-1, -1);
        var cells = DataMgr.Inst.GetCombineCells(SelectingType);
        if (dragIndex >= 0 && (dragIndex >= cells.Count || cells[dragIndex] != shown[dragIndex])) EndDrag();
        foreach (var i in autoCombineMovingIndexes)
        {
            if (i < cells.Count && cells[i] == shown[i]) continue;
            ResetAutoCombine();
            break;
        }
        RefreshBoard();
    }

    void OnGridUpdate(CombineGridUpdateEvent e)
    {
        if (e.Type != SelectingType) return;
        RefreshCombinePanelGrid(e.Grid1.Index, e.Grid1.Level, e.Grid1.Update, isNews: true);
        if (e.Grid2.Index != -1) RefreshCombinePanelGrid(e.Grid2.Index, e.Grid2.Level, e.Grid2.Update, isNews: true);
        if (e.Grid1.Update == CombineGridUpdateEvent.UpdateType.Buy) newest = e.Grid1.Index;
        else if (e.Grid2.Update == CombineGridUpdateEvent.UpdateType.Combine) newest = e.Grid2.Index;
    }

    void RefreshCombinePanelGrid(int index, int value, CombineGridUpdateEvent.UpdateType update, bool isNews)
    {
        if (index < 0 || index >= CellCount) return;
        var (cell, before) = (GetIndexGridItem(index), shown[index]);
        shown[index] = value;
        var isNext = value < 0 && index == DataMgr.Inst.GetGridsNextLockGrid(SelectingType);
        cell.mImgLock.Node.SetActive(value < 0 && !isNext);
        cell.mTransCost.SetActive(isNext);
        if (isNext) cell.ShowPrice(GridCost(index), DataMgr.Inst.UIGoldNum);
        cell.Piece.SetActive(value > 0);
        if (isNews && before < 0 && value == 0)
        {
            cell.Blink(Color.White.WithAlpha(0.8f), 0.3);
            PlayEffect("Trans_EffChestOpen", cell.Root.WorldPosition);
        }
        if (value < 1) return;

        cell.ShowPiece(SelectingType, value, IsUsing(index), IsBetter(value));
        if (Array.IndexOf(draggingItems, cell) is >= 0 and var carrier)
        {
            Proxy(carrier).Carry(cell);
            return;
        }
        if (!isNews) return;
        if (update == CombineGridUpdateEvent.UpdateType.Combine) ShowMerge(cell, value);
        else if (update == CombineGridUpdateEvent.UpdateType.Buy) cell.FlyIn(ChestPosition, 0.1, 0.5f);
        else if (before > 0 && value > before)
        {
            cell.Blink(Color.White.WithAlpha(0.8f), 0.35);
            cell.Pop(1.15f, 0.3);
        }
    }

    bool IsUsing(int index) => DataMgr.Inst.IsUsingEquipmentGrid(SelectingType, index);
    bool IsBetter(int level) => level > DataMgr.Inst.GetUsingEquipmentLevel(SelectingType);

    void RefreshMarks()
    {
        for (var i = 0; i < CellCount; i++)
            if (shown[i] > 0) GetIndexGridItem(i).Mark(IsUsing(i), IsBetter(shown[i]) && !IsUsing(i));
    }

    internal BigInteger GridCost(int index) => TableMgr.Tables.TbEquipmentCombineGridUnlock.Get(SelectingType, index + 1)?.Cost ?? Rules.CombineBoard.NoPrice;

    void ShowMerge(CombineGridComps cell, int level)
    {
        // Each merge of a run sounds a step higher, up to the eighth.
        if (combineTimer.IsOver) combineSfxIndex = 0;
        combineTimer.Reset();
        Play(SoundType.EquipmentMerge1 + Math.Min(combineSfxIndex++, 7));
        var color = RarityColor(TableMgr.Tables.TbEquipment.Get(SelectingType, level)?.Rarity ?? RarityType.Common);
        PlayEffect($"Trans_EffCombine{SelectingType}", cell.Root.WorldPosition, color);
        cell.ShowMerge(color);
    }

    internal static Color RarityColor(RarityType rarity) =>
        TableMgr.Tables.TbCommon.Data.RariyColors.TryGetValue(rarity, out var c) ? new(c.X, c.Y, c.Z) : Color.White;

    void OnCellClicked(int index)
    {
        if (shown[index] > 0)
        {
            Play(SoundType.CommonTouch);
            UniWindowHelper.OpenWindowAsync(new UICombineEquipmentInfo.Args(SelectingType, shown[index]));
        }
        else if (shown[index] < 0 && DataMgr.Inst.GetGridsNextLockGrid(SelectingType) is >= 0 and < CellCount and var next)
        {
            if (index != next)
            {
                // They open one after the other.
                Play(SoundType.CommonTouch);
                Beckon(GetIndexGridItem(next).Root);
            }
            else if (DataMgr.Inst.UIGoldNum < GridCost(index))
            {
                Play(SoundType.CommonTouch);
                TellNoGold(GetIndexGridItem(index).mTmpCost.Node);
            }
            else
            {
                Play(SoundType.CommonEquip);
                CombineUnlockGridEvent.SendEventMessage(SelectingType, index);
            }
        }
    }

    /// <summary>A player who has stopped is shown, without words, what he could do. In a lesson he is being led already.</summary>
    void IdleUpdate(double deltaTime)
    {
        if (Input.IsDown && Comps.mImgHand.Node.ActiveSelf) HideDrag();
        if (Input.IsDown || !IsVisible || GuideMgr.Exists && GuideMgr.Inst.IsMainGuiding) idleTime = 0;
        else idleTime += deltaTime;
        if (idleTime < IdleSeconds) return;
        idleTime = 0;
        var data = DataMgr.Inst;
        data.GetCoupleGridIndexs(SelectingType, pairs);
        if (data.GetGridsEmptyIndex(SelectingType) < 0 && pairs.Count == 0)
        {
            // Nothing goes on here by itself, not even for who plays automatically.
            if (data.GetGridsNextLockGrid(SelectingType) is >= 0 and < CellCount and var next && data.UIGoldNum >= GridCost(next)) PointAt(GetIndexGridItem(next).Root);
        }
        else if (AutoCombineEnable) return;
        else if (pairs.Count > 0) HintPair(pairs[0]);
        else if (data.UIGoldNum >= ChestCost(chestLevel))
        {
            Comps.mSpineChest.SetAnimation(0, "hit");
            Comps.mSpineChest.AddAnimation(0, "idle", true);
            if (!Tween.IsTweening(Comps.mRectOpen)) Comps.mRectOpen.DoScale(1.12f, 0.2).SetEase(Ease.InOutSine).SetLoops(4, true);
        }
    }

    void HintPair((int First, int Second) pair)
    {
        ShowDrag(pair);
        foreach (var index in (ReadOnlySpan<int>)[pair.First, pair.Second])
        {
            var cell = GetIndexGridItem(index);
            if (cell.mImgEffHint.Node.ActiveSelf) continue;
            cell.Hint(true, blinks: 2);
            cell.Nod();
        }
    }

    static void TellNoGold(Node price)
    {
        ShowCommonTipsEvent.SendNotEnough(PropsType.Gold);
        Shake(price);
    }

    static void Shake(Node node)
    {
        Tween.Kill(node);
        node.Rotation = 0;
        node.DoPunchRotation(9, 0.35, 12, 0.8);
    }
}
