using Cfg.Market;

namespace Halvost.Rules;

/// <summary>A thing that has been handed over.</summary>
/// <param name="Price">Before it is doubled.</param>
public readonly record struct MarketSale(int Desk, int Type, BigInteger Price, bool IsDoubled)
{
    public BigInteger Coins => IsDoubled ? Price * 2 : Price;
}

/// <summary>
/// The market at work, without a picture. Customers and workers live in the record, so it is whole at any moment: whoever
/// starts again with it goes on where everybody stands.
/// </summary>
public sealed partial class MarketSim
{
    /// <summary>Seconds of a step.</summary>
    public const float Tick = 1 / 60f;

    const float SpawnWait = 1;

    /// <summary>Where the one who works at each site is entered; -1 for a free one. It grows as sites come into use.</summary>
    readonly List<int>[] sites = [.. Enumerable.Range(0, MarketPlaces.Benches).Select(_ => new List<int>())];

    readonly List<int> freePlaces = [];
    readonly MarketPlaces places;
    readonly Random random;
    double passed, doubled;
    float spawnTimer;
    int lastId = 1;

    public MarketSim(GameMarketData data, Random random, MarketPlaces? places = null)
    {
        (Data, this.random, this.places) = (data, random, places ?? MarketPlaces.Market);
        freePlaces.AddRange(Enumerable.Range(0, MarketPlaces.DeskPlaces));
        foreach (var consumer in data.ConsumerData)
        {
            lastId = Math.Max(lastId, consumer.Id);
            if (consumer.Task.State != TaskState.Over) freePlaces.Remove(consumer.Task.DeskId);
        }
        foreach (var worker in data.WorkerData)
            if (worker.State == MarketWorkerState.Doing && Find(worker.ConsumerId)?.Task is { WorkbenchIndex: >= 0 } task) Enter(task.Type, task.WorkbenchIndex, worker.Id);
        AddWorkers();
    }

    public GameMarketData Data { get; }

    /// <summary>A sale that has just been paid.</summary>
    public event Action<MarketSale>? Sold;

    static CfgMarketBase Base => TableMgr.Tables.TbMarketBase.Data;

    /// <summary>Lets time pass, in steps of a <see cref="Tick"/>.</summary>
    public void Advance(double seconds)
    {
        for (passed += seconds; passed >= Tick; passed -= Tick) Step();
    }

    /// <summary>Customers before workers, the last before the first: what a worker does his customer sees a step later.</summary>
    void Step()
    {
        Spawn();
        for (var i = Data.ConsumerData.Count - 1; i >= 0; i--) Update(Data.ConsumerData[i]);
        for (var i = Data.WorkerData.Count - 1; i >= 0; i--) Update(Data.WorkerData[i]);
        PassDoubleTime();
    }

    void PassDoubleTime()
    {
        if (Data.DoubleRewardsTime < 1) return;
        doubled += Tick;
        if (doubled < 1) return;
        doubled--;
        Data.DoubleRewardsTime--;
    }

    // ---- who comes ----

    void Spawn()
    {
        spawnTimer += Tick;
        if (spawnTimer < SpawnWait) return;
        spawnTimer = 0;
        if (Data.ConsumerData.Count >= Data.ConsumerTotal() || freePlaces.Count == 0) return;
        var desk = freePlaces[random.Next(freePlaces.Count)];
        freePlaces.Remove(desk);
        int[] types = [.. Data.WorkbenchDatas.Where(bench => bench.Value.Level > 0).Select(bench => bench.Key)];
        var type = types.Length == 0 ? 0 : types[random.Next(types.Length)];
        Data.ConsumerData.Add(new()
        {
            Id = ++lastId,
            StyleId = Base.ConsumerStyles[random.Next(Base.ConsumerStyles.Count)],
            Dir = -1,
            Pos = places.ConsumerSpawn[desk],
            Task = new() { DeskId = desk, Type = type, Price = Data.SalePrice(type) },
        });
    }

    /// <summary>As many as the player has engaged. New ones wait in their box.</summary>
    public void AddWorkers()
    {
        var workers = Data.WorkerData;
        for (var i = workers.Count; i < Data.WorkerTotal(); i++)
            workers.Add(new() { Id = i, StyleId = StyleOf(i), Dir = 1, Pos = places.WorkerSpawn[i] });
    }

    internal static int StyleOf(int worker) => TableMgr.Tables.TbLeader.Get(Base.WorkerLeaderIds[worker]).UnitStyleId;

    /// <summary>The worker leaves his box and begins.</summary>
    public static void OpenBox(MarketWorker worker)
    {
        if (worker.State == MarketWorkerState.Box) worker.State = MarketWorkerState.Idle;
    }

    MarketConsumer? Find(int id)
    {
        foreach (var consumer in Data.ConsumerData)
            if (consumer.Id == id) return consumer;
        return null;
    }

    // ---- sites ----

    /// <summary>Sites that were never used come before those that are free again. -1 when all are taken.</summary>
    int FreeSite(int type)
    {
        var used = sites[type];
        return used.Count < Data.OpenSites(type) ? used.Count : used.IndexOf(-1);
    }

    void Enter(int type, int site, int worker)
    {
        var used = sites[type];
        while (used.Count <= site) used.Add(-1);
        used[site] = worker;
    }

    void Leave(int type, int site) => sites[type][site] = -1;

    // ---- what it brings ----

    void Complete(MarketTask task)
    {
        task.State = TaskState.Over;
        var sale = new MarketSale(task.DeskId, task.Type, task.Price, Data.DoubleRewardsTime >= 1);
        Data.Coins += sale.Coins;
        Data.ItemSaleNum[task.Type] = Data.ItemSaleNum.GetValueOrDefault(task.Type) + 1;
        freePlaces.Add(task.DeskId);
        Sold?.Invoke(sale);
    }
}
