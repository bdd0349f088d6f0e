using Buf;

namespace Halvost.Game;

/// <summary>Income while the player was away.</summary>
[Service(330)]
public sealed partial class OfflineService : Service<OfflineService>
{
    public OfflineData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.OfflineData ?? new();
    }
}
