using System.Text.Json;

namespace Halvost.Game;

/// <summary>Logs in to the account and to a server, the first time and after every lost connection.</summary>
public sealed partial class ServicesMgr : Singleton<ServicesMgr>
{
    const int FailedTitle = 20201, FailedText = 20202, InvalidText = 20203, NoAnswerText = 20205, NoticeTitle = 20206, NoticeText = 20207, FullText = 20212, BannedText = 20213;
    const int ServerText = 594037, TestServerText = 594040;

    int loggedInOn = -1, enteredServer;

    /// <summary>The reply of the last successful account login.</summary>
    public S2CLogin? LoginData { get; private set; }

    /// <summary>A character is being played.</summary>
    public bool HasEntered => enteredServer != 0;

    /// <summary>Whether the account login was made on the connection that stands now.</summary>
    bool IsLoggedIn => NetworkMgr.Inst.IsConnected && NetworkMgr.Inst.ConnectionSerial == loggedInOn;

    /// <summary>Shows the notice if there is one, then logs in to the account. False only when the game must quit.</summary>
    public async Task<bool> Login(bool isReConnect, bool utilSuccess)
    {
        Log.Info($"Login Start. IsReConnect: {isReConnect} UtilSuccess: {utilSuccess}");
        do
        {
            // Whoever is here before his host waits for him: only he can say whose login it is.
            if (LocalDataMgr.IsAway && !NetworkMgr.Inst.IsConnected && !await NetworkMgr.Inst.ConnectWithTips(false)) continue;
            var notice = await CheckNotice(isReConnect);
            if (!notice.LetsIn) continue;
            StartTimes.Mark("notice");
            if (LocalDataMgr.IsAway && !await FindLogin(notice, isReConnect)) continue;
            if (GetAuth().Length == 0) await TakeLogin();
            var (error, reply) = await RequestLogin(isReConnect);
            if (error == ErrorCode.TokenInvalid && !isReConnect && await TakeLogin()) (error, reply) = await RequestLogin(isReConnect);
            StartTimes.Mark("account");
            if (error == ErrorCode.None)
            {
                OnLoginSuccess(reply!);
                return true;
            }
            if (error == ErrorCode.TokenInvalid)
            {
                // The server has spoken: keeping the credential would end every later start in the same way.
                if (!isReConnect || LoginData is not null)
                {
                    LocalDataMgr.Inst.DeleteKey(Constants.AuthKey, true);
                    LocalDataMgr.Inst.Save();
                }
                await Confirm(L10nHelper.Text(FailedTitle), L10nHelper.Text(InvalidText));
                GameQuitEvent.Send();
                return false;
            }
            await Confirm(error);
            if (error != ErrorCode.AccountBanned) continue;
            // Asking again changes nothing. He keeps his login for the day when he is let in again.
            GameQuitEvent.Send();
            return false;
        } while (utilSuccess);
        return false;
    }

    static string Format(ErrorCode error)
    {
        var reason = error switch { ErrorCode.Tiemout => NoAnswerText, ErrorCode.ServerFull => FullText, ErrorCode.AccountBanned => BannedText, _ => 0 };
        return L10nHelper.Text(FailedText, L10nHelper.Text(reason) is { Length: > 0 } words ? words : error);
    }

    /// <summary>Title and text of a login that failed.</summary>
    public static (string Title, string Text) Explain(ErrorCode error) => OwnWorld.FindTrouble?.Invoke() ?? (L10nHelper.Text(FailedTitle), Format(error));

    static Task Confirm(ErrorCode error)
    {
        var (title, text) = Explain(error);
        return Confirm(title, text);
    }

    /// <summary>A dialog that only its button closes.</summary>
    public static async Task Confirm(string title, string text, bool centred = true)
    {
        var done = new Completion<bool>();
        ShowConfirmEvent.Send(title, text, () => done.TrySetResult(true), middleOrLeft: centred);
        await done;
    }

    /// <summary>Asks the server what it has to say, and shows it. A notice that can't be had is skipped.</summary>
    static async Task<Notice> CheckNotice(bool isReConnect)
    {
        string title, content;
        var notice = new Notice();
        var url = NoticeUrl ?? TableMgr.Tables.TbCommon.Data.NoticeUrl;
        if (url.Length == 0) return notice;
        try
        {
            var (code, body) = await NetworkMgr.Inst.RequestUrl(url, ("istestserver", "0"));
            Log.Info($"Notice: {code} {body}");
            notice.IsAnswered = true;
            if (code != 200 || body.Length == 0) return notice;
            using var json = JsonDocument.Parse(body);
            if (json.RootElement.TryGetProperty("Id", out var id)) notice.World = id.GetString() ?? "";
            if (json.RootElement.TryGetProperty("Tables", out var version)) notice.Tables = version.GetString() ?? "";
            var isOpen = json.RootElement.GetProperty("ServerStatus").GetBoolean();
            if (isReConnect ? isOpen : !json.RootElement.GetProperty("NoticeStatus").GetBoolean()) return notice;
            var words = json.RootElement.GetProperty("Notice");
            title = words.GetProperty("Title").GetString() ?? "";
            content = words.GetProperty("Content").GetString() ?? "";
            notice.LetsIn = isOpen;
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            Log.Error($"Notice: {e.Message}");
            return notice;
        }
        catch (Exception e) when (e is HttpRequestException or TimeoutException or OperationCanceledException or UriFormatException)
        {
            Log.Warn($"Notice: {e.Message}");
            notice.IsAnswered = e is HttpRequestException { StatusCode: not null };
            return notice;
        }
        if (content.Length == 0) (title, content) = (L10nHelper.Text(NoticeTitle), L10nHelper.Text(NoticeText));
        await Confirm(title, content, centred: false);
        return notice;
    }

