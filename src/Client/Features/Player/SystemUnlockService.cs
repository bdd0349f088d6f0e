using Buf;
using Cfg;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>Keeps the server's list of open systems and announces each new one.</summary>
public sealed partial class SystemUnlockService : Singleton<SystemUnlockService>
{
    public SystemUnlockData SystemUnlockData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        SystemUnlockData = login.SystemUnlockData ?? new();
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgSystemUnlocked, OnS2CMsgSystemUnlocked);
    }

    void OnS2CMsgSystemUnlocked(IMessage? message)
    {
        if (message is not S2CMsgSystemUnlocked { SystemUnlockData: { } pushed }) return;
        foreach (var id in pushed.UnlockedSystems)
        {
            if (SystemUnlockData.UnlockedSystems.Contains(id)) continue;
            SystemUnlockData.UnlockedSystems.Add(id);
            SystemUnLockChange.SendEventMessage((SystemUnLockType)id);
        }
    }
}
