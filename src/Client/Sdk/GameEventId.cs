namespace Halvost.Game;

/// <summary>How far a start has come, for the analytics.</summary>
public static class GameEventId
{
    public const int Error = -1;
    public const int Start = 1000;
    public const int StartLoadTables = 1010;
    public const int EndLoadTables = 1011;
    public const int StartGameInit = 2000;
    public const int StartGameLogin = 3000;
    public const int EndSdkLogin = 3002;
    public const int EndFirstLogin = 3003;
    public const int EndGetServers = 3004;
    public const int EndGameLogin = 3001;
    public const int Preloading = 6000;
    public const int PreloadingOver = 6001;
    public const int StartOpenShow = 4000;
    public const int EndOpenShow = 4001;
    public const int MainPage = 100000;

    public static void Track(int id) => SdkMgr.Inst.trackEvents("game_event", new() { ["game_event_id"] = id });
}

/// <summary>What happens to ads and to the store.</summary>
public static class SdkEventId
{
    public const int AdLoad = 1;
    public const int AdLoadFailed = 2;
    public const int AdCreate = 3;
    public const int GoogleSetupSuccess = 101;
    public const int GoogleSetupFail = 102;
    public const int GoogleSetupError = 103;
    public const int GoogleQueryFail = 104;
    public const int GoogleQueryError = 105;
    public const int GoogleQuerySuccess = 106;

    public static void Track(int id) => SdkMgr.Inst.trackEvents("sdk_err", new() { ["excel_id"] = id });
}
