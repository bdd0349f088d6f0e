namespace Halvost.UI;

// Today's deals, and the three cards.
public sealed partial class UISecretShop
{
    const int LeftText = 5022108, LimitText = 5022109, DaysText = 5022113, ForeverText = 5022112;
    const int OfferText = 5022106, RunningText = 5022107;

    // ---- today's deals ----

    void RefPage1()
    {
        var rows = Rows(1);
        var gift = Comps.mSecretShopDayGiftStyle1CompsItemSecretShopDayGiftStyle1;
        gift.mTmpTitle.Value = L10nHelper.Text(rows[0].Name);
        gift.mRewardPropCompsItemRewardProp.ShowFree(rows[0]);
        gift.mPerkBtnCompsGet.ShowFree(rows[0], gift.mImgGround);
        CountDown();

        ShowDeals(Comps.mSecretShopDayStyle2CompsItemSecretShopDayStyle2, rows[1]);
        Comps.mLVSRectDays.Show<SecretShopDayStyle3Comps>(rows.Count - 2, (cell, i) => ShowDiscount(cell, rows[i + 2], i));
    }

    /// <summary>Until the next day begins; then that counts down.</summary>
    void CountDown()
    {
        var label = Comps.mSecretShopDayGiftStyle1CompsItemSecretShopDayGiftStyle1.mTmpDayTime;
        this.CountDown(label, TimeHelper.Tomorrow, left => L10nHelper.Text(TextId.NewIn, TimeHelper.Seconds2ClockTime(left)), CountDown);
    }

    /// <summary>Seven days on which the discounts are free. It is sold for as long as it runs.</summary>
    static void ShowDeals(SecretShopDayStyle2Comps cell, CfgShopItem item)
    {
        var isRunning = !DataMgr.Inst.ShopAllowBuy(item);
        cell.mTmpTitle.Value = L10nHelper.Text(item.Name);
        cell.mTmpWords.Value = L10nHelper.Text(isRunning ? RunningText : OfferText);
        cell.mRewardPropCompsPropsList.ShowThings(item.ShopItems);
        var left = isRunning ? DataMgr.Inst.GetShopItemTime(item.Id) : 0;
        cell.mTmpLimit.Value = isRunning ? L10nHelper.Text(LeftText, TimeHelper.Seconds2Left(left)) : L10nHelper.Text(LimitText, 0, item.PurchaseLimit);
        if (isRunning) cell.mPerkBtnCompsBuy.Done(PerkBtnComps.BoughtText, isOnColour: true);
        else cell.mPerkBtnCompsBuy.Buy(item);
        // The last day is the one that ends at the end of the offer.
        var today = isRunning ? cell.mPerkDayCompsDays.Count - 1 - (int)((left - 1) / GameCalendar.Day) : -1;
        var gems = Rows(1).Skip(2).SelectMany(row => row.ShopItems).Where(thing => thing.CfgProps.Type == PropsType.Gem).Sum(thing => (int)thing.Num);
        for (var i = 0; i < cell.mPerkDayCompsDays.Count; i++) cell.mPerkDayCompsDays[i].Show(i, today, gems);
    }

    void ShowDiscount(SecretShopDayStyle3Comps cell, CfgShopItem item, int index)
    {
        var isOpen = DataMgr.Inst.ShopAllowBuy(item);
        var isFree = isOpen && DataMgr.Inst.IsAllowIapDayGiftCnt(index);
        cell.mTmpTitle.Value = L10nHelper.Text(item.Name);
        cell.mTmpLimit.Value = L10nHelper.Text(LimitText, DataMgr.Inst.GetShopBuyCnt(item), item.PurchaseLimit);
        cell.mRewardPropCompsPropsList.ShowThings(item.ShopItems);
        SpriteLoadHelper.LoadSprite(cell.mImgGround, isFree ? "kit/row-claimable" : isOpen ? "kit/row" : "kit/row-claimed");
        if (isFree) cell.mPerkBtnCompsBuy.Claim(() => claims.Run(Claim));
        else if (isOpen) cell.mPerkBtnCompsBuy.Buy(item);
        else cell.mPerkBtnCompsBuy.Done(PerkBtnComps.BoughtText);

        async Task Claim()
        {
            if (!DataMgr.Inst.IsAllowIapDayGiftCnt(index)) return;
            var (error, reply) = await SecretShopService.Inst.RequestSecretShopDailyDiscountReward(index);
            if (error == ErrorCode.None) reply!.DropDatas.HandlerUICommGet();
        }
    }

    // ---- the cards ----

