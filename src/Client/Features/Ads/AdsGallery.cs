using Cfg;

namespace Halvost.UI;

/// <summary>Videos for rewards.</summary>
static class AdsGallery
{
    /// <summary>Double speed, offered on the home screen.</summary>
    [GalleryEntry("video-prompt", Seconds = 0.8)]
    static async Task Prompt(GalleryStage stage)
    {
        await MainGallery.Open();
        if (!SdkMgr.Exists) SingletonRegistry.Create<SdkMgr>();
        await UniWindowHelper.OpenWindowAsync<UICommAdTip>(UniWindowHelper.GetWindow<UIMain>(), TableMgr.Tables.TbAdConfig.GetByAdType(AdType.BattleSpeedX2));
    }

    [GalleryEntry("video-simulated", Seconds = 0.8)]
    static async Task Simulated(GalleryStage stage)
    {
        GalleryPlayer.Enter();
        await UniWindowHelper.OpenWindowAsync<UIAdSimulation>();
    }
}
