using Cfg;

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
        await Bars(stage);
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, -1);
    }
}
