using System.Text.Json;

namespace Halvost.Game;

/// <summary>Purchases through the host's own store, beside the world's orders.</summary>
public sealed class GoodsMgr : Singleton<GoodsMgr>
{
    const int NotReadyText = 700001, RestoringText = 700002;

    int uiWaitingOpeId;

    public override void OnCreate(object? arg) => SdkMgr.Inst.IapCallBack += OnIapCallBack;

    public override void OnDestroy()
    {
        if (SdkMgr.Exists) SdkMgr.Inst.IapCallBack -= OnIapCallBack;
    }

    // The first purchase has its gifts elsewhere; here nothing is left to claim.
    public bool IsFirstBuyOwned() => true;
    public bool IsFirstBuyAllowRec() => false;

    void OnIapCallBack(IapBuyType type, int code, string text)
    {
        // The host still works on it.
        if (type is IapBuyType.Completed or IapBuyType.ConsumeFail) return;
        if (type == IapBuyType.ConsumeSuccess) Record(text);
        UIWaitingSwitchEvent.Close(uiWaitingOpeId, false);
    }

    static void Record(string token)
    {
        if (SdkMgr.Inst.GetGooglePurchaseInfo(token) is not (true, var sku, { } purchase) || TableMgr.Tables.TbShopItem.DataList.Find(i => i.Sku == sku) is not { } item) return;
        // The token alone lets somebody use the purchase: it stays here.
        var text = JsonSerializer.Serialize(new { purchase.orderId, purchase.productId, purchase.purchaseState, purchase.obfuscatedAccountId, purchase.obfuscatedProfileId });
        SdkEventHelp.Current?.ShopOrderRecord(text, item.Id, $"{item.Page}");
    }

    /// <summary>Buys from the host's store. What was paid there and never used up is used up first.</summary>
    public void AndroidBuyShopItemGoogle(CfgShopItem item)
    {
        if (item.Sku.Length == 0) return;
        var sdk = SdkMgr.Inst;
        if (!sdk.IsAllowBuy())
        {
            ShowCommonTipsEvent.SendEventMessage(NotReadyText);
            sdk.InitBilling();
            return;
        }
        sdk.QueryOverAction = () =>
        {
            if (!sdk.IsBuy(item.Sku))
            {
                sdk.purchaseInApp(item.Sku);
                return;
            }
            ShowCommonTipsEvent.SendEventMessage(RestoringText);
            foreach (var purchase in sdk.QueryItems[item.Sku].ToArray()) sdk.consumeAsync(purchase.purchaseToken, true);
        };
        sdk.queryPurchasesInApp();
        uiWaitingOpeId = UIWaitingSwitchEvent.Open(0, 30);
    }
}
