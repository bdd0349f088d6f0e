namespace Halvost.Server;

/// <summary>The pet that guards somebody's farm, and what it fights with.</summary>
sealed class DeportationStart : FarmHandler<C2SDeportationStart, S2CDeportationStart>
{
    protected override S2CDeportationStart Answer(Call call, C2SDeportationStart request, FarmData farm)
    {
        var uid = request.DeportationPlayer;
        var citizen = call.World.Population.Find(uid);
        var player = citizen is null ? call.World.Find(uid) : null;
        Call.Require(citizen is not null || player is not null, reason: $"nobody has the number {uid}");
        var (data, stats) = citizen is not null ? (citizen.Data, citizen.Stats) : (player!.Data, player.Stats());
        var reply = new S2CDeportationStart { PetId = uid == call.Player.Uid ? farm.PetId : GuardOf(call.World, uid), BaseData = data.PlayerData.BaseData.Clone() };
        reply.PetLevel = data.PetData.PetsLevel.GetValueOrDefault(reply.PetId);
        foreach (var row in TableMgr.Tables.TbStats.DataList) reply.Stats[(int)row.StatsType] = Bag.Text(stats.FinalValue(row.StatsType));
        call.Player.Rival = (uid, reply.PetId);
        return reply;
    }

    /// <summary>For a player who has chosen none his strongest pet fights: his thief could not be chased off.</summary>
    public static int GuardOf(World world, int uid) =>
        world.Population.Find(uid) is { } citizen ? CitizenFarm.Guard(citizen) : world.Find(uid) is not { } player ? 0 : player.Data.FarmData.PetId is > 0 and var chosen ? chosen : Strongest(player);

    static int Strongest(Player player)
    {
        var stats = player.Stats();
        return player.Data.PetData.PetsLevel.Where(pet => TableMgr.Tables.TbPet.GetOrDefault(pet.Key) is not null)
            .OrderByDescending(pet => PetStats.FightPower(type => PetStats.Value(TableMgr.Tables.TbPet.Get(pet.Key), type, pet.Value, stat => stats.FinalValue(stat)))).ThenBy(pet => pet.Key)
            .FirstOrDefault().Key;
    }
}

/// <summary>Whether a thief has really been beaten, and which one.</summary>
static class Duels
{
    const int drift = FightLog.Drift;

    /// <summary>
    /// Takes the thief off the plot whom that duel has beaten. It counts when it began while he was there, even if his
    /// time was over before it ended: then he has stolen nothing. False when he was not there.
    /// </summary>
    public static bool Win(Call call, int farm, LandData land, int thief, IReadOnlyList<BattleRecord> log)
    {
        // He may have chosen another pet since the duel began.
        var (began, ended) = Check(call, log, call.Player.Rival is var (uid, pet) && uid == thief ? pet : DeportationStart.GuardOf(call.World, thief));
        var came = land.OperateLog.LastOrDefault(entry => entry.Operate == LandOperate.Occupy && entry.PlayerInfo.PlayerUid == thief);
        if (came is null || land.LandState is not (LandState.Mature or LandState.Stealing) || ended < came.OperateTime - drift) return false;
        if (land.LandState == LandState.Stealing && land.OccupyPlayerId == thief) Plots.Free(land);
        else
        {
            var theft = land.OperateLog.LastOrDefault(entry => entry.Operate == LandOperate.Steal && entry.PlayerInfo.PlayerUid == thief);
            if (theft is null || began > theft.OperateTime + drift || !land.ThiefPlayerIds.Remove(thief)) return false;
            land.OperateLog.Remove(theft);
        }
        Neighbors.SendHome(call, thief, farm, land.LandId);
        Plots.Log(land, Neighbors.Card(call.World, call.Player.Uid), LandOperate.Deportation, call.Now);
        return true;
    }

    /// <summary>One whole duel, at whose end the opponent's pet falls. Its first and last second.</summary>
    static (long Began, long Ended) Check(Call call, IReadOnlyList<BattleRecord> log, int pet)
    {
        var longest = TableMgr.Tables.TbCommon.Data.DeportationTime;
        Call.Require(log.Count > 0 && log.All(line => line.Target is not null), reason: "no duel");
        Call.Require(log[^1].Target is { Type: BattleRoleType.Enemy } last && last.Id == pet && FightLog.IsDead(last) && log.Count(line => FightLog.IsDead(line.Target)) == 1, reason: "the duel was not won");
        var (began, ended) = FightLog.TimesOf(call, log, longest);
        Call.Require(ended - began <= longest + drift && ended <= call.Now + drift, reason: "the duel was too long");
        return (began, ended);
    }
}

sealed class DeportationForSelf : FarmHandler<C2SDeportationForSelf, S2CDeportationForSelf>
{
    protected override S2CDeportationForSelf Answer(Call call, C2SDeportationForSelf request, FarmData farm)
    {
        Call.Require(request.LandId >= 1 && request.LandId <= farm.LandData.Count, ErrorCode.FarmStatusError, "there is no such plot");
        var land = farm.LandData[request.LandId - 1];
        return Duels.Win(call, call.Player.Uid, land, request.DeportationPlayer, request.Records) ? new() { LandData = land } : throw Stale(call, "that thief was not there");
    }
}

sealed class DeportationForNeighbor : FarmHandler<C2SDeportationForNeighbor, S2CDeportationForNeighbor>
{
    protected override S2CDeportationForNeighbor Answer(Call call, C2SDeportationForNeighbor request, FarmData farm)
    {
        var land = Neighbors.Plot(call, request.LandOwnerPlayer, request.LandId);
        Call.Require(land is not null && request.DeportationPlayer != call.Player.Uid, reason: "there is nothing to defend");
        var reply = new S2CDeportationForNeighbor { IsSuccess = Duels.Win(call, request.LandOwnerPlayer, land!, request.DeportationPlayer, request.Records) };
        if (reply.IsSuccess)
        {
            Neighbors.Keep(call, request.LandOwnerPlayer, land!);
            OwnFarm.Befriend(call.Player, request.LandOwnerPlayer);
        }
        reply.NeighBorData = Neighbors.See(call.World, request.LandOwnerPlayer);
        return reply;
    }
}
