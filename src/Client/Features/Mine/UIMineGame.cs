namespace Halvost.UI;

/// <summary>The shaft, its tools, and what the player has of them.</summary>
[Window(Constants.UIMiddleBottomOrder, fullScreen: true)]
public sealed partial class UIMineGame : UIWindow<UIMineGameComps>, IGuideTargets
{
    MineMgr mgr = null!;
    MineInfoUI info = null!;

    public override IReadOnlyList<Button> WaysOut => [Comps.mBtnPage1, Comps.mBtnPage2];

    protected override void OnCreate()
    {
        mgr = new(Comps);
        info = new(Comps);
        Comps.mBtnexit.onClick = Close;
        Comps.mBtnRule.onClick = info.Show;
        Comps.mBtnQuest.onClick = () => UniWindowHelper.OpenWindowAsync<UITaskDayMine>();
        Comps.mBtnvip.onClick = () => UniWindowHelper.OpenWindowAsync(new UIMineVip.Args(PropsType.Pickaxe));
        Comps.mBtnvipStop.onClick = mgr.StopAutoWork;
        Comps.mEventTMineArea.OnPress = mgr.OnPress;
        Comps.mEventTMineArea.OnUp = e =>
        {
            mgr.OnUp(e.Position);
            // A pickaxe hits the same place again, while a second drill or bomb would be wasted there.
            if (mgr.Tool != PropsType.Pickaxe) Comps.mEventTMineArea.Node.Renew();
        };
        CreateTools();
    }

    protected override void OnRefresh()
    {
        Listen<MineDataChange>(_ => Renew());
        Listen<UIResNumUpdateEvent>(e => ShowCount(e.Type));
        Listen<MineVipEvent>(e =>
        {
            if (e.Line > 0) mgr.AutoWork(e.Line, e.PropsType);
        });
        Listen<ReSearchUpgradeEvent>(_ => ShowCount(PropsType.Pickaxe));
        this.BindRedDot(RedDotMgr.MineTaskDay, Comps.mRedPointCompsQuest);
        Comps.mBtnvip.Node.SetActive(DataMgr.Inst.IsMineKnown());
        Comps.mTransvipGray.SetActive(false);
        Comps.mBtnvipStop.Node.SetActive(false);
        Comps.mTransDisableTouch.SetActive(false);
        info.Hide();
        mgr.Show();
        SelectTool(mgr.Tool);
        RefPropText();
    }

    public Node? FindTarget(GuidePlace place) => place == GuidePlace.Tile ? mgr.FindTile() : null;

    /// <summary>Where a finger finds a cell of the board that is to be seen.</summary>
    public Vector2 CellPlace(int x, int y) => mgr.CellPlace(x, y);

    protected override void OnClose()
    {
        EndDrag();
        mgr.Hide();
        StopRecveryTimer();
    }

    /// <summary>Another record: the board in it may be another one, and so may all counts.</summary>
    void Renew()
    {
        mgr.Draw();
        StopRecveryTimer();
        RefPropText();
    }

    void RefPropText()
    {
        foreach (var type in tools) ShowCount(type);
        ShowCount(PropsType.OreCube);
    }

    void ShowCount(PropsType type)
    {
        var count = DataMgr.Inst.GetUIPropsNum(type);
        if (type == PropsType.OreCube) Comps.mTmpBarMineText.Value = Amounts.Of(type, count);
        if (!MineBoard.IsTool(type)) return;
        ToolCell(type).mTmpCount.Value = $"x{count}";
        RefButtonStatus(type);
        if (type != PropsType.Pickaxe) return;
        Comps.mTmpBarPickaxText.Value = $"{count} / {DataMgr.Inst.GetMineMaxPickax()}";
        RefRecovery();
    }
}
