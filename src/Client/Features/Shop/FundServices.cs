using Buf;

namespace Halvost.Game;

/// <summary>Growth funds.</summary>
[Service(440)]
public sealed partial class FundServices : Service<FundServices>
{
    public FundData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.FundData ?? new();
    }
}
