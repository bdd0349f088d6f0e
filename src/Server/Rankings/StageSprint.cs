using Cfg.Ranking;

namespace Halvost.Server;

/// <summary>Who were the first of a server to pass certain stages. What is written once stays.</summary>
static class StageSprint
{
    // A record holds uids and moments alone; faces and names are those of the day on which it is read.
    static string NameOf(int serverId) => $"sprint {serverId}";

    static List<CfgRankLeader> Rows => TableMgr.Tables.TbRankLeader.DataList;

    /// <summary>The record until now.</summary>
    public static S2CGetRankLeaderDetails Of(Call call, int serverId)
    {
        var record = call.Shared<S2CGetRankLeaderDetails>(NameOf(serverId));
        foreach (var row in Rows) Complete(call, serverId, record, row);
        return record;
    }

    /// <summary>Enters a real player for all that he has passed since he was entered last.</summary>
    public static void Enter(Call call, Player player)
    {
        var passed = player.Data.StageData.MaxPassedStageIds.GetValueOrDefault((int)Cfg.StageType.Main);
        if (passed <= player.Own.SprintStage) return;
        foreach (var row in Rows)
        {
            if (row.Stage <= player.Own.SprintStage || row.Stage > passed) continue;
            var record = call.Shared<S2CGetRankLeaderDetails>(NameOf(player.ServerId));
            Complete(call, player.ServerId, record, row);
            var first = FirstOf(record, row);
            if (first.Count < row.LeaderLimit && !first.Any(one => one.BaseData.PlayerUid == player.Uid)) first.Add(Entry(player.Uid, (long)(call.World.Clock.Utc - DateTime.UnixEpoch).TotalMilliseconds));
        }
        player.Own.SprintStage = passed;
    }

    /// <summary>The highest stage that anybody of the server has passed, and who did.</summary>
    public static (int Stage, PlayerBaseData? Card) Front(World world, int serverId)
    {
        var real = world.PlayersOf(serverId).MaxBy(player => player.Data.StageData.MaxPassedStageIds.GetValueOrDefault((int)Cfg.StageType.Main));
        var stage = real?.Data.StageData.MaxPassedStageIds.GetValueOrDefault((int)Cfg.StageType.Main) ?? 0;
        var citizens = world.Population.Of(serverId);
        var best = citizens.Count > 0 ? citizens.Max(citizen => citizen.Stage) : 0;
        return best > stage ? (best, citizens.Where(citizen => citizen.Stage == best).MinBy(citizen => citizen.PassedAt(best))!.Card)
            : stage > 0 ? (stage, real!.Data.PlayerData.BaseData) : default;
    }

    static Google.Protobuf.Collections.RepeatedField<RankingPlayer> FirstOf(S2CGetRankLeaderDetails record, CfgRankLeader row)
    {
        if (!record.RankLeader.TryGetValue(row.Stage, out var info)) record.RankLeader[row.Stage] = info = new();
        return info.RankingLeaderPlayerInfos;
    }

    static void Complete(Call call, int serverId, S2CGetRankLeaderDetails record, CfgRankLeader row)
    {
        var first = FirstOf(record, row);
        TakeBack(first, call.Now);
        if (first.Count >= row.LeaderLimit) return;
        foreach (var (uid, at) in call.World.Population.Of(serverId).Where(citizen => !first.Any(one => one.BaseData.PlayerUid == citizen.Uid))
                     .Select(citizen => (citizen.Uid, At: citizen.PassedAt(row.Stage))).Where(one => one.At is not null).OrderBy(one => one.At).Take(row.LeaderLimit - first.Count))
            first.Add(Entry(uid, at!.Value * 1000));
    }

    /// <summary>Entries of a clock that ran ahead: citizens are not there yet, a real player is there now.</summary>
    static void TakeBack(Google.Protobuf.Collections.RepeatedField<RankingPlayer> first, long now)
    {
        for (var i = first.Count - 1; i >= 0; i--)
        {
            if (MomentOf(first[i]) <= (now + 1) * 1000) continue;
            if (first[i].BaseData.PlayerUid <= Population.LastUid) first.RemoveAt(i);
            else first[i].RankScore = Text(now * 1000);
        }
    }

    static RankingPlayer Entry(int uid, long moment) => new() { BaseData = new() { PlayerUid = uid }, RankScore = Text(moment) };

    static long MomentOf(RankingPlayer entry) => long.Parse(entry.RankScore, CultureInfo.InvariantCulture);

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}

public sealed partial class Memory
{
    /// <summary>The highest main stage for which he has been entered among the first.</summary>
    public int SprintStage { get; set; }
}
