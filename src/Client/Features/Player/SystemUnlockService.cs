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
        var known = SystemUnlockData.UnlockedSystems.ToArray();
        SystemUnlockData.UnlockedSystems.Add(pushed.UnlockedSystems.Except(known));
        Announce(known);
    }

    /// <summary>Tells of each system that is open and was not.</summary>
    public void Announce(IReadOnlyCollection<int> known)
    {
        foreach (var id in SystemUnlockData.UnlockedSystems.Except(known).ToArray()) SystemUnLockChange.SendEventMessage((SystemUnLockType)id);
    }
}
