using Buf;
using Cfg;

namespace Halvost.Game;

/// <summary>Rankings and their contests.</summary>
[Service(400)]
public sealed partial class ProgressRankingService : Service<ProgressRankingService>
{
    public RankingData Data { get; private set; } = new();

    /// <summary>The strongest of the server, the first one first; none before they have been asked for.</summary>
    public IReadOnlyList<RankingPlayer> PowerPlayer { get; private set; } = [];

    public override void Init(S2CServerLogin login)
    {
        Data = login.RankingData ?? new();
        // The next server has others, and a day changes them.
        PowerPlayer = [];
    }

    public override void NewDay(S2CServerLogin today) => PowerPlayer = [];

    public Task<Result<S2CGetRankingDetails>> RequestGetRankingPower() =>
        Ask<S2CGetRankingDetails>(new C2SGetRankingDetails { Type = (int)RankActivity.UserPowerRank }, reply => PowerPlayer = reply.RankingPlayers, quiet: true, tells: true);
}
