using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The privilege shop.</summary>
public sealed partial class SecretShopService : Singleton<SecretShopService>
{
    public SecretShopData Data { get; set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.SecretShopData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    void OnNewDay(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        Data = day.LoginData.SecretShopData ?? new();
        ShopSecretDataChangeEvent.SendEventMessage();
    }
}
