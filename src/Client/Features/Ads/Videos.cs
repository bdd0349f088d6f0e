namespace Halvost.UI;

/// <summary>Videos of the host.</summary>
public static class Videos
{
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
