namespace Halvost.Game;

/// <summary>What the player bought, and his summons.</summary>
[Service(80)]
public sealed partial class ShopService : Service<ShopService>
{
    /// <summary>Those of buttons. Two taps are one purchase.</summary>
    public OneAtATime Purchases { get; } = new();

    public ShopData Data { get; private set; } = new();
    public ShopSummonData ShopSummonData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Take(login);
        Hear<S2CMsgShopIapItemPayResult>(OnPaid);
    }

    public void SetData(ShopData data) => Data = data;

    void Take(S2CServerLogin login) => (Data, ShopSummonData) = (login.ShopData ?? new(), login.ShopSummonData ?? new());

    public override void NewDay(S2CServerLogin today)
    {
        Take(today);
        ShopDataChangeEvent.SendEventMessage();
    }
}
