namespace Halvost.UI;

/// <summary>Whoever opens the video prompt: it says when the player has earned the reward.</summary>
public interface IAdAction
{
    /// <summary>Grants the reward, then books the view with <see cref="DataMgr.AddAdCount(AdType, bool)"/>.</summary>
    void OnAdReward(AdType adType);
}

public interface IAdSimulateAction
{
    void OnAdSimulateComplete();
}
