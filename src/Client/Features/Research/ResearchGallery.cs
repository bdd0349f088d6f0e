using Cfg.ReSearch;

namespace Halvost.UI;

/// <summary>The research tree, from its first node on.</summary>
static class ResearchGallery
{
    /// <param name="complete">How many nodes lead on.</param>
    /// <param name="running">0 for none.</param>
    /// <param name="left">Seconds that it still takes.</param>
    static async Task<UIReSearch> Open(int complete, int running = 0, int left = 0, bool hasCard = false, Func<CfgReSearch, int>? level = null)
    {
        await MainGallery.Open(login =>
        {
            login.ReSearchData = new() { ReSearchIngId = running };
            foreach (var row in TableMgr.Tables.TbReSearch.DataList.Take(complete)) login.ReSearchData.ReSearchData_[row.Id] = level?.Invoke(row) ?? ResearchTree.Goal(row, 0);
            foreach (var row in TableMgr.Tables.TbReSearch.DataList.Skip(complete).Take(complete > 0 ? 2 : 0)) login.ReSearchData.ReSearchData_[row.Id] = 3;
            if (hasCard) (login.ShopData ??= new()).Shops[TableMgr.Tables.TbCommon.Data.VipCardShopItemId] = 1;
            GalleryPlayer.SetProp(login, PropsType.OreCube, complete == 0 ? 20 : 2600);
            GalleryPlayer.SetProp(login, PropsType.ResearchScroll, 5);
            if (left > 4000) GalleryPlayer.SetProp(login, PropsType.Gem, 5200);
        });
        var data = ReSearchService.Inst.Data;
        if (running > 0) data.ReSearchIngStarTime = (int)(TimeHelper.GetTimeStamp() - DataMgr.Inst.GetReSearchAdditionTime(TableMgr.Tables.TbReSearch.Get(running).TimeCost.GetValue(DataMgr.Inst.GetReSearchLevel(running) + 1)) + left);
        GalleryPlayer.Answer<C2SReSearchStart>(request => new S2CReSearchStart { ReSearchIngId = request.Id, ReSearchIngStarTime = (int)TimeHelper.GetTimeStamp() });
        GalleryPlayer.Answer<C2SReSearchComplete>(_ => new S2CReSearchComplete { ReSearchData = { data.ReSearchData_, }, });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        await UniWindowHelper.OpenWindowAsync<UIReSearch>();
        await Tasks.Delay(0.3);
        return UniWindowHelper.GetWindow<UIReSearch>()!;
    }

    [GalleryEntry("research", Seconds = 0.4)]
    static Task Rest(GalleryStage stage) => Open(7, hasCard: true);

    [GalleryEntry("research-new", Seconds = 0.4)]
    static Task New(GalleryStage stage) => Open(0);

    [GalleryEntry("research-running", Seconds = 0.4)]
    static Task Running(GalleryStage stage) => Open(12, running: 14, left: 3090);

    /// <summary>What takes hours costs too much for one touch.</summary>
    [GalleryEntry("research-finish", Seconds = 0.5)]
    static async Task Finish(GalleryStage stage)
    {
        var window = await Open(12, running: 14, left: 25_200);
        await GalleryFinger.Tap(window.Comps.mBtngem.Node);
    }

    /// <summary>Everything is known.</summary>
    [GalleryEntry("research-all", Seconds = 0.4)]
    static Task All(GalleryStage stage) => Open(18, level: row => row.MaxLevel);

    /// <summary>All are open, and some lead further.</summary>
    [GalleryEntry("research-further", Seconds = 0.4)]
    static Task Further(GalleryStage stage) => Open(18, level: row => row.Id switch { 1 => row.MaxLevel, < 4 => ResearchTree.Goal(row, 0) + 1, _ => ResearchTree.Goal(row, 0) });

    [GalleryEntry("research-locked", Seconds = 0.4)]
    static async Task Locked(GalleryStage stage)
    {
        var window = await Open(1);
        await GalleryFinger.Tap(window.Cells[5].mBtnBtnIcon.Node);
    }

    [GalleryEntry("research-done", Seconds = 1.3)]
    static async Task Done(GalleryStage stage)
    {
        await Open(7);
        await UniWindowHelper.OpenWindowAsync(new UIReSearchComplete.Args(8));
    }

    [GalleryEntry("research-tickets", Seconds = 0.5)]
    static async Task Tickets(GalleryStage stage)
    {
        var window = await Open(12, running: 13, left: 4000, hasCard: true);
        await GalleryFinger.Tap(window.Comps.mBtnTicket.Node);
    }
}
