using Buf;

namespace Halvost.Game;

/// <summary>Rankings and their contests.</summary>
public sealed partial class ProgressRankingService : Singleton<ProgressRankingService>
{
    public RankingData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.RankingData ?? new();
    }
}
