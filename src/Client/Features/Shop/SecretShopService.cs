namespace Halvost.Game;

/// <summary>The privilege shop.</summary>
[Service(360)]
public sealed partial class SecretShopService : Service<SecretShopService>
{
    public SecretShopData Data { get; set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.SecretShopData ?? new();
        Hear<S2CMsgSecretShopDataUpdate>(OnChanged);
    }

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.SecretShopData ?? new();
        DataMgr.Inst.RefSecretShopRedPoint();
        ShopSecretDataChangeEvent.SendEventMessage();
    }

    void OnChanged(S2CMsgSecretShopDataUpdate message)
    {
        Data = message.SecretShopData ?? Data;
        DataMgr.Inst.RefSecretShopRedPoint();
        ShopItemBuySuccessEvent.SendEventMessage(0);
    }

    /// <param name="id">So many days with a purchase.</param>
    public async Task<Result<S2CSecretShopIapTotalReward>> RequestSecretShopIapTotalReward(int id)
    {
        var result = await Ask<S2CSecretShopIapTotalReward>(new C2SSecretShopIapTotalReward { Id = id }, reply => Replace(Data.IapTotalRewards, reply.IapTotalRewards), tells: true);
        if (result.Ok) DataMgr.Inst.RefSecretShopRedPoint();
        return result;
    }

    /// <summary>What a card brings today.</summary>
    /// <param name="id">0 for the card that lasts, 1 for that of a month, 2 for that of a week.</param>
    public Task<Result<S2CSecretCardReward>> RequestSecretShopCardReward(int id) =>
        Ask<S2CSecretCardReward>(new C2SSecretCardReward { Id = id }, reply => Data = reply.SecretShopData ?? Data, tells: true);

    /// <summary>Takes a discount for nothing.</summary>
    /// <param name="id">Its place among the discounts.</param>
    public async Task<Result<S2CSecretDailyDiscountReward>> RequestSecretShopDailyDiscountReward(int id)
    {
        var result = await Ask<S2CSecretDailyDiscountReward>(new C2SSecretDailyDiscountReward { Type = id }, reply =>
        {
            ShopService.Inst.SetData(reply.ShopData ?? ShopService.Inst.Data);
            Replace(Data.IapSecretShopDayGifts, reply.IapSecretShopDayGifts);
        }, tells: true);
        if (!result.Ok) return result;
        DataMgr.Inst.RefSecretShopRedPoint();
        ShopItemBuySuccessEvent.SendEventMessage(0);
        return result;
    }

    static void Replace(RepeatedField<int> list, RepeatedField<int> now)
    {
        list.Clear();
        list.Add(now);
    }
}
