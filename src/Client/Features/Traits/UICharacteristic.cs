/*
 * Shows the trait page: a tab for each kind of flower, the lines rolled for the chosen one, its
 * price and its level. OnCreate wires the buttons once; OnRefresh listens for changes, lays out
 * the panel and picks the first tab, which draws the rest. ClickTabBtn sets the index behind
 * Selected and SelectedExp, and the drawing methods read these along with TraitService and
 * DataMgr. Gifts and automatic runs share this state: isGiving holds back locking and the level
 * display, and StopAuto ends a run on a tab change, a new login or closing.
 */
namespace Halvost.UI;

/// <summary>
/// The leader's traits: three kinds of flowers, and the lines that each has rolled for him. A page of <see cref="UISlimeTab"/>,
/// or alone.
/// </summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed partial class UICharacteristic : UIWindow<UICharacteristicComps>
{
    const int LineText = 5025010, EmptyText = 830040, OpensText = 5025003;
    const int AllLockedTip = 5025008;

    /// <summary>Below the tabs of the character page, and without them.</summary>
    const float BottomWithTabs = 200, BottomAlone = 132;

    static readonly IReadOnlyList<PropsType> _tabProps = TraitGifts.Kinds;
    /// <summary>
    /// Runs parallel to _tabProps: the same index has to name a flower and its experience, because
    /// SelectedExp looks up by tab.
    /// </summary>
    static readonly PropsType[] _tabPropExps = [PropsType.FlowerUncommonExp, PropsType.FlowerEpicExp, PropsType.FlowerMythicExp];

    int _currentTabIndex;
    (PropsType Kind, int Level) shownLevel;

    static TraitService Traits => TraitService.Inst;
    static Cfg.Global.CfgCommon Common => TableMgr.Tables.TbCommon.Data;

    PropsType Selected => _tabProps[_currentTabIndex];
    PropsType SelectedExp => _tabPropExps[_currentTabIndex];

    protected override void OnCreate()
    {
        for (var i = 0; i < _tabProps.Count; i++)
        {
            // A copy for each pass: the loop variable is shared by the lambdas, and by the time of
            // a click it would be past the last tab.
            var (index, tab) = (i, Comps.mTraitTabCompsTabList[i]);
            SpriteLoadHelper.LoadSprite(tab.mImgIcon, IconOf(_tabProps[i]));
            tab.mTmpName.Value = L10nHelper.Text(Common.TraitTitle[_tabProps[i]][0]);
            tab.mBtnTab.onClick = () => ClickTabBtn(index);
        }
        for (var i = 0; i < Comps.mItemCharacteristicEntryCompsCharacteristicEntryList.Count; i++)
        {
            var index = i;
            Comps.mItemCharacteristicEntryCompsCharacteristicEntryList[i].mBtnChangeLock.onClick = () => ChangeLock(index).Forget();
        }
        Comps.mBtnChange.onClick = () => OnBtnChangeClicked().Forget();
        Comps.mBtnVip.onClick = OnBtnVipClicked;
        Comps.mBtnStopAuto.onClick = StopAuto;
        Comps.mBtnLuckyRule.onClick = () => UniWindowHelper.OpenWindowAsync(new UICharacteristicRule.Args(TraitGifts.Kinds[_currentTabIndex]));
        Comps.mBtnSynergiaRule.onClick = () => UniWindowHelper.OpenWindowAsync<UICharacteristicGroupRule>();
        Comps.mBtnClose.onClick = Leave;
    }

    protected override void OnRefresh()
    {
        Listen<PropsNumUpdateEvent>(e =>
        {
            // Flowers change the price and the dots, experience changes the level; other props are
            // ignored.
            if (_tabProps.Contains(e.Cfg.Type) || _tabPropExps.Contains(e.Cfg.Type)) RefProps();
        });
        // The heart grows with what lands in it.
        Listen<UIResNumUpdateEvent>(e =>
        {
            if (e.Type == SelectedExp) RefLevel();
        });
        Listen<UsingLeaderChangeEvent>(_ => ShowLeader());
        // Nobody has asked for more since the line was lost.
        Listen<ServerLoginSuccussEvent>(_ => StopAuto());
        // Without page arguments nothing around the page can close it, so it shows its own button
        // and takes the lower edge.
        var isAlone = Given<UISlimeTab.PageArgs>() is null;
        Comps.mBtnClose.Node.SetActive(isAlone);
        // Both: a panel that is still coming in stands lower than it will.
        (Comps.mTransPanel.OffsetMin, Comps.mTransPanel.OffsetMax) = (new(0, isAlone ? BottomAlone : BottomWithTabs), default);
        Comps.mTransEffFairyGift.SetActive(false);
        Comps.mDAnimLevelUp.Node.SetActive(false);
        if (Given<UISlimeTab.PageArgs>() is { IsFirst: true }) Comps.mDAnimPanel.Restart();
        ShowLeader();
        // Comes last: it draws lines, prices and level for the first tab, whatever tab was open
        // before.
        ClickTabBtn(0);
    }

    /// <summary>
    /// Raises autoRun, so a run that is still waiting finds another number when it wakes and gives
    /// nothing more.
    /// </summary>
    protected override void OnClose() => StopAuto();

    /// <summary>Closes from within.</summary>
    void Leave()
    {
        Close();
        // The character page gets its leader drawn again once this page no longer covers it.
        if (Given<UISlimeTab.PageArgs>() is not null) UniWindowHelper.GetWindow<UISlimeTab>()?.ShowLeader();
    }

    static string IconOf(PropsType flower) => TableMgr.Tables.TbProps.Get(flower, 0)!.Icon;

    void ShowLeader()
    {
        var store = DataMgr.Inst;
        var row = TableMgr.Tables.TbLeader.Get(store.Data.LeaderId);
        // A leader without a skin row passes null as the skin name. Equipment is put on in
        // onLoaded, because it needs the loaded spine.
        TableMgr.Tables.TbUnitStyle.Get(row.UnitStyleId).SetSpine(Comps.mSpineLeader, TableMgr.Tables.TbLeaderSkin.GetOrDefault(store.GetLeaderUsingSkin(row.Id))?.SkinName,
            onLoaded: () => store.SetSpineEquipments(Comps.mSpineLeader));
    }

    void ClickTabBtn(int index)
    {
        // An automatic run gives to whatever is Selected, so it has to end before the index moves,
        // or it would spend the flowers of the new tab.
        StopAuto();
        // Set before the drawing below, which reads Selected. A roll still under way compares its
        // kind with Selected after each wait and stops drawing.
        _currentTabIndex = index;
        for (var i = 0; i < _tabProps.Count; i++)
        {
            Comps.mTraitTabCompsTabList[i].mTransSelect.SetActive(i == index);
            Comps.mTranstopbgList[i].SetActive(i == index);
        }
        Comps.mTmpWords.Value = L10nHelper.Text(Common.TraitTitle[Selected][1]);
        foreach (var petal in Comps.mImgPetalList) SpriteLoadHelper.LoadSprite(petal, IconOf(Selected));
        SpriteLoadHelper.LoadSprite(Comps.mImgBtnChangePropCount, IconOf(Selected));
        RefEntry();
        RefProps();
    }

    // ---- the lines ----

    void RefEntry()
    {
        for (var i = 0; i < Comps.mItemCharacteristicEntryCompsCharacteristicEntryList.Count; i++) ShowEntry(i);
    }

    /// <summary>
    /// Draws one cell from the data the service holds now, so Turn can reveal an already stored
    /// gift cell by cell. A cell past the last line gets null and looks empty; TraitEntryUnlock
    /// needs a level for each cell.
    /// </summary>
    void ShowEntry(int index)
    {
        var (cell, entries) = (Comps.mItemCharacteristicEntryCompsCharacteristicEntryList[index], Traits.InfoOf(Selected).EntryInfo);
        // Clears the glow of an earlier gift; Turn switches it on again after drawing, if the new
        // line is precious.
        cell.mDAnimPrecious.Node.SetActive(false);
        SetEntryData(cell, index < entries.Count ? entries[index] : null, Traits.GetLvAndExp(SelectedExp).Level, Common.TraitEntryUnlock[index]);
    }

    static void SetEntryData(ItemCharacteristicEntryComps cell, Buf.TraitEntry? entry, int level, int openLevel)
    {
        cell.mTransLoveLockBg.SetActive(level < openLevel);
        cell.mTmpLove.Value = L10nHelper.Text(OpensText, openLevel);
        // An empty cell counts as not locked, but its lock button is hidden below, as there is no
        // line to lock.
        var isLocked = entry is not null && entry.Status != TraitGifts.Free;
        cell.mTransLock.SetActive(isLocked);
        cell.mImgLockBg.Node.SetActive(isLocked);
        cell.mTransUnLock.SetActive(!isLocked);
        cell.mBtnChangeLock.Node.SetActive(entry is not null);
        cell.mImgIcon.Node.SetActive(entry is not null);
        cell.mImgGradle.Node.SetActive(entry is not null);
        cell.mTmpAddition.Color = entry is null ? Palette.Lilac : Color.White;
        if (entry is null)
        {
            SpriteLoadHelper.LoadSprite(cell.mImgIconBg, "kit/cell-empty");
            cell.mTmpAddition.Value = L10nHelper.Text(EmptyText);
            return;
        }
        var row = TableMgr.Tables.TbTraitEntry.Get(entry.Id);
        var stat = TableMgr.Tables.TbStats.Get(row.StatsType);
        SpriteLoadHelper.LoadSprite(cell.mImgIconBg, row.BgPath);
        SpriteLoadHelper.LoadSprite(cell.mImgIcon, stat.Icon);
        SpriteLoadHelper.LoadGrade(cell.mImgGradle, row.QualityInterval[entry.QualifyIndex].Quality);
        // Amounts are kept in hundredths: 1700 becomes 17 and 1725 becomes 17.25. The invariant
        // culture keeps the point in every language.
        var value = (BigIntegerFormatter.ParseAAFormat2BInt(entry.Num) is var number ? (decimal)number / 100 : 0).ToString("0.##", CultureInfo.InvariantCulture);
        cell.mTmpAddition.Value = L10nHelper.Text(LineText, L10nHelper.Text(stat.Name), value + (row.IsRatio ? "%" : ""));
    }

    async Task ChangeLock(int index)
    {
        // The line that he means is just being rolled away.
        if (isGiving) return;
        // The index names an existing line, because cells without one hide the button. The reply
        // is stored by the service before this returns.
        var result = await Traits.RequestTraitEntryStatuesChange(Selected, index);
        if (!result.Ok) return;
        RefEntry();
        // A locked line changes the price of the next gift, and with it the dots.
        RefProps();
    }

    // ---- the flowers ----

    static int PriceOf(PropsType flower) => TraitGifts.Price(flower, Traits.InfoOf(flower));

    void RefProps()
    {
        for (var i = 0; i < _tabProps.Count; i++)
        {
            var tab = Comps.mTraitTabCompsTabList[i];
            tab.mTmpCount.Value = BigIntegerFormatter.AAFormat(DataMgr.Inst.GetPropsNum(_tabProps[i]));
            // The open tab wears no dot of its own; the gift button shows it instead.
            Show(tab.mRedPointCompsItemRedPoint, i != _currentTabIndex && DataMgr.Inst.CanGive(_tabProps[i]));
        }
        Show(Comps.mRedPointCompsItemChange, DataMgr.Inst.CanGive(Selected));
        Comps.mTmpBtnChangePropCount.ShowPrice(Selected, PriceOf(Selected), DataMgr.Inst.GetPropsNum(Selected));
        RefLevel();

        static void Show(RedPointComps badge, bool isShown)
        {
            if (isShown) badge.Show(RedDotType.RedDot);
            else badge.Hide();
        }
    }

    /// <summary>
    /// Draws level and progress. Calls during a gift return early for the same kind;
    /// OnBtnChangeClicked calls again when isGiving is false.
    /// </summary>
    void RefLevel()
    {
        // First the lines tell what the gift has brought.
        if (isGiving && shownLevel.Kind == Selected) return;
        // Counts the experience as displayed, which may trail what is owned, so the bar moves when
        // UIResNumUpdateEvent comes.
        var (level, exp) = TraitGifts.LevelOf(DataMgr.Inst.GetUIPropsNum(SelectedExp));
        // Celebrates one step up of the same kind: from 4 to 5 it plays, while a tab change or a
        // jump from 4 to 6 just redraws.
        if (shownLevel == (Selected, level - 1))
        {
            Comps.mDAnimLevelUp.Node.SetActive(true);
            Comps.mDAnimLevelUp.Restart();
            SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance);
        }
        shownLevel = (Selected, level);
        var need = TableMgr.Tables.TbTraitRoll.Get(level).Exp;
        Comps.mTmpLevel.Value = Amounts.Level(level);
        // A need of 0 marks the top level: the bar is full, and nothing is divided by zero.
        Comps.mTmpProgress.Value = need == 0 ? L10nHelper.Text(TextId.TopLevel) : $"{exp:N0}/{need:N0}";
        Comps.mSliderProgress.Value = need == 0 ? 1 : (float)exp / need;
    }
}
