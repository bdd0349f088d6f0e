namespace Halvost.Game;

public sealed partial class DataMgr
{
    const string adDataKey = "AdData";
    const int SecondsBetweenSaves = 10;

    /// <summary>An effect has gone on since its time was saved.</summary>
    bool isCounting;

    /// <summary>Unix seconds at which the next blessing ends; 0 for none.</summary>
    long blessingEnd;

    /// <param name="nextTime">Seconds until the next view; while it runs, those left of a blessing; of other timed effects, their length.</param>
    public bool GetAd(AdType adType, out CfgAdConfig? cfg, out int dayCnt, out int totalCnt, out int nextTime)
    {
        cfg = TableMgr.Tables.TbAdConfig.GetByAdType(adType);
        return GetAd(cfg, out dayCnt, out totalCnt, out nextTime);
    }

    public bool GetAd(int adId, out CfgAdConfig? cfg, out int dayCnt, out int totalCnt, out int nextTime)
    {
        cfg = TableMgr.Tables.TbAdConfig.GetOrDefault(adId);
        return GetAd(cfg, out dayCnt, out totalCnt, out nextTime);
    }

    bool GetAd(CfgAdConfig? cfg, out int dayCnt, out int totalCnt, out int nextTime)
    {
        (dayCnt, totalCnt, nextTime) = (0, 0, 0);
        if (cfg is null) return false;
        CheckAdDay();
        var (ads, now) = (Data.AdData, TimeHelper.GetTimeStamp());
        dayCnt = ads.SeeDays.GetValueOrDefault(cfg.Id);
        totalCnt = ads.SeeTotals.GetValueOrDefault(cfg.Id);
        if (ads.SeeTimes.TryGetValue(cfg.Id, out var time)) nextTime = GivesTime(cfg.AdType) ? time : (int)(time - now);
        switch (cfg.AdType)
        {
            case AdType.ShopEquip or AdType.ShopSkill or AdType.ShopPet:
                var kind = (int)(cfg.AdType - AdType.ShopEquip);
                var summons = ShopService.Inst.ShopSummonData;
                dayCnt = summons.VipSummonCount.TryGetValue(kind, out var count) ? count : 0;
                nextTime = (int)((summons.VipSummonTime.TryGetValue(kind, out var next) ? next : 0) - now);
                break;
            case AdType.LotteryTurntable:
                dayCnt = TurntableService.Inst.Data.FreeCnt;
                break;
            case AdType.BattleBuffHp or AdType.BattleBuffAtk or AdType.BattleBuffCd:
                BattleBlessingsService.Inst.Data.BuffData.TryGetValue((int)cfg.AdType, out var buff);
                (dayCnt, totalCnt, nextTime) = (buff?.DayCnt ?? 0, buff?.TotalCnt ?? 0, (int)((buff?.Time ?? 0) - now));
                break;
        }
        return true;
    }

    /// <summary>Effects whose length counts, not the time to the next view.</summary>
    static bool GivesTime(AdType type) => type is AdType.BattleBuffHp or AdType.BattleBuffAtk or AdType.BattleBuffCd or AdType.BattleSpeedX2 or AdType.AutoMerge;

    static bool IsEffect(int adId) => TableMgr.Tables.TbAdConfig.GetOrDefault(adId) is { } ad && GivesTime(ad.AdType);

    public bool AddAdCount(AdType adType, bool isFree) => TableMgr.Tables.TbAdConfig.GetByAdType(adType) is { } cfg && AddAdCount(cfg.Id, isFree);

    /// <summary>Books a video that was watched, or what stands for one.</summary>
    public bool AddAdCount(int adId, bool isFree)
    {
        if (TableMgr.Tables.TbAdConfig.GetOrDefault(adId) is not { } cfg) return false;
        CheckAdDay();
        var ads = Data.AdData;
        if (StatsSources.BlessingTypes.Contains(cfg.AdType) || cfg.DayFreeCnt >= 1 || cfg.AdTimesLimit > 0)
            ads.SeeDays[adId] = ads.SeeDays.GetValueOrDefault(adId) + 1;
        var isFirst = !ads.SeeTotals.TryGetValue(adId, out var total);
        ads.SeeTotals[adId] = total + 1;
        var wait = isFirst && cfg.AdFirstFreeTime >= 1 ? cfg.AdFirstFreeTime : cfg.AdTime;
        ads.SeeTimes[adId] = GivesTime(cfg.AdType) ? wait + GetAdBuffAdditionTime(wait) : (int)(TimeHelper.GetTimeStamp() + wait);
        AccountStore.Save(adDataKey, ads);
        SdkEventHelp.Current?.AdReward(adId, $"{cfg.AdType}", isFree ? 2 : CheckShopRemoveAd() ? 3 : 1);
        // A video may have opened an entry anywhere.
        RefreshAllRedDots();
        return true;
    }

    /// <summary>The player does not want it now: it is offered again after its time.</summary>
    public void PutOffAd(CfgAdConfig ad)
    {
        Data.AdData.SeeTimes[ad.Id] = (int)TimeHelper.GetTimeStamp() + ad.AdTime;
        AccountStore.Save(adDataKey, Data.AdData);
    }

    /// <summary>Keeps what is left of an effect that this device counts down.</summary>
    public void SetAdTimeLeft(int adId, int seconds)
    {
        Data.AdData.SeeTimes[adId] = seconds;
        isCounting = true;
        if (seconds % SecondsBetweenSaves == 0) SaveCountdowns();
    }

