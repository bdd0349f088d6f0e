namespace Halvost.UI;

/// <summary>The mine's door behind the sixth tab, with the three places that live on what is dug.</summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed class UIMine : UIWindow<UIMineComps>
{
    protected override void OnCreate()
    {
        Comps.mItemMineCompsMine.mBtnGo.onClick = () => UniWindowHelper.OpenWindowAsync<UIMineGame>();
        Comps.mItemMineReSearchCompsReSearch.mBtnGo.onClick = () => UniWindowHelper.OpenWindowAsync<UIReSearch>();
        Comps.mMineTraitCompsItemMineTrait.mBtnGo.onClick = () => UniWindowHelper.OpenWindowAsync<UICharacteristic>();
    }

    protected override void OnRefresh()
    {
        Listen<ReSearchStartEvent>(_ => ShowResearch());
        Listen<ReSearchUpgradeEvent>(_ => ShowResearch());
        Listen<PropsNumUpdateEvent>(_ => ShowCounts());
        Listen<SystemUnLockChange>(e =>
        {
            ShowLocks();
            if (e.SystemUnLockType == SystemUnLockType.Mine) TakePickaxes();
        });
        this.BindRedDot(RedDotMgr.MineGame, Comps.mItemMineCompsMine.mRedPointCompsRedPoint);
        this.BindRedDot(RedDotMgr.ReSearch, Comps.mItemMineReSearchCompsReSearch.mRedPointCompsRedPoint);
        this.BindRedDot(RedDotMgr.Trait, Comps.mMineTraitCompsItemMineTrait.mRedPointCompsRedPoint);
        Comps.mSRectScrollView.VerticalPosition = 1;
        Comps.mItemMineCompsMine.mSpineMiner.SetAnimation(0, "dig", true);
        ShowLocks();
        ShowResearch();
        ShowCounts();
        TakePickaxes();
    }

    /// <summary>Whoever comes by takes those that have come back meanwhile.</summary>
    static void TakePickaxes()
    {
        if (!SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Mine)) DataMgr.Inst.CheckMineRecoveryCountDownTime().Forget();
    }

    /// <summary>The garden lies on this page, below the tab bar.</summary>
    protected override void OnClose() => UniWindowHelper.CloseWindow<UICharacteristic>();

    void ShowLocks()
    {
        ShowLock(Comps.mItemMineCompsMine.mItemMineFrameLockCompsItemMineFrameLock, SystemUnLockType.Mine);
        ShowLock(Comps.mItemMineReSearchCompsReSearch.mItemMineFrameLockCompsItemMineFrameLock, SystemUnLockType.Research);
        ShowLock(Comps.mMineTraitCompsItemMineTrait.mItemMineFrameLockCompsItemMineFrameLock, SystemUnLockType.Characteristic);
    }

    static void ShowLock(ItemMineFrameLockComps frame, SystemUnLockType system)
    {
        var isLocked = SystemUnLockMgr.Inst.CheckSystemIsLocked(system, out var tip);
        frame.Root.SetActive(isLocked);
        frame.mTmpLockTipTitle.Value = L10nHelper.Text(TableMgr.Tables.TbSystemUnLock.GetByType(system)?.SystemName ?? 0);
        frame.mTmpLockTip.Value = tip;
    }

    void ShowResearch()
    {
        var isRunning = DataMgr.Inst.IsReSearching();
        Comps.mItemMineReSearchCompsReSearch.mTransResearch.SetActive(isRunning);
        Comps.mItemMineReSearchCompsReSearch.mTransResearchDanzhu.SetActive(!isRunning);
        ShowCounts();
    }

    void ShowCounts()
    {
        Comps.mItemMineCompsMine.mTmpNum.Value = Count(PropsType.Pickaxe);
        Comps.mItemMineReSearchCompsReSearch.mTmpNum.Value = Count(PropsType.OreCube);
        Comps.mMineTraitCompsItemMineTrait.mTmpNum1.Value = Count(PropsType.FlowerUncommon);
        Comps.mMineTraitCompsItemMineTrait.mTmpNum2.Value = Count(PropsType.FlowerEpic);
        Comps.mMineTraitCompsItemMineTrait.mTmpNum3.Value = Count(PropsType.FlowerMythic);

        static string Count(PropsType type) => "x" + Amounts.Of(type, DataMgr.Inst.GetPropsNum(type));
    }
}
