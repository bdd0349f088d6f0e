namespace Halvost.UI;

/// <summary>What the guild's coins buy, anew each week.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildMall : GuildWindow<UIGuildMallComps>
{
    IReadOnlyList<CfgShopItem> goods = [];
    long left = -1;

    protected override void OnCreate() => Comps.mBtnClose.onClick = Close;

    protected override void OnOpen()
    {
        Listen<GuildInfoDataChangeEvent>(_ => Show());
        Listen<PropsNumUpdateEvent>(_ => Show());
        Listen<ShopItemBuySuccessEvent>(_ => Show());
        BindChat(Comps.mOBtnchat, Comps.mTmpchat);
        BindCoins(Comps.mImgResNum, Comps.mTmpResNum);
        goods = TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Union);
        left = -1;
        Show();
        OnUpdate();
    }

    protected override void OnClose() => Comps.mLVMSRectLists.Clear();

    protected override void OnUpdate()
    {
        var now = Service.Data is null ? 0 : Math.Max(0, Data.GuildShop.ResetTime - TimeHelper.GetTimeStamp());
        if (now == left) return;
        left = now;
        Comps.mTmpTime.Value = now > GameDay ? TimeHelper.Seconds2MaxUnit(now) : TimeHelper.Seconds2ClockTime((int)now);
    }

    const long GameDay = 86400;

    void Show()
    {
        var level = Service.Level;
        Comps.mLVMSRectLists.Show<GuildMallCellComps>(goods.Count, (cell, i) => cell.Show(goods[i], level));
    }
}

public sealed partial class GuildMallCellComps
{
    const int LimitText = 5009103, ForeverText = 5009104;

    public void Show(CfgShopItem item, int level)
    {
        var thing = item.ShopItems[0];
        mTmpName.Value = L10nHelper.Text(thing.CfgProps.Name);
        mTmpLimit.Value = item.ShopLimitType == ShopLimitType.None ? ""
            : L10nHelper.Text(item.ShopLimitType == ShopLimitType.Forever ? ForeverText : LimitText, DataMgr.Inst.GetShopBuyCnt(item), item.PurchaseLimit);
        mRewardPropCompsItemRewardProp.SetProp(thing.Id, thing.Num);
        mRewardPropCompsItemRewardProp.SetClick(() => UniWindowHelper.ShowResTips(thing.Id, mRewardPropCompsItemRewardProp.Root.WorldPosition));
        mShopBuyBtnCompsBuy.Show(item);
        // Sold to guilds up to a level.
        mTransBuyLock.SetActive(item.PriceDes[0] < level);
    }
}
