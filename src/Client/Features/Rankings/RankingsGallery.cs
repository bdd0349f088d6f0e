namespace Halvost.UI;

static class RankingsGallery
{
    const int Own = 1024;

    static readonly string[] names = ["火热的猎手", "Unbeaten Fox", "Last Hunter", "졸린 고양이", "Quiet Mage", "Captain Oak", "星夜旅人", "Brave Miller"];

    static RankingPlayer Player(int rank, BigInteger score)
    {
        var leaders = TableMgr.Tables.TbLeader.DataList;
        return new()
        {
            RankNum = rank, RankScore = score.ToString(CultureInfo.InvariantCulture), LeaderId = leaders[rank % leaders.Count].Id,
            BaseData = new()
            {
                PlayerUid = rank, NickName = names[rank % names.Length], LeaderId = leaders[rank % leaders.Count].Id,
                HeadId = TableMgr.Tables.TbProps.OfType(PropsType.Head)[rank % 9].Id,
                HeadBoxId = rank % 3 == 0 ? TableMgr.Tables.TbProps.OfType(PropsType.HeadBox)[rank % 5].Id : 0,
                TitleId = rank is 1 or 2 or 5 ? TableMgr.Tables.TbProps.OfType(PropsType.PlayerTitle)[rank % 3].Id : 0,
            },
        };
    }

    /// <param name="own">The player's rank; beyond the list he stands behind all.</param>
    static S2CGetRankingDetails List(int count, int own, Func<int, BigInteger> score)
    {
        var list = new S2CGetRankingDetails { RankingPlayers = { Enumerable.Range(1, count).Select(rank => Player(rank, score(rank))) } };
        list.Player = own <= count ? list.RankingPlayers[own - 1] : Player(own, count == 0 ? 0 : score(own));
        (list.Player.BaseData.PlayerUid, list.Player.BaseData.NickName) = (Own, "Ada");
        return list;
    }

    static void Power(int count, int own) => GalleryPlayer.Answer<C2SGetRankingDetails>(_ => List(count, own, rank => 48_210_000_000 / (rank + 1)));

    // ---- power and stages ----

    static async Task OpenFixed(int tab, int reached = 5)
    {
        GalleryPlayer.Answer<C2SGetRankLeaderDetails>(_ =>
        {
            var reply = new S2CGetRankLeaderDetails { NewStageId = reached == 0 ? 0 : 131, NewStagePlayer = reached == 0 ? null : Player(3, 0) };
            foreach (var (row, i) in TableMgr.Tables.TbRankLeader.DataList.Take(reached).Select((row, i) => (row, i)))
                reply.RankLeader[row.Stage] = new()
                {
                    RankingLeaderPlayerInfos = { Enumerable.Range(1, i == reached - 1 ? 1 : 3).Select(rank => Player(rank, 1_735_700_000_000 + i * 31_000_000L + rank * 1_234_000)) },
                };
            if (reached > 3) reply.RankLeader[80].RankingLeaderPlayerInfos[1].BaseData.PlayerUid = Own;
            return reply;
        });
        GalleryPlayer.Enter(login => login.RankingData = new() { RankLeaderGotReward = { [20] = true, [40] = true } });
        var window = await UniWindowHelper.OpenWindowAsync<UIProgressRanking>();
        if (tab == 1) ((UIProgressRanking)window!).Comps.mBtntab1.onClick?.Invoke();
    }

    [GalleryEntry("ranking", Seconds = 0.6)]
    static Task Strongest(GalleryStage stage)
    {
        Power(100, 41);
        return OpenFixed(0);
    }

    [GalleryEntry("ranking-two", Seconds = 0.6)]
    static Task Two(GalleryStage stage)
    {
        Power(2, 2);
        return OpenFixed(0);
    }

    [GalleryEntry("ranking-none", Seconds = 0.6)]
    static Task None(GalleryStage stage)
    {
        Power(0, 1);
        return OpenFixed(0);
    }

    [GalleryEntry("ranking-race", Seconds = 0.6)]
    static Task Race(GalleryStage stage) => OpenFixed(1);

    [GalleryEntry("ranking-race-new", Seconds = 0.6)]
    static Task NewRace(GalleryStage stage) => OpenFixed(1, 0);

    [GalleryEntry("ranking-race-first", Seconds = 0.8)]
    static async Task First(GalleryStage stage)
    {
        await OpenFixed(1);
        UniWindowHelper.GetWindow<UIProgressRanking>()!.ShowLegendPage(TableMgr.Tables.TbRankLeader.DataList[3]);
    }

    // ---- contests ----

