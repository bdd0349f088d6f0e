/*
 * Runs the season's pass window: a tab of rewards by level, a tab of tasks, the level bar, the
 * chest and the offer to buy. OnCreate wires the buttons once; OnRefresh binds the events and
 * calls Begin, which takes the crystals afresh, draws everything and starts the countdown that
 * closes the window. Claims go through DataMgr, and the cells are then redrawn from Data. The bar
 * does not read the owned amount directly but follows the crystals field, which grows as flying
 * crystals arrive. A purchase or a new day brings that field level with the owned amount at once.
 */
namespace Halvost.UI;

/// <summary>The pass of the season: rewards on two tracks, and the tasks that lead along them. It closes with the season.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPassCard : UIWindow<UIPassCardComps>
{
    const int RewardTab = 0, QuestTab = 1, SeasonText = 821001, OwnedText = 5016018;

    /// <summary>
    /// Taps on rewards of both tracks and on tasks all go through this one object.
    /// </summary>
    readonly OneAtATime claims = new();
    TabGroup tabs = null!;

    /// <summary>As shown: what still flies here is not counted yet.</summary>
    BigInteger crystals;
    /// <summary>
    /// The level last drawn; 0 means none yet, which keeps UpdateLv from celebrating.
    /// </summary>
    int shownLevel;
    /// <summary>
    /// Task ids in the order shown. Emptying the list makes ShowQuests sort again.
    /// </summary>
    List<int> quests = [];

    static Game.Account.PassCardData Data => DataMgr.Inst.Data.PassCardData;
    static List<CfgPassCard> Levels => TableMgr.Tables.TbPassCard.DataList;

    protected override void OnCreate()
    {
        tabs = new TabGroup(Comps.mBtnTab, ShowTab);
        Comps.mBtnClose.onClick = Close;
        Comps.mBtnIap.onClick = () => UniWindowHelper.OpenWindowAsync<UIPassCardDetail>();
        Comps.mBtnHero.onClick = () => UniWindowHelper.OpenWindowAsync(new UIPassCardPreview.Args(PassOffers.Hero));
    }

    protected override void OnRefresh()
    {
        this.BindRedDot(RedDotMgr.PassCardTabReward, Comps.mRedPointCompsReward[0]);
        this.BindRedDot(RedDotMgr.PassCardTabQuest, Comps.mRedPointCompsQuest[0]);
        Listen<ShopItemBuySuccessEvent>(e => OnBought(e.CfgId).Forget());
        Listen<FloatItemArriveEvent>(OnArrived);
        // A new day redraws everything but keeps the player on the tab he is on.
        Listen<PassCardDataChangeEvent>(_ => Begin(tabs.Index));
        // Skipped when the hero is 0, which PassOffers gives if the first level's paid reward is
        // no hero.
        if (PassOffers.Hero is var hero and > 0) TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbLeader.Get(hero).UnitStyleId).SetSpine(Comps.mSpineHero);
        Begin(RewardTab);
        // The countdown carries this window as its id, so it is stopped here and cannot act on a
        // closed window.
        AtClose(() => Tween.Kill(this));
    }

    /// <summary>At each opening, and when another day has come.</summary>
    void Begin(int tab)
    {
        // Must come before UpdateLv, which works out the level from this field.
        crystals = DataMgr.Inst.GetPropsNum(PropsType.DragonCrystal);
        // Without this reset, a level gained since the last drawing would play its effect on a
        // mere redraw.
        shownLevel = 0;
        UpdateLv();
        UpdateBtn();
        tabs.Select(tab);
        // Begin can run again while the window is open; the former countdown has to go first, or
        // two would run side by side.
        Tween.Kill(this);
        TimeHelper.CountTo(Data.EndTime, RefreshTime).SetId(this).OnComplete(Close);
    }

    void RefreshTime(long left)
    {
        Comps.mTmpQuestTime.Value = L10nHelper.GetLanguage(SeasonText) + TimeHelper.InWords(left);
        // Redrawn as the countdown runs, so that the time left on each task moves too.
        if (tabs.Index == QuestTab) ShowQuests();
    }

    void ShowTab(int tab)
    {
        Comps.mTransRewards.SetActive(tab == RewardTab);
        Comps.mTransQuests.SetActive(tab == QuestTab);
        if (tab == QuestTab)
        {
            // Entering the tab sorts the tasks anew, as their states may have changed while it was
            // hidden.
            quests.Clear();
            ShowQuests();
            return;
        }
        // The list is filled before it is scrolled. ScrollTo gets a row index, one less than the
        // level: if level 5 is the first with something to claim, it gets 4. With nothing to claim
        // and the player at level 5, it gets 3, the row of level 4. Max keeps level 0 or 1 from
        // giving a negative index.
        ShowRewards();
        // Where the player stands, with the level before it in sight.
        if (Levels.Find(row => row.Level <= PassLevels.Top && CanClaim(row)) is { } first) Comps.mLVSRectPassCardScroll.ScrollTo(Math.Max(0, first.Level - 1));
        else Comps.mLVSRectPassCardScroll.ScrollTo(Math.Max(0, Data.Lv - 2));
    }

    static bool CanClaim(CfgPassCard row) => StateOf(row, false).CanClaim || StateOf(row, true).CanClaim;

    /// <summary>
    /// Built from Data at each call, so it is current even when a cell was drawn earlier. Each
    /// track has its own list of claimed levels.
    /// </summary>
    static PassReward StateOf(CfgPassCard row, bool isPaid) =>
        new(row.Level <= Data.Lv, (isPaid ? Data.IapReward : Data.NoneReward).Contains(row.Level), isPaid, DataMgr.Inst.IsBuyPassCard());

    // ---- levels ----

    void UpdateLv()
    {
        // Worked out from the crystals shown, not from Data.Lv, which the reward cells use.
        var (level, step) = (PassLevels.Level(crystals), PassLevels.Step(crystals));
        Comps.mTmpPassCardLv.Value = $"{level}";
        var isTop = level >= PassLevels.Top;
        // With 30 won of 100 the bar stands at 0.3 and the text reads 30/100. At the top level the
        // bar is full and the text empty, and further crystals count towards the chest instead.
        Comps.mSliderLv.Value = isTop ? 1 : (float)step.Won / step.Needed;
        Comps.mTmpLv.Value = isTop ? "" : $"{step.Won:N0}/{step.Needed:N0}";
        ShowChest(isTop, step);
        // From 3 to 4 this plays the effect and refreshes red dots and rewards; from 0 to 4, the
        // first drawing, it stays silent.
        if (shownLevel > 0 && level > shownLevel)
        {
            DataMgr.Inst.RefPassCardRedPoint();
            if (tabs.Index == RewardTab) ShowRewards();
            Comps.mTmpPassCardLv.Node.LocalScale = new(1.5f);
            Comps.mTmpPassCardLv.Node.DoScale(1, 0.3).SetEase(Ease.OutBack);
            SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        }
        shownLevel = level;
    }

    /// <summary>The world opens each chest when it is won, and tells its count the next day: until then the crystals tell it.</summary>
    void ShowChest(bool isTop, (int Won, int Needed) step)
    {
        var cell = Comps.mItemPassCardExtraRewardCompsItemPassCardExtraReward;
        cell.Root.SetActive(PassLevels.Chest is not null);
        if (PassLevels.Chest is not { } chest) return;
        var most = TableMgr.Tables.TbCommon.Data.PassCardMaxLvChestNum;
        cell.mTmpChestNum.Value = $"{PassLevels.Chests(crystals)}/{most}";
        // Below the top level the chest shows no progress, since step then belongs to the next
        // level.
        cell.mSliderLv.Value = isTop ? (float)step.Won / step.Needed : 0;
        cell.mTmpLv.Value = $"{(isTop ? step.Won : 0):N0}/{chest.Exp:N0}";
        cell.mImgChest.Color = isTop ? Color.White : new(0.5f, 0.5f, 0.5f);
        cell.mBtnChest.onClick = () => UniWindowHelper.ShowResTips(chest.NoneReward.Id, cell.mBtnChest.Node.WorldPosition);
    }

    void OnArrived(FloatItemArriveEvent e)
    {
        // Other things that land are no concern of the bar. For crystals the owned amount is the
        // ceiling: with 250 shown, 280 owned and 30 landing it goes to 280, and if 280 was shown
        // already it stays there.
        if (e.Type != PropsType.DragonCrystal) return;
        // What a purchase has brought is counted already when it flies.
        crystals = BigInteger.Min(crystals + e.DeltaNum, DataMgr.Inst.GetPropsNum(PropsType.DragonCrystal));
        UpdateLv();
    }

    /// <summary>
    /// Row i shows Levels[i], so the table needs at least Top rows, in the order of their levels.
    /// </summary>
    void ShowRewards() => Comps.mLVSRectPassCardScroll.Show<ItemPassCardCellComps>(PassLevels.Top, (cell, i) => ShowLevel(cell, Levels[i]));

    void ShowLevel(ItemPassCardCellComps cell, CfgPassCard row)
    {
        var isReached = row.Level <= Data.Lv;
        cell.mTmptaskLv.Value = $"{row.Level}";
        cell.mTransGrayPg.SetActive(!isReached);
        cell.mImgProgress.Node.SetActive(isReached);
        // Only the first level can present the hero; for the others 0 keeps the box hidden and
        // leaves a tap with the item's tip.
        var hero = row.Level == 1 ? PassOffers.Hero : 0;
        cell.mItemPassCardRewardCompsItemLeft.Show(row.HighReward, StateOf(row, true), () => claims.Run(() => Claim(row, true)),
            hero > 0 && !DataMgr.Inst.IsBuyPassCard() ? () => UniWindowHelper.OpenWindowAsync(new UIPassCardPreview.Args(hero)) : null);
        cell.mItemPassCardRewardCompsItemLeft.mTransbox.SetActive(hero > 0 && !DataMgr.Inst.IsBuyPassCard());
        cell.mItemPassCardRewardCompsItemRight.Show(row.NoneReward, StateOf(row, false), () => claims.Run(() => Claim(row, false)));
    }

    async Task Claim(CfgPassCard row, bool isPaid)
    {
        // Asked again when the claim runs, because the state may have changed since the cell was
        // drawn.
        if (!StateOf(row, isPaid).CanClaim) return;
        var (isOk, drops) = await DataMgr.Inst.RecPassCardReward(row.Level, isPaid);
        if (!isOk) return;
        drops!.HandlerUICommGet();
        // The player may have changed tabs during the wait; ShowTab fills the rewards again when
        // he returns.
        if (tabs.Index == RewardTab) ShowRewards();
    }

    // ---- tasks ----

    void ShowQuests()
    {
        var hasPass = DataMgr.Inst.IsBuyPassCard();
        // Sorts only after the list was emptied or the number of tasks changed. Between countdown
        // ticks the order stays, so rows do not jump under a finger.
        if (quests.Count != Data.Quest.Count) quests = [.. Data.Quest.Keys.OrderBy(Rank)];
        Comps.mLVSRectQuestScroll.Show<ItemPassCardDayQuestComps>(quests.Count, (cell, i) =>
        {
            var (id, task) = (quests[i], TableMgr.Tables.TbPassCardQuest.Get(quests[i]));
            cell.Show(task, Data.Quest[id], hasPass, () => claims.Run(() => ClaimQuest(cell, task)));
        });
    }

    /// <summary>What can be claimed comes first, what is claimed last.</summary>
    static int Rank(int id)
    {
        // Lower comes first. Claimed adds 4, unfinished 2 and not weekly 1: a finished weekly task
        // gives 0, an unfinished daily one 3, a claimed weekly one 4. A finished task that lacks
        // its pass ranks like a claimable one, for the pass is not asked about here.
        var (task, state) = (TableMgr.Tables.TbPassCardQuest.Get(id), Data.Quest[id]);
        return (state.IsReceive ? 4 : 0) + (state.Assignments >= task.NumRequire ? 0 : 2) + (task.TaskLimitType == TaskLimitType.Week ? 0 : 1);
    }

    async Task ClaimQuest(ItemPassCardDayQuestComps cell, CfgPassCardQuest task)
    {
        if (Data.Quest[task.Id].IsReceive) return;
        // A null result means the claim failed, and the cell stays as it was.
        if (await DataMgr.Inst.RecPassCardAssignments(task.ReceiveType > PassCardType.None, task.Id) is not { } drops) return;
        // Whatever a chest held is shown in a window; the crystals fly to the bar.
        drops.Where(drop => drop.Id == task.Reward.Id).ToList().Handler(cell.mRewardPropCompsReward.Root);
        drops.Where(drop => drop.Id != task.Reward.Id).ToList().HandlerPushUICommGet();
        // A claim leaves the number of tasks the same, so only emptying the list moves the claimed
        // task down.
        quests.Clear();
        ShowQuests();
    }

    // ---- passes ----

    void UpdateBtn()
    {
        var hasPass = DataMgr.Inst.IsBuyPassCard();
        Comps.mBtnIap.Node.SetActive(!hasPass);
        Comps.mTranstabIapLockIcon.SetActive(!hasPass);
        Comps.mTransOwned.SetActive(hasPass);
        // The plus pass wins when both are owned. With neither, the name falls to the premium
        // pass, but mTransOwned is hidden then.
        var owned = DataMgr.Inst.GetPropsNum(PropsType.PremiumPassPlus).Sign > 0 ? PropsType.PremiumPassPlus : PropsType.PremiumPass;
        Comps.mTmpOwned.Value = L10nHelper.Text(OwnedText, L10nHelper.GetLanguage(TableMgr.Tables.TbProps.OfType(owned)[0].Name));
        if (!hasPass) PassOffers.Show(PassOffers.Of(PropsType.PremiumPass), Comps.mTmphighBtnTxt, Comps.mTmpIapHPrice, Comps.mTransvaule, Comps.mTmpDisCount);
    }

    /// <summary>The hero joins whoever has just bought a pass.</summary>
    async Task OnBought(int id)
    {
        // An id that is not in the shop table gives null here and is turned away along with
        // purchases from other pages.
        if (TableMgr.Tables.TbShopItem.GetOrDefault(id)?.Page != ShopItemPage.Pass || !DataMgr.Inst.IsBuyPassCard()) return;
        // Jumps to the full amount at once; crystals of this purchase that land later are held at
        // that ceiling by OnArrived.
        crystals = DataMgr.Inst.GetPropsNum(PropsType.DragonCrystal);
        UpdateLv();
        UpdateBtn();
        tabs.Select(tabs.Index);
        // Claims the paid reward of the first level without a tap, provided it is reached and not
        // yet taken.
        if (!StateOf(Levels[0], true).CanClaim) return;
        var (isOk, drops) = await DataMgr.Inst.RecPassCardReward(Levels[0].Level, true);
        if (!isOk) return;
        drops!.Handler(null);
        // Redraws the current tab a second time, now with the first level claimed.
        tabs.Select(tabs.Index);
    }
}
