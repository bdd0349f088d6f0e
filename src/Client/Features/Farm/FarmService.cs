using Buf;

namespace Halvost.Game;

/// <summary>The player's own farm.</summary>
[Service(500)]
public sealed partial class FarmService : Service<FarmService>
{
    public FarmData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.FarmData ?? new();
        Hear<S2CRefreshFarm>(farm => Data = farm.FarmModule ?? new());
    }
}
