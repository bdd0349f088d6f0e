using System.Numerics;
using Cfg;
using Cfg.Battle;

namespace Halvost.Content.Tables;

/// <summary>
/// The main line: chapters of ten stages, four waves of five enemies and a boss in each. After fifteen chapters the places
/// come again, harder. Its curves and those of <see cref="Pieces"/> decide how fast a player gets on; the check plays them
/// through and prints when he reaches what.
/// </summary>
sealed class MainStages : ITableSource
{
    public const int Count = Chapters * StagesPerChapter;

    const int Chapters = 30, Places = 15, StagesPerChapter = 10, ChaptersPerDegree = 5;
    const int Waves = 4;
    const double GoldGrowth = 1.15;

    // Pieces get scarce in the end, so the way gets flatter.
    const double EnemyGrowth = 1.088, LateGrowth = 1.06;
    const int LateFrom = 100;

    public void AddTo(TableRows rows)
    {
        for (int id = 1; id <= Count; id++)
        {
            int chapter = (id - 1) / StagesPerChapter + 1, level = (id - 1) % StagesPerChapter + 1;
            int region = (chapter - 1) % ChaptersPerDegree + 1;
            rows.Add(new CfgMainStage
            {
                Id = id,
                Name = TextIds.ChapterName((chapter - 1) % Places + 1),
                StageDegree = StageDegree.Normal + (chapter - 1) / ChaptersPerDegree,
                Chapter = chapter,
                Level = level,
                WaveNum = 5,
                Nnumbers = [3, 2],
                Enemies = [new() { List = Enemies.Front(region, level) }, new() { List = Enemies.Back(region, level) }],
                BossModel = Enemies.BossOf(region, level == StagesPerChapter),
                SceneId = Scenes.OfChapter((chapter - 1) % Places + 1),
                EnemyBaseStats = Ids.EnemyStats.Wave(id),
                BossStats = Ids.EnemyStats.Boss(id),
                BossDrops = [.. Drops(id, level)],
                CoinDrop = Gold(id),
                WaveCount = Waves,
                WaveStart = 900,
                WaveGap = 900,
            });
            rows.Add(
                Strength(Ids.EnemyStats.Wave(id), id, hp: 45, attack: 3, range: 90, speed: 60),
                Strength(Ids.EnemyStats.Boss(id), id, hp: 600, attack: 12, range: 180, speed: 60) with { IsBoss = true });
        }
    }

    /// <summary>What one enemy of a stage carries.</summary>
    internal static BigInteger Gold(int stage) => Curve.Grow(8, GoldGrowth, stage - 1);

    /// <summary>Stats of an enemy that is as strong as one of this main stage; dungeons use it too.</summary>
    internal static CfgEnemyStats Strength(int id, double stage, double hp, double attack, int range, int speed)
    {
        double growth = Math.Pow(EnemyGrowth, Math.Min(stage, LateFrom) - 1) * Math.Pow(LateGrowth, Math.Max(0, stage - LateFrom));
        return new()
        {
            Id = id,
            Stats =
            [
                new() { Type = StatsType.HP, Value = Curve.Grow(hp * growth, 1, 0) },
                new() { Type = StatsType.ATK, Value = Curve.Grow(attack * growth, 1, 0) },
                new() { Type = StatsType.ASPD, Value = 10_000 },
                new() { Type = StatsType.CHD, Value = 15_000 },
                new() { Type = StatsType.AR, Value = range },
                new() { Type = StatsType.MS, Value = -speed },
            ],
        };
    }

    static IEnumerable<Drops> Drops(int id, int level)
    {
        yield return Sure(Ids.Props.Gem, 10 + id / 10 * 2);
        if (level % 5 == 0)
            yield return Sure(id < 10 ? Ids.Props.SkillTicket : Ids.Props.Ticket(id / 5), 5);
        if (id > 6)
            yield return new() { DropsId = Ids.Props.Scroll(id), Num = 1 + id / 30, Possibility = 5000 };
        if (level == StagesPerChapter)
            yield return Sure(Ids.Props.Crystal, 50 + 5 * id);
    }

    static Drops Sure(int item, int number) => new() { DropsId = item, Num = number, Possibility = 10_000 };
}
