namespace Halvost.Game;

/// <summary>What each message of the host does.</summary>
sealed class AndoridInterface2
{
    const int retryLimit = 3;

    // Known, and of no consequence here.
    static readonly HashSet<string> silent =
    [
        "checkFunctionOpen", "onStart", "onResume", "onPause", "onStop", "onDestroy", "onOmbrelSdkStart", "onOmbrelSdkEnd", "showPolicy",
        "noShowPolicy", "onGDPRDisagree", "onGDPRAgree", "onAdNoFound", "onAdError", "onAdInit", "onAdView", "onAdClicked", "onAdViewEnd",
        "onAdClosed", "onAdClicked_MaxAd", "onUserRewarded_MaxRewardedAd", "onAdClicked_MaxRewardedAd", "onPurchaseCompleted",
        "onPurchasePending", "onPurchaseFailed", "onQuerySuccess", "onPurchaseHistoryResponse", "onQueryPurchasesItemCallback",
        "onQueryPurchasesAsyncCallback", "onQueryUnConsumeSuccess", "onQueryUnConsumeFail", "onVerifyFinish",
    ];

    readonly Dictionary<string, Action<IReadOnlyList<string>>> methodDict;
    int _retryCount;

    static SdkMgr Sdk => SdkMgr.Inst;

    public AndoridInterface2() => methodDict = new(StringComparer.Ordinal)
    {
        ["OnCvSdkInit"] = _ =>
        {
            Log.Error("OnCvSdkInit");
            Sdk.cvInitCb?.Invoke();
        },
        ["OnInitSDKListenerSuccess"] = _ => Log.Error("OnInitSDKListenerSuccess"),
        ["OnInitSDKListenerFail"] = _ => Log.Error("OnInitSDKListenerFail"),

        ["onLoginSuccessful"] = param => IfSdk(sdk =>
        {
            Answer(ref sdk.cvloginSuccessCb)?.Invoke(param);
            sdk.cvUId = param[0];
        }),
        ["onLoginFailed"] = param => IfSdk(sdk => Answer(ref sdk.cvloginFailCb)?.Invoke(param)),
        ["onLogoutSuccessful"] = _ => IfSdk(sdk => Answer(ref sdk.cvlogoutCb)?.Invoke(true)),
        ["onLogoutFailed"] = _ => IfSdk(sdk => Answer(ref sdk.cvlogoutCb)?.Invoke(false)),
        ["onWebPaySuccessful"] = param => IfSdk(sdk => Answer(ref sdk.cvPayCb)?.Invoke(true, param)),
        ["onWebPayFailed"] = param => IfSdk(sdk => Answer(ref sdk.cvPayCb)?.Invoke(false, param)),
        ["onRegSuccess"] = param =>
        {
            var region = param[0];
            IfSdk(sdk => Answer(ref sdk.cvregCb)?.Invoke(true, region));
        },
        ["onRegFailed"] = _ => IfSdk(sdk => Answer(ref sdk.cvregCb)?.Invoke(false, "")),
        ["onCreate"] = _ => IfSdk(sdk => sdk.IsCreateSdk = true),

        ["onAdLoadSucceeded"] = _ => Sdk.RunAdLoadSucceeded(),
        ["onAdStartLoad"] = _ => Sdk.RunAdLoadSucceeded(),
        ["onAdShow"] = _ => Sdk.RunAdShow(),
        // Whoever offered the video acts on its own placement only.
        ["onRewarded"] = param => Sdk.RunAdRewarded(param.Count > 0 ? param[0] : ""),
        ["onAdLoaded_MaxAd"] = _ =>
        {
            SdkEventId.Track(SdkEventId.AdLoad);
            Sdk.RunAdLoadSucceeded();
        },
        ["onAdLoadFailed_MaxAd"] = _ => SdkEventId.Track(SdkEventId.AdLoadFailed),
        ["onAdLoaded_MaxRewardedAd"] = _ => SdkEventId.Track(SdkEventId.AdLoad),
        ["onAdLoadFailed_MaxRewardedAd"] = _ => SdkEventId.Track(SdkEventId.AdLoadFailed),

        ["onConsumeSuccess"] = _ => Log.Info("消耗成功"),
        ["onConsumeFail"] = _ => Sdk.RunIapCallBack(IapBuyType.ConsumeFail, 0, ""),
        ["onRepeatConsume"] = _ => Sdk.RunIapCallBack(IapBuyType.RepeatConsume, 0, ""),
        ["onPurchaseCanceled"] = _ => Sdk.RunIapCallBack(IapBuyType.Canceled, 0, ""),
        ["onPurchaseError"] = _ => Sdk.RunIapCallBack(IapBuyType.Error, 0, ""),
        ["onQueryPurchasesAsyncCallbackOver"] = _ => IfSdk(sdk => sdk.QueryOverAction?.Invoke()),
        ["onQueryFail"] = _ => SdkEventId.Track(SdkEventId.GoogleQueryFail),
        ["onQueryError"] = _ => SdkEventId.Track(SdkEventId.GoogleQueryError),
        ["onSetupSuccess"] = _ => Setup(true, SdkEventId.GoogleSetupSuccess),
        ["onSetupFail"] = _ => Setup(false, SdkEventId.GoogleSetupFail),
        ["onSetupError"] = _ => Setup(false, SdkEventId.GoogleSetupError),
        ["onVerifyError"] = _ => Log.Warn("验证错误"),
    };

    /// <returns>False when there is no such operation.</returns>
    public bool Run(A2UProto message)
    {
        if (!methodDict.TryGetValue(message.OpMethod, out var method)) return silent.Contains(message.OpMethod);
        method(message.Param);
        return true;
    }

    static void IfSdk(Action<SdkMgr> then)
    {
        if (SdkMgr.Exists) then(SdkMgr.Inst);
    }

    /// <summary>Cleared before it runs: the answer may ask the next question.</summary>
    static T? Answer<T>(ref T? pending) where T : class
    {
        var callback = pending;
        pending = null;
        return callback;
    }

    void Setup(bool isReady, int id)
    {
        Sdk.IsInitBili = isReady;
        SdkEventId.Track(id);
        if (!isReady) ReSetupPay(false);
    }

    void ReSetupPay(bool isReset)
    {
        if (isReset) _retryCount = 0;
        else if (_retryCount > retryLimit) return;
        _retryCount++;
        Sdk.InitBilling();
    }
}
