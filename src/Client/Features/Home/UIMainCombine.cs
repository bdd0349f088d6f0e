namespace Halvost.UI;

/// <summary>
/// The merge board of the home screen. It changes nothing by itself: touches become requests to the data store, whose
/// answers, in the same frame, are what it draws.
/// </summary>
[Window(Constants.UIBottomOrder)]
public sealed partial class UIMainCombine : UIWindow<UIMainCombineComps>, IGuideTargets
{
    public const int CellCount = 15;

    const int NoRoomTip = 5027007, SpareTip = 5027009;

    static readonly Color tooExpensive = new(1, 0.35f, 0.35f);

    /// <summary>The kind whose board is shown.</summary>
    public EquipmentType SelectingType { get; private set; } = EquipmentType.Weapon;

    bool needRefreshStatsInfo;

    /// <summary>The cell whose piece the player was asked about last.</summary>
    int offered = -1;

    /// <summary>What the leader wears of the selected kind, as shown.</summary>
    int wornLevel;

    /// <summary>The cell of a new piece that nobody has compared with the worn one yet.</summary>
    int newest = -1;

    protected override void OnCreate()
    {
        draggingItems = new CombineGridComps?[Comps.mCombineGridCompsDraggingList.Count];
        Comps.mGroupFlights.BlocksRaycasts = false;
        Comps.mGroupChestUpgrade.BlocksRaycasts = false;
        // A tap opens at once: nothing here waits for a second one.
        Comps.mBtnOpen.m_DoubleClickIntervalTime = 0;
        Comps.mBtnOpen.onPress = Comps.mBtnOpen.onClick = () => OpenBox(true);
        Comps.mBtnStatsInfo.onClick = ShowAllStats;
        Comps.mOBtnAllStatsMask.onClick = HideAllStats;
        Comps.mBtnAuto.onClick = OnBtnAutoClicked;
        Comps.mBtnEnhance.onClick = () => OpenEnhance();
        for (var i = 0; i < CellCount; i++) BindCell(i);
        foreach (var type in Enum.GetValues<EquipmentType>()) Slot(type).mBtnBg.onClick = () => OnSlotClicked(type);
    }

    protected override void OnRefresh()
    {
        Listen<TodayEvent>(_ => WindowPopupMgr.Inst.TryPushPopupWindows());
        Listen<CombineStageSyncEvent>(_ => OnResync());
        Listen<CombineStatsUpdateEvent>(_ => needRefreshStatsInfo = true);
        Listen<FightPowerChangeEvent>(_ => needRefreshStatsInfo = true);
        Listen<CombineGridUpdateEvent>(OnGridUpdate);
        Listen<CombineChestExpUpdateEvent>(OnChestExp);
        Listen<CombineEquipmentUpdateEvent>(OnEquipped);
        Listen<CombineNewLevelEvent>(OnNewLevel);
        Listen<UIResNumUpdateEvent>(e =>
        {
            if (e.Type == PropsType.Gold) RefreshPrices();
        });
        Listen<PropsNumUpdateEvent>(e =>
        {
            if (e.Cfg.Type == PropsType.AutoMergeAdv) CheckStartAutoCombine();
        });
        Listen<BattleRunSwitchEvent>(_ => CheckStartAutoCombine());
        Listen<SystemUnLockChange>(_ =>
        {
            RefreshEquipments();
            RefreshAutoCombineInfo();
            RefreshEnhance();
        });
        Listen<WindowOpenedEvent>(_ => ShowStatsButton());
        Listen<WindowClosedEvent>(_ => ShowStatsButton());

        Comps.mTransAllStatsMask.SetActive(false);
        Comps.mGroupChestUpgrade.Node.SetActive(false);
        RefreshStatsInfos(true);
        ShowStatsButton();
        RefreshBoard();
        CheckStartAutoCombine();
    }

    protected override void OnUpdate()
    {
        combineTimer.Update(Time.DeltaTime);
        AutoCombineUpdate(Time.DeltaTime);
        IdleUpdate(Time.DeltaTime);
        // By now the worn piece has risen too, if the chest has raised it.
        if (newest >= 0) OfferBetter();
        if (needRefreshStatsInfo) RefreshStatsInfos(false);
    }

    protected override void OnClose()
    {
        EndDrag();
        ResetAutoCombine();
    }

    /// <summary>Everything that belongs to the selected kind.</summary>
    void RefreshBoard()
    {
        wornLevel = DataMgr.Inst.GetUsingEquipmentLevel(SelectingType);
        RefreshCells();
        RefreshEquipmentChestInfo(false);
        RefreshEquipments();
        RefreshEnhance();
    }

    static string Text(int id, object value) => L10nHelper.Text(id, value);

    // What happens by itself behind a page is neither heard nor, later, seen all at once.

    void Play(SoundType sound)
    {
        if (IsVisible) SounndPlayEvent.SendEventMessage(sound);
    }

