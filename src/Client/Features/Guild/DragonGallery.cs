namespace Halvost.UI;

/// <summary>The dragon's nest with its pass, its packs and its ranking.</summary>
static class DragonGallery
{
    /// <param name="left">Of the dragon's life, in hundredths.</param>
    /// <param name="packs">So many are bought.</param>
    static async Task<S2CGetRankingDetails> Enter(int level = 9, int left = 46, bool hasPass = false, int packs = 0, int ranked = 12)
    {
        await GuildGallery.Enter();
        var config = TableMgr.Tables.TbDragonFight.Data;
        foreach (var pack in config.PackIds.Take(packs)) ShopService.Inst.Data.ShopWeeks[pack] = 1;
        var data = new DragonFightData
        {
            RefreshTime = TimeHelper.GetTimeStamp() + 3 * 86400 + 5000, DragonEffIndex = 1, DragonLevel = level, DragonHp = $"{DragonWalk.Life(level).Hp * left / 100}", LevelFightCount = 12, FightCount = 1, IsAdvPass = hasPass,
            FreeRewardGotIds = { Enumerable.Range(0, Math.Max(0, level - 3)) }, AdvRewardGotIds = { Enumerable.Range(0, hasPass ? level - 2 : 0) },
        };
        GalleryPlayer.Answer<C2SGetDragonFightData>(_ => new S2CGetDragonFightData { DragonFightData = data });
        GalleryPlayer.Answer<C2SReceiveDragonFightPass>(request =>
        {
            (request.IsAdv ? data.AdvRewardGotIds : data.FreeRewardGotIds).Add(request.Index);
            IEnumerable<Item> items = request.IsAdv ? config.PassAdvRewards[request.Index] : [config.PassFreeRewards[request.Index]];
            return new S2CReceiveDragonFightPass { DragonFightData = data, DropDatas = { items.Select(item => new DeltaProps { Id = item.Id, Num = $"{item.Num}" }) } };
        });
        var ranking = new S2CGetRankingDetails
        {
            RankingPlayers = { Enumerable.Range(1, ranked).Select(rank => new RankingPlayer { BaseData = GuildGallery.Card(rank), LeaderId = GuildGallery.Card(rank).LeaderId, RankNum = rank, RankScore = $"{7_200_000_000 / (rank + 2)}" }) },
            Player = new() { BaseData = GuildGallery.Card(1024), RankNum = ranked > 0 ? 27 : 0, RankScore = ranked > 0 ? "81200000" : "0" },
        };
        GalleryPlayer.Answer<C2SGetRankingDetails>(_ => ranking);
        if (ranked > 0) NetworkMgr.Inst.Deliver(new S2CMsgRankingInfosUpdate { Infos = { new RankingInfo { Type = (int)RankActivity.DragonFightRank, RankNum = 27, RankScore = "81200000", EndTime = (int)data.RefreshTime } } });
        await DragonFightService.Inst.RequestDragonFightData();
        return ranking;
    }

    static async Task Nest()
    {
        await UIDragonFightInfo.Enter();
        await GalleryPlayer.Sees<UIDragonFightInfo>(0);
    }

    [GalleryEntry("dragon", Seconds = 0.6)]
    static async Task Half(GalleryStage stage)
    {
        await Enter();
        await Nest();
    }

    [GalleryEntry("dragon-new", Seconds = 0.6)]
    static async Task New(GalleryStage stage)
    {
        await Enter(level: 1, left: 100, packs: 3, ranked: 0);
        await Nest();
    }

    [GalleryEntry("dragon-rules", Seconds = 0.6)]
    static async Task Rules(GalleryStage stage)
    {
        await Enter();
        await Nest();
        UniWindowHelper.GetWindow<UIDragonFightInfo>()!.Comps.mBtnTips.onClick!();
    }

    [GalleryEntry("dragon-rank", Seconds = 0.6)]
    static async Task Ranking(GalleryStage stage)
    {
        await Enter();
        await Nest();
        UniWindowHelper.GetWindow<UIDragonFightInfo>()!.Comps.mBtnRank.onClick!();
    }

    [GalleryEntry("dragon-pass", Seconds = 0.6)]
    static async Task Pass(GalleryStage stage)
    {
        await Enter();
        await GuildGallery.Open<UIDragonFightPass>();
    }

    [GalleryEntry("dragon-pass-paid", Seconds = 0.6)]
    static async Task PaidPass(GalleryStage stage)
    {
        await Enter(hasPass: true);
        await GuildGallery.Open<UIDragonFightPass>();
    }

    [GalleryEntry("dragon-pass-offer", Seconds = 0.6)]
    static async Task PassOffer(GalleryStage stage)
    {
        await Enter();
        (await GuildGallery.Open<UIDragonFightPass>()).Comps.mBtnIap.onClick!();
    }

    [GalleryEntry("dragon-pack-1", Seconds = 0.6)]
    static Task Pack1(GalleryStage stage) => Pack(0);

    [GalleryEntry("dragon-pack-2", Seconds = 0.6)]
    static Task Pack2(GalleryStage stage) => Pack(1);

    [GalleryEntry("dragon-pack-3", Seconds = 0.6)]
    static Task Pack3(GalleryStage stage) => Pack(2);

    static async Task Pack(int bought)
    {
        await Enter(packs: bought);
        await Nest();
        await GuildGallery.Open<UIDragonPacks>();
    }
}
