using Buf;

namespace Halvost.Game;

/// <summary>Income while the player was away.</summary>
public sealed partial class OfflineService : Singleton<OfflineService>
{
    public OfflineData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.OfflineData ?? new();
    }
}
