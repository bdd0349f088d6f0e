namespace Halvost.Game;

/// <summary>Looks up the id that another service knows the player by.</summary>
public sealed class OpenIdSdkMgr : Singleton<OpenIdSdkMgr>
{
    /// <summary>Address of the service. Without one nobody is asked.</summary>
    public static string Address { get; set; } = "";

    /// <param name="code">What the login at that service gave.</param>
    public async Task GetWxOpenId(string code)
    {
        if (Address.Length == 0) return;
        try
        {
            var (_, body) = await NetworkMgr.Inst.RequestUrl(Address, ("s", "App.User_OpenId.userInfoByCode"), ("code", Uri.EscapeDataString(code)), ("platForm", "WX"));
            if (body.Length > 0) SdkMgr.Inst.OpenId = body;
        }
        catch (Exception e) when (e is HttpRequestException or TimeoutException or OperationCanceledException or UriFormatException)
        {
            Log.Warn($"request err = {e.Message}");
        }
    }
}
