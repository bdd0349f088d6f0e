namespace Halvost.UI;

/// <summary>What every window with something on sale does.</summary>
public static class ShopItemExt
{
    const int DiscountText = 533001, LineStyle = 1, BoxStyle = 2;

    /// <summary>Its name, which may tell how many were bought and how many there are.</summary>
    public static string GetShownName(this CfgShopItem item) =>
        string.Format(CultureInfo.InvariantCulture, L10nHelper.GetLanguage(item.Name) ?? item.Sku, DataMgr.Inst.GetShopBuyCnt(item), item.PurchaseLimit);

    /// <summary>Buys it, whatever it is paid with, or says why not.</summary>
    /// <param name="price">As shown, where that is less than the row's.</param>
    public static void HandlerShopItem(CfgShopItem cfg, Action? buySuccess = null, IReadOnlyList<Item>? price = null) =>
        ShopService.Inst.Purchases.Run(() => Buy(cfg, buySuccess, price ?? cfg.PropPrice));

    static async Task Buy(CfgShopItem cfg, Action? buySuccess, IReadOnlyList<Item> price)
    {
        switch (cfg.BuyType)
        {
            case ShopBuyType.Prop when ShowCommonTipsEvent.CheckPropsAndSendEventMessage(price): break;
            case ShopBuyType.Prop or ShopBuyType.Free:
                var (error, _) = await ShopService.Inst.RequestShopBuy(cfg.Id);
                if (error == ErrorCode.None) buySuccess?.Invoke();
                break;
            case ShopBuyType.Iap:
                await ShopService.Inst.RequestShopIap(cfg.Id, buySuccess);
                break;
            default:
                Log.Error("未知购买方式");
                break;
        }
    }

    /// <summary>For the window of one offer: it closes once the player has that, wherever he bought it.</summary>
    public static void CloseWhenBought(this UIWindow window, CfgShopItem item)
    {
        var events = new EventGroup();
        events.AddListener<ShopItemBuySuccessEvent>(_ => Check());
        events.AddListener<ShopDataChangeEvent>(_ => Check());
        window.AtClose(events.Clear);

        void Check()
        {
            if (!DataMgr.Inst.ShopAllowBuy(item)) window.Close();
        }
    }

    /// <summary>Hides the tag of what is not cheaper than usual.</summary>
    public static void ShowDiscount(this Text label, Image tag, CfgShopItem item)
    {
        tag.Node.SetActive(item.DiscountValue != 0);
        label.Value = L10nHelper.Text(DiscountText, item.DiscountValue);
    }

    /// <summary>What it holds, as many things as there are cells.</summary>
    public static void ShowItems(IReadOnlyList<RewardPropComps> cells, CfgShopItem item) => ShowItems(cells, item.ShopItems);

    /// <summary>The same for rewards of any kind. A tap tells what a thing is.</summary>
    public static void ShowItems(IReadOnlyList<RewardPropComps> cells, IReadOnlyList<Item> items)
    {
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i];
            cell.Root.SetActive(i < items.Count);
            if (i >= items.Count) continue;
            var thing = items[i];
            cell.SetProp(thing.Id, thing.Num);
            cell.SetClick(() => UniWindowHelper.ShowResTips(thing.Id, cell.Root.WorldPosition));
        }
    }

    /// <summary>The same for large cells.</summary>
    public static void SetItemShopQualityBoxPropCompsItemList(IReadOnlyList<ItemPropNumComps> cells, IReadOnlyList<Item> items)
    {
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Root.SetActive(i < items.Count);
            if (i < items.Count) cells[i].Init(items[i].Id, items[i].Num, showTips: true);
        }
    }

    /// <summary>Fills the card of a pack, in the style that its row names.</summary>
    public static void SetPackageData(this ItemShopPackageComps cell, CfgShopItem item)
    {
        cell.mTmptitle.Value = item.GetShownName();
        cell.mTmpDisCount.ShowDiscount(cell.mImgDisCount, item);
        cell.mShopBuyBtnCompsbuy.Show(item);
        if (TableMgr.Tables.TbShopItemStyle.GetOrDefault(item.Style) is not { Style: LineStyle or BoxStyle } style)
        {
            Log.Error($"Id = {item.Id} 没有这个样式");
            return;
        }
        SpriteLoadHelper.LoadSprite(cell.mImgbg, style.BgPath);
        cell.mTransrectNode.SetActive(style.Style == LineStyle);
        cell.mTransboxNode.SetActive(style.Style == BoxStyle);
        if (style.Style == BoxStyle) SetItemShopQualityBoxPropCompsItemList(cell.mItemPropNumCompsItemList, item.ShopItems);
        else
            for (var i = 0; i < cell.mSkuHolderCompsskuHolderList.Count; i++)
            {
                var holder = cell.mSkuHolderCompsskuHolderList[i];
                holder.Root.SetActive(i < item.ShopItems.Count);
                if (i < item.ShopItems.Count) holder.RefData(item.ShopItems[i]);
            }
        var place = 0;
        foreach (var tag in cell.mTransTag) tag.SetActive(place++ < style.Tag.Count);
    }
}
