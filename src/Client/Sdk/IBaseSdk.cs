namespace Halvost.Game;

/// <summary>
/// What the game can ask of the host that carries it. Answers come later, as messages to <see cref="AndroidToGame"/>.
/// A host leaves out what it does not offer.
/// </summary>
public interface IBaseSdk
{
    void InitOther() { }
    bool hasVideo(string type);
    void showVideo(string type) { }
    void showVideo(string type, string pos) { }
    void showVideo(string type, string pos, string cusData) { }
    void createAd(string type, string adId) { }

    /// <summary>Properties travel in their order; values are whole numbers, single floats or texts.</summary>
    void trackEvents(string eventName, OrderedMap<string, object> dictionary) { }
    void trackUserSet(OrderedMap<string, object> dictionary) { }
    void trackUserAdd(OrderedMap<string, object> dictionary) { }
    void trackUserSetOnce(OrderedMap<string, object> dictionary) { }
    void setLoginAccount(string bid, string networkName) { }
    void setExitTime(int seconds) { }

    void initBilling(IReadOnlyList<string> appSku, IReadOnlyList<string> subSku) { }
    void firstVerifyPurchase(int responseCode) { }
    void setSkuId(string sku) { }
    void purchaseInApp(string skuid) { }
    void purchaseInAppByObfuscated(string skuid, string obfuscatedAccountId, string obfuscatedProfileId) { }
    void purchaseSubs(string skuid) { }
    void purchaseSubsByObfuscated(string skuid, string obfuscatedAccountId, string obfuscatedProfileId) { }
    void queryPurchasesInApp() { }
    void queryPurchasesSubs() { }
    void consumeAsync(string purchaseToken) { }
    void queryHistoryInApp() { }
    void updateStatus(string orderId, int status) { }
    void queryHistorySubs() { }
    void isValidSubscription(string subSKU, string purchaseToken) { }
    void verifyPurchase(int responseCode, IDisposable p) { }
    void verifyPurchase(int responseCode, string orderId) { }
    void verifyPurchase(int responseCode, IDisposable p, string notes) { }

    void adjustEvent(string token, IReadOnlyList<string> keys, IReadOnlyList<string> va) { }
    void adjustEvent(string token) { }

    void getRegoin() { }
    bool isCvSdkInit();
    void cvSdkInit() { }
    void cvSdkLogin() { }
    void cvSdkLogout() { }
    void cvSdkClearAutoLogin() { }
    void cvSdkPay(string serverId, string roleName, string orderId, string sku, string dsc) { }
    void cvSdkCheckFailBill(string serverId, string roleId, string sdkUid, string sPcText) { }
}
