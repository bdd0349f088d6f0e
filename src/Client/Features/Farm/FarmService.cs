namespace Halvost.Game;

/// <summary>The player's own farm, the one on the screen, and those he knows; and every request about them.</summary>
[Service(500)]
public sealed partial class FarmService : Service<FarmService>
{
    const int followLimitText = 661082, caughtText = 661083, thiefFirstText = 5006094;

    readonly HashSet<int> collecting = [];

    public FarmData Data { get; private set; } = new();

    /// <summary>The farms offered for a visit; none before they were asked for.</summary>
    public List<NeighborData> NeighborDatas { get; private set; } = [];

    /// <summary>The farms that the player follows, as they were when he last looked.</summary>
    public List<NeighborData> FllowDatas { get; private set; } = [];

    /// <summary>The newest first.</summary>
    public List<HarvestLog> HarvestLog { get; private set; } = [];

    /// <summary>The farm on the screen. Of his own it holds <see cref="Data"/> itself.</summary>
    public NeighborData? CurrentVisit { get; private set; }

    static int SelfId => UserService.Inst.PlayerData.BaseData.PlayerUid;

    public bool IsAtHome => CurrentVisit is null || CurrentVisit.PlayerInfo.PlayerUid == SelfId;

    public override void Init(S2CServerLogin login)
    {
        Take(login.FarmData);
        Hear<S2CRefreshFarm>(OnRefresh);
    }

    void OnRefresh(S2CRefreshFarm push)
    {
        var (before, now) = (Data.ThiefData, TimeHelper.GetTimeStamp());
        Take(push.FarmModule);
        for (var i = 0; i < before.Count && i < Data.ThiefData.Count; i++)
        {
            // Who is done brings his loot home by himself.
            if (before[i].TargetId == 0 || before[i].StealEndTime <= now || Data.ThiefData[i].TargetId != 0) continue;
            ShowCommonTipsEvent.SendEventMessage(caughtText);
            if (CurrentVisit?.PlayerInfo.PlayerUid == before[i].TargetId) Renew(before[i].TargetId).Forget();
        }
    }

    async Task Renew(int uid)
    {
        if ((await RequestNeighborsData(1, [uid], false)).Reply is { NeighBorData: [var farm] }) UpdateNeighborData(farm);
    }

    public override void NewDay(S2CServerLogin today) => Take(today.FarmData);

    void Take(FarmData? farm)
    {
        Data = farm ?? new();
        if (CurrentVisit?.PlayerInfo.PlayerUid == SelfId) CurrentVisit.FarmModule = Data;
        Tell();
        DataMgr.Inst.RefFarmRedPoint();
    }

    static void Tell() => FarmChangeEvent.SendEventMessage();

    // ---- whose farm is on the screen ----

    public static PlayerInfo GetSelfPlayerInfo()
    {
        var card = UserService.Inst.PlayerData.BaseData;
        return new() { PlayerUid = card.PlayerUid, HeadId = card.HeadId, HeadBoxId = card.HeadBoxId, NickName = card.NickName, TitleId = card.TitleId };
    }

