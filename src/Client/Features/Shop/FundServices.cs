using Buf;

namespace Halvost.Game;

/// <summary>Growth funds.</summary>
public sealed partial class FundServices : Singleton<FundServices>
{
    public FundData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.FundData ?? new();
    }
}
