namespace Halvost.UI;

/// <summary>Shows the market at work. It looks at everybody in each frame and keeps nothing that the record does not say.</summary>
sealed class MarketScene
{
    /// <summary>Canvas units in a scene unit.</summary>
    const float Unit = 100;

    const double FloatTime = 1.1;

    readonly UIGameMarketMainComps comps;
    readonly List<MarketConsumerComps> consumers = [];
    readonly List<MarketWorkerComps> workers = [];
    readonly Stack<MarketFloatComps> floats = new();

    public MarketScene(UIGameMarketMainComps comps, Action<int> onBench)
    {
        this.comps = comps;
        for (var type = 0; type < comps.mMarketWorkbenchCompsBenches.Count; type++)
        {
            var bench = type;
            comps.mMarketWorkbenchCompsBenches[bench].Init(bench, () => onBench(bench));
        }
    }

    public void Draw(MarketSim sim)
    {
        var data = sim.Data;
        foreach (var cell in consumers)
            if (cell.Shown is { } gone && !data.ConsumerData.Contains(gone)) cell.Hide();
        foreach (var consumer in data.ConsumerData) CellOf(consumer).Show(consumer);
        for (var i = 0; i < data.WorkerData.Count; i++)
        {
            if (workers.Count <= i) workers.Add(MarketWorkerComps.New(comps.mTransFloor));
            workers[i].Show(sim, data.WorkerData[i]);
        }
        for (var i = data.WorkerData.Count; i < workers.Count; i++) workers[i].Hide();
        foreach (var bench in comps.mMarketWorkbenchCompsBenches) bench.ShowWork(sim);
    }

    public void RefreshBenches(GameMarketData data)
    {
        foreach (var bench in comps.mMarketWorkbenchCompsBenches) bench.Refresh(data);
    }

    MarketConsumerComps CellOf(MarketConsumer consumer)
    {
        MarketConsumerComps? free = null;
        foreach (var cell in consumers)
        {
            if (cell.Shown == consumer) return cell;
            if (cell.Shown is null) free ??= cell;
        }
        if (free is null) consumers.Add(free = MarketConsumerComps.New(comps.mTransStreet));
        return free;
    }

    /// <summary>The price of a sale rises from the desk.</summary>
    public void ShowSale(MarketSale sale)
    {
        if (!floats.TryPop(out var cell)) cell = MarketFloatComps.New(comps.mTransOver);
        cell.mTmpNum.Value = Amounts.Of(PropsType.MarketCoin, sale.Price);
        cell.mImgDouble.Node.SetActive(sale.IsDoubled);
        UniSoundHelper.PlayMoment("MarketSale");
        var (node, start) = (cell.Root, MarketPlaces.Market.Worker[sale.Desk] * Unit + new Vector2(0, 120));
        (node.AnchorMin, node.AnchorMax, node.AnchoredPosition, node.LocalScale) = (default, default, start, new(0.5f));
        node.SetActive(true);
        var group = node.GetOrAdd<CanvasGroup>();
        group.Alpha = 1;
        node.DoScale(1, 0.2).SetEase(Ease.OutBack);
        group.DoFade(0, 0.3).SetDelay(FloatTime - 0.3);
        node.DoAnchorPos(start + new Vector2(0, 70), FloatTime).SetEase(Ease.OutQuad).OnComplete(() =>
        {
            node.SetActive(false);
            floats.Push(cell);
        });
    }

    /// <summary>Of the first worker who is still in it.</summary>
    public Node? FindBox() => workers.Find(worker => worker.mBtnBox.Node.IsActive)?.mBtnBox.Node;

    // ---- for the people's cells ----

    public static string ItemIcon(int type) => TableMgr.Tables.TbMarketBase.Data.EquipmentIcon[type];

    public static void Walk(FigureGraphic figure, bool isWalking) => figure.SetAnimation(0, isWalking ? "run" : "idle", true);

    /// <param name="aside">Where he stands beside his place.</param>
    public static void Place(Node node, FigureGraphic figure, MarketPerson person, Vector2 aside = default)
    {
        (node.AnchorMin, node.AnchorMax, node.Pivot, node.AnchoredPosition) = (default, default, new(0.5f, 0), person.Pos * Unit + aside);
        var scale = Math.Abs(figure.FigureScale.X);
        figure.FigureScale = figure.FigureScale with { X = person.Dir < 0 ? -scale : scale };
    }
}
