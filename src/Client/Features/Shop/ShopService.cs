using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>What the player bought, and his summons.</summary>
public sealed partial class ShopService : Singleton<ShopService>
{
    public ShopData Data { get; private set; } = new();
    public ShopSummonData ShopSummonData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Take(login);
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnNewDay);
    }

    public void SetData(ShopData data) => Data = data;

    void Take(S2CServerLogin login) => (Data, ShopSummonData) = (login.ShopData ?? new(), login.ShopSummonData ?? new());

    void OnNewDay(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        Take(day.LoginData);
        ShopDataChangeEvent.SendEventMessage();
    }
}