    void PlayEffect(string effect, Vector2 worldPosition, Color? color = null)
    {
        if (IsVisible) Effects.Play(effect, Comps.mTransOpenEffPos, Comps.mTransOpenEffPos.WorldToLocal(worldPosition), color: color);
    }

    // ---- what the leader wears ----

    /// <summary>Place of a kind among the four slots.</summary>
    public static int GetEquipmentGridIndex(EquipmentType type) => type switch
    {
        EquipmentType.Ring => 2,
        EquipmentType.Necklace => 3,
        _ => (int)type,
    };

    EquipmentGridComps Slot(EquipmentType type) => Comps.mEquipmentGridCompsEquipmentsList[GetEquipmentGridIndex(type)];

    static SystemUnLockType LockOf(EquipmentType type) => type switch
    {
        EquipmentType.Ring => SystemUnLockType.EquipmentRing,
        EquipmentType.Necklace => SystemUnLockType.EquipmentNecklace,
        _ => SystemUnLockType.None,
    };

    static bool IsLocked(EquipmentType type) => LockOf(type) is not SystemUnLockType.None and var system && SystemUnLockMgr.Inst.CheckSystemIsLocked(system);

    void RefreshEquipments()
    {
        foreach (var type in (ReadOnlySpan<EquipmentType>)[EquipmentType.Weapon, EquipmentType.Shield, EquipmentType.Ring, EquipmentType.Necklace]) RefreshEquipment(type);
    }

    void RefreshEquipment(EquipmentType type)
    {
        var (slot, level, isLocked) = (Slot(type), DataMgr.Inst.GetUsingEquipmentLevel(type), IsLocked(type));
        var row = isLocked ? null : TableMgr.Tables.TbEquipment.Get(type, level);
        slot.mTransSelecting.SetActive(type == SelectingType);
        slot.mTransLock.SetActive(isLocked);
        slot.mImgType.Node.SetActive(!isLocked && row is null);
        slot.mImgRarity.Node.SetActive(row is not null);
        SpriteLoadHelper.LoadSprite(slot.mImgType, TableMgr.Tables.TbEquipment.Get(type, 1)?.GetIconPath() + "@gray");
        if (row is null) return;
        SpriteLoadHelper.LoadRarityBg(slot.mImgRarity, row.Rarity);
        SpriteLoadHelper.LoadSprite(slot.mImgWeapon, row.GetIconPath());
        slot.mTmpLevel.Value = level.ToString(CultureInfo.InvariantCulture);
    }

    void OnEquipped(CombineEquipmentUpdateEvent e)
    {
        RefreshEquipment(e.Type);
        if (e.Type != SelectingType) return;
        // Nobody was asked: it is seen to fly to the leader all the same.
        if (IsVisible && offered < 0 && e.Level > wornLevel && wornLevel > 0)
            FloatEquipmentEvent.SendEventMessage(e.Type, e.Level, new(GetIndexGridItem(e.Index).Root.WorldPosition, 0), null);
        (offered, wornLevel) = (-1, e.Level);
        autoCombineMovingIndexes.Remove(e.Index);
        RefreshMarks();
        RefreshEnhance();
        var worn = Slot(e.Type).mImgRarity.Node;
        Tween.Kill(worn);
        worn.LocalScale = new(1.3f);
        worn.DoScale(1, 0.3).SetEase(Ease.OutBack);
    }

    void OnNewLevel(CombineNewLevelEvent e)
    {
        if (!MayAsk)
        {
            TryAutoUsingEquipment.SendEventMessage(e.Type, e.Index);
            return;
        }
        if (e.Type == SelectingType) offered = e.Index;
        UniWindowHelper.OpenWindowAsync(new UINewLevelEquipments.Args(e.Type, e.Index, e.Level));
    }

    /// <summary>
    /// A piece that is better than the worn one does not wait to be discovered: the player is asked, and who plays
    /// automatically is asked only at a new rarity. Under a page or a popup, or while a lesson speaks of something else,
    /// nobody is asked: the leader just wears it.
    /// </summary>
    void OfferBetter()
    {
        var (data, pieces, index, level) = (DataMgr.Inst, TableMgr.Tables.TbEquipment, newest, shown[newest]);
        newest = -1;
        var worn = data.GetUsingEquipmentLevel(SelectingType);
        if (level <= worn || index == offered) return;
        var isNewRarity = worn > 0 && pieces.Get(SelectingType, level)?.Rarity != pieces.Get(SelectingType, worn)?.Rarity;
        if (!MayAsk || data.IsAutoCombine() && !isNewRarity)
            TryAutoUsingEquipment.SendEventMessage(SelectingType, index);
        else if (!UniWindowHelper.HasWindow<UINewLevelEquipments>()) CombineDrop2EquipmentEvent.SendEventMessage(SelectingType, index);
    }