    /// <summary>Where the notice is asked for instead of the address that the tables give.</summary>
    public static string? NoticeUrl { get; set; }

    /// <summary>Asks nobody when there is no login to repeat.</summary>
    public async Task<(ErrorCode Error, S2CLogin? Reply)> RequestLogin(bool isReConnect)
    {
        if (isReConnect && LoginData is null) return (ErrorCode.TokenInvalid, null);
        var result = await NetworkMgr.Inst.RequestDirect<S2CLogin>(new C2SLogin
        {
            Auth = GetAuth(),
            Token = isReConnect ? LoginData?.LoginData.Token ?? "" : "",
            DeviceUId = DeviceId.Get(),
            Version = GlobalSetting.AppVersion,
        });
        return (result.Error, result.Reply);
    }

    /// <summary>The game's own files are gone, or older than the world. False when there is nothing to be had.</summary>
    static async Task<bool> TakeLogin()
    {
        if (OwnWorld.Admit is not { } admit || await admit(GetAuth(), DeviceId.Get()) is not { } login) return false;
        LocalDataMgr.Inst.SetString(Constants.AuthKey, login, true);
        return true;
    }

    void OnLoginSuccess(S2CLogin reply)
    {
        LoginData = reply;
        loggedInOn = NetworkMgr.Inst.ConnectionSerial;
        TimeMgr.Inst.InitServerTime(reply.LoginData.ServerTime);
        LocalDataMgr.Inst.SetString(Constants.AuthKey, reply.LoginData.Auth, true);
        LocalDataMgr.Inst.Save();
    }

    public static string GetAuth() => LocalDataMgr.Inst.GetString(Constants.AuthTestKey, "", true) is { Length: > 0 } test
        ? test
        : LocalDataMgr.Inst.GetString(Constants.AuthKey, "", true);

    public Task<Result<S2CServerInfos>> RequestServerInfos() => NetworkMgr.Inst.RequestDirect<S2CServerInfos>(new C2SServerInfos());

    /// <summary>The servers to choose from, asked for until they come. Null only when the game must quit.</summary>
    public async Task<S2CServerInfos?> LoadServerInfos()
    {
        while (true)
        {
            if (!IsLoggedIn && !await Login(LoginData is not null, true)) return null;
            var result = await RequestServerInfos();
            if (result.Ok) return result.Reply;
            await Confirm(result.Error);
        }
    }

    /// <summary>Enters a server and installs the player's whole state.</summary>
    public async Task<Result<S2CServerLogin>> RequestServerLogin(int serverId)
    {
        var request = new C2SServerLogin { ServerId = serverId };
        // The connection may have been lost while the start button was showing: a new one doesn't know the account yet.
        if (!IsLoggedIn && !await Login(LoginData is not null, true)) return new(ErrorCode.TokenInvalid, null, request);
        var result = await NetworkMgr.Inst.RequestDirect<S2CServerLogin>(request);
        if (!result.Ok) return result;
        enteredServer = serverId;
        OnServerLoginSuccess(result.Reply!);
        await NetworkMgr.Inst.RequestDirect<S2CServerLoginOver>(new C2SServerLoginOver());
        ServerLoginSuccussEvent.SendEventMessage();
        return result;
    }

    /// <summary>
    /// The login after a lost connection. False: it has to be tried again. It leads back to the server that this run has
    /// entered, wherever the account has been since: the requests that wait are for that character.
    /// </summary>
    internal async Task<bool> LoginAgain()
    {
        if (!await Login(true, true)) return false;
        var infos = await RequestServerInfos();
        if (!infos.Ok) return false;
        // Nobody has entered a server yet: the account login was all there was to restore.
        return enteredServer == 0 || (await RequestServerLogin(enteredServer)).Ok;
    }

    /// <summary>A server is named by its place among its kind, not by its id.</summary>
    public static string GetServerName(S2CServerInfos infos, int serverId)
    {
        int test = 0, other = 0, found = 0;
        var isTest = false;
        foreach (var info in infos.Infos)
        {
            var place = info.IsTest ? ++test : ++other;
            if (info.Id != serverId || found != 0 && (isTest || !info.IsTest)) continue;
            (found, isTest) = (place, info.IsTest);
        }
        return L10nHelper.Text(isTest ? TestServerText : ServerText) + found.ToString(CultureInfo.InvariantCulture);
    }
}
