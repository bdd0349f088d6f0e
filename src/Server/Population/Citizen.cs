namespace Halvost.Server;

/// <summary>
/// A simulated player. His records are those of a real one, made anew for each day and stage from who he is and how
/// far he has come; what others do to him is kept by the feature in which they do it.
/// </summary>
public sealed partial class Citizen
{
    /// <summary>Guilds of a server's population; the number of the last.</summary>
    public const int Guilds = 12;

    readonly World world;
    readonly int rank;
    readonly double joined;
    (int Day, int Stage) made;
    S2CServerLogin data = new();
    StatsModel? stats;

    internal Citizen(World world, int serverId, int uid, int rank)
    {
        (this.world, this.rank, ServerId, Uid) = (world, rank, serverId, uid);
        var random = Chance("who");
        // Most come early, the able ones above all; some find the server later.
        joined = Math.Pow(random.NextDouble(), 6) * 30 * rank / Population.Count;
        GuildId = random.Next(10) < 7 ? random.Next(Guilds) + 1 : 0;
        Name = MakeName(random);
    }

    public int Uid { get; }
    public int ServerId { get; }
    public string Name { get; private set; }

    /// <summary>1 to <see cref="Guilds"/>, 0 for none.</summary>
    public int GuildId { get; }

    /// <summary>His own chance for one purpose: the same at every call.</summary>
    public Random Chance(string purpose)
    {
        var seed = (uint)Uid * 2654435761u;
        foreach (var c in purpose) seed = (seed ^ c) * 16777619u;
        return new Random((int)(seed & int.MaxValue));
    }

    /// <summary>Highest main stage passed.</summary>
    public int Stage => StageAt(world.Clock.Now);

    public PlayerBaseData Card => Data.PlayerData.BaseData;

    public StatsModel Stats
    {
        get
        {
            var now = Data;
            return stats ??= StatsOf(now, world.Clock.Now);
        }
    }

    /// <summary>Without a look at the guilds, who ask for it themselves: his is as far as most are by then.</summary>
    StatsModel StatsOf(S2CServerLogin records, long time) =>
        PlayerStats.Of(records, 0, GuildId > 0 && IsOpen(records, SystemUnLockType.Union) ? (int)(GuildBuilds.ExpADay * world.DayOf(ServerId, time)) : null);

    /// <summary>His records at this moment: others may read them, not change them.</summary>
    public S2CServerLogin Data
    {
        get
        {
            var now = (world.OpenDays(ServerId), Stage);
            if (made == now) return data;
            (made, stats, data) = (now, null, Live(now.Stage));
            data.PlayerData.BaseData.Power = Bag.Text(Stats.FightPower());
            if (!IsOpen(data, SystemUnLockType.TraitStage)) return data;
            var damage = DamageOf(Stats);
            (data.StageData.TraitStageMaxDamage, data.StageData.MaxPassedStageIds[(int)StageType.Trait]) = (Bag.Text(damage), DreamRun.LevelOf(damage));
            return data;
        }
    }

    /// <summary>What he has reached until now. A score that begins with a contest is its <see cref="ContestKind.Score"/>.</summary>
    public BigInteger Score(RankActivity activity) => activity switch
    {
        RankActivity.UserPowerRank => Stats.FightPower(),
        RankActivity.ProgressMainStage or RankActivity.UserMainStageRank => Stage,
        RankActivity.ProgressRolesTotalLevel => Data.RoleData.RolesDetail.Values.Sum(r => r.Level),
        RankActivity.ProgressMineDepth => Data.TileMapData.Row - 1,
        RankActivity.ProgressGemStage => Data.StageData.MaxPassedStageIds[(int)StageType.Gem],
        RankActivity.ProgressGoldStage => Data.StageData.MaxPassedStageIds[(int)StageType.Coin],
        RankActivity.ProgressRelicStage => Data.StageData.MaxPassedStageIds[(int)StageType.Relic],
        RankActivity.ProgressTraitStage => Data.StageData.MaxPassedStageIds[(int)StageType.Trait],
        _ => throw new ArgumentOutOfRangeException(nameof(activity), activity, "nobody is ranked by this alone"),
    };
}
