using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The privilege shop.</summary>
[Service(360)]
public sealed partial class SecretShopService : Service<SecretShopService>
{
    public SecretShopData Data { get; set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.SecretShopData ?? new();
    }

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.SecretShopData ?? new();
        ShopSecretDataChangeEvent.SendEventMessage();
    }
}
