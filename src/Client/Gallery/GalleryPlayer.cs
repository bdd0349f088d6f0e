using Google.Protobuf;

namespace Halvost.Game;

/// <summary>Somebody in the middle of the game, for windows that show what a player has.</summary>
public static class GalleryPlayer
{
    static readonly Dictionary<Type, Func<IMessage, IMessage?>> answers = [];

    /// <summary>Frames until an answer comes; 0 answers inside the request.</summary>
    public static int AnswerFrames { get; set; } = 1;

    /// <summary>What the server says to such a request. Requests without an answer are refused.</summary>
    public static void Answer<T>(Func<T, IMessage?> answer) where T : class, IMessage => answers[typeof(T)] = request => answer((T)request);

    internal static void ForgetAnswers() => answers.Clear();

    static async Task<IMessage?> Reply(IMessage request)
    {
        for (var i = AnswerFrames; i > 0; i--) await Tasks.NextFrame();
        return answers.GetValueOrDefault(request.GetType())?.Invoke(request);
    }

    /// <summary>Waits until the window is there and, for so many seconds, until it has come to rest.</summary>
    public static async Task<T> Sees<T>(double rest = 0.3) where T : UIWindow
    {
        while (UniWindowHelper.GetWindow<T>() is not { IsOpen: true, IsCreated: true }) await Tasks.NextFrame();
        if (rest > 0) await Tasks.Delay(rest);
        return UniWindowHelper.GetWindow<T>()!;
    }

    /// <summary>Makes the services and logs the player in.</summary>
    /// <param name="change">Sets what the entry is about.</param>
    public static void Enter(Action<S2CServerLogin>? change = null)
    {
        if (Sound.Group(nameof(SoundGroupType.UI)) is null) UniSoundHelper.InitGroups();
        if (!DataMgr.Exists)
        {
            if (!LocalDataMgr.Exists) SingletonRegistry.Create<LocalDataMgr>();
            if (!TimeMgr.Exists) SingletonRegistry.Create<TimeMgr>();
            if (!NetworkMgr.Exists) SingletonRegistry.Create<NetworkMgr>();
            if (!SdkMgr.Exists) SingletonRegistry.Create<SdkMgr>();
            if (!GoodsMgr.Exists) SingletonRegistry.Create<GoodsMgr>();
            ServicesMgr.CreateServices();
        }
        NetworkMgr.Inst.StandIn = Reply;
        // As after a start of the game, not after a lost line: nothing comes up by itself, and nothing goes on.
        SystemUnlockService.Inst.SystemUnlockData.UnlockedSystems.Clear();
        DataMgr.Inst.ForgetSteps();
        var login = Snapshot();
        change?.Invoke(login);
        // What somebody has switched there, like Auto, would change the entries after it.
        LocalDataMgr.Inst.LoadAccountData(login.PlayerData.BaseData.PlayerUid.ToString(CultureInfo.InvariantCulture));
        LocalDataMgr.Inst.DeleteAllAccountData();
        ServicesMgr.Inst.OnServerLoginSuccess(login);
    }

    static S2CServerLogin Snapshot()
    {
        var tables = TableMgr.Tables;
        var login = new S2CServerLogin
        {
            PlayerData = new()
            {
                BaseData = new() { PlayerUid = 1024, NickName = "Ada", HeadId = 0, LeaderId = tables.TbLeader.DataList[0].Id, Power = "48210000000" },
                ServerData = new(), GuideData = new(),
            },
            PropsData = new(),
            StageData = new() { CurMainStageId = 34, MaxPassedStageIds = { [(int)StageType.Main] = 33, [(int)StageType.Gem] = 4 } },
            SystemUnlockData = new(),
            CombineData = new(),
            RoleData = new() { UsingRoleId = tables.TbLeader.DataList[0].Id },
        };
        SetProp(login, PropsType.Gold, 3_480_000_000);
        SetProp(login, PropsType.Gem, 1280);
        foreach (var system in tables.TbSystemUnLock.DataList) login.SystemUnlockData.UnlockedSystems.Add((int)system.Type);
        for (var type = 0; type < 4; type++)
        {
            login.CombineData.Chests[type] = new() { Level = 12 - type, Exp = 64 };
            var packet = new CombinePacket { UsingIndex = 0 };
            for (var i = 0; i < 15; i++) packet.Cells.Add(i < 9 ? 17 - i / 2 - type : i < 12 ? 0 : -1);
            login.CombineData.Packets[type] = packet;
        }
        return login;
    }

    public static void SetProp(S2CServerLogin login, PropsType type, BigInteger count, int index = 0)
    {
        if (TableMgr.Tables.TbProps.Get(type, index) is { } row) login.PropsData.Props[row.Id] = count.ToString(CultureInfo.InvariantCulture);
    }
}
