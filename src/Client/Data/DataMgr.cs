using System.Reflection;
using System.Text.Json;
using Halvost.Game.Account;

namespace Halvost.Game;

/// <summary>
/// What the client knows and works out about its player. The services keep the server's records; this store answers
/// what follows from them, and holds what only this device knows.
/// </summary>
public sealed partial class DataMgr : Singleton<DataMgr>
{
    readonly EventGroup eventGroup = new();
    readonly HashSet<Delegate> heard = [];

    /// <summary>Features add their badges and sources of stats as marked methods, each beside its own data.</summary>
    public DataMgr()
    {
        foreach (var method in typeof(DataMgr).GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            foreach (var mark in method.GetCustomAttributes(inherit: false))
                if (mark is BadgeAttribute badge) AddBadge(method.CreateDelegate<Action>(this), badge.Items);
                else if (mark is StatsAttribute source) sources.Add(source.Source, (source, method.CreateDelegate<Action<StatsEffects>>(this)));
    }

    /// <summary>Where the player's city is asked for; nobody is asked without it.</summary>
    public static string RegionUrl { get; set; } = "";

    /// <summary>Made anew by every login.</summary>
    public AccountData Data { get; private set; } = new();

    /// <summary>A login is being taken over: values change, but nothing of it is news for the player.</summary>
    public bool IsFilling { get; private set; }

    public override void OnUpdate()
    {
        EndBlessings();
        Deferred.RunAll();
    }

    public override void OnDestroy()
    {
        eventGroup.Clear();
        farmTimer?.Kill();
        Deferred.Reset();
    }

    /// <summary>Subscribes once, however many logins ask for it.</summary>
    void Hear<T>(Action<T> handler) where T : class, IEventMessage
    {
        if (heard.Add(handler)) eventGroup.AddListener(handler);
    }

    /// <summary>First step of a login, once the account's document is open.</summary>
    public void SetInitialData()
    {
        IsFilling = true;
        Data = new()
        {
            AdData = AccountStore.Load<AdData>(adDataKey),
            SettingData = AccountStore.Load<SettingData>(settingDataKey),
            AssignmentBoom = AccountStore.Load<AssignmentBoomData>(assignmentBoomKey),
            RelicData = AccountStore.Load<RelicData>(relicDataKey),
        };
        if (RegionUrl.Length > 0) AskRegion(Data).Forget();
    }

    static async Task AskRegion(AccountData account)
    {
        try
        {
            var (code, body) = await NetworkMgr.Inst.RequestUrl(RegionUrl);
            if (code != 200) return;
            using var answer = JsonDocument.Parse(body);
            account.Region = answer.RootElement.GetProperty("data").GetProperty("city").GetString() ?? "";
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or JsonException or KeyNotFoundException or InvalidOperationException)
        {
            Log.Info($"Region: {e.Message}");
        }
    }

    /// <summary>Last step of a login.</summary>
    public void LoginCheck()
    {
        // Whatever adds to the fighting power has its records now.
        RefreshStats([.. sources.Keys]);
        ApplySettings();
        InitBadges();
        IsFilling = false;
        HoldBackBooms();
        CheckBills();
    }

    /// <summary>Everything has today's records.</summary>
    public void NewDay()
    {
        TurnMarket();
        MarketDataChange.SendEventMessage();
        owedGoods.Run(FetchOwedGoods);
        RefreshAllRedDots();
    }

    /// <summary>Has the host look for purchases that were paid but never delivered.</summary>
    static void CheckBills()
    {
        if (!SdkMgr.Exists) return;
        var player = UserService.Inst.PlayerData;
        SdkMgr.Inst.cvSdkCheckFailBill($"{player.ServerData.ServerId}", $"{player.BaseData.PlayerUid}", SdkMgr.Inst.cvUId ?? "", "sPcText");
    }

    /// <summary>Seconds since the offline income was last collected.</summary>
    public int GetOfflineTime() => OfflineService.Inst.Data.RecoveryTime is var since and > 0 ? (int)(TimeHelper.GetTimeStamp() - since) : 0;
}
