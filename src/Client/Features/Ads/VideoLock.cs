namespace Halvost.UI;

/// <summary>An entry that a video opens for good.</summary>
/// <param name="opened">Runs when it was watched.</param>
sealed class VideoLock(LockCfg @lock, Action opened) : IAdAction
{
    public void Offer() => Videos.Watch(this, TableMgr.Tables.TbAdConfig.Get(@lock.LockParams[0]));

    public void OnAdReward(AdType adType)
    {
        DataMgr.Inst.AddAdCount(@lock.LockParams[0], false);
        opened();
    }
}
