namespace Halvost.UI;

/// <summary>Tickets for today, and gifts that last: one after the other.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIArenaGift : UIPopup<UIArenaGiftComps>
{
    /// <summary>Three sentences for each gift that lasts.</summary>
    const int BenefitText = 710001, Benefits = 3;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<ShopItemBuySuccessEvent>(e => OnBought(e.CfgId));
        Listen<ShopDataChangeEvent>(_ => Draw());
        Draw();
    }

    void OnBought(int id)
    {
        Draw();
        // It opens the sale of the shop.
        if (id == TableMgr.Tables.TbCommon.Data.ArenaGiftIds[^1]) ArenaServices.Inst.RequestLeagueRankList().Forget();
    }

    void Draw()
    {
        var today = TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.ArenaGift).Where(item => item.SubPage == 0).ToList();
        for (var i = 0; i < Comps.mArenaGift1CompsGiftList.Count; i++) Comps.mArenaGift1CompsGiftList[i].Show(today[i]);
        DrawLasting();
        DrawEffects();
    }

    /// <summary>The first that he does not have yet.</summary>
    void DrawLasting()
    {
        var (gifts, card) = (TableMgr.Tables.TbCommon.Data.ArenaGiftIds, Comps.mArenaGiftForverCompsItemArenaGiftForver);
        var index = gifts.FindIndex(id => DataMgr.Inst.ShopAllowBuy(TableMgr.Tables.TbShopItem.Get(id)));
        if (index < 0) index = gifts.Count - 1;
        var gift = TableMgr.Tables.TbShopItem.Get(gifts[index]);
        SpriteLoadHelper.LoadSprite(card.mImgBg, index switch { 0 => "kit/card-blue", 1 => "kit/card-violet", _ => "kit/card-dark" });
        card.mTmptitle.Value = gift.GetShownName();
        var common = TableMgr.Tables.TbCommon.Data;
        // The last one counts the tenths that are left of a price.
        var (daily, isSale) = (common.ArenaGiftDayRec[gift.Id].Num, index == gifts.Count - 1);
        ReadOnlySpan<BigInteger> amounts = [isSale ? 100 - 10 * daily : daily, common.ArenaGiftScoreAddition[gift.Id], common.ArenaGiftCoinAddition[gift.Id]];
        for (var i = 0; i < Benefits; i++) card.mTmpqyList[i].Value = L10nHelper.Text(BenefitText + Benefits * index + i, amounts[i]);
        ShopItemExt.ShowItems(card.mRewardPropCompsItemList, gift);
        card.mShopBuyBtnCompsbuy.Show(gift);
    }

    void DrawEffects()
    {
        var (common, shop, now) = (TableMgr.Tables.TbCommon.Data, ShopService.Inst.Data, TimeHelper.GetTimeStamp());
        var last = ArenaGifts.Last(shop, now);
        Comps.mTmpqyScoreAdd.Value = $"+{common.ArenaGiftScoreAddition.GetValueOrDefault(last)}%";
        Comps.mTmpqyResAdd.Value = $"+{common.ArenaGiftCoinAddition.GetValueOrDefault(last)}%";
        Comps.mTmpqyRes1.Value = $"+{ArenaGifts.MoreTickets(shop, now)}";
        Comps.mTmpqyRes2.Value = $"+{ArenaGifts.Letters(shop, now)}";
        foreach (var (icon, gift) in (ReadOnlySpan<(Engine.Image, int)>)[(Comps.mImgqyicon1, 0), (Comps.mImgqyicon2, 1)])
            if (common.ArenaGiftDayRec.TryGetValue(common.ArenaGiftIds[gift], out var item)) SpriteLoadHelper.LoadSprite(icon, item.CfgProps.Icon);
    }
}

public sealed partial class ArenaGift1Comps
{
    const int TodayText = 5003033;

    public void Show(CfgShopItem gift)
    {
        mTmpName.Value = gift.GetShownName();
        mTmpLimit.Value = L10nHelper.Text(TodayText, DataMgr.Inst.GetShopBuyCnt(gift), gift.PurchaseLimit);
        ShopItemExt.ShowItems(mRewardPropCompsItemList, gift);
        mShopBuyBtnCompsBuy.Show(gift);
    }
}
