namespace Halvost.UI;

/// <summary>The farm's season: its ranking, and its prizes.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmRankReward : UIWindow<UIFarmRankRewardComps>
{
    TabGroup tabs = null!;
    S2CFarmRankList? list;

    protected override void OnCreate()
    {
        Comps.mBtnClose.onClick = Close;
        tabs = new(Comps.mBtnTabList, tab =>
        {
            Comps.mTransRankRoot.SetActive(tab == 0);
            Comps.mTransRankRewardRoot.SetActive(tab == 1);
            Load().Forget();
        });
    }

    protected override void OnRefresh()
    {
        list = null;
        Comps.mLVSRectRanks.Clear();
        Listen<TodayEvent>(_ => Load().Forget());
        Comps.mTransNobody.SetActive(false);
        foreach (var place in Comps.mTopRankingShowCompsTopsList) place.Root.SetActive(false);
        Comps.mTopRankingRankCompsMyRank.ShowOwn(null, "");
        tabs.Select(0);
    }

    protected override void OnClose() => Tween.Kill(this);

    async Task Load()
    {
        var (_, reply) = await FarmService.Inst.RequestFarmRankList();
        if (!IsOpen || reply is null) return;
        list = reply;
        if (reply.SeasonResultDropDatas.Count > 0) reply.SeasonResultDropDatas.HandlerUICommGet();
        ShowRanks();
        ShowRewards();
        ShowTime();
    }

    void ShowRanks()
    {
        var players = list!.LeagueRankRoleData.Select(role => new RankingPlayer { BaseData = role.BaseData, RankNum = role.RankNum, RankScore = role.RankScore.ToString("N0", CultureInfo.InvariantCulture) }).ToList();
        Comps.mTransNobody.SetActive(players.Count == 0);
        TopRankingShowComps.Show(Comps.mTopRankingShowCompsTopsList, players, player => player.RankScore);
        Comps.mLVSRectRanks.Show<FarmRankCellComps>(players.Count, (cell, i) =>
        {
            var isOwn = players[i].BaseData.PlayerUid == UserService.Inst.PlayerData.BaseData.PlayerUid;
            cell.mTopRankingRankCompsPlayer.Show(players[i], "", isOwn);
            cell.mTmpScore.Value = players[i].RankScore;
            cell.mBtnPk.Node.SetActive(!isOwn);
            cell.mBtnPk.onClick = () => Visit(players[i].BaseData.PlayerUid).Forget();
        });
        var own = list.LeagueRankData;
        Comps.mTopRankingRankCompsMyRank.ShowOwn(new() { RankNum = own.RankNum }, own.RankScore.ToString("N0", CultureInfo.InvariantCulture));
    }

    void ShowRewards()
    {
        var rows = TableMgr.Tables.TbGreenHouseRankReward.DataList;
        var own = ArenaRewardCellComps.RowOf([.. rows.Select(row => row.Id)], list!.LeagueRankData.RankNum);
        for (var i = 0; i < Comps.mArenaRewardCellCompsRewardsList.Count; i++)
        {
            var cell = Comps.mArenaRewardCellCompsRewardsList[i];
            cell.Root.SetActive(i < rows.Count);
            if (i < rows.Count) cell.Show(i == 0 ? 1 : rows[i - 1].Id + 1, rows[i].Id, rows[i].Rewards, i == own);
        }
    }

    /// <summary>When the season is over the new one is asked for.</summary>
    void ShowTime()
    {
        Tween.Kill(this);
        this.CountDown(Comps.mTmpTime, list!.LeagueRankData.RefreshTime, left => L10nHelper.Text(TextId.EndsIn, TimeHelper.InWords(left)),
            () => Tween.DelayedCall(1, () => Load().Forget()).SetUpdate(true).SetId(this));
    }

    async Task Visit(int uid)
    {
        if (await FarmService.Inst.VisitPlayerFarmOf(uid) && IsOpen) Close();
    }
}
