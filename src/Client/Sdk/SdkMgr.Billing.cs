namespace Halvost.Game;

// The host's own store: what it sells, and what it says was bought.
public sealed partial class SdkMgr
{
    /// <summary>The store is ready to sell.</summary>
    public bool IsInitBili { get; set; }

    /// <summary>When the host has told all that was bought before.</summary>
    public Action? QueryOverAction { get; set; }

    /// <summary>Purchases by SKU.</summary>
    public OrderedMap<string, List<GooglePurchaseProto>> QueryItems { get; } = new();

    /// <summary>In the order in which they were registered.</summary>
    public List<string> AppSku { get; } = [];
    public List<string> SubSku { get; } = [];

    public event Action<IapBuyType, int, string>? IapCallBack;
    public event Action<IapVerifyType, int>? IapVerifyTypeCallBack;

    public void AddSku(string sku) => AppSku.Add(sku);
    public void InitBilling() => mSdk.initBilling(AppSku, SubSku);
    public bool IsAllowBuy() => IsInitBili;

    public void RunIapCallBack(IapBuyType type, int code, string text) => IapCallBack?.Invoke(type, code, text);
    public void RunIapVerifyCallBack(IapVerifyType type, int code) => IapVerifyTypeCallBack?.Invoke(type, code);

    public void queryPurchasesInApp()
    {
        QueryItems.Clear();
        mSdk.queryPurchasesInApp();
    }

    public void consumeAsync(string purchaseToken, bool isShowLoading = false)
    {
        Log.Warn("开始消耗");
        mSdk.consumeAsync(purchaseToken);
    }

    public void updateStatus(string orderId, int status)
    {
        Log.Warn($"更新发货状态 status={status}");
        mSdk.updateStatus(orderId, status);
    }

    public void purchaseInApp(string skuid) => mSdk.purchaseInApp(skuid);
    public void purchaseInAppByObfuscated(string skuid, string accountId, string profileId) => mSdk.purchaseInAppByObfuscated(skuid, accountId, profileId);
    public void purchaseSubs(string skuid) => mSdk.purchaseSubs(skuid);
    public void purchaseSubsByObfuscated(string skuid, string accountId, string profileId) => mSdk.purchaseSubsByObfuscated(skuid, accountId, profileId);
    public void setSkuId(string sku) => mSdk.setSkuId(sku);
    public void queryPurchasesSubs() => mSdk.queryPurchasesSubs();
    public void queryHistoryInApp() => mSdk.queryHistoryInApp();
    public void queryHistorySubs() => mSdk.queryHistorySubs();
    public void isValidSubscription(string subSKU, string purchaseToken) => mSdk.isValidSubscription(subSKU, purchaseToken);
    public void firstVerifyPurchase(int responseCode) => mSdk.firstVerifyPurchase(responseCode);
    public void setExitTime(int seconds) => mSdk.setExitTime(seconds);
    public void verifyPurchase(int responseCode, IDisposable p) => mSdk.verifyPurchase(responseCode, p);
    public void verifyPurchase(int responseCode, string orderId) => mSdk.verifyPurchase(responseCode, orderId);
    public void verifyPurchase(int responseCode, IDisposable p, string notes) => mSdk.verifyPurchase(responseCode, p, notes);

    public void AddGooglePurchaseProto(string sku, GooglePurchaseProto purchase)
    {
        if (!QueryItems.TryGetValue(sku, out var list)) QueryItems[sku] = list = [];
        if (!list.Exists(p => p.purchaseToken == purchase.purchaseToken)) list.Add(purchase);
    }

    public (bool Found, string Sku, GooglePurchaseProto? Purchase) GetGooglePurchaseInfo(string token)
    {
        foreach (var (sku, list) in QueryItems)
            if (list.Find(p => p.purchaseToken == token) is { } purchase) return (true, sku, purchase);
        return (false, "", null);
    }

    public void RemoveGooglePurchaseInfo(string token)
    {
        if (GetGooglePurchaseInfo(token) is (true, var sku, { } purchase)) QueryItems[sku].Remove(purchase);
    }

    public bool IsBuy(string sku) => QueryItems.TryGetValue(sku, out var list) && list.Count > 0;

    public string GetToken(string sku) =>
        QueryItems.TryGetValue(sku, out var list) && list.Find(p => p.productId == sku) is { } purchase ? purchase.purchaseToken : "";

    /// <summary>Consumes all that is bought and not yet used up.</summary>
    public void TryConsume(bool isShowTip = false)
    {
        // An answer may take purchases away meanwhile.
        foreach (var token in QueryItems.Values.SelectMany(l => l).Select(p => p.purchaseToken).ToArray()) consumeAsync(token);
    }
}