    static async Task OpenContest(RankActivity type, int tab, int count = 100, int own = 41, int score = 410)
    {
        var info = new RankingInfo { Type = (int)type, RankNum = own, RankScore = $"{score}" };
        GalleryPlayer.Enter(login => login.RankingData = new() { Infos = { [info.Type] = info }, TaskDatas = { [info.Type] = new() { GotTaskIds = { 15 } } } });
        info.EndTime = (int)(TimeHelper.GetTimeStamp() + 100_000);
        var list = List(count, own, rank => Math.Max(1, 900 - 12 * rank));
        list.Player.RankScore = info.RankScore;
        GalleryPlayer.Answer<C2SGetRankingDetails>(_ => list);
        // Its badges are worked out in the next update.
        await Tasks.WaitUntil(() => RedDotMgr.Inst.HasRedDotNode(RedDotMgr.GetTopRankingTaskPanelRedDotName(type)));
        var window = (UITopRanking)(await UniWindowHelper.OpenWindowAsync(new UITopRanking.Args((info, (RankingInfo?)null), (list, (S2CGetRankingDetails?)null))))!;
        var tabs = (UIButtonSuper[])[window.Comps.mBtntab0, window.Comps.mBtntab1, window.Comps.mBtntab2, window.Comps.mBtntab3];
        if (tab > 0) tabs[tab].onClick?.Invoke();
    }

    [GalleryEntry("contest", Seconds = 0.6)]
    static Task Contest(GalleryStage stage) => OpenContest(RankActivity.SkillScoreRank, 0);

    [GalleryEntry("contest-research", Seconds = 0.6)]
    static Task ContestOfOre(GalleryStage stage) => OpenContest(RankActivity.ResearchScoreRank, 2, score: 8600);

    [GalleryEntry("contest-two", Seconds = 0.6)]
    static Task ContestOfTwo(GalleryStage stage) => OpenContest(RankActivity.PetScoreRank, 0, count: 2, own: 2);

    [GalleryEntry("contest-new", Seconds = 0.6)]
    static Task NewContest(GalleryStage stage) => OpenContest(RankActivity.PetScoreRank, 0, count: 0, own: 321, score: 0);

    [GalleryEntry("contest-rewards", Seconds = 0.6)]
    static Task ContestRewards(GalleryStage stage) => OpenContest(RankActivity.SkillScoreRank, 1);

    [GalleryEntry("contest-goals", Seconds = 0.6)]
    static Task ContestGoals(GalleryStage stage) => OpenContest(RankActivity.SkillScoreRank, 2);

    [GalleryEntry("contest-packs", Seconds = 0.6)]
    static Task ContestPacks(GalleryStage stage) => OpenContest(RankActivity.PetScoreRank, 3);

    // ---- the dream's week ----

    static async Task OpenDream(int tab, int count, int own)
    {
        GalleryPlayer.Enter();
        var info = new RankingInfo { Type = (int)RankActivity.TraitDamageRank, EndTime = (int)(TimeHelper.GetTimeStamp() + 300_000) };
        var window = (UITraitRank)(await UniWindowHelper.OpenWindowAsync(new UITraitRank.Args(info, List(count, own, rank => 7_200_000_000 / (rank + 2)), TableMgr.Tables.TbTraitStage.Data.RankRewards)))!;
        if (tab == 1) window.Comps.mBtntab1.onClick?.Invoke();
    }

    [GalleryEntry("dream-rank", Seconds = 0.6)]
    static Task Dream(GalleryStage stage) => OpenDream(0, 100, 141);

    [GalleryEntry("dream-rank-two", Seconds = 0.6)]
    static Task DreamOfTwo(GalleryStage stage) => OpenDream(0, 2, 2);

    [GalleryEntry("dream-rank-new", Seconds = 0.6)]
    static Task NewDream(GalleryStage stage) => OpenDream(0, 0, 321);

    [GalleryEntry("dream-rank-rewards", Seconds = 0.6)]
    static Task DreamRewards(GalleryStage stage) => OpenDream(1, 100, 41);

    // ---- the end ----

    static async Task Settle(int rank)
    {
        await MainGallery.Open();
        var row = TableMgr.Tables.TbTopRankingActivity.Get(RankActivity.SkillScoreRank);
        Halvost.Rules.RankPrizes.Of(row.RankRewards, rank).Select(item => new DeltaProps { Id = item.Id, Num = item.Num.ToString(CultureInfo.InvariantCulture) }).ToList()
            .HandlerPushUICommRankSettle(rank, L10nHelper.Text(row.Name));
        WindowPopupMgr.Inst.TryPopupWinddow();
    }

    [GalleryEntry("rank-settle", Seconds = 1.8)]
    static Task Settled(GalleryStage stage) => Settle(1);

    [GalleryEntry("rank-settle-far", Seconds = 1.8)]
    static Task SettledFar(GalleryStage stage) => Settle(41);

    [GalleryEntry("film-rank-settle")]
    static Task SettledFilm(GalleryStage stage) => Settle(1);
}
