using Buf;
using Cfg;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>Keeps the server's list of open systems and announces each new one.</summary>
[Service(40)]
public sealed partial class SystemUnlockService : Service<SystemUnlockService>
{
    public SystemUnlockData SystemUnlockData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        SystemUnlockData = login.SystemUnlockData ?? new();
        Hear<S2CMsgSystemUnlocked>(OnS2CMsgSystemUnlocked);
    }

    void OnS2CMsgSystemUnlocked(S2CMsgSystemUnlocked message)
    {
        if (message.SystemUnlockData is not { } pushed) return;
        foreach (var id in pushed.UnlockedSystems)
        {
            if (SystemUnlockData.UnlockedSystems.Contains(id)) continue;
            SystemUnlockData.UnlockedSystems.Add(id);
            SystemUnLockChange.SendEventMessage((SystemUnLockType)id);
        }
    }
}
