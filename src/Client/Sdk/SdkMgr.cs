namespace Halvost.Game;

/// <summary>
/// The game's one way to its host: account, payment, videos and analytics. Asks the host and keeps who waits for the
/// answer; a later caller of the same question takes the place of an earlier one.
/// </summary>
public sealed partial class SdkMgr : Singleton<SdkMgr>
{
    const string rewardedAd = "RewardedAd", rewardedAdId = "rewarded";

    /// <summary>Pending answers of the host.</summary>
    public Action<bool>? cvlogoutCb;
    public Action<IReadOnlyList<string>>? cvloginSuccessCb, cvloginFailCb;
    public Action<bool, IReadOnlyList<string>>? cvPayCb;
    public Action<bool, string>? cvregCb;

    /// <summary>Runs each time the host says that it is ready.</summary>
    public Action? cvInitCb;

    /// <summary>A rewarded video can be shown.</summary>
    public event Action? AdLoadSucceeded;

    /// <summary>A rewarded video was watched to its end, for this placement.</summary>
    public event Action<string>? AdRewarded;
    public event Action? AdShow;

    public IBaseSdk mSdk { get; private set; } = null!;

    /// <summary>What the host knows the account by, of its last login.</summary>
    public string? cvUId { get; set; }

    public string OpenId { get; set; } = "";
    public bool IsCreateSdk { get; set; }
    public bool IsCreateAd { get; private set; }

    /// <summary>Makes the host that carries the game.</summary>
    public static Func<IBaseSdk> Host { get; set; } = () => new DefaultSdk();

    public override void OnCreate(object? arg) => mSdk = Host();

    public bool isCvSdkInit() => mSdk.isCvSdkInit();
    public void SetInitCb(Action callback) => cvInitCb = callback;
    public void cvSdkInit() => mSdk.cvSdkInit();

    public void cvSdkLogin(Action<IReadOnlyList<string>> success, Action<IReadOnlyList<string>> fail)
    {
        (cvloginSuccessCb, cvloginFailCb) = (success, fail);
        mSdk.cvSdkLogin();
    }

    public void cvSdkLogout(Action<bool>? callback = null)
    {
        cvlogoutCb = callback;
        mSdk.cvSdkLogout();
    }

    public void cvSdkClearAutoLogin() => mSdk.cvSdkClearAutoLogin();

    public void cvSdkPay(string serverId, string roleName, string orderId, string sku, string dsc, Action<bool, IReadOnlyList<string>> callback)
    {
        cvPayCb = callback;
        mSdk.cvSdkPay(serverId, roleName, orderId, sku, dsc);
    }

    public void cvSdkCheckFailBill(string serverId, string roleId, string sdkUid, string sPcText) =>
        mSdk.cvSdkCheckFailBill(serverId, roleId, sdkUid, sPcText);

    public void getRegoin(Action<bool, string> callback)
    {
        cvregCb = callback;
        mSdk.getRegoin();
    }

    public void setLoginAccount(string bid, string networkName)
    {
        Log.Info($"setLoginAccount={bid}");
        mSdk.setLoginAccount(bid + "00000", networkName);
    }

    // ---- analytics ----

    public void trackEvents(string eventName, OrderedMap<string, object> dictionary) => mSdk.trackEvents(eventName, dictionary);
    public void trackUserSet(OrderedMap<string, object> dictionary) => mSdk.trackUserSet(dictionary);
    public void trackUserAdd(OrderedMap<string, object> dictionary) => mSdk.trackUserAdd(dictionary);
    public void trackUserSetOnce(OrderedMap<string, object> dictionary) => mSdk.trackUserSetOnce(dictionary);
    public void adjustEvent(string token) => mSdk.adjustEvent(token);

    public void adjustEvent(string token, IReadOnlyList<string> keys, IReadOnlyList<string> va)
    {
        if (keys.Count == va.Count) mSdk.adjustEvent(token, keys, va);
        else Log.Error($"adjustEvent size diff ! token={token} keys={keys.Count} va={va.Count}");
    }

    // ---- videos ----

    /// <summary>What can wait until the game is set up: the store and the place for videos.</summary>
    public void DealyCall()
    {
        mSdk.InitOther();
        InitBilling();
        createAd(rewardedAd, rewardedAdId);
    }

    public void createAd(string type, string adId)
    {
        if (IsCreateAd) return;
        mSdk.createAd(type, adId);
        IsCreateAd = true;
        SdkEventId.Track(SdkEventId.AdCreate);
    }

    public bool hasVideo() => mSdk.hasVideo(rewardedAd);
    public void showVideo() => mSdk.showVideo(rewardedAd);

    /// <param name="pos">The placement; <see cref="AdRewarded"/> names it again.</param>
    public void showVideo(string pos) => mSdk.showVideo(rewardedAd, pos);
    public void showVideo(string pos, string cusData) => mSdk.showVideo(rewardedAd, pos, cusData);

    public void RunAdLoadSucceeded() => NextFrame(() => AdLoadSucceeded?.Invoke()).Forget();
    public void RunAdShow() => NextFrame(() => AdShow?.Invoke()).Forget();
    public void RunAdRewarded(string pos) => NextFrame(() => AdRewarded?.Invoke(pos)).Forget();

    static async Task NextFrame(Action call)
    {
        await Tasks.NextFrame();
        call();
    }
}
