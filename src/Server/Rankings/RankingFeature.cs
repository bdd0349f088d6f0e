using System.Runtime.CompilerServices;

namespace Halvost.Server;

/// <summary>What runs for a player, where he stands in it, and what its end brings.</summary>
sealed class RankingFeature : Feature
{
    // Seconds. Others overtake him all the time.
    const int pause = 60;

    static readonly (RankActivity Contest, PropsType[] Goods)[] spending =
    [
        (RankActivity.DiamondScoreRank, [PropsType.Gem]), (RankActivity.ResearchScoreRank, [PropsType.OreCube]), (RankActivity.LeaderScoreRank, [PropsType.Crystal]),
        (RankActivity.RelicScoreRank, [PropsType.RelicCoin]), (RankActivity.TraitScoreRank, [PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic]),
    ];

    readonly ConditionalWeakTable<Player, StrongBox<long>> compared = [];

    public override void NewDay(Player player, BegunDay day)
    {
        player.Data.RankingData.RankPowerDailyReward = false;
        player.Data.LeagueBaseData.RankPkFreeCnt = 0;
        player.Own.HasNewRankings = true;
    }

    /// <summary>The day's snapshot brings the game everything else.</summary>
    public override IMessage Today(Player player) => new S2CMsgTopRankingUnlock { RankingData = player.Data.RankingData };

    public override void Refresh(Player player)
    {
        // The people are ranked by their records; those need no ranks.
        if (player.Uid <= Population.LastUid) return;
        var (all, now) = (Contests.At(player.World, player.ServerId, player.Now).ToList(), player.Now);
        foreach (var entry in player.Own.Contests.Where(entry => entry.IsClosed && entry.Start <= now && entry.End > now && IsOn(entry)).ToList())
        {
            entry.IsClosed = entry.IsSettled = false;
            Contests.KindOf(entry.Type).Resume(player, entry);
        }
        // Also one that has begun in the calendar of an older version, and is in none now.
        foreach (var entry in player.Own.Contests.Where(entry => !entry.IsClosed && (entry.End <= now || entry.Start <= now && !IsOn(entry))).OrderBy(entry => entry.End).ToList())
        {
            Contests.KindOf(entry.Type).End(player, entry.Contest, entry.Score);
            entry.IsClosed = true;
        }
        foreach (var (kind, contest) in all)
            if (Contests.Find(player, contest) is { } entry) kind.Show(player, entry);
        var infos = player.Data.RankingData.Infos;
        var running = RunningFor(player).ToList();
        foreach (var ended in infos.Keys.Where(type => !running.Exists(info => info.Type == type)).ToList()) infos.Remove(ended);
        foreach (var info in running) infos[info.Type] = info;
        player.Data.RankingData.ServerUserRankingPassMaxStageId = StageSprint.Front(player.World, player.ServerId).Stage;

        bool IsOn(ContestScore entry) => all.Exists(one => entry.IsOf(one.Contest));
    }

    static IEnumerable<RankingInfo> RunningFor(Player player)
    {
        foreach (var (kind, contest) in Contests.At(player.World, player.ServerId, player.Now))
            if (!kind.IsPaidElsewhere && (kind.IsForAll ? Contests.EntryOf(player, contest) : Contests.Find(player, contest)) is { IsSettled: false } entry && (kind.IsForAll || !entry.Score.IsZero))
                yield return InfoOf(player, contest);
    }

    static RankingInfo InfoOf(Player player, Contest contest) => new()
    {
        Type = (int)contest.Type, EndTime = (int)contest.End,
        RankNum = Contests.RankOf(player, contest, player.Now), RankScore = Bag.Text(Contests.ScoreOf(player, contest)),
    };

    // ---- what he does, and what others do ----

    public override void Did(Player player, TaskActionType action, int times, int kind)
    {
        if (action == TaskActionType.EquipmentSummon) Contests.Add(player, RankActivity.ChestScoreRank, times);
        if (action != TaskActionType.ShopGet) return;
        if ((PropsType)kind is PropsType.Skill) Contests.Add(player, RankActivity.SkillScoreRank, times);
        else if ((PropsType)kind is PropsType.Pet) Contests.Add(player, RankActivity.PetScoreRank, times);
        else if ((PropsType)kind is PropsType.Gear) Contests.Add(player, RankActivity.MagicGearScoreRank, times);
    }

    public override void After(Call call, Player player)
    {
        if (player.Uid <= Population.LastUid) return;
        StageSprint.Enter(call, player);
        CountSpending(player);
        var infos = player.Data.RankingData.Infos;
        var changed = new S2CMsgRankingInfosUpdate();
        foreach (var entry in player.Own.Contests)
        {
            if (entry.IsSettled || entry.End <= player.Now || Contests.KindOf(entry.Type).IsPaidElsewhere || (infos.TryGetValue((int)entry.Type, out var known) ? known.RankScore == entry.Points : entry.Score.IsZero)) continue;
            // A clock that was ahead may have brought him points in one that has yet to begin.
            if (Contests.Running(player.World, player.ServerId, entry.Type) is { } contest && entry.IsOf(contest)) changed.Infos.Add(infos[(int)entry.Type] = InfoOf(player, contest));
        }
        if (changed.Infos.Count > 0) call.PushAfter(changed, player);
    }

