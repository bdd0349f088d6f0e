namespace Halvost.UI;

/// <summary>One dungeon: the player chooses a level and fights or sweeps it.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed partial class UIDungeonInfo : UIPopup<UIDungeonInfoComps>
{
    public sealed record Args(CfgDungeonEnter Row) : WindowArgs<UIDungeonInfo>;

    const int LevelText = 5024002, FirstWinText = 5024004, RewardsText = 5000023, SweepText = 5000021, NoEntryTip = 584001, NotClearedTip = 580009;

    const string OnPaper = "#2f8a2b";

    CfgDungeonEnter row = null!;

    StageType Type => row.Type;
    Dungeon Dungeon => Dungeon.Of(Type);
    int Best => StageService.Inst.GetMaxStageId(Type, 0);

    /// <summary>The chosen level, as far as the player has come.</summary>
    int Level => Math.Clamp(DataMgr.Inst.GetSelectStageId(Type), 1, Math.Max(1, Math.Min(Best + 1, Dungeon.Levels)));

    bool IsCleared => Type == StageType.Trait ? DataMgr.Inst.Data.MaxTraitDamage.Sign > 0 : Level <= Best;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnLeft.onPress = Comps.mBtnLeft.onClick = () => Choose(Level - 1);
        Comps.mBtnRight.onPress = Comps.mBtnRight.onClick = () => Choose(Level + 1);
        Comps.mBtnTips.onClick = () => ShowConfirmEvent.Send(row.Name, row.Desc, maskIsConfirm: true);
        Comps.mBtnEnter.onClick = Enter;
        Comps.mBtnSweep.onClick = () => Sweep().Forget();
        Comps.mBtnTraitRank.onClick = () => OnBtnTraitRankClicked().Forget();
        Comps.mOBtnEffectDescMask.onClick = () => Comps.mTransEffectDesc.SetActive(false);
    }

    /// <summary>Who has no run in this week sees the list too, and takes the day's flowers.</summary>
    static async Task OnBtnTraitRankClicked()
    {
        const RankActivity damage = RankActivity.TraitDamageRank;
        var result = await ProgressRankingService.Inst.RequestGetRankingDetails(damage);
        if (!result.Ok) return;
        var info = ProgressRankingService.Inst.GetRankInfo(damage) ?? new() { Type = (int)damage, EndTime = (int)(GameCalendar.WeekStart(TimeHelper.GetTimeStamp()) + GameCalendar.Week) };
        _ = UniWindowHelper.OpenWindowAsync(new UITraitRank.Args(info, result.Reply!, TableMgr.Tables.TbTraitStage.Data.RankRewards));
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        row = Given<Args>()!.Row;
        Listen<PropsNumUpdateEvent>(e =>
        {
            if (e.Cfg.Id == row.KeyPropsId) Refresh();
        });
        Listen<ShopItemBuySuccessEvent>(e =>
        {
            if (e.CfgId == DataMgr.MonthCardId) Refresh();
        });
        Listen<DungeonDailyNumUpdate>(_ => Refresh());
        Listen<RankingInfosUpdateEvent>(_ => Refresh());
        this.BindRedDot(RedDotMgr.TraitFreeItem, Comps.mRedPointCompsTraitRank);
        Comps.mTransEffectDesc.SetActive(false);
        Refresh();
    }

    void Refresh()
    {
        Comps.mTmpTitle.Value = L10nHelper.Text(row.Name);
        SpriteLoadHelper.LoadSprite(Comps.mImgNormalCover, row.CoverPath);
        SpriteLoadHelper.LoadSprite(Comps.mImgKeyIcon, TableMgr.Tables.TbProps.Get(row.KeyPropsId).Icon);
        Comps.mTmpTimes.Value = DungeonEnterComps.EntryText(row, OnPaper);
        var isTrait = Type == StageType.Trait;
        Comps.mTransNormal.SetActive(!isTrait);
        Comps.mTransTrait.SetActive(isTrait);
        if (isTrait) RefreshRecord();
        else RefreshLevel();
        RefreshRewards();
        RefreshSweep();
    }

    // ---- the level ----

    void Choose(int level)
    {
        DataMgr.Inst.SelectStageId(Type, Math.Clamp(level, 1, Best + 1));
        Refresh();
    }

    void RefreshLevel()
    {
        // The level that has not been won yet stands out.
        var isNew = !IsCleared;
        var text = L10nHelper.Text(LevelText, Level);
        (Comps.mTmpLevel.Value, Comps.mTmpCurLevel.Value) = (text, text);
        Comps.mTmpLevel.Node.SetActive(!isNew);
        Comps.mImgLevelBg.Node.SetActive(!isNew);
        Comps.mTmpCurLevel.Node.SetActive(isNew);
        Comps.mImgCurBg.Node.SetActive(isNew);
        Comps.mBtnLeft.Node.SetActive(Level > 1);
        Comps.mBtnRight.Node.SetActive(Level < Dungeon.Levels);
        Comps.mBtnRight.interactable = !isNew;
    }

    /// <summary>It belongs to the month card: who has none is led there, once it is sold.</summary>
    void RefreshSweep()
    {
        var (isSold, hasCard) = (!SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.SecretShop), DataMgr.Inst.IsBuyMonthCard());
        Comps.mTmpSweep.Value = L10nHelper.Text(isSold && !hasCard ? TextId.MonthCard : SweepText);
        Comps.mTransBtnSweepGray.SetActive(!isSold || hasCard && !(IsCleared && DataMgr.Inst.GetDungeonEntries(Type) > 0));
    }

    // ---- the ways in ----

    void Enter()
    {
        if (DataMgr.Inst.GetDungeonEntries(Type) <= 0)
        {
            UniWindowHelper.OpenWindowAsync(new UIShopResPop.Args(TableMgr.Tables.TbProps.Get(row.KeyPropsId)));
            ShowCommonTipsEvent.SendEventMessage(NoEntryTip);
            return;
        }
        Start(Type, Level, DataMgr.GetStageEffects(Type, Level)).Forget();
        CloseAnimated();
    }

    /// <summary>Goes in as soon as everything that stands there is loaded, also when the window is closed by then.</summary>
    static async Task Start(StageType type, int level, IReadOnlyList<int> effects)
    {
        var mask = UIWaitingSwitchEvent.Open(3, 30);
        await AssetMgr.Inst.PrecacheStageSceneAssets(type, level);
        UIWaitingSwitchEvent.Close(mask);
        EnterDungeonEvent.SendEventMessage(type, level, effects);
    }

    async Task Sweep()
    {
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.SecretShop, out var tip))
        {
            ShowCommonTipsEvent.SendEventMessage(tip);
            return;
        }
        if (!DataMgr.Inst.IsBuyMonthCard())
        {
            if (UISecretShop.OpenCards()) Close();
            return;
        }
        if (DataMgr.Inst.GetDungeonEntries(Type) <= 0 || !IsCleared)
        {
            ShowCommonTipsEvent.SendEventMessage(IsCleared ? NoEntryTip : NotClearedTip);
            return;
        }
        var (type, level) = (Type, Type == StageType.Trait ? Best : Level);
        Close();
        var result = await StageService.Inst.RequestSettleDungeon(type, level, isSweep: true);
        if (result.Ok) QuitDungeonEvent.SendEventMessage(type, level, result.Reply!.DropDatas, 0);
    }
}
