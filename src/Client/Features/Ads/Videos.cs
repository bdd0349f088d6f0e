namespace Halvost.UI;

/// <summary>Videos of the host.</summary>
public static class Videos
{
    static int watched;

    /// <summary>For a button that tells by its sign and words what a video brings: it begins at once. Others ask first, with <see cref="UICommAdTip"/>.</summary>
    public static void Watch(IAdAction action, CfgAdConfig ad)
    {
        // One that is left early is never heard of: each has a name of its own.
        var place = string.Create(CultureInfo.InvariantCulture, $"{ad.AdType}{++watched}");
        var sdk = SdkMgr.Inst;
        sdk.AdRewarded += OnRewarded;
        Play(place, () => OnRewarded(place));

        void OnRewarded(string at)
        {
            sdk.AdRewarded -= OnRewarded;
            if (at != place) return;
            AdRewardEvent.SendEventMessage(ad.AdType);
            action.OnAdReward(ad.AdType);
        }
    }

    /// <param name="place">By which <see cref="SdkMgr.AdRewarded"/> names the video again once it was watched.</param>
    /// <param name="grant">Called at once for those who have paid to be spared.</param>
    public static void Play(string place, Action grant)
    {
        if (DataMgr.Inst.CheckShopRemoveAd()) grant();
        else if (SdkMgr.Inst.hasVideo())
        {
            SdkEventHelp.Current?.ad_statue_success();
            SdkMgr.Inst.showVideo(place);
        }
        else
        {
            SdkEventHelp.Current?.ad_statue();
            ShowCommonTipsEvent.SendEventMessage(TextId.NoVideo);
        }
    }
}
