namespace Halvost.Game;

/// <summary>One message of the host: the operation to call, and its parameters by position.</summary>
public sealed record A2UProto(string OpMethod, IReadOnlyList<string> Param);

/// <summary>A purchase in the host's store.</summary>
public sealed record GooglePurchaseProto(
    string orderId, string productId, int purchaseState, string purchaseToken, string obfuscatedAccountId, string obfuscatedProfileId);

/// <summary>A product of the host's store.</summary>
/// <param name="price">As it is shown.</param>
/// <param name="price_amount_micros">In millionths of the currency's unit.</param>
public sealed record GoogleSkuDetailsProto(
    string productId, string type, string title, string description, string price_currency_code, string price, long price_amount_micros);

public enum IapBuyType { Pending, Completed, Canceled, Failed, Error, ConsumeSuccess, ConsumeFail, RepeatConsume, ITEM_ALREADY_OWNED }

public enum IapVerifyType { Unverified, Valid, Timeout, Invalid, Error }
