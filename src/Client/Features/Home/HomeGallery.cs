/*
 * Draws the home screen's bars, menu, growth window and power window for the gallery. Each entry
 * first awaits MainGallery.Open, which enters a player and opens the home windows, and only then
 * sends events or opens a window of its own on top. What has to be in the login data is changed
 * through the callback, before the player enters; the rest goes through managers and events
 * afterwards.
 */
namespace Halvost.UI;

/// <summary>The bars of the home screen.</summary>
static class HomeGallery
{
    [GalleryEntry("bars", Seconds = 0.4)]
    static async Task Bars(GalleryStage stage)
    {
        await MainGallery.Open(login =>
        {
            login.SystemUnlockData.UnlockedSystems.Remove((int)SystemUnLockType.Mine);
            login.SystemUnlockData.UnlockedSystems.Remove((int)SystemUnLockType.Square);
        });
        RedDotMgr.Inst.ShowRedDotNode(RedDotMgr.ShopDay, RedDotType.RedDot);
        RedDotMgr.Inst.ShowRedDotNode(RedDotMgr.PetUnlock, RedDotType.RedDot);
        RedDotMgr.Inst.ShowRedDotNode(RedDotMgr.LeaderAd, RedDotType.Ad);
    }

    [GalleryEntry("bars-selected", Seconds = 0.4)]
    static async Task Selected(GalleryStage stage)
    {
        // Bars is awaited to its end, so the tab bar is open and the dots are set before the event
        // asks for another tab.
        await Bars(stage);
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, -1);
    }

    [GalleryEntry("menu", Seconds = 0.5)]
    static async Task Menu(GalleryStage stage)
    {
        await MainGallery.Open();
        await UniWindowHelper.OpenWindowAsync<UIMenu>();
    }

    [GalleryEntry("menu-new", Seconds = 0.5)]
    static async Task NewMenu(GalleryStage stage)
    {
        await MainGallery.Open(login => login.SystemUnlockData.UnlockedSystems.Clear());
        await UniWindowHelper.OpenWindowAsync<UIMenu>();
    }

    [GalleryEntry("growth", Seconds = 0.5)]
    static async Task Growth(GalleryStage stage)
    {
        // Counted from now and not from a fixed day, so the card still has 20 * 86400 = 1,728,000
        // seconds to run whenever the entry is drawn.
        await MainGallery.Open(login => login.PassCardData = new() { EndTime = (int)TimeHelper.GetTimeStamp() + 20 * 86400 });
        await UniWindowHelper.OpenWindowAsync<UIMainGrowExt>();
    }

    [GalleryEntry("power", Seconds = 0.6)]
    static Task Power(GalleryStage stage) => Power(hasAuto: false);

    [GalleryEntry("power-auto", Seconds = 0.6)]
    static Task PowerWithAuto(GalleryStage stage) => Power(hasAuto: true);

    static async Task Power(bool hasAuto)
    {
        await MainGallery.Open();
        // Comes after Open, which enters the player, and before the window opens, so that the
        // window starts with the choice already made.
        DataMgr.Inst.SwitchAutoCombine(hasAuto);
        await UniWindowHelper.OpenWindowAsync<UIPowerModel>();
    }
}
