namespace Halvost.Boot;

/// <summary>Begins the game: what the whole process must be like, the first singletons, then the content.</summary>
public sealed class Boot : Component, IUpdated
{
    bool isStarted, isHostReady;

    /// <summary>Where the content lies that came with the game, and where newer content is kept.</summary>
    public static string PackageFolder { get; set; } = "package";
    public static string CacheFolder { get; set; } = "cache";

    /// <summary>Whether the next start makes damaged content anew, as it can where the sources lie.</summary>
    public static bool MendsPackage { get; set; }

    /// <summary>The tables are there; nobody has asked a server for anything yet.</summary>
    public static Func<Task<bool>>? OnContentReady { get; set; }

    public PlayMode PlayMode { get; init; } = PlayMode.Offline;

    protected override void OnCreate()
    {
        UseCulture();
        GlobalSetting.AppVersion = BootText.Read(GlobalSetting.VersionFileName);
        Log.Level = LogLevel.Warn;
        Secret.Prepare();
    }

    /// <summary>Numbers and dates are the same on every machine, whatever its language.</summary>
    static void UseCulture()
    {
        // The process has no data of cultures, so the few patterns that differ are written out.
        var culture = new CultureInfo("en-US");
        var dates = culture.DateTimeFormat;
        (dates.ShortDatePattern, dates.LongDatePattern) = ("M/d/yyyy", "dddd, MMMM d, yyyy");
        (dates.ShortTimePattern, dates.LongTimePattern) = ("h:mm tt", "h:mm:ss tt");
        var numbers = culture.NumberFormat;
        (numbers.CurrencySymbol, numbers.CurrencyNegativePattern) = ("$", 1);
        (numbers.PercentPositivePattern, numbers.PercentNegativePattern) = (1, 1);
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = culture;
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = culture;
    }

    public void Update()
    {
        if (isStarted) return;
        isStarted = true;
        SingletonRegistry.Create<LocalDataMgr>();
        SingletonRegistry.Create<NetworkMgr>();
        SingletonRegistry.Create<SdkMgr>();
        SingletonRegistry.Create<OpenIdSdkMgr>();
        Node.Add(new AndroidToGame());
        Log.MessageReceived += ApplicationOnLogMessageReceived;
        var isReady = SdkMgr.Inst.isCvSdkInit();
        Log.Warn($"isCvSdkInit {(isReady ? "true" : "false")}");
        if (isReady) SdkInitCb();
        else SdkMgr.Inst.cvInitCb = SdkInitCb;
    }

    void SdkInitCb()
    {
        // A host may say it more than once.
        if (isHostReady) return;
        isHostReady = true;
        GameEventId.Track(GameEventId.Start);
        Node.Add(new PatchOperation(GlobalSetting.VersionFileName, GlobalSetting.AppVersion, GlobalSetting.PackageName, PlayMode));
    }

    /// <summary>The log sees to it that a failure in here does not come back.</summary>
    static void ApplicationOnLogMessageReceived(string log, string stackTrace, LogLevel type)
    {
        if (type != LogLevel.Exception || !SdkMgr.Exists) return;
        SdkMgr.Inst.trackEvents("game_event", new() { ["game_event_id"] = GameEventId.Error, ["msg"] = $"{log}\n{stackTrace}" });
    }

    protected override void OnDestroy()
    {
        Log.MessageReceived -= ApplicationOnLogMessageReceived;
        SingletonRegistry.DestroyAll();
    }
}