    static void CountSpending(Player player)
    {
        foreach (var (contest, goods) in spending)
        {
            var spent = 0L;
            foreach (var item in goods)
                if (TableMgr.Tables.TbProps.Get(item, 0) is { } row && player.Data.PropsData.CostProps.TryGetValue(row.Id, out var text) && text.Length > 0) spent -= (long)Bag.Parse(text);
            // What was spent before anybody counted belongs to no contest.
            var isCounted = player.Own.Spent.TryGetValue(contest, out var before);
            if (isCounted && spent == before) continue;
            if (isCounted && spent > before) Contests.Add(player, contest, spent - before);
            player.Own.Spent[contest] = spent;
        }
    }

    public override void Tick(Player player)
    {
        if (IsBehind(player))
        {
            player.World.Do(player, call =>
            {
                Refresh(call.Player);
                call.PushAfter(Today(player), player);
            });
            player.World.Give(player);
        }
        var last = compared.GetOrCreateValue(player);
        if (Math.Abs(player.Now - last.Value) < pause) return;
        last.Value = player.Now;
        var moved = RunningFor(player).Where(info => !info.Equals(player.Data.RankingData.Infos.GetValueOrDefault(info.Type))).ToList();
        if (moved.Count == 0) return;
        player.World.Do(player, call =>
        {
            foreach (var info in moved) call.Player.Data.RankingData.Infos[info.Type] = info;
            call.PushAfter(new S2CMsgRankingInfosUpdate { Infos = { moved } }, player);
        });
    }

    /// <summary>Something has ended or begun without a new day: the clock has been there before.</summary>
    static bool IsBehind(Player player) =>
        player.Own.Contests.Exists(entry => !entry.IsClosed && entry.End <= player.Now)
        || Contests.At(player.World, player.ServerId, player.Now).Any(one => one.Kind.IsForAll && Contests.Find(player, one.Contest) is null);

    // ---- the end ----

    public override void Give(Call call, Player player)
    {
        var due = player.Own.Contests.Where(entry => entry is { IsClosed: true, IsSettled: false } && !Contests.KindOf(entry.Type).IsPaidElsewhere).OrderBy(entry => entry.End).ThenBy(entry => entry.Start).ToList();
        var running = player.Data.RankingData.Infos.Values;
        // Who has been paid before and gets nothing more need not hear of it again.
        var settled = due.Select(entry => (IsNew: entry.PaidRank == 0, Data: Settle(player, entry))).Where(one => one.IsNew || one.Data.DropDatas.Count > 0).Select(one => one.Data).ToList();
        if (settled.Count > 0) call.PushAfter(new S2CMsgTopRankingSettle { SettleDatas = { settled }, NewRankingInfos = { running } });
        else if ((due.Count > 0 || player.Own.HasNewRankings) && running.Count > 0) call.PushAfter(new S2CMsgRankingInfosUpdate { Infos = { running } });
        player.Own.HasNewRankings = false;
    }

    static TopRankingSettleData Settle(Player player, ContestScore entry)
    {
        var (contest, kind) = (entry.Contest, Contests.KindOf(entry.Type));
        var rank = Contests.RankOf(player, contest, Math.Min(contest.End, player.Now));
        entry.IsSettled = true;
        var prize = !entry.Score.IsZero && player.IsOpen(kind.SystemOf(entry.Type)) ? Contests.Pay(entry, rank) : [];
        return new()
        {
            RankingInfo = new() { Type = (int)entry.Type, EndTime = (int)entry.End, RankNum = rank, RankScore = entry.Points },
            DropDatas = { player.Bag.Add(prize).Gains },
        };
    }

    // ---- packs ----

    public override void Sell(Player player, CfgShopItem item)
    {
        if (item.Page != ShopItemPage.RankActivityGift) return;
        var contest = TableMgr.Tables.TbTopRankingActivity.DataList.Find(row => row.Packs.ContainsKey(item.Id));
        Call.Require(contest is not null && Contests.Running(player.World, player.ServerId, contest.Type) is not null, reason: $"{item.Id} is not sold outside its contest");
        Call.Require(player.IsOpen(Contests.KindOf(contest!.Type).SystemOf(contest.Type)), reason: $"the contest of {item.Id} is locked");
    }
}

public sealed partial class Memory
{
    /// <summary>What he had ever spent when it was counted last, by the contest in which it is a score.</summary>
    public Dictionary<RankActivity, long> Spent { get; set; } = [];
    /// <summary>A day has begun, and his game has not been told yet what runs now.</summary>
    public bool HasNewRankings { get; set; }
}
