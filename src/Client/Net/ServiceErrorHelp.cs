namespace Halvost.Game;

/// <summary>Tells the player why the server refused something. Codes without a text of their own stay silent.</summary>
public static class ServiceErrorHelp
{
    const int firstText = 9001;

    static readonly ErrorCode[] codes =
    [
        ErrorCode.Error, ErrorCode.PropsNotEnough, ErrorCode.RewardReceived, ErrorCode.MineIndexFail, ErrorCode.ShopItemLimit, ErrorCode.ShopItemUnPurchased,
        ErrorCode.SecretShopRechargeUnfinished, ErrorCode.SecretVipCardDailyRewardCdLimit, ErrorCode.SecretVipCardDailyRewardNumLimit,
        ErrorCode.ResearchIng, ErrorCode.ResearchMaxLevel, ErrorCode.ResearchUnlock, ErrorCode.ResearchNoIng,
        ErrorCode.PassCardRewardReceived, ErrorCode.PassCardPremiumNoPurchase, ErrorCode.PassCardDragonCrystalNotEnough,
        ErrorCode.EmailNonExistent, ErrorCode.EmailRewardReceived, ErrorCode.InvalidWords,
    ];

    /// <summary>Text id by code.</summary>
    public static IReadOnlyDictionary<ErrorCode, int> ErrMsgMap { get; } = codes.Select((code, i) => (code, i)).ToDictionary(p => p.code, p => firstText + p.i);

    public static void ShowMsg(ErrorCode error)
    {
        if (ErrMsgMap.TryGetValue(error, out var text)) ShowCommonTipsEvent.SendEventMessage(text);
    }
}
