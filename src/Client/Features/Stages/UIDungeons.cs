namespace Halvost.UI;

/// <summary>
/// The dungeons. During a visit the page gives way to the battle: what is left of it, a panel in the place of the merge
/// board, leads back.
/// </summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed partial class UIDungeons : UIWindow<UIDungeonsComps>
{
    const int CardHeight = 250;

    /// <summary>Whose level window comes back after the visit.</summary>
    CfgDungeonEnter? curCfgDungeonEnter;

    protected override void OnCreate() => Comps.mBtnQuit.onClick = () =>
    {
        if (BattleMgr.Inst.Stage is not { IsDungeon: true, IsOver: true }) QuitDungeonEvent.SendEventMessage();
    };

    protected override void OnRefresh()
    {
        Listen<EnterDungeonEvent>(OnEnter);
        Listen<QuitDungeonEvent>(OnQuit);
        Listen<UpdateStageInfoEvent>(OnStageInfo);
        Listen<OpenMainTabUIEvent>(e =>
        {
            if (visit is not null && e.Index >= 0) SendFightFirstTips();
        });
        Listen<PropsNumUpdateEvent>(e =>
        {
            if (DungeonVisit.IsKey(e.Cfg.Type)) RefreshPage();
        });
        Listen<ShopItemBuySuccessEvent>(e =>
        {
            if (e.CfgId == DataMgr.MonthCardId) RefreshPage();
        });
        Listen<SystemUnLockChange>(_ => RefreshPage());
        Listen<DungeonDailyNumUpdate>(_ => RefreshPage());
        ShowVisit(null);
        var rows = TableMgr.Tables.TbDungeonEnter.DataList;
        for (var i = 0; i < rows.Count && i < Comps.mDungeonEnterCompsEnterList.Count; i++)
            // The dream's daily gift lies behind its card, too.
            this.BindRedDot(rows[i].Type == StageType.Trait ? RedDotMgr.StageTrait : RedDotMgr.GetStageRedDotName(rows[i].Type), Comps.mDungeonEnterCompsEnterList[i].mRedPointCompsItemRedPoint);
        RefreshPage();
    }

    protected override void OnClose()
    {
        Tween.Kill(Comps.mTmpCoinStageNum);
        ReleaseScene();
        curCfgDungeonEnter = null;
    }

    void RefreshPage()
    {
        this.CountDown(Comps.mTmpReaminTime, TimeHelper.Tomorrow, left => L10nHelper.Text(TextId.NewIn, TimeHelper.Seconds2MaxUnit(left)));
        var rows = TableMgr.Tables.TbDungeonEnter.DataList;
        // They share the page, until there are too many for it.
        Comps.mTransContent.SizeDelta = new(Comps.mTransContent.SizeDelta.X, Math.Max(0, rows.Count * CardHeight - Comps.mSRectEnters.Node.Height));
        for (var i = 0; i < Comps.mDungeonEnterCompsEnterList.Count; i++)
        {
            var card = Comps.mDungeonEnterCompsEnterList[i];
            card.Root.SetActive(i < rows.Count);
            if (i >= rows.Count) continue;
            var row = rows[i];
            card.Init(row, () => OpenInfo(row));
        }
    }

    void OpenInfo(CfgDungeonEnter row)
    {
        curCfgDungeonEnter = row;
        UniWindowHelper.OpenWindowAsync(new UIDungeonInfo.Args(row));
    }
}
