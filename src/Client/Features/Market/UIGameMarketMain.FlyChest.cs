namespace Halvost.UI;

// The chest with wings that crosses the square. It comes when the wait of its video is over, while there are views left today.
public sealed partial class UIGameMarketMain
{
    /// <summary>Seconds before it comes at the earliest: whoever comes in looks at his shop first.</summary>
    const int FirstLook = 8;

    ItemFlyChestComps Chest => Comps.mItemFlyChestCompsFlyChest;

    void RefreshFlyChest()
    {
        StopFlyChest();
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.GameMarketFlyChest) || !Store.GetAd(AdType.MarketFlyChest, out var ad, out var seen, out _, out var wait) || seen >= ad!.AdTimesLimit) return;
        TimeHelper.CountTo(TimeHelper.GetTimeStamp() + Math.Max(wait, FirstLook)).SetId(Chest).OnComplete(() => Fly(ad));
    }

    void Fly(CfgAdConfig ad)
    {
        // A video that was watched meanwhile has its own wait.
        if (Store.GetAd(ad.Id, out _, out _, out _, out var wait) && wait > 0)
        {
            RefreshFlyChest();
            return;
        }
        // A market without a workbench has nothing to fill it with.
        if (Store.GetFlyChestRewards() is { Sign: > 0 })
        {
            ShowFlyChest();
            Chest.MoveMarket(left: PutOff);
        }
        else PutOff();

        void PutOff()
        {
            Store.PutOffAd(ad);
            RefreshFlyChest();
        }
    }

    /// <summary>It holds more as the market grows.</summary>
    void ShowFlyChest() => Chest.mTmpNum.Value = "x" + Amounts.Of(PropsType.MarketCoin, Store.GetFlyChestRewards());

    void StopFlyChest()
    {
        Tween.Kill(Chest);
        Chest.StopMove();
    }

    void CatchFlyChest()
    {
        // Taken or not, the next one takes its time.
        Store.PutOffAd(TableMgr.Tables.TbAdConfig.GetByAdType(AdType.MarketFlyChest)!);
        RefreshFlyChest();
        UniWindowHelper.OpenWindowAsync(new UIFlyChest.Args(IsMarket: true));
    }
}