    /// <summary>Also when the game is left: the last seconds count too.</summary>
    public void SaveCountdowns()
    {
        if (isCounting) AccountStore.Save(adDataKey, Data.AdData);
        isCounting = false;
    }

    /// <summary>The dates that this device has seen begin.</summary>
    DayLog BegunDays
    {
        get
        {
            CheckAdDay();
            return Data.AdData.Days;
        }
    }

    /// <summary>Moments until which the player owns what only this device knows of: see <see cref="HeldTimes"/>.</summary>
    T MendTime<T>(string what, T time, long ahead) where T : struct, IBinaryInteger<T> => Data.AdData.Times.Mend(what, time, TimeHelper.GetTimeStamp(), ahead, BegunDays);
    T BeginTime<T>(string what, T time) where T : struct, IBinaryInteger<T> => Data.AdData.Times.Begin(what, time, TimeHelper.GetTimeStamp(), BegunDays);
    void SaveTimes() => AccountStore.Save(adDataKey, Data.AdData);

    /// <summary>Empties what counts by the day when one begins that has not begun before.</summary>
    void CheckAdDay()
    {
        var (ads, now) = (Data.AdData, TimeHelper.GetTimeStamp());
        var day = GameCalendar.DayNumber(now);
        if (ads.Day == day) return;
        // Also for counts from before there was a log.
        ads.Days.Begin(ads.Day);
        ads.Day = day;
        foreach (var (id, time) in ads.SeeTimes.ToArray())
            if (TableMgr.Tables.TbAdConfig.GetOrDefault(id) is { } ad) ads.SeeTimes[id] = StoredTime.Mend(time, now, Math.Max(ad.AdTime, ad.AdFirstFreeTime));
        if (ads.Days.Begin(day))
        {
            foreach (var id in ads.SeeDays.Keys)
                if (!IsEffect(id)) ads.SeeTimes.Remove(id);
            ads.SeeDays.Clear();
        }
        AccountStore.Save(adDataKey, ads);
    }

    /// <summary>Whether the player has paid for being spared the videos.</summary>
    public bool CheckShopRemoveAd() =>
        TableMgr.Tables.TbProps.Get(PropsType.RemoveAd, 0) is { } pass &&
        TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Special).FirstOrDefault(item => item.ShopItems.Any(i => i.Id == pass.Id)) is { } offer &&
        Shop.ShopTimes.ContainsKey(offer.Id);

    public bool IsBuyAdBuff(int index) => BlessingPasses.Has(Shop, index);
    public int GetAdBuffFreeCnt() => BlessingPasses.FreeCount(Shop);
    public int GetAdBuffExp() => BlessingPasses.Exp(Shop);
    public int GetAdBuffAdditionTime(int seconds) => BlessingPasses.ExtraTime(Shop, seconds);
    public int GetAdBuffCostGem() => BlessingPasses.Discount(Shop);
    public int GetAdBuffHighExtraAddition(AdType adType) => BlessingPasses.HighAddition(Shop, adType);

    /// <summary>Free turns of the wheel left today.</summary>
    public int GetTurntableCnt() => GetAd(AdType.LotteryTurntable, out var cfg, out var dayCnt, out _, out _) ? cfg!.DayFreeCnt - dayCnt : 0;

    public void InitAd()
    {
        Data.AdData.Times.Look(TimeHelper.GetTimeStamp(), BegunDays);
        RefreshBlessings();
        Hear<AdRewardEvent>(OnVideoSeen);
        Hear<BattleBufferEvent>(OnBattleBufferEvent);
        Hear<ShopItemBuySuccessEvent>(OnPassBought);
    }

    /// <summary>A pass makes the blessings that run already stronger, too.</summary>
    void OnPassBought(ShopItemBuySuccessEvent e)
    {
        if (TableMgr.Tables.TbCommon.Data.AdBuffShopIds.Contains(e.CfgId)) RefreshBlessings();
    }

    void OnVideoSeen(AdRewardEvent e)
    {
        Data.AdData.AllSeeAdCnt++;
        AccountStore.Save(adDataKey, Data.AdData);
    }

    public void OnBattleBufferEvent(BattleBufferEvent? e) => RefreshBlessings();

    void RefreshBlessings()
    {
        var (blessings, now) = (BattleBlessingsService.Inst.Data, TimeHelper.GetTimeStamp());
        blessingEnd = blessings.BuffData.Values.Where(b => b.Time > now).Select(b => (long)b.Time).DefaultIfEmpty().Min();
        RefreshStats(StatsSystem.Blessing, StatsSystem.BlessingRank);
    }

    [Stats<AdStatsUpdateEvent>(StatsSystem.Blessing)]
    void FillBlessingStats(StatsEffects sum) => StatsSources.Blessing(sum, BattleBlessingsService.Inst.Data, Shop, TimeHelper.GetTimeStamp());

    [Stats<AdStatsUpdateEvent>(StatsSystem.BlessingRank)]
    void FillBlessingRankStats(StatsEffects sum) => StatsSources.BlessingRank(sum, BattleBlessingsService.Inst.Data);

    void EndBlessings()
    {
        if (blessingEnd > 0 && TimeHelper.GetTimeStamp() >= blessingEnd) RefreshBlessings();
    }
}
