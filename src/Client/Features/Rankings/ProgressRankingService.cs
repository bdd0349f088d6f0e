using Buf;

namespace Halvost.Game;

/// <summary>Rankings and their contests.</summary>
[Service(400)]
public sealed partial class ProgressRankingService : Service<ProgressRankingService>
{
    public RankingData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.RankingData ?? new();
    }
}
