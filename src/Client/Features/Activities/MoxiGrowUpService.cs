using Buf;

namespace Halvost.Game;

/// <summary>The grow-up track.</summary>
public sealed partial class MoxiGrowUpService : Singleton<MoxiGrowUpService>
{
    public MoxiGrowUpData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.MoxiGrowUpData ?? new();
    }
}
