using Cfg;
using Cfg.Battle;

namespace Halvost.Content.Tables;

/// <summary>Kinds of enemies: five regions with three small ones and two bosses each.</summary>
sealed class Enemies : ITableSource
{
    const int PerRegion = 10, SmallBoss = 4, GreatBoss = 5;

    public void AddTo(TableRows rows)
    {
        string[][] regions =
        [
            ["slime", "mushroom", "bee", "slime-king", "treant"],
            ["bandit", "crow", "boar", "bandit-chief", "swamp-witch"],
            ["scorpion", "cactus", "mummy", "sand-worm", "pharaoh"],
            ["snowman", "penguin", "ice-bat", "yeti", "ice-queen"],
            ["imp", "lava-slime", "skeleton", "fire-golem", "demon-lord"],
        ];
        for (int region = 1; region <= regions.Length; region++)
        {
            string[] names = regions[region - 1];
            for (int kind = 1; kind <= names.Length; kind++)
            {
                int id = Id(region, kind);
                bool isBoss = kind >= SmallBoss;
                rows.Add(new CfgUnitStyle
                {
                    Id = Ids.Styles.Enemy(id),
                    Name = TextIds.EnemyName(id),
                    AtkSfx = kind == 3 ? SoundType.BulletCommonHit : SoundType.None,
                    Bullet = kind == 3 ? Ids.Bullets.EnemyShot : 0,
                    ShootPos = new(30, 40),
                    Height = isBoss ? 190 : 90,
                    ShadowSize = isBoss ? new(150, 40) : new(80, 24),
                    HpBarType = isBoss ? 1 : 0,
                    Scale = 1,
                    ResPath = $"figure/{names[kind - 1]}",
                    HittedEffPos = new(0, isBoss ? 90 : 40),
                    HittedEffPath = "effect/hit",
                    DeathEffPath = "effect/death",
                });
                rows.Add(new CfgEnemyModel { Id = id, UnitStyle = Ids.Styles.Enemy(id), StatsRatio = Ratio(kind) });
            }
        }
    }

    // 1 plain, 2 tough and slow, 3 shoots from afar.
    static Dictionary<StatsType, int> Ratio(int kind) => kind switch
    {
        2 => new() { [StatsType.HP] = 11_000, [StatsType.MS] = 8_000 },
        3 => new() { [StatsType.HP] = 9_000, [StatsType.AR] = 39_000, [StatsType.ATK] = 8_000 },
        GreatBoss => new() { [StatsType.ATK] = 12_000 },
        _ => [],
    };

    static int Id(int region, int kind) => region * PerRegion + kind;

    public static List<int> Front(int region, int level) => level < 4 ? [Id(region, 1)] : [Id(region, 1), Id(region, 2)];

    public static List<int> Back(int region, int level) => level < 3 ? [Id(region, 1)] : [Id(region, 3)];

    public static int Boss(int region, int level, int last) => Id(region, level == last ? GreatBoss : SmallBoss);
}
