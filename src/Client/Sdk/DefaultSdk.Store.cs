using System.Text.Json;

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
        UniWindowHelper.OpenWindowAsync(new UITestVideo.Args(isWatched => Answer(isWatched ? "onRewarded" : "onAdClosed", pos)));
    }

    /// <summary>Where the world hears of payments: the order's number follows. Without it nothing can be paid.</summary>
    public static string? PayAddress { get; set; }

    public void cvSdkPay(string serverId, string roleName, string orderId, string sku, string dsc)
    {
        var item = TableMgr.Tables.TbShopItem.DataList.Find(i => i.Sku == sku);
        UniWindowHelper.OpenWindowAsync(new UITestPurchase.Args(item, isPaid => Pay(orderId, isPaid).Forget()));
    }

    /// <summary>Tells the world, as a shop's own server would; the goods come from there.</summary>
    static async Task Pay(string orderId, bool isPaid)
    {
        var isDone = isPaid && await Tell(orderId);
        const int noAnswerText = 5030011;
        if (isPaid && !isDone) ShowCommonTipsEvent.SendEventMessage(noAnswerText);
        Answer(isDone ? "onWebPaySuccessful" : "onWebPayFailed", orderId);
    }

    static async Task<bool> Tell(string orderId)
    {
        if (PayAddress is null) return false;
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(10));
        try
        {
            using var answer = await Web.Client.PostAsync(PayAddress + Uri.EscapeDataString(orderId), null, limit.Token);
            using var json = JsonDocument.Parse(await answer.Content.ReadAsStringAsync(limit.Token));
            return json.RootElement.GetProperty("Paid").GetBoolean();
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or JsonException or KeyNotFoundException or InvalidOperationException)
        {
            Log.Warn($"Payment: {e.Message}");
            return false;
        }
    }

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
