using static Halvost.Boot.PatchEventDefine;

namespace Halvost.Boot;

/// <summary>Shows the patch window and works out where content comes from.</summary>
sealed class FsmPatchPrepare : PatchNode
{
    static string Platform => OperatingSystem.IsAndroid() ? "Android" : OperatingSystem.IsIOS() ? "IOS" : OperatingSystem.IsBrowser() ? "WebGL" : "PC";

    public override void OnEnter()
    {
        var url = $"{GlobalSetting.CDN}/CDN/{Platform}";
        Log.Info($"GetHostServerURL={url}");
        _machine.SetBlackboardValue("HostServerURL", url);
        _machine.SetBlackboardValue("PatchWindow", PatchWindow.Create());
        _machine.ChangeState<FsmCheckAppVersion>();
    }
}

/// <summary>An outdated game must not go on: its content would not fit it.</summary>
sealed class FsmCheckAppVersion : PatchNode
{
    public override void OnEnter()
    {
        if (HasServer) Check().Forget();
        else _machine.ChangeState<FsmInitialize>();
    }

    async Task Check()
    {
        var installed = Text("AppVersion").Trim();
        int[]? mine = null, latest = null;
        try
        {
            var (_, body) = await NetworkMgr.Inst.RequestUrl($"{Text("HostServerURL")}/{installed}/{Text("AppVersionFileName")}.txt");
            Log.Info($"AppVersion:{installed} LatestVersion:{body}");
            (mine, latest) = (Parse(installed), Parse(body));
        }
        catch (Exception e) when (e is HttpRequestException or TimeoutException or OperationCanceledException or UriFormatException or InvalidOperationException)
        {
            Log.Warn(e.Message);
        }
        if (mine is null || latest is null)
        {
            Log.Warn("Check Version Failed!");
            CheckVersionFailed.SendEventMessage();
        }
        else if (mine.AsSpan().SequenceCompareTo(latest) < 0) MustUpdateApplication.SendEventMessage();
        else _machine.ChangeState<FsmInitialize>();
    }

    /// <summary>The first three numbers of a version; null for anything else.</summary>
    static int[]? Parse(string version)
    {
        var pieces = version.Split('.');
        if (pieces.Length < 3) return null;
        var numbers = new int[3];
        for (var i = 0; i < 3; i++)
            if (!int.TryParse(pieces[i], NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture, out numbers[i])) return null;
        return numbers;
    }
}

/// <summary>Finds damage before anything of the game is loaded.</summary>
sealed class FsmInitialize : PatchNode
{
    public override void OnEnter()
    {
        PatchStatesChange.SendEventMessage(PatchStatesChange.PatchState.Init, "初始化资源包！");
        Initialize().Forget();
    }

    async Task Initialize()
    {
        // Each version of the game has a folder of its own on the server.
        var host = $"{Text("HostServerURL")}/{Text("AppVersion").Trim()}/bundles/{Text("PackageName")}";
        try
        {
            await Package.Initialize(PlayMode, Boot.PackageFolder, Boot.CacheFolder, HasServer ? new RemoteContent(host, host) : null);
        }
        catch (Exception e)
        {
            Log.Warn(e.Message);
            InitializeFailed.SendEventMessage(e.Message);
            return;
        }
        StartTimes.Mark("content checked");
        Log.Info($"Init resource package version : {Package.Manifest.Version}");
        _machine.ChangeState<FsmUpdateVersion>();
    }
}
