namespace Halvost.UI;

/// <summary>A row of any ranking.</summary>
public sealed partial class TopRankingRankComps
{
    const int medals = 3;

    /// <param name="score">As it is to be read.</param>
    public void Show(RankingPlayer player, string score, bool isOwn)
    {
        var card = player.BaseData ?? new();
        SpriteLoadHelper.LoadSprite(mImgBg, isOwn ? "kit/row-self" : "kit/row");
        var hasMedal = player.RankNum is >= 1 and <= medals;
        mImgNumIcon.Node.SetActive(hasMedal);
        if (hasMedal) SpriteLoadHelper.LoadSprite(mImgNumIcon, $"kit/rank-{player.RankNum}");
        mTmpRankNum.Value = hasMedal ? "" : player.RankNum.ToString(CultureInfo.InvariantCulture);
        UIHelper.RefreshNameAndTitle(mTmpName, mImgPlayerTitle, card);
        mTmpScore.Value = score;
        UIHelper.RefreshShowHead(mPlayerHeadCompsItemPlayerHead, card.HeadId, card.HeadBoxId);
        mBtnBg.onClick = () => UIUserInfo.Open(card.PlayerUid).Forget();
    }

    /// <summary>The player himself, with what he looks like now.</summary>
    public void ShowOwn(RankingPlayer? player, string score)
    {
        var own = player?.Clone() ?? new();
        own.BaseData = UserService.Inst.PlayerData.BaseData.Clone();
        (own.BaseData.HeadId, own.BaseData.HeadBoxId) = (DataMgr.Inst.GetUsingHead(), DataMgr.Inst.GetUsingHeadBox());
        Show(own, score, isOwn: true);
    }

    /// <summary>Below the score.</summary>
    public void ShowPower(BigInteger power)
    {
        const float scoreOverPower = 18;
        mTmpScore.Node.AnchoredPosition = mTmpScore.Node.AnchoredPosition with { Y = scoreOverPower };
        mTransPower.SetActive(true);
        mTmpPower.Value = BigIntegerFormatter.AAFormat(power);
    }
}