    /// <summary>By its door on the plaza, which may be locked.</summary>
    public void EnterFarm()
    {
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.FlowerRoom, out var tip)) ShowCommonTipsEvent.SendEventMessage(tip);
        else VisitSelfFarm();
    }

    public NeighborData Own => new() { PlayerInfo = GetSelfPlayerInfo(), FarmModule = Data };

    public void VisitSelfFarm() => VisitPlayerFarm(Own);

    public void VisitPlayerFarm(NeighborData farm)
    {
        CurrentVisit = farm;
        if (farm.PlayerInfo.PlayerUid == SelfId) farm.FarmModule = Data;
        if (UniWindowHelper.GetWindow<UIFarm>() is { IsOpen: true }) FarmVisitEvent.SendEventMessage();
        else UniWindowHelper.OpenWindowAsync<UIFarm>();
    }

    /// <summary>Asks for somebody's farm and goes there.</summary>
    public async Task<bool> VisitPlayerFarmOf(int uid)
    {
        if (uid == SelfId)
        {
            VisitSelfFarm();
            return true;
        }
        var (error, reply) = await RequestNeighborsData(1, [uid], false);
        if (error != ErrorCode.None || reply!.NeighBorData.Count == 0) return false;
        VisitPlayerFarm(reply.NeighBorData[0]);
        return true;
    }

    /// <summary>A newer copy of somebody's farm replaces it wherever it is kept.</summary>
    void UpdateNeighborData(NeighborData farm)
    {
        var uid = farm.PlayerInfo.PlayerUid;
        foreach (var list in new[] { NeighborDatas, FllowDatas })
            if (list.FindIndex(one => one.PlayerInfo.PlayerUid == uid) is >= 0 and var i) list[i] = farm;
        if (CurrentVisit?.PlayerInfo.PlayerUid == uid) CurrentVisit = farm;
        Tell();
    }

    public bool HasFollow(int uid) => Data.FollowsId.Contains(uid);

    // ---- requests ----

    /// <param name="text">Shown when it is refused; 0 for nothing.</param>
    static async Task<Result<T>> Send<T>(Google.Protobuf.IMessage request, Action<T> apply, int text = TextId.FarmChanged) where T : class, Google.Protobuf.IMessage
    {
        var result = await Ask<T>(request, apply);
        if (!result.Ok && text > 0) ShowCommonTipsEvent.SendEventMessage(text);
        return result;
    }

    void Put(LandData land)
    {
        Data.LandData[land.LandId - 1] = land;
        Tell();
    }

    void Put(int thief, ThiefData data)
    {
        Data.ThiefData[thief - 1] = data;
        Tell();
    }

    public Task<Result<S2CSeedMerge>> RequestMergeSeed(int seedId, int seedNum) => Send<S2CSeedMerge>(new C2SSeedMerge { SeedId = seedId, SeedNum = seedNum }, _ => { }, 0);

    public Task<Result<S2CPlant>> RequestPlant(int landId, int seedId) => Send<S2CPlant>(new C2SPlant { LandId = landId, SeedId = seedId }, reply => Put(reply.LandData));

    public Task<Result<S2CRemovePlant>> RequestRemove(int landId) => Send<S2CRemovePlant>(new C2SRemovePlant { LandId = landId }, reply => Put(reply.LandData));

    public Task<Result<S2CHarvest>> RequestHarvest(int landId) => Send<S2CHarvest>(new C2SHarvest { LandId = landId }, reply => Put(reply.LandData), thiefFirstText);

    public Task<Result<S2CFertilize>> RequestFertilize(int landId, int useCnt) =>
        Send<S2CFertilize>(new C2SFertilize { LandId = landId, CostFertilizCount = useCnt }, reply => Put(reply.LandData));

    public Task<Result<S2CUsePet>> RequestUsePet(int petId) => Send<S2CUsePet>(new C2SUsePet { PetId = petId }, reply => Data.PetId = reply.PetId);

    public Task<Result<S2CFarmRankList>> RequestFarmRankList() => Send<S2CFarmRankList>(new C2SFarmRankList(), _ => { }, 0);

    public Task<Result<S2CGetHarvestLog>> RequestHarvestLog() => Send<S2CGetHarvestLog>(new C2SGetHarvestLog(), reply => HarvestLog = [.. reply.HarvestLog], 0);

    public Task<Result<S2CRefreshVisit>> RefreshVisit(int cost) => Send<S2CRefreshVisit>(new C2SRefreshVisit { CostProp = cost }, reply =>
    {
        Data.FreeRefreshCnt = reply.FreeRefreshCnt;
        Offer(reply.NeighBorData);
        DataMgr.Inst.RefFarmRedPoint();
    }, 0);

    public Task<Result<S2CGetNeighborData>> RequestNeighborsData(int count, IEnumerable<int> ids, bool isNeighbor) =>
        Send<S2CGetNeighborData>(new C2SGetNeighborData { NeighBorCnt = count, NeighborPlayerId = { ids }, IsNeighbor = isNeighbor }, reply =>
        {
            if (isNeighbor) Offer(reply.NeighBorData);
        }, 0);

    void Offer(IEnumerable<NeighborData> farms)
    {
        NeighborDatas = [.. farms];
        Data.NeighborsId.Clear();
        Data.NeighborsId.Add(NeighborDatas.Select(farm => farm.PlayerInfo.PlayerUid));
        FarmListEvent.SendEventMessage();
    }

    void Follow(IEnumerable<NeighborData> farms)
    {
        FllowDatas = [.. farms];
        Data.FollowsId.Clear();
        Data.FollowsId.Add(FllowDatas.Select(farm => farm.PlayerInfo.PlayerUid));
        FarmListEvent.SendEventMessage();
        Tell();
    }

    public async Task<bool> RequestFollowsData()
    {
        if (Data.FollowsId.Count == 0)
        {
            FllowDatas = [];
            return true;
        }
        return (await Send<S2CGetNeighborData>(new C2SGetNeighborData { NeighBorCnt = Data.FollowsId.Count, NeighborPlayerId = { Data.FollowsId } }, reply => Follow(reply.NeighBorData), 0)).Ok;
    }

    public async Task<bool> RequestFollow(int playerId, bool isFollow)
    {
        if (!isFollow || Data.FollowsId.Count < TableMgr.Tables.TbCommon.Data.FollowLimit)
            return (await Send<S2CFollow>(new C2SFollow { PlayerId = playerId, IsFollow = isFollow }, reply => Follow(reply.NeighBorData))).Ok;
        ShowCommonTipsEvent.SendEventMessage(L10nHelper.Text(followLimitText, TableMgr.Tables.TbCommon.Data.FollowLimit));
        return false;
    }

    public Task<Result<S2CWatering>> RequestWater(int playerId, int landId, int useGem) => Send<S2CWatering>(new C2SWatering { PlayerId = playerId, LandId = landId, CostGem = useGem }, reply =>
    {
        Data.FreeWaterCnt = reply.FreeCnt;
        UpdateNeighborData(reply.NeighborData);
    });

    // ---- thieves ----

    public Task<Result<S2COccupy>> RequestOccupy(int playerId, int landId, int thiefId) => Send<S2COccupy>(new C2SOccupy { PlayerId = playerId, ThiefId = thiefId, LandId = landId }, reply =>
    {
        Put(thiefId, reply.ThiefData);
        UpdateNeighborData(reply.NeighborData);
    });

    public Task<Result<S2CCallBackThief>> RequestCallBackThief(int playerId, int thiefId) => Send<S2CCallBackThief>(new C2SCallBackThief { ThiefId = thiefId, TargetPlayer = playerId }, reply =>
    {
        Put(thiefId, reply.ThiefData);
        UpdateNeighborData(reply.NeighborData);
    });

    /// <summary>
    /// Takes a thief's loot, once: the farm and a plot's window both ask for it in the second in which he is done. The
    /// second gets null.
    /// </summary>
    public async Task<S2CSteal?> RequestSteal(int thiefId)
    {
        if (!collecting.Add(thiefId)) return null;
        var was = Data.ThiefData[thiefId - 1].Clone();
        try
        {
            var result = await Send<S2CSteal>(new C2SSteal { ThiefId = thiefId }, reply =>
            {
                if (CurrentVisit is { } farm && farm.PlayerInfo.PlayerUid == was.TargetId && farm.FarmModule.LandData[was.LandId - 1] is { LandState: LandState.Stealing } land && land.OccupyPlayerId == SelfId)
                    Plots.Check(land, land.StealEndTime + 1);
                Put(thiefId, reply.ThiefData);
            });
            return result.Reply;
        }
        finally { collecting.Remove(thiefId); }
    }

    /// <summary>The first who is at home, from 1; 0 when all are out.</summary>
    public int GetThiefToWork()
    {
        // Asked each second, as are the plots.
        for (var i = 0; i < Data.ThiefData.Count; i++)
            if (Data.ThiefData[i] is { Owned: true, TargetId: 0 }) return i + 1;
        return 0;
    }

    /// <summary>The first who has done his work somewhere, from 1.</summary>
    public int GetThiefWithLoot() => 1 + Data.ThiefData.ToList().FindIndex(thief => thief is { Owned: true, TargetId: > 0 } && thief.StealEndTime <= TimeHelper.GetTimeStamp());

    /// <summary>The player's thief on that plot, from 1; 0 when none is there.</summary>
    public int GetThiefInSteal(int playerId, int landId) => 1 + Data.ThiefData.ToList().FindIndex(thief => thief.Owned && thief.TargetId == playerId && thief.LandId == landId);

    // ---- duels ----

    public Task<Result<S2CDeportationStart>> RequestDeportationStart(int deportationPlayer) =>
        Send<S2CDeportationStart>(new C2SDeportationStart { DeportationPlayer = deportationPlayer }, _ => { });

    /// <summary>Tells the world that the thief on that plot has been beaten.</summary>
    public async Task<bool> RequestDeportation(FarmDuel duel)
    {
        List<BattleRecord> records = [.. BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.FarmPvp)];
        BattleRecordMgr.Inst.ClearRecords(BattleRecordMgr.RecordType.FarmPvp);
        // What was in the air when he fell still hit in that tick, and is no part of the duel.
        if (records.FindIndex(line => line.Target is { Type: BattleRoleType.Enemy, NewHp: "0" or ['-', ..] }) is >= 0 and var fall) records.RemoveRange(fall + 1, records.Count - fall - 1);
        if (duel.Owner == SelfId)
            return (await Send<S2CDeportationForSelf>(new C2SDeportationForSelf { DeportationPlayer = duel.Thief, LandId = duel.LandId, Records = { records } }, reply => Put(reply.LandData))).Ok;
        var result = await Send<S2CDeportationForNeighbor>(new C2SDeportationForNeighbor { DeportationPlayer = duel.Thief, LandOwnerPlayer = duel.Owner, LandId = duel.LandId, Records = { records } },
            reply => UpdateNeighborData(reply.NeighBorData));
        if (result is { Ok: true, Reply.IsSuccess: false }) ShowCommonTipsEvent.SendEventMessage(TextId.FarmChanged);
        return result is { Ok: true, Reply.IsSuccess: true };
    }
}

/// <summary>Who is fought, and for which plot of whose farm. The thief may be gone from it before the duel ends.</summary>
public sealed record FarmDuel(int Thief, int Owner, int LandId);
