namespace Halvost.UI;

/// <summary>What lies over every other window.</summary>
static partial class CommonGallery
{
    /// <summary>Something to lie over.</summary>
    static async Task Open<T>() where T : UIWindow
    {
        await MainGallery.Open();
        await UniWindowHelper.OpenWindowAsync<T>();
    }

    [GalleryEntry("tips", Seconds = 0.5)]
    static async Task Tips(GalleryStage stage)
    {
        await Open<UITips>();
        ShowCommonTipsEvent.SendNotEnough(PropsType.Gem);
        FightPowerChangeEvent.SendEventMessage(48_210_000_000, 1_250_000);
    }

    [GalleryEntry("tips-long", Seconds = 0.5)]
    static async Task LongTips(GalleryStage stage)
    {
        await Open<UITips>();
        ShowCommonTipsEvent.SendEventMessage(20102);
        FightPowerChangeEvent.SendEventMessage(980, -120);
    }

    [GalleryEntry("confirm", Seconds = 0.5)]
    static async Task Confirm(GalleryStage stage)
    {
        await Open<UITips>();
        ShowConfirmEvent.Send(20101, 20102);
    }

    [GalleryEntry("confirm-plain", Seconds = 0.5)]
    static async Task PlainConfirm(GalleryStage stage)
    {
        await Open<UITips>();
        ShowConfirmEvent.Send("", L10nHelper.GetLanguage(20102)!, showClose: true);
    }

    /// <summary>A touch beside it will do.</summary>
    [GalleryEntry("confirm-notice", Seconds = 0.5)]
    static async Task Notice(GalleryStage stage)
    {
        await Open<UITips>();
        ShowConfirmEvent.Send(20101, 20102, maskIsConfirm: true);
    }

    [GalleryEntry("confirm-long", Seconds = 0.5)]
    static async Task LongConfirm(GalleryStage stage)
    {
        await Open<UITips>();
        var text = L10nHelper.GetLanguage(20102)!;
        ShowConfirmEvent.Send(L10nHelper.GetLanguage(20201)!, $"1. {text}\n2. {text}\n3. {text}\n4. {text}\n5. {text}", showClose: true, middleOrLeft: false);
    }

    /// <summary>A path has no place where a line could break.</summary>
    [GalleryEntry("confirm-save", Seconds = 0.5)]
    static async Task SaveConfirm(GalleryStage stage)
    {
        await Open<UITips>();
        ShowConfirmEvent.Send(L10nHelper.GetLanguage(20305)!, string.Format(null, L10nHelper.GetLanguage(20306)!, "/home/somebody/.local/share/halvost/world/world.db.unreadable2"));
    }

    [GalleryEntry("waiting", Seconds = 1.2)]
    static async Task Waiting(GalleryStage stage)
    {
        await Open<UIWaiting>();
        UIWaitingSwitchEvent.Open(0, 30);
    }

    static List<(CfgProps, BigInteger)> Rewards(params ReadOnlySpan<(PropsType Type, long Num)> items)
    {
        var list = new List<(CfgProps, BigInteger)>();
        foreach (var (type, num) in items) list.Add((TableMgr.Tables.TbProps.DataList.First(p => p.Type == type), num));
        return list;
    }

    static List<(CfgProps, BigInteger)> Many(int count) => [.. TableMgr.Tables.TbProps.DataList.Where((_, i) => i % (count > 18 ? 2 : 17) == 1).Take(count).Select((p, i) => (p, BigInteger.Pow(7, i % 18)))];

    static async Task Get(List<(CfgProps, BigInteger)> rewards, int stage = -1)
    {
        await MainGallery.Open();
        // They are his already: the purse is shown without them.
        HandleDropsEvent.Send([.. rewards.Where(static one => one.Item1.Type is PropsType.Gold or PropsType.Gem).Select(static one => new DeltaProps { Id = one.Item1.Id, Num = one.Item2.ToString(CultureInfo.InvariantCulture) })]);
        await UniWindowHelper.OpenWindowAsync(new UICommGet.Args(rewards, stage));
    }

    [GalleryEntry("get-one", Seconds = 0.8)]
    static Task GetOne(GalleryStage stage) => Get(Rewards((PropsType.Gem, 1500)));

    [GalleryEntry("get-scissors", Seconds = 0.8)]
    static Task GetScissors(GalleryStage stage) => Get(Rewards((PropsType.Scissors, 1)), 12);

    [GalleryEntry("get-few", Seconds = 0.8)]
    static Task GetFew(GalleryStage stage) => Get(Rewards((PropsType.Gold, 48_000_000), (PropsType.Gem, 100), (PropsType.Crystal, 7)));

    [GalleryEntry("get-many", Seconds = 1.6)]
    static Task GetMany(GalleryStage stage) => Get(Many(18));

    static async Task GetChest(int count)
    {
        await MainGallery.Open();
        await UniWindowHelper.OpenWindowAsync(new UIPropChest.Args(Many(count)));
    }

    [GalleryEntry("get-chest", Seconds = 2)]
    static Task GetChest(GalleryStage stage) => GetChest(19);

    [GalleryEntry("get-chest-full", Seconds = 3.4)]
    static Task GetFullChest(GalleryStage stage) => GetChest(60);

    /// <summary>Claimed, with everything on its way.</summary>
    [GalleryEntry("get-flying", Seconds = 0.55)]
    static async Task Flying(GalleryStage stage)
    {
        await GetFew(stage);
        await Tasks.Delay(0.6);
        UniWindowHelper.GetWindow<UICommGet>()!.Comps.mBtngetReward.onClick!();
        FloatPropNumEvent.SendEventMessage(PropsType.OreCube, 0, new(200, 700), 20, 5, topShow: true);
        FloatPropNumEvent.SendEventMessage(PropsType.OreCube, 0, new(500, 700), 20, 0, topShow: true);
    }

    /// <summary>On the cells of a row, as a tap on them shows it.</summary>
    static async Task Tip(PropsType type, Vector2 point, int index = 0, Action<S2CServerLogin>? change = null)
    {
        await MainGallery.Open(change);
        await UniWindowHelper.OpenWindowAsync(new UIBoxResTip.Args(point, TableMgr.Tables.TbProps.Get(type, index)!));
    }

    [GalleryEntry("item-tip", Seconds = 0.4)]
    static Task ItemTip(GalleryStage stage) => Tip(PropsType.Gem, new(-40, -100));

    /// <summary>Of a portrait that he has already.</summary>
    [GalleryEntry("item-tip-owned", Seconds = 0.4)]
    static Task ItemTipOwned(GalleryStage stage) => Tip(PropsType.Head, new(-40, -100), 11, login => GalleryPlayer.SetProp(login, PropsType.Head, 1, 11));

    [GalleryEntry("item-tip-edge", Seconds = 0.4)]
    static Task ItemTipAtEdge(GalleryStage stage) => Tip(PropsType.Crystal, new(330, 560));

    [GalleryEntry("item-tip-chest", Seconds = 0.4)]
    static Task ItemTipOfChest(GalleryStage stage) =>
        Tip(PropsType.ActivityChest, new(-300, -20), TableMgr.Tables.TbActivityChest.DataList.First(chest => chest.DropList.Exists(drop => drop.Possibility < 10_000)).Id);
}
