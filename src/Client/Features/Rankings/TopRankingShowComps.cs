namespace Halvost.UI;

/// <summary>One of the three best of a ranking: the arena's, the farm's, a contest's.</summary>
public sealed partial class TopRankingShowComps
{
    /// <param name="player">Null hides him: there are fewer.</param>
    /// <param name="rank">From 1 to 3.</param>
    /// <param name="score">As it is to be read; none where the list tells it.</param>
    public void Show(PlayerBaseData? player, int rank, string score = "")
    {
        Root.SetActive(player is not null);
        if (player is null) return;
        for (var i = 0; i < mTransEff.ChildCount; i++) mTransEff[i].SetActive(i == rank - 1);
        SpriteLoadHelper.LoadSprite(mImgMedal, $"kit/rank-{Math.Clamp(rank, 1, 3)}");
        mTransStand.SetActive(true);
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(player));
        mTmpScore.Value = score;
        UIHelper.RefreshTitle(mImgPlayerTitle, player.TitleId);
        if (TableMgr.Tables.TbLeader.GetOrDefault(player.LeaderId) is { } leader) TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(mSpineRole);
        mBtnSupport.onClick = () => UIUserInfo.Open(player.PlayerUid).Forget();
    }

    /// <summary>The podium of a list: second, first, third. Where there are fewer, a pedestal waits.</summary>
    public static void Show(IReadOnlyList<TopRankingShowComps> cells, IReadOnlyList<RankingPlayer> players, Func<RankingPlayer, string> score) =>
        Show(cells, players, one => (one.BaseData, one.RankNum), score);

    public static void Show<T>(IReadOnlyList<TopRankingShowComps> cells, IReadOnlyList<T> players, Func<T, (PlayerBaseData? Card, int Rank)> who, Func<T, string> score) where T : class
    {
        for (var i = 0; i < cells.Count; i++)
        {
            var rank = i switch { 0 => 2, 1 => 1, _ => 3 };
            var player = players.Take(cells.Count).FirstOrDefault(one => who(one).Rank == rank);
            cells[i].Show(player is null ? new() : who(player).Card ?? new(), rank, player is null ? "" : score(player));
            if (player is not null) continue;
            cells[i].mTransStand.SetActive(false);
            cells[i].mTmpName.Value = "";
            cells[i].mBtnSupport.onClick = null;
        }
    }
}