    void RefPage4()
    {
        var rows = Rows(4);
        var gift = Comps.mSecretShopPrivilegeStyle1CompsItemSecretShopPrivilegeStyle1;
        SpriteLoadHelper.LoadSprite(gift.mImgPropIcon, rows[0].ShopItems[0].CfgProps.Icon);
        gift.mTmpTitle.Value = L10nHelper.Text(rows[0].Name);
        gift.mTmpPropNum.Value = $"x{rows[0].ShopItems[0].Num}";
        gift.mPerkBtnCompsBuy.ShowFree(rows[0], gift.mImgGround);

        var (store, common) = (DataMgr.Inst, TableMgr.Tables.TbCommon.Data);
        ShowCard(Comps.mSecretShopPrivilegeStyle2CompsVip, 0, rows[1], common.VipCardDayProp, store.IsBuyVipCard(), store.IsAllowRecVipCardDayReward(), L10nHelper.Text(ForeverText));
        ShowCard(Comps.mSecretShopPrivilegeStyle2CompsMonth, 1, rows[2], common.MonthDayProp, store.IsBuyMonthCard(), store.IsAllowRecMonthCardDayReward(),
            Left(store.IsBuyMonthCard(), store.GetMonthCardTime(), ShopLimits.MonthCardDays));
        ShowCard(Comps.mSecretShopPrivilegeStyle2CompsWeek, 2, rows[3], common.WeekCardDayProp, store.IsBuyWeekCard(), store.IsAllowRecWeekCardDayReward(),
            Left(store.IsBuyWeekCard(), store.GetWeekCardTime(), ShopLimits.WeekCardDays));
    }

    static string Left(bool isOwned, int seconds, int days) => isOwned ? L10nHelper.Text(LeftText, TimeHelper.Seconds2Left(seconds)) : L10nHelper.Text(DaysText, days);

    static readonly (string Ground, string Flag, int[] Benefits)[] cards =
    [
        ("kit/card-pink", "icon/card-vip", [5022120, 5022121, 5022122, 5022123]),
        ("kit/card-blue", "icon/card-month", [5022124, 5022125, 5022126]),
        ("kit/card-teal", "icon/card-week", [5022130, 5022131]),
    ];

    void ShowCard(SecretShopPrivilegeStyle2Comps cell, int index, CfgShopItem item, IReadOnlyList<Item> daily, bool isOwned, bool isOpen, string duration)
    {
        var (ground, flag, benefits) = cards[index];
        SpriteLoadHelper.LoadSprite(cell.mImgGround, ground);
        SpriteLoadHelper.LoadSprite(cell.mImgvipFlag, flag);
        cell.mTmpTitle.Value = L10nHelper.Text(item.Name);
        cell.mTmprightTitle.Value = duration;
        var lines = (ReadOnlySpan<(Node Line, Text Words)>)[(cell.mTransLine0, cell.mTmpt0), (cell.mTransLine1, cell.mTmpt1), (cell.mTransLine2, cell.mTmpt2), (cell.mTransLine3, cell.mTmpt3)];
        for (var i = 0; i < lines.Length; i++)
        {
            lines[i].Line.SetActive(i < benefits.Length);
            if (i < benefits.Length) lines[i].Words.Value = L10nHelper.Text(benefits[i]);
        }
        var (first, second) = (item.ShopItems[0], item.ShopItems.Count == 2 ? item.ShopItems[1] : null);
        ShowGood(cell.mBtnPropIcon, cell.mImgPropIcon, cell.mTmpPropNum, first);
        cell.mImgPropIcon2.Node.SetActive(second is not null);
        cell.mTmpPropNum2.Node.SetActive(second?.Num > 1);
        if (second is not null) ShowGood(cell.mBtnPropIcon2, cell.mImgPropIcon2, cell.mTmpPropNum2, second);
        cell.mRewardPropCompsPropsList.ShowThings(daily);

        if (!isOwned) cell.mPerkBtnCompsBuy.Buy(item);
        else if (isOpen) cell.mPerkBtnCompsBuy.Claim(() => claims.Run(Claim));
        else cell.mPerkBtnCompsBuy.Done(PerkBtnComps.ClaimedText, isOnColour: true);

        async Task Claim()
        {
            var (isOk, drops) = await DataMgr.Inst.RecVipCardDayReward(index);
            if (!isOk) return;
            drops!.FlyFrom(cell.mRewardPropCompsPropsList, daily);
            RefPage4();
        }
    }

    static void ShowGood(UIButtonSuper picture, Image icon, Text number, Item good)
    {
        picture.Tells(good.Id);
        SpriteLoadHelper.LoadSprite(icon, good.CfgProps.Icon);
        number.Value = Amounts.Of(good.CfgProps.Type, good.Num);
    }
}

public sealed partial class PerkDayComps
{
    /// <param name="today">-1 when the days have not begun.</param>
    public void Show(int day, int today, int gems)
    {
        mTmpNum.Value = day < today ? "" : $"{day + 1}";
        mTransGems.SetActive(day >= today);
        mTmpGems.Value = $"{gems}";
        mTransPast.SetActive(day < today);
        SpriteLoadHelper.LoadSprite(mImgGround, day < today ? "kit/cell-bare-uncommon" : day == today ? "kit/cell-bare-legendary" : "kit/cell-empty");
    }
}
