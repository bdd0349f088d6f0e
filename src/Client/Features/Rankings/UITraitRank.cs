namespace Halvost.UI;

/// <summary>A ranking by damage: Dreamland's, or that of the dragon.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UITraitRank : UIWindow<UITraitRankComps>
{
    public sealed record Args(RankingInfo Info, S2CGetRankingDetails Details, IReadOnlyDictionary<int, List<Item>> Rewards) : WindowArgs<UITraitRank>;

    readonly OneAtATime claims = new();
    TabGroup tabs = null!;
    RankingInfo info = null!;

    static bool IsTaken => StageService.Inst.StageData.GotTraitDailyItem;

    protected override void OnCreate()
    {
        Comps.mBtnClose.onClick = Close;
        tabs = new([Comps.mBtntab0, Comps.mBtntab1], index =>
        {
            Comps.mTransRankList.SetActive(index == 0);
            Comps.mTransRankRewards.SetActive(index == 1);
        });
    }

    protected override void OnRefresh()
    {
        (info, var details, var rewards) = Given<Args>()!;
        if ((RankActivity)info.Type == RankActivity.TraitDamageRank) this.BindRedDot(RedDotMgr.TraitFreeItem, Comps.mRedPointCompsFreeGem);
        else Comps.mRedPointCompsFreeGem.Hide();
        tabs.Select(0);
        Comps.mTmpTitle.Value = L10nHelper.Text((RankActivity)info.Type == RankActivity.DragonFightRank ? TextId.DragonRanking : TextId.DreamRanking);
        ShowDailyItem();
        this.CountDown(Comps.mTmpRefreshTime, info.EndTime, left => L10nHelper.Text(TextId.EndsIn, TimeHelper.InWords(left)));
        Comps.mLVSRectRanks.Clear();
        ShowRanks(details.RankingPlayers, details.Player ?? new());
        ArenaRewardCellComps.Show(Comps.mArenaRewardCellCompsRewardsList, rewards, details.Player?.RankNum ?? 0);
    }

    static string DamageOf(RankingPlayer player) => BigIntegerFormatter.AAFormat(DataMgr.ScoreOf(player.RankScore));

    void ShowRanks(IReadOnlyList<RankingPlayer> players, RankingPlayer own)
    {
        Comps.mTransNobody.SetActive(players.Count == 0);
        TopRankingShowComps.Show(Comps.mTopRankingShowCompsTopsList, players, DamageOf);
        Comps.mLVSRectRanks.Show<TopRankingRankComps>(players.Count, (cell, i) => cell.Show(players[i], DamageOf(players[i]), players[i].BaseData?.PlayerUid == own.BaseData?.PlayerUid));
        Comps.mTopRankingRankCompsMyRank.ShowOwn(own, DamageOf(own));
        Comps.mTopRankingRankCompsMyRank.ShowPower(DataMgr.Inst.GetFightPower());
    }

    /// <summary>Flowers for whoever looks in, once a day; only Dreamland has them.</summary>
    void ShowDailyItem()
    {
        var (cell, item) = (Comps.mItemPropNumCompsFreeGem, TableMgr.Tables.TbTraitStage.Data.DailyItem);
        cell.Root.SetActive((RankActivity)info.Type == RankActivity.TraitDamageRank);
        cell.Init(item.Id, item.Num, showTips: false);
        cell.mOBtnroot.onClick = () =>
        {
            if (IsTaken) UniWindowHelper.ShowResTips(item.Id, cell.Root.WorldPosition);
            else claims.Run(StageService.Inst.RequestFreeItem);
        };
    }
}
