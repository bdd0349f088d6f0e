namespace Halvost.Game;

// Videos and purchases.
public sealed partial class DefaultSdk
{
    public bool hasVideo(string type) => true;
    public void createAd(string type, string adId) => Answer("onAdLoaded_MaxRewardedAd");
    public void showVideo(string type) => showVideo(type, "");
    public void showVideo(string type, string pos, string cusData) => showVideo(type, pos);

    public void showVideo(string type, string pos)
    {
        Answer("onAdShow");
        Answer("onRewarded", pos);
    }

    public void cvSdkPay(string serverId, string roleName, string orderId, string sku, string dsc) => Answer("onWebPayFailed", orderId);

    public void initBilling(IReadOnlyList<string> appSku, IReadOnlyList<string> subSku) => Answer("onSetupSuccess");
    public void firstVerifyPurchase(int responseCode) => Say("firstVerifyPurchase");
    public void setSkuId(string sku) => Say($"setSkuId {sku}");
    public void purchaseInApp(string skuid) => Answer("onPurchaseCanceled");
    public void purchaseInAppByObfuscated(string skuid, string obfuscatedAccountId, string obfuscatedProfileId) => Answer("onPurchaseCanceled");
    public void purchaseSubs(string skuid) => Answer("onPurchaseCanceled");
    public void purchaseSubsByObfuscated(string skuid, string obfuscatedAccountId, string obfuscatedProfileId) => Answer("onPurchaseCanceled");
    public void queryPurchasesInApp() => Answer("onQueryPurchasesAsyncCallbackOver");
    public void queryPurchasesSubs() => Say("queryPurchasesSubs");
    public void consumeAsync(string purchaseToken) => Answer("onConsumeSuccess");
    public void queryHistoryInApp() => Say("queryHistoryInApp");
    public void updateStatus(string orderId, int status) => Say($"updateStatus {orderId} {status}");
    public void queryHistorySubs() => Say("queryHistorySubs");
    public void isValidSubscription(string subSKU, string purchaseToken) => Say($"isValidSubscription {subSKU}");
    public void verifyPurchase(int responseCode, IDisposable p) => Say("verifyPurchase");
    public void verifyPurchase(int responseCode, string orderId) => Say("verifyPurchase");
    public void verifyPurchase(int responseCode, IDisposable p, string notes) => Say("verifyPurchase");
}
