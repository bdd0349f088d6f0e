namespace Halvost.Game;

/// <summary>The player's ranks, what he has claimed for them, and the lists of the others.</summary>
[Service(400)]
public sealed partial class ProgressRankingService : Service<ProgressRankingService>
{
    public RankingData Data { get; private set; } = new();

    /// <summary>The strongest of the server, the first one first; none before they have been asked for.</summary>
    public IReadOnlyList<RankingPlayer> PowerPlayer { get; private set; } = [];

    /// <summary>The first who passed certain stages, by stage; null before they have been asked for.</summary>
    public IReadOnlyDictionary<int, RankingLeaderInfo>? RankLeader { get; private set; }

    public override void Init(S2CServerLogin login)
    {
        Data = login.RankingData ?? new();
        // The next server has others, and a day changes them.
        (PowerPlayer, RankLeader) = ([], null);
        Hear<S2CMsgRankingInfosUpdate>(OnInfos);
        Hear<S2CMsgTopRankingSettle>(OnSettle);
        Hear<S2CMsgTopRankingUnlock>(push =>
        {
            Data = push.RankingData ?? new();
            RefFixRankRedpoint();
        });
        if (IsOpen) RequestRankLeaderDetails().Forget();
    }

    static bool IsOpen => !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Ranking);

    public override void NewDay(S2CServerLogin today) => (Data, PowerPlayer) = (today.RankingData ?? Data, []);

    /// <summary>Null for what does not run for the player.</summary>
    public RankingInfo? GetRankInfo(RankActivity type) => Data.Infos.GetValueOrDefault((int)type);

    // ---- requests ----

    public async Task<Result<S2CGetRankingDetails>> RequestGetRankingDetails(RankActivity type, bool quiet = false)
    {
        var result = await Ask<S2CGetRankingDetails>(new C2SGetRankingDetails { Type = (int)type }, quiet: quiet, tells: !quiet);
        if (result.Ok) DataMgr.Inst.RefreshTopRankingRedDots();
        return result;
    }

    public Task<Result<S2CGetRankingDetails>> RequestGetRankingPower() =>
        Ask<S2CGetRankingDetails>(new C2SGetRankingDetails { Type = (int)RankActivity.UserPowerRank }, reply => PowerPlayer = reply.RankingPlayers, quiet: true, tells: true);

    public Task<Result<S2CGetRankLeaderDetails>> RequestRankLeaderDetails() => Ask<S2CGetRankLeaderDetails>(new C2SGetRankLeaderDetails(), reply =>
    {
        RankLeader = reply.RankLeader;
        Data.ServerUserRankingPassMaxStageId = reply.NewStageId;
        RefFixRankRedpoint();
    }, quiet: true, tells: true);

    /// <param name="id">The score of a target, or the number of a round from 0.</param>
    public async Task<Result<S2CReceiveRankingTaskRewards>> RequestRankingTaskRewards(RankActivity type, bool isRound, int id)
    {
        var result = await Ask<S2CReceiveRankingTaskRewards>(new C2SReceiveRankingTaskRewards { Type = (int)type, IsRound = isRound, Id = id },
            reply => Data.TaskDatas[(int)type] = reply.TopRankingData, tells: true);
        if (result.Ok) DataMgr.Inst.RefreshTopRankingRedDots();
        return result;
    }

    /// <param name="isDaily">The day's present for the power ranking; otherwise that of a stage.</param>
    public async Task<Result<S2CReceiveTopRankingReward>> RequestReceiveTopRankingReward(bool isDaily, int stageId)
    {
        var result = await Ask<S2CReceiveTopRankingReward>(new C2SReceiveTopRankingReward { IsRankPowerDailyReward = isDaily, StageId = stageId }, reply =>
        {
            if (reply.RankLeaderGotReward.Count > 0)
            {
                Data.RankLeaderGotReward.Clear();
                Data.RankLeaderGotReward.Add(reply.RankLeaderGotReward);
            }
            Data.RankPowerDailyReward = reply.RankPowerDailyReward;
        }, tells: true);
        if (result.Ok) RefFixRankRedpoint();
        return result;
    }

    // ---- what the server says ----

    void OnInfos(S2CMsgRankingInfosUpdate push) => Take(push.Infos);

    void OnSettle(S2CMsgTopRankingSettle push)
    {
        foreach (var settled in push.SettleDatas)
        {
            if (settled.RankingInfo is null) continue;
            Data.Infos.Remove(settled.RankingInfo.Type);
            if (settled.DropDatas.Count == 0) continue;
            HandleDropsEvent.Send(settled.DropDatas);
            settled.DropDatas.HandlerPushUICommRankSettle(settled.RankingInfo.RankNum, TitleOf((RankActivity)settled.RankingInfo.Type));
        }
        Take(push.NewRankingInfos);
    }

    void Take(IEnumerable<RankingInfo> infos)
    {
        foreach (var info in infos) Data.Infos[info.Type] = info;
        RankingInfosUpdateEvent.SendEventMessage(false);
        DataMgr.Inst.RefreshTopRankingRedDots();
    }

    /// <summary>What a ranking is called when it ends.</summary>
    static string TitleOf(RankActivity type)
    {
        const int arena = 5020002, farm = 5020003, other = 950017;
        return L10nHelper.Text(TableMgr.Tables.TbTopRankingActivity.GetOrDefault(type)?.Name ?? type switch
        {
            RankActivity.TraitDamageRank => TextId.DreamRanking,
            RankActivity.DragonFightRank => TextId.DragonRanking,
            RankActivity.LeagueRank => arena,
            RankActivity.FarmRank => farm,
            _ => other,
        });
    }

    // ---- badges ----

    /// <summary>The present of the day, and stages that somebody has passed and whose presents lie there.</summary>
    public void RefFixRankRedpoint()
    {
        if (!RedDotMgr.Exists) return;
        RedDotMgr.Inst.ResetRedDotNode(RedDotMgr.FixRankPower);
        RedDotMgr.Inst.ResetRedDotNode(RedDotMgr.FixRankLegend);
        if (!IsOpen) return;
        if (!Data.RankPowerDailyReward) RedDotMgr.Inst.ShowRedDotNode(RedDotMgr.FixRankPower, RedDotType.RedDot);
        if (TableMgr.Tables.TbRankLeader.DataList.Exists(row => IsClaimable(row.Stage))) RedDotMgr.Inst.ShowRedDotNode(RedDotMgr.FixRankLegend, RedDotType.RedDot);
    }

    /// <summary>Somebody of the server has passed the stage, and the player has not had its present.</summary>
    public bool IsClaimable(int stage) =>
        stage <= Data.ServerUserRankingPassMaxStageId && RankLeader?.GetValueOrDefault(stage) is { RankingLeaderPlayerInfos.Count: > 0 } && !Data.RankLeaderGotReward.GetValueOrDefault(stage);
}
