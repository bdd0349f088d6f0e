namespace Halvost.Tests.Net;

/// <summary>The game's network layer and a whole world, stepped together on one thread with a meddling wire between them.</summary>
sealed class Online : IDisposable
{
    public const int Coin = 101, Stone = 102;

    readonly EventGroup events = new();
    readonly List<World> killed = [];
    WorldOptions options;

    public Online(WorldOptions? options = null, TableRows? tables = null, DateTime? start = null, (IFileStore Files, IKeyStore Keys)? device = null)
    {
        GameEngine.Reset();
        if (device is var (files, keys)) (Platform.Files, Platform.Keys) = (files, keys);
        if (start is { } time) ((StepClock)Platform.Clock).Start = time;
        Log.Level = LogLevel.Warn;
        TableMgr.Use((tables ?? Tables()).ToTables());
        World = new World(this.options = (options ?? new()) with { UtcNow = () => Platform.Clock.UtcNow, Uptime = () => Platform.Clock.Uptime + skipped, Seed = 1, Fault = options?.Fault ?? Console.Error.WriteLine, Handlers = [new Earn(), new Trade()] });
        Wire = new Proxy(World.Port);
        NetworkMgr.Server = ("127.0.0.1", Wire.Port);
        ServicesMgr.NoticeUrl = "";
        SingletonRegistry.Create<LocalDataMgr>();
        SingletonRegistry.Create<TimeMgr>();
        SingletonRegistry.Create<NetworkMgr>();
        ServicesMgr.CreateServices();
        Listen();
    }

    public static TableRows Tables() => new TableRows()
        .Add(new CfgProps { Id = Coin, Type = PropsType.Gold }, new CfgProps { Id = Stone, Type = PropsType.Gem })
        .Add(new CfgInitial { InitialResources = [new() { Id = Coin, Num = 100 }] })
        .Add(new CfgCommon { ChangeNameGem = 50 });

    public World World { get; private set; }
    public Proxy Wire { get; }

    /// <summary>What the dialogs said, each confirmed at once unless <see cref="Confirms"/> is off.</summary>
    public List<string> Dialogs { get; } = [];
    public Action? Waiting { get; private set; }
    public bool Confirms { get; set; } = true;
    public int Quits { get; private set; }

    /// <summary>The items as the game holds them.</summary>
    public IReadOnlyDictionary<int, BigInteger> Items => UserService.Inst.Props;

    public Player Player => World.Links.Single(l => l.Player is not null && !l.IsClosed).Player!;

    void Listen()
    {
        events.AddListener<ShowConfirmEvent>(e =>
        {
            Dialogs.Add(e.Tips);
            if (Confirms) e.OnConfirm?.Invoke();
            else Waiting = e.OnConfirm;
        });
        events.AddListener<GameQuitEvent>(_ => Quits++);
    }

    /// <summary>Seconds. Tiny where real time must pass: the web client does not run on the game's clock.</summary>
    public double FrameTime { get; set; } = 1.0 / 60;

    double skipped;

    /// <summary>Hours pass for the world without a frame of the game, which stays connected. Its own clock lags behind until it logs in again.</summary>
    public void Skip(double hours)
    {
        for (; hours > 0; hours--)
        {
            var seconds = 3600 * Math.Min(1, hours);
            ((StepClock)Platform.Clock).Start += TimeSpan.FromSeconds(seconds);
            skipped += seconds;
            Step(3);
        }
    }

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameEngine.Step(FrameTime);
            Wire.Pump();
            World.Pump();
            Wire.Pump();
        }
    }

    /// <summary>Steps until it holds; fails after so many seconds of game time.</summary>
    public void Until(Func<bool> condition, double seconds = 30)
    {
        for (var end = Time.UnscaledNow + seconds; !condition();)
        {
            Assert.True(Time.UnscaledNow < end, "it never came to that");
            Step();
        }
    }

    public T Until<T>(Task<T> task, double seconds = 30)
    {
        Until(() => task.IsCompleted, seconds);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>Account, server list, server: as the login window does it.</summary>
    public void Enter(int server = 1)
    {
        Assert.True(Until(ServicesMgr.Inst.Login(false, true)));
        Assert.True(Until(ServicesMgr.Inst.RequestServerInfos()).Ok);
        Assert.True(Until(ServicesMgr.Inst.RequestServerLogin(server)).Ok);
    }

    /// <summary>A gain of 5 coins.</summary>
    public Task<Result<S2CReceiveDaily7>> Earn() => NetworkMgr.Inst.Request<S2CReceiveDaily7>(new C2SReceiveDaily7(), r =>
    {
        if (r.Ok) HandleDropsEvent.Send(r.Reply!.DropDatas);
    });

    /// <summary>Buys two stones for 7 coins.</summary>
    public Task<Result<S2CShopBuy>> Trade() => NetworkMgr.Inst.Request<S2CShopBuy>(new C2SShopBuy { Id = 1 }, r =>
    {
        if (!r.Ok) return;
        HandleDropsEvent.Send(r.Reply!.DropDatas);
        HandleCostEvent.Send(r.Reply.CostDatas);
        ShopService.Inst.SetData(r.Reply.ShopData);
    });

    public IEnumerable<Msg> Asked(int connection) =>
        Wire.Seen.Where(f => f.ToServer && f.Connection == connection && f.Id != Msg.C2SHeartbeat).Select(f => f.Id);

    /// <summary>The world ends without a word, and another one starts from its files as they lie there.</summary>
    public void Kill()
    {
        Wire.Cut();
        killed.Add(World);
        var left = Directory.CreateDirectory(Path.Combine(options.Folder!, $"killed{killed.Count}")).FullName;
        foreach (var file in Directory.GetFiles(options.Folder!)) File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
        options = options with { Folder = left };
        World = new World(options);
        Wire.ServerPort = World.Port;
    }

    public void Dispose()
    {
        SingletonRegistry.DestroyAll();
        Wire.Dispose();
        World.Dispose();
        foreach (var world in killed) world.Dispose();
        NetworkMgr.Server = null;
        ServicesMgr.NoticeUrl = null;
        TableMgr.OnDestroy();
        GameEngine.Reset();
    }
}

sealed class Earn : Handler<C2SReceiveDaily7, S2CReceiveDaily7>
{
    protected override S2CReceiveDaily7 Answer(Call call, C2SReceiveDaily7 request) => new() { DropDatas = { call.Player.Bag.Add(Online.Coin, 5).Gains } };
}

sealed class Trade : Handler<C2SShopBuy, S2CShopBuy>
{
    protected override S2CShopBuy Answer(Call call, C2SShopBuy request)
    {
        var bag = call.Player.Bag;
        var (got, paid) = (bag.Add(Online.Stone, 2), bag.Pay(Online.Coin, 7));
        var bought = call.Player.Data.ShopData.Shops;
        bought[request.Id] = bought.GetValueOrDefault(request.Id) + 1;
        return new() { DropDatas = { got.Gains }, CostDatas = { paid.Costs }, ShopData = call.Player.Data.ShopData.Clone() };
    }
}
