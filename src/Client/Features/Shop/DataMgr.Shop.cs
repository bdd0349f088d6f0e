namespace Halvost.Game;

public sealed partial class DataMgr
{
    public static int VipCardId => TableMgr.Tables.TbCommon.Data.VipCardShopItemId;
    public static int MonthCardId => TableMgr.Tables.TbCommon.Data.MonthCardShopItemId;
    public static int WeekCardId => TableMgr.Tables.TbCommon.Data.WeekCardShopItemId;

    static Buf.ShopData Shop => ShopService.Inst.Data;

    public bool ShopAllowBuy(CfgShopItem item) => ShopLimits.IsAllowed(Shop, item, TimeHelper.GetTimeStamp());

    /// <summary>Purchases within the item's own period.</summary>
    public int GetShopBuyCnt(CfgShopItem item) => ShopLimits.BuyCount(Shop, item);

    public int GetShopPurchaseHistoryCnt(int id) => ShopLimits.HistoryCount(Shop, id);

    public bool IsBuyVipCard() => ShopLimits.HasVipCard(Shop);
    public bool IsBuyMonthCard() => ShopLimits.HasMonthCard(Shop);
    public bool IsBuyWeekCard() => ShopLimits.HasWeekCard(Shop);

    /// <summary>Seconds until the card runs out.</summary>
    public int GetMonthCardTime() => GetShopItemTime(MonthCardId);
    public int GetWeekCardTime() => GetShopItemTime(WeekCardId);

    /// <summary>Seconds until something bought runs out.</summary>
    public int GetShopItemTime(int id) => Shop.ShopTimes.TryGetValue(id, out var end) ? (int)(end - TimeHelper.GetTimeStamp()) : 0;

    public bool IsAllowRecVipCardDayReward() => !TimeHelper.IsToday(Data.SecretShopData.VipCardRecTime);
    public bool IsAllowRecMonthCardDayReward() => !TimeHelper.IsToday(Data.SecretShopData.MonthCardRecTime);
    public bool IsAllowRecWeekCardDayReward() => !TimeHelper.IsToday(Data.SecretShopData.WeekCardRecTime);

    /// <param name="type">0 for the card that lasts, 1 for that of a month, 2 for that of a week.</param>
    public async Task<(bool IsOk, IReadOnlyCollection<Buf.DeltaProps>? Drops)> RecVipCardDayReward(int type)
    {
        var result = await SecretShopService.Inst.RequestSecretShopCardReward(type);
        if (!result.Ok) return default;
        RefSecretShopRedPoint();
        return (true, result.Reply!.DropDatas);
    }

    /// <summary>Purchase days that count towards the rewards of the privilege shop.</summary>
    public int GetIapTotal6Cnt() => Data.SecretShopData.IapTotal6Cnt;
    public bool IsAllowIapTotalDayReward(int day) => !Data.SecretShopData.IapTotalRewards.Contains(day);
    public bool IsAllowIapDayGiftCnt(int index) => index < Data.SecretShopData.IapSecretShopDayGifts.Count && Data.SecretShopData.IapSecretShopDayGifts[index] > 0;

    /// <param name="giftId">A pack of a first payment.</param>
    /// <param name="day">From 1.</param>
    public bool DailyRewardsHasGot(int giftId, int day) =>
        FirstChargeService.Inst.Data.RewardRecord.TryGetValue((int)TableMgr.Tables.TbFirstChargeGift.Get(giftId).SystemType, out var got) && got.Record.Count >= day;

    /// <summary>All that was ever paid.</summary>
    public int GetTotalIapNum() => ShopLimits.TotalPaid(Shop);

    public int GetShopSummonExp(ShopSummonType type) => ShopService.Inst.ShopSummonData.Exp.TryGetValue((int)type, out var exp) ? exp : 0;
    public int GetEquipShopExp() => GetShopSummonExp(ShopSummonType.Equipment);
    public int GetShopSkillExp() => GetShopSummonExp(ShopSummonType.Skill);
    public int GetShopPetExp() => GetShopSummonExp(ShopSummonType.Pet);

    /// <summary>The better of the two passes of the season, or either.</summary>
    public bool IsBuyPassCard() => GetPropsNum(PropsType.PremiumPass).Sign > 0 || GetPropsNum(PropsType.PremiumPassPlus).Sign > 0;

    public void InitTotalRecharge() => Hear<SystemUnLockChange>(OnTotalRechargeOpen);

    /// <summary>The event begins when it opens. The server says its real end at the next login.</summary>
    void OnTotalRechargeOpen(SystemUnLockChange e)
    {
        if (e.SystemUnLockType == SystemUnLockType.TotalRecharge && Data.TotalRechargeData.EndTimeStamp == 0)
            Data.TotalRechargeData.EndTimeStamp = (int)(TimeHelper.GetTimeStamp() + TableMgr.Tables.TbTotalChargeRewards.Data.Duration);
    }
}
