using Buf;

namespace Halvost.Game;

/// <summary>The grow-up track.</summary>
[Service(250)]
public sealed partial class MoxiGrowUpService : Service<MoxiGrowUpService>
{
    public MoxiGrowUpData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.MoxiGrowUpData ?? new();
    }
}
