using System.Text.Json.Serialization;

namespace Halvost.Server;

/// <summary>Somebody's place in a ranking.</summary>
/// <param name="Player">Null for a citizen.</param>
public readonly record struct Ranked(int Uid, BigInteger Score, Citizen? Citizen, Player? Player)
{
    public Buf.PlayerBaseData Card => Citizen?.Card ?? Player!.Data.PlayerData.BaseData;
}

/// <summary>
/// The players' scores in everything that ends. A feature only says what somebody has done: <see cref="Add"/> for what
/// counts up, <see cref="Reach"/> where the best counts, <see cref="Set"/> where a score can also fall.
/// </summary>
public static class Contests
{
    static readonly ContestKind[] kinds = [.. typeof(Contests).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(ContestKind))).OrderBy(type => type.Name, StringComparer.Ordinal).Select(type => (ContestKind)Activator.CreateInstance(type)!)];

    /// <summary>All that run on a server at that moment.</summary>
    public static IEnumerable<(ContestKind Kind, Contest Contest)> At(World world, int serverId, long time) =>
        kinds.SelectMany(kind => kind.At(world, serverId, time).Select(contest => (kind, contest)));

    /// <summary>The run of that type that is on; null when there is none.</summary>
    public static Contest? Running(World world, int serverId, RankActivity type)
    {
        foreach (var contest in Array.Find(kinds, kind => kind.Holds(type))?.At(world, serverId, world.Clock.Now) ?? [])
            if (contest.Type == type) return contest;
        return null;
    }

    public static void Add(Player player, RankActivity type, BigInteger points) => Change(player, type, score => score + points);

    public static void Reach(Player player, RankActivity type, BigInteger score) => Change(player, type, best => BigInteger.Max(best, score));

    public static void Set(Player player, RankActivity type, BigInteger score) => Change(player, type, _ => score);

    static void Change(Player player, RankActivity type, Func<BigInteger, BigInteger> change)
    {
        if (Running(player.World, player.ServerId, type) is { } contest && EntryOf(player, contest) is { IsSettled: false } entry) entry.Score = change(entry.Score);
    }

    /// <summary>What he has in a run; 0 when he did nothing for it.</summary>
    public static BigInteger ScoreOf(Player player, Contest contest) => Find(player, contest)?.Score ?? 0;

    /// <summary>All who have a score at that moment, the best first. One long past is worked out as it was.</summary>
    public static List<Ranked> Standing(World world, Contest contest, int serverId, long time)
    {
        var kind = KindOf(contest.Type);
        time = Math.Min(time, contest.End);
        return [.. world.Population.Of(serverId).Select(citizen => new Ranked(citizen.Uid, kind.Score(citizen, contest, time), citizen, null))
            .Concat(world.PlayersOf(serverId).Select(player => new Ranked(player.Uid, ScoreOf(player, contest), null, player)))
            .Where(one => one.Score.Sign > 0).OrderByDescending(one => one.Score).ThenBy(one => one.Uid)];
    }

    /// <summary>Counted from 1. Who has no score is the last of the whole server.</summary>
    public static int RankOf(Player player, Contest contest, long time)
    {
        var (world, kind, own) = (player.World, KindOf(contest.Type), ScoreOf(player, contest));
        time = Math.Min(time, contest.End);
        var (citizens, rank) = (world.Population.Of(player.ServerId), 1);
        foreach (var citizen in citizens)
            if (own.IsZero || kind.Score(citizen, contest, time) >= own) rank++;
        foreach (var other in world.PlayersOf(player.ServerId))
            if (other != player && (own.IsZero || ScoreOf(other, contest) is var score && (score > own || score == own && other.Uid < player.Uid))) rank++;
        return rank;
    }

    /// <summary>What he gets for his rank. A clock that was ahead may have paid him for this run before: that is taken off.</summary>
    internal static IReadOnlyList<Item> Pay(ContestScore entry, int rank)
    {
        var (kind, paid) = (KindOf(entry.Type), entry.PaidRank);
        entry.PaidRank = paid == 0 ? rank : Math.Min(paid, rank);
        if (paid == 0) return kind.Prize(entry.Type, rank);
        var had = kind.Prize(entry.Type, paid).ToLookup(item => item.Id, item => item.Num);
        return [.. kind.Prize(entry.Type, rank).Select(item => item with { Num = item.Num - had[item.Id].Aggregate(BigInteger.Zero, BigInteger.Add) }).Where(item => item.Num.Sign > 0)];
    }

    internal static ContestKind KindOf(RankActivity type) =>
        Array.Find(kinds, kind => kind.Holds(type)) ?? throw new InvalidOperationException($"nothing that ends is ranked by {type}");

    /// <summary>The same run also when the server's days have moved a little under it, as they do when a clock is set back.</summary>
    internal static ContestScore? Find(Player player, Contest contest) =>
        player.Own.Contests.Find(entry => entry.IsOf(contest));

    internal static ContestScore EntryOf(Player player, Contest contest)
    {
        if (Find(player, contest) is { } known) return known;
        // Others may still be ranked by what he had.
        const int kept = 60;
        var (entries, entry) = (player.Own.Contests, new ContestScore { Type = contest.Type, Start = contest.Start, End = contest.End });
        if (entries.Count >= kept && entries.Find(old => old.IsSettled) is { } oldest) entries.Remove(oldest);
        entries.Add(entry);
        KindOf(contest.Type).Begin(player, contest);
        return entry;
    }
}

/// <summary>A player's score in one run.</summary>
public sealed class ContestScore
{
    public RankActivity Type { get; set; }
    public long Start { get; set; }
    public long End { get; set; }
    public string Points { get; set; } = "0";
    /// <summary>What he had not claimed is sent to him; his prize may still be due.</summary>
    public bool IsClosed { get; set; }
    public bool IsSettled { get; set; }
    /// <summary>The best rank for which he has had the prize; 0 for none.</summary>
    public int PaidRank { get; set; }

    /// <summary>The records that runs of its type share are its own now.</summary>
    public bool IsShown { get; set; }
    /// <summary>What stood in them when another run took its place.</summary>
    public byte[]? Claims { get; set; }

    public bool IsOf(Contest contest) => Type == contest.Type && Start < contest.End && contest.Start < End;

    [JsonIgnore] public Contest Contest => new(Type, Start, End);

    [JsonIgnore]
    public BigInteger Score
    {
        get => Bag.Parse(Points);
        set => Points = Bag.Text(value);
    }
}

public sealed partial class Memory
{
    /// <summary>The runs in which he took part, the oldest first.</summary>
    public List<ContestScore> Contests { get; set; } = [];
}