    /// <summary>Only the very first lesson is about pieces.</summary>
    static bool MayAsk => !UniWindowHelper.IsHomeCovered &&
        !(GuideMgr.Exists && GuideMgr.Inst.IsMainGuiding && DataMgr.Inst.Data.DoneGuides.Contains(TableMgr.Tables.TbInitial.Data.InitialGuide));

    void OnSlotClicked(EquipmentType type)
    {
        if (IsLocked(type))
        {
            SystemUnLockMgr.Inst.CheckSystemIsLocked(LockOf(type), out var tip);
            ShowCommonTipsEvent.SendEventMessage(tip);
        }
        else OnSwitchSelectingType(type);
    }

    public void OnSwitchSelectingType(EquipmentType newType)
    {
        if (newType == SelectingType)
        {
            if (DataMgr.Inst.GetUsingEquipmentLevel(newType) is >= 1 and var level) UniWindowHelper.OpenWindowAsync(new UICombineEquipmentInfo.Args(newType, level));
            return;
        }
        EndDrag();
        ResetAutoCombine();
        (SelectingType, offered, newest) = (newType, -1, -1);
        foreach (var cell in Comps.mCombineGridCompsGridList) cell.StopEffects();
        RefreshBoard();
        for (var i = 0; i < CellCount; i++)
            if (shown[i] > 0) GetIndexGridItem(i).Pop(0.8f, 0.12 + i * 0.012);
        CombineCurEquipmentChangeEvent.SendEventMessage(SelectingType);
    }

    // ---- enhancing ----

    void RefreshEnhance()
    {
        var isLocked = SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.EquipmentEnhance);
        Comps.mTmpEnhanceTitle.Value = L10nHelper.Text(TextId.EnhancePiece, SelectingType.GetLanguage());
        Comps.mTransEnhanceBg.SetActive(!isLocked);
        Comps.mTransEnhanceBgGray.SetActive(isLocked);
        Comps.mImgEnhanceLock.Node.SetActive(isLocked);
        Comps.mDAnimWeaponIcon.Node.SetActive(!isLocked);
        var row = TableMgr.Tables.TbEquipment.Get(SelectingType, Math.Max(1, DataMgr.Inst.GetUsingEquipmentLevel(SelectingType)));
        if (row is not null) SpriteLoadHelper.LoadSprite(Comps.mImgWeaponIcon, row.GetIconPath());
        if (isLocked) Comps.mDAnimWeaponIcon.Rewind();
        else if (!Comps.mDAnimWeaponIcon.IsPlaying) Comps.mDAnimWeaponIcon.Restart();
    }

    void OpenEnhance(int? place = null) =>
        UniWindowHelper.TryOpenWindow(SystemUnLockType.EquipmentEnhance, new UIEquipmentEnhance.Args(SelectingType, place));

    // ---- stats ----

    void ShowStatsButton() => Comps.mBtnStatsInfo.Node.SetActive(!UniWindowHelper.HasWindow<UIEquipmentEnhance>());

    /// <param name="first">Icons and names too.</param>
    void RefreshStatsInfos(bool first)
    {
        needRefreshStatsInfo = false;
        var (head, rows, i) = (Comps.mStatsValueCompsStatsList, Comps.mAllStatsItemCompsStatsList, 0);
        foreach (var stat in TableMgr.Tables.TbStats.DataList)
        {
            if (!stat.Growth) continue;
            var value = StatsValueFormatter.Format(stat.StatsType, DataMgr.Inst.GetFinalStatsValue(stat.StatsType));
            if (stat.StatsType is StatsType.ATK or StatsType.HP)
            {
                var entry = head[stat.StatsType == StatsType.ATK ? 0 : 1];
                entry.mTmpValue.Value = value;
                if (first) SpriteLoadHelper.LoadSprite(entry.mImgIcon, stat.Icon);
            }
            if (i >= rows.Count) continue;
            var row = rows[i++];
            row.mTmpValue.Value = value;
            if (!first) continue;
            SpriteLoadHelper.LoadSprite(row.mImgIcon, stat.Icon);
            row.mTmpName.Value = L10nHelper.Text(stat.Name);
        }
        if (first)
            for (; i < rows.Count; i++) rows[i].Root.SetActive(false);
        Comps.mTmpPower.Value = BigIntegerFormatter.AAFormat(DataMgr.Inst.GetFightPower());
    }

    void ShowAllStats()
    {
        Comps.mTransAllStatsMask.SetActive(true);
        Comps.mDAnimAllStatsPanel.OnStepComplete = null;
        Comps.mDAnimAllStatsPanel.Restart();
    }

    void HideAllStats()
    {
        Comps.mDAnimAllStatsPanel.OnStepComplete = () => Comps.mTransAllStatsMask.SetActive(false);
        Comps.mDAnimAllStatsPanel.PlayBackwards();
    }
}
