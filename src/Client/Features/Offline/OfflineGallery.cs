namespace Halvost.UI;

/// <summary>Idle income after a night, and after a coffee.</summary>
static class OfflineGallery
{
    static async Task Open(int seconds, bool hasCard, int wait = 0)
    {
        await MainGallery.Open(login =>
        {
            var (now, income) = ((int)TimeHelper.GetTimeStamp(), IdleIncome.Of(login.StageData)!);
            login.OfflineData = new()
            {
                RecoveryTime = now - seconds, ExtraRecoveryTime = now + wait,
                NormalGold = $"{IdleIncome.Minutes(income, seconds) * income.GoldPerMinute}", ExtaGold = $"{income.AdRewardTime / 60 * income.GoldPerMinute}",
                NormalProps = { IdleIncome.Chests(income, seconds) }, ExtraProps = { IdleIncome.Chests(income, income.AdRewardTime) },
            };
            if (hasCard) login.ShopData = new() { ShopTimes = { [DataMgr.MonthCardId] = int.MaxValue } };
        });
        GalleryPlayer.Answer<C2SCalculateOffline>(_ => new S2CCalculateOffline { OfflineData = OfflineService.Inst.Data.Clone() });
        GalleryPlayer.Answer<C2SReceiveOffline>(_ => new S2CReceiveOffline
        {
            OfflineData = new() { RecoveryTime = (int)TimeHelper.GetTimeStamp(), ExtraRecoveryTime = OfflineService.Inst.Data.ExtraRecoveryTime, NormalGold = "0", ExtaGold = OfflineService.Inst.Data.ExtaGold },
            DropDatas = { new DeltaProps { Id = TableMgr.Tables.TbProps.Get(PropsType.Gold, 0)!.Id, Num = OfflineService.Inst.Data.NormalGold } },
        });
    }

    [GalleryEntry("idle-night", Seconds = 1)]
    static async Task Night(GalleryStage stage)
    {
        await Open(11 * 3600, hasCard: true);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIMain>()!.Comps.mBtnOffline.Node);
    }

    /// <summary>Each hero in each of his outfits, a picture for each.</summary>
    [GalleryEntry("film-idle-heroes")]
    static async Task Heroes(GalleryStage stage)
    {
        await Night(stage);
        await Tasks.Delay(1);
        stage.Roll();
        var (tables, figure) = (TableMgr.Tables, UniWindowHelper.GetWindow<UIOffline>()!.Comps.mSpineLeader);
        foreach (var leader in tables.TbLeader.DataList)
            foreach (var skin in leader.Skins.Prepend(0))
            {
                tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(figure, tables.TbLeaderSkin.GetOrDefault(skin)?.SkinName, onLoaded: Sleep);
                for (var i = 0; i < 3; i++) await Tasks.NextFrame();
            }

        void Sleep()
        {
            var entry = figure.SetAnimation(0, "sleep", true)!;
            (entry.Mix, entry.TrackTime) = (0, entry.Duration / 2);
        }
    }

    [GalleryEntry("idle-coffee", Seconds = 1)]
    static async Task Coffee(GalleryStage stage)
    {
        await Open(59 * 60 + 50, hasCard: true, wait: 3725);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIMain>()!.Comps.mBtnOffline.Node);
    }

    [GalleryEntry("idle-claimed", Seconds = 0.35)]
    static async Task Claimed(GalleryStage stage)
    {
        await Night(stage);
        await Tasks.Delay(0.6);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIOffline>()!.Comps.mBtnClaim.Node);
    }

    [GalleryEntry("idle-extra", Seconds = 0.8)]
    static async Task Extra(GalleryStage stage)
    {
        await Open(3600, hasCard: true);
        await UniWindowHelper.OpenWindowAsync<UIOfflineAd>();
    }

    [GalleryEntry("idle-extra-card", Seconds = 0.8)]
    static async Task ExtraCard(GalleryStage stage)
    {
        await Open(3600, hasCard: false);
        await UniWindowHelper.OpenWindowAsync<UIOfflineAd>();
    }
}
