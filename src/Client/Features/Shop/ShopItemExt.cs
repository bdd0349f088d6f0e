using System.Globalization;
using Buf;
using Cfg;
using Cfg.Purchase;

namespace Halvost.UI;

/// <summary>What every window with something on sale does.</summary>
public static class ShopItemExt
{
    /// <summary>Its name, which may tell how many were bought and how many there are.</summary>
    public static string GetShownName(this CfgShopItem item) =>
        string.Format(CultureInfo.InvariantCulture, L10nHelper.GetLanguage(item.Name) ?? item.Sku, DataMgr.Inst.GetShopBuyCnt(item), item.PurchaseLimit);

    /// <summary>Buys it, or says why not.</summary>
    public static void HandlerShopItem(CfgShopItem cfg, Action? buySuccess = null) => Buy(cfg, buySuccess).Forget();

    static async Task Buy(CfgShopItem cfg, Action? buySuccess)
    {
        switch (cfg.BuyType)
        {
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
}
