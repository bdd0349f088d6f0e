namespace Halvost.UI;

static class StartGallery
{
    [GalleryEntry("open-show-night", Seconds = 2.1)]
    static async Task Night(GalleryStage stage) => await UniWindowHelper.OpenWindowAsync<UIOpenShow>();

    [GalleryEntry("open-show-dawn", Seconds = 5)]
    static async Task Dawn(GalleryStage stage) => await UniWindowHelper.OpenWindowAsync<UIOpenShow>();

    [GalleryEntry("test-purchase", Seconds = 0.6)]
    static async Task Purchase(GalleryStage stage)
    {
        GalleryPlayer.Enter();
        await UniWindowHelper.OpenWindowAsync(new UITestPurchase.Args(TableMgr.Tables.TbShopItem.DataList.Find(i => i.Sku.Length > 0), null));
    }

    [GalleryEntry("test-video", Seconds = 2.4)]
    static async Task Video(GalleryStage stage)
    {
        GalleryPlayer.Enter();
        await UniWindowHelper.OpenWindowAsync<UITestVideo>();
    }
}
