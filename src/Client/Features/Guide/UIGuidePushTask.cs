namespace Halvost.UI;

/// <summary>Points at what the main task needs next: on the merge board, in the enhancement window, in the shop, or at the reward.</summary>
sealed class UIGuidePushTask : UIGuideWeak
{
    /// <summary>Seconds between two looks at the game, and those for which the hands stay away from who is busy.</summary>
    const double LookGap = 0.25, BusySeconds = 1.5;

    readonly EventGroup eventGroup = new();
    readonly List<(int First, int Second)> pairs = [];
    Node? board, reward, shop, dragFrom, dragTo;
    double untilLook, busy, time;

    static UIMainCombine? Board => UniWindowHelper.GetWindow<UIMainCombine>();

    public override bool IsPointing => comps.Root.IsActive && (board ?? reward ?? shop ?? dragFrom) is not null;

    public override void Init(GuideWeakComps comps, CfgGuideStep cfg, Action<CfgGuideStep> onStepOver)
    {
        base.Init(comps, cfg, onStepOver);
        eventGroup.AddListener<AssignmentChange>(_ =>
        {
            if (GuideMgr.Inst.IsMeetAllConditions(cfg.Conditions)) RefreshTips();
            else onStepOver(cfg);
        });
        RefreshTips();
        SwitchVisible(true);
    }

    public override void Dispose()
    {
        eventGroup.Clear();
        comps.Root.Destroy();
    }

    public override void SwitchVisible(bool visible)
    {
        base.SwitchVisible(visible);
        if (visible) RefreshTips();
    }

    public override void Update()
    {
        if (!comps.Root.ActiveSelf) return;
        time += Time.UnscaledDeltaTime;
        busy = Input.IsDown ? BusySeconds : busy - Time.UnscaledDeltaTime;
        if ((untilLook -= Time.UnscaledDeltaTime) <= 0) RefreshTips();
        Show(comps.mTransGuideHand1, board);
        Show(comps.mTransGuideHand2, reward);
        Show(comps.mTransGuideHand3, shop);
        var isDragging = busy <= 0 && dragFrom is { IsActive: true } && dragTo is { IsActive: true };
        if (comps.mTransGuideDrag.ActiveSelf != isDragging)
        {
            comps.mTransGuideDrag.SetActive(isDragging);
            time = 0;
        }
        if (isDragging) GuideHand.Drag(comps.mTransGuideDrag, dragFrom!, dragTo!, time);
    }

    void Show(Node hand, Node? target)
    {
        var isShown = busy <= 0 && target is { IsActive: true };
        if (hand.ActiveSelf != isShown) hand.SetActive(isShown);
        if (isShown) GuideHand.Place(hand, target!);
    }

    void RefreshTips()
    {
        untilLook = LookGap;
        board = reward = shop = dragFrom = dragTo = null;
        if (!AssignmentService.Inst.GetAssignment(out var row, out var isComplete, out _)) return;
        var task = row!;
        if (isComplete)
        {
            if (IsFree<UIMainCombine>()) reward = UniWindowHelper.GetWindow<UIMain>()?.Comps.mBtnAssignment.Node;
        }
        else if (task.TaskActionType is TaskActionType.EquipmentLevel or TaskActionType.EquipmentSummon or TaskActionType.EquipmentMerge) RefreshCombineTips(task);
        else if (task.TaskActionType == TaskActionType.EquipmentEnhance) RefreshEnhanceTips(task);
        else if (task.TaskActionType == TaskActionType.ShopGet) RefreshShopTips(task);
    }

    static bool IsFree<T>() where T : UIWindow => UniWindowHelper.CheckTopWindowName<T>();

    /// <summary>The board must show the kind that the task is about.</summary>
    bool IsTurned(EquipmentType type)
    {
        if (Board!.SelectingType == type) return true;
        board = Board.GetSlot(type);
        return false;
    }

    void RefreshCombineTips(CfgAssignment task)
    {
        if (!IsFree<UIMainCombine>() || !IsTurned(task.EquipmentType)) return;
        var (window, data, type) = (Board!, DataMgr.Inst, task.EquipmentType);
        if (task.TaskActionType != TaskActionType.EquipmentSummon)
        {
            if (task.TaskActionType == TaskActionType.EquipmentLevel && data.GetCombineGridMaxEquipmentLevel(type) >= task.NumRequire)
            {
                var best = data.GetCombineGridEquipmentLevelIndex(type, data.GetCombineGridMaxEquipmentLevel(type));
                if (best >= 0 && !window.AutoCombineEnable) (dragFrom, dragTo) = (window.GetIndexGridItem(best).Root, window.GetSlot(type));
                return;
            }
            data.GetCoupleGridIndexs(type, pairs);
            if (pairs.Count > 0)
            {
                if (!window.AutoCombineEnable) (dragFrom, dragTo) = (window.GetIndexGridItem(pairs[0].First).Root, window.GetIndexGridItem(pairs[0].Second).Root);
                return;
            }
        }
        var next = data.GetGridsNextLockGrid(type);
        if (data.GetGridsEmptyIndex(type) >= 0) board = window.CanPayChest ? window.Comps.mBtnOpen.Node : null;
        else if (next is >= 0 and < UIMainCombine.CellCount && data.UIGoldNum >= window.GridCost(next)) board = window.GetIndexGridItem(next).Root;
    }

    void RefreshEnhanceTips(CfgAssignment task)
    {
        if (IsFree<UIMainCombine>())
        {
            if (IsTurned(task.EquipmentType)) board = Board!.Comps.mBtnEnhance.Node;
        }
        else if (IsFree<UIEquipmentEnhance>() && UniWindowHelper.GetWindow<UIEquipmentEnhance>() is { } window)
            board = window.Type != task.EquipmentType ? window.Comps.mBtnClose.Node :
                window.SelectingStatsComps?.Pos != task.EnhancePos ? window.Comps.mEquipmentEnhanceCompsEnhanceList[task.EnhancePos].mBtnBg.Node :
                window.CanRise ? window.Comps.mBtnBed.Node : null;
    }

    void RefreshShopTips(CfgAssignment task)
    {
        if (IsFree<UIMainCombine>()) shop = UniWindowHelper.GetWindow<UIMainTab>()?.Toggles[UIMainTab.Tab_Shop].mBtnTab.Node;
        else if (IsFree<UIShop>() && UniWindowHelper.GetWindow<UIShop>() is { } window) shop = window.FindSummon(task.PropsType);
    }
}
