namespace Halvost.UI;

/// <summary>What a window is opened with that shows what the player has won. It is his already, but the counts have it only once it was seen.</summary>
public abstract record RewardArgs<T>(IReadOnlyCollection<(CfgProps Props, BigInteger Num)> Rewards) : WindowArgs<T> where T : UIWindow
{
    // From now on, also while others are shown first.
    readonly Action tell = DataMgr.Inst.HoldBack(Rewards);

    protected override void OnEnd() => tell();
}
