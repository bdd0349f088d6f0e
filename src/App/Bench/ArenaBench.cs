using Buf;
using Cfg;
using Halvost.Battle;
using Halvost.Rules;
using Halvost.Server;

namespace Halvost.App;

/// <summary>How arena duels between neighbours in power go, unseen, and whether the world's odds (<see cref="ArenaOdds"/>) are theirs.</summary>
static class ArenaBench
{
    const double tick = 1.0 / 60;
    const int duels = 200;

    [Bench("arena duels")]
    static void Duels()
    {
        Prepare();
        foreach (var days in (int[])[3, 7, 14, 30, 60])
            foreach (var ratio in (double[])[0.7, 1, 1.4])
            {
                var fought = Fight(days, ratio).ToList();
                var name = string.Create(CultureInfo.InvariantCulture, $"arena duels, day {days}, {ratio:0.0} of the other's power");
                Bench.Print($"{name}, won", 100.0 * fought.Count(duel => duel.HasWon) / duels, "%");
                Bench.Print($"{name}, by the world's odds", 100 * fought.Average(duel => duel.Odds), "%");
                Bench.Print($"{name}, between 10 and 45 s", 100.0 * fought.Count(duel => duel.Seconds is >= 10 and <= 45) / duels, "%");
            }
    }

    internal static void Prepare()
    {
        GameEngine.Reset();
        GameFiles.Open();
        GalleryPlayer.Enter();
        SingletonRegistry.Create<BattleMgr>();
    }

    internal readonly record struct Duel(PlayerBattleData Own, PlayerBattleData Other, double Seconds, bool HasWon, double Odds, IReadOnlyList<BattleRecord> Log);

    /// <summary>Duels of a server's people on one of its days, each against somebody who stands next to him.</summary>
    /// <param name="ratio">His own power for one of the other's.</param>
    internal static IEnumerable<Duel> Fight(int days, double ratio, int count = duels)
    {
        BattleHelper.Random = new Random(days);
        using var world = new World(new() { UtcNow = () => DateTime.UnixEpoch.AddDays(20000.5), Seed = 1 });
        world.State.FirstDay = world.Clock.Day - days + 1;
        var opens = TableMgr.Tables.TbSystemUnLock.GetByType(SystemUnLockType.BattleArena)!.StageId;
        var people = world.Population.Of(23).Where(citizen => citizen.Stage >= opens).Select(citizen => (Build: PublicRecords.Battle(citizen.Data, citizen.Stats), Power: citizen.Score(RankActivity.UserPowerRank)))
            .OrderByDescending(one => one.Power).ToList();
        for (var i = 0; i < count; i++)
        {
            var at = i * 7 % (people.Count - 1);
            var (own, other) = i % 2 == 0 ? (people[at], people[at + 1]) : (people[at + 1], people[at]);
            var factor = ratio * (double)other.Power / (double)own.Power;
            yield return Fight(Scaled(own.Build, factor), other.Build, ArenaOdds.OfWin((BigInteger)((double)own.Power * factor), other.Power));
        }
    }

    static PlayerBattleData Scaled(PlayerBattleData build, double factor)
    {
        build = build.Clone();
        foreach (var type in (StatsType[])[StatsType.ATK, StatsType.HP])
            build.Stats[(int)type] = ((BigInteger)((double)BigInteger.Parse(build.Stats[(int)type], CultureInfo.InvariantCulture) * factor)).ToString(CultureInfo.InvariantCulture);
        return build;
    }

    static Duel Fight(PlayerBattleData own, PlayerBattleData other, double odds)
    {
        var duel = BattleArenaPvpMgr.Made;
        var entering = duel.EnterBattle(new(new(), own, new(), other));
        while (!entering.IsCompleted) GameEngine.Step(tick);
        SkillAutoSwitchEvent.SendEventMessage(BattleType.ArenaPvp, BattleCamp.Player, true);
        while (duel.FightResult is null) GameEngine.Step(tick);
        var result = new Duel(own, other, duel.Updater.LogicTickPassTime, duel.FightResult.Value, odds, [.. BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.ArenaPvp)]);
        duel.ExitBattle();
        return result;
    }
}
