using System.Text.Encodings.Web;
using System.Text.Json;

namespace Halvost.Game;

/// <summary>
/// The desktop as host: an account without a password, payments and videos that are only played, and analytics that stay
/// on this machine. It answers as every host does, with messages.
/// </summary>
public sealed partial class DefaultSdk : IBaseSdk
{
    readonly AnalyticsFile analytics = new();

    /// <summary>Sends a message of the host; it arrives in the next frame.</summary>
    static void Answer(string method, params string[] param)
    {
        var json = JsonSerializer.Serialize(new { OpMethod = method, Param = param }, plain);
        MainThread.Post(() => AndroidToGame.Current?.OnHandJson(json));
    }

    static readonly JsonSerializerOptions plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static void Say(string text) => Log.Info($"Win {text}");

    public void InitOther() => Say("InitOther");

    // ---- account ----

    public bool isCvSdkInit() => true;
    public void cvSdkInit() => Answer("OnCvSdkInit");
    public void cvSdkLogin() => Answer("onLoginSuccessful", "PC");
    public void cvSdkLogout() => Answer("onLogoutSuccessful");
    public void cvSdkClearAutoLogin() => Say("cvSdkClearAutoLogin");
    public void getRegoin() => Answer("onRegFailed");
    public void setExitTime(int seconds) => Say($"setExitTime {seconds}");
    public void cvSdkCheckFailBill(string serverId, string roleId, string sdkUid, string sPcText) => Say($"cvSdkCheckFailBill {serverId} {roleId}");

    // ---- analytics ----

    public void trackEvents(string eventName, OrderedMap<string, object> dictionary) => analytics.Write(eventName, dictionary);
    public void trackUserSet(OrderedMap<string, object> dictionary) => analytics.Write("user_set", dictionary);
    public void trackUserAdd(OrderedMap<string, object> dictionary) => analytics.Write("user_add", dictionary);
    public void trackUserSetOnce(OrderedMap<string, object> dictionary) => analytics.Write("user_set_once", dictionary);
    public void setLoginAccount(string bid, string networkName) => analytics.Write("login_account", new() { ["bid"] = bid, ["network"] = networkName });
    public void adjustEvent(string token) => analytics.Write("adjust", new() { ["token"] = token });

    public void adjustEvent(string token, IReadOnlyList<string> keys, IReadOnlyList<string> va)
    {
        var properties = new OrderedMap<string, object> { ["token"] = token };
        for (var i = 0; i < keys.Count; i++) properties[keys[i]] = va[i];
        analytics.Write("adjust", properties);
    }
}
