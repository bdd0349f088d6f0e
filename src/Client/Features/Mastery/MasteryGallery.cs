namespace Halvost.UI;

/// <summary>The mastery trees, by how far they have grown.</summary>
static class MasteryGallery
{
    /// <param name="levels">By node.</param>
    static async Task<UIMastery> Open(int common, int promotion, params (int Id, int Level)[] levels)
    {
        await MainGallery.Open(login =>
        {
            login.MasteryData = new();
            foreach (var (id, level) in levels) login.MasteryData.MasteryLevel[id] = level;
            GalleryPlayer.SetProp(login, PropsType.CP, common);
            GalleryPlayer.SetProp(login, PropsType.PP, promotion);
        });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, UISlimeTab.Mastery);
        return await GalleryPlayer.Sees<UIMastery>();
    }

    static Task<UIMastery> Middle() => Open(7, 2, (111, 5), (121, 5), (122, 5), (131, 5), (132, 2), (141, 5), (142, 1), (151, 3), (211, 3), (221, 1));

    [GalleryEntry("mastery", Seconds = 0.4)]
    static Task Common(GalleryStage stage) => Middle();

    [GalleryEntry("mastery-new", Seconds = 0.4)]
    static Task New(GalleryStage stage) => Open(0, 0);

    [GalleryEntry("mastery-ascension", Seconds = 0.4)]
    static async Task Promotion(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mBtnPromotion.Node);
    }

    /// <summary>The row of one choice, and a node that it closes.</summary>
    [GalleryEntry("mastery-choice", Seconds = 0.4)]
    static async Task Choice(GalleryStage stage)
    {
        await Open(30, 0, [.. TableMgr.Tables.TbMastery.DataList.Where(row => row is { IsPromotion: false, Row: < 7 }).Select(row => (row.Id, row.MaxLevel)), (172, 4)]);
        UIMasterySelectEvent.SendEventMessage(TableMgr.Tables.TbMastery.Get(173));
    }

    [GalleryEntry("mastery-help", Seconds = 2.5)]
    static async Task Help(GalleryStage stage)
    {
        await Middle();
        await UniWindowHelper.OpenWindowAsync<UIMasteryHelp>();
    }
}
