using System.Numerics;
using Buf;
using Cfg;
using Halvost.Battle;
using Halvost.Engine;
using Halvost.Game;
using Halvost.Server;

namespace Halvost.App;

static class ArenaBench
{
    const double tick = 1.0 / 60;

    /// <summary>Unseen duels between people of a server.</summary>
    [Bench("arena duels")]
    static void Duels()
    {
        GameEngine.Reset();
        GameFiles.Open();
        GalleryPlayer.Enter();
        SingletonRegistry.Create<BattleMgr>();
        var start = DateTime.UtcNow;
        using var world = new World(new() { UtcNow = () => start, Seed = 1 });
        foreach (var days in (int[])[3, 7, 14, 30])
        {
            world.State.FirstDay = world.Clock.Day - days + 1;
            var people = world.Population.Of(23).Select(citizen => (Build: PublicRecords.Battle(citizen.Data, citizen.Stats), Power: citizen.Score(RankActivity.UserPowerRank))).OrderByDescending(one => one.Power).ToList();
            Console.WriteLine($"day {days} powers {string.Join(" ", people.Where((_, i) => i % 40 == 0).Select(p => p.Power))}");
            foreach (var (hp, sd) in ((int, int)[])[(30, 10000), (60, 10000), (100, 10000)])
            foreach (var gap in (int[])[1, 10])
            {
                TableMgr.Tables.TbCommon.Data.ArenaStatsMultiply[StatsType.HP] = hp * 10000;
                TableMgr.Tables.TbCommon.Data.ArenaStatsMultiply[StatsType.SD] = sd;
                List<(double Seconds, bool Won, double Ratio)> duels = [];
                for (var i = 0; i < 50; i++)
                {
                    var at = i * 5 % (people.Count - gap);
                    var (a, b) = (people[at], people[at + gap]);
                    if (i % 2 == 0) (a, b) = (b, a);
                    var (seconds, won) = Fight(a.Build, b.Build);
                    duels.Add((seconds, won, (double)a.Power / (double)b.Power));
                }
                var better = duels.Count(d => d.Won == d.Ratio > 1);
                duels.Sort();
                Console.WriteLine($"day {days} hp {hp} sd {sd} gap {gap}: seconds {duels[5].Seconds:0} {duels[12].Seconds:0} {duels[25].Seconds:0} {duels[37].Seconds:0} {duels[45].Seconds:0}; better wins {better}/50, ratio {duels.Average(d => Math.Max(d.Ratio, 1 / d.Ratio)):0.00}, own side {duels.Count(d => d.Won)}");
            }
        }
    }

    static (double Seconds, bool Won) Fight(PlayerBattleData own, PlayerBattleData other)
    {
        var duel = BattleArenaPvpMgr.Made;
        var entered = duel.EnterBattle(new(new(), own, new(), other));
        while (!entered.IsCompleted) GameEngine.Step(tick);
        SkillAutoSwitchEvent.SendEventMessage(BattleType.ArenaPvp, BattleCamp.Player, true);
        while (duel.FightResult is null) GameEngine.Step(tick);
        var result = (duel.Updater.LogicTickPassTime, duel.FightResult.Value);
        if (result.LogicTickPassTime < 4)
        {
            var recs = BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.ArenaPvp);
            foreach (var g in recs.GroupBy(r => $"{r.Releaser.Type} {r.Releaser.Id} {r.OpType} {string.Join(",", r.IntParams)}").OrderBy(g => g.Min(r => BigInteger.Parse(r.DeltaValue))).Take(2))
                Console.WriteLine($"   quick: {g.Key} x{g.Count()} {g.Min(r => BigInteger.Parse(r.DeltaValue))} of {own.Stats[(int)StatsType.HP]} {other.Stats[(int)StatsType.HP]} atk {own.Stats[(int)StatsType.ATK]} {other.Stats[(int)StatsType.ATK]} pets {string.Join(",", own.UsingPetIds)}");
        }
        duel.ExitBattle();
        return result;
    }
}
