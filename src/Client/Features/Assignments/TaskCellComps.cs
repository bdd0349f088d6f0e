namespace Halvost.UI;

/// <summary>What can be done about a task.</summary>
public enum TaskOffer
{
    /// <summary>It is not done yet.</summary>
    None,
    Claim,

    /// <summary>The reward comes after a video.</summary>
    Video,

    /// <summary>Only the owner of a card gets it; the button leads there.</summary>
    Card,
    Claimed,

    /// <summary>Others come first.</summary>
    Locked,
}

public sealed partial class TaskCellComps
{
    const int LockedText = 5000019;
    const float LabelLeft = 12, LabelBesideSign = 46;

    TaskOffer shown;

    /// <param name="words">What is to be done; the bar shows how much of it.</param>
    /// <param name="button">Instead of "Claim".</param>
    public void Show(string words, int count, int goal, int item, BigInteger reward, TaskOffer offer, int button = TextId.Claim)
    {
        mTmpTitle.Value = words;
        mTmpDone.Write($"{Math.Min(count, goal):N0}/{goal:N0}");
        mSliderDone.Value = goal > 0 ? Math.Min(1, (float)count / goal) : 1;
        mRewardPropCompsReward.SetProp(item, reward);
        mRewardPropCompsReward.SetClick(() => UniWindowHelper.ShowResTips(item, mRewardPropCompsReward.Root.WorldPosition));
        var (canClaim, isVideo) = (offer is TaskOffer.Claim or TaskOffer.Video, offer == TaskOffer.Video);
        mImgRow.Sprite = Templates.Sprites?.Invoke(canClaim ? "kit/row-claimable" : offer == TaskOffer.Claimed ? "kit/row-claimed" : "kit/row");
        mTransClaimed.SetActive(offer == TaskOffer.Claimed);
        mBtnClaim.Node.SetActive(offer != TaskOffer.Claimed);
        mBtnClaim.onClick = null;
        // Where a reward was taken, the next row may ask for a video, or lead to a card.
        if (offer != shown && offer is TaskOffer.Video or TaskOffer.Card) mBtnClaim.Node.Renew();
        shown = offer;
        mImgClaim.Sprite = Templates.Sprites?.Invoke($"kit/button-{(canClaim ? "green" : offer == TaskOffer.Card ? "blue" : "gray")}-small");
        mTransVideo.SetActive(isVideo);
        mTmpClaim.Node.OffsetMin = mTmpClaim.Node.OffsetMin with { X = isVideo ? LabelBesideSign : LabelLeft };
        mTmpClaim.Value = L10nHelper.Text(offer == TaskOffer.Locked ? LockedText : button);
    }
}
