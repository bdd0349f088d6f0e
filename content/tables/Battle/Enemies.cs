namespace Halvost.Content.Tables;

/// <summary>Kinds of enemies: five regions with three small ones and two bosses each.</summary>
sealed class Enemies : ITableSource
{
    const int PerRegion = 10, Tough = 2, Archer = 3, Boss = 4, GreatBoss = 5;

    /// <summary>Stands at the head of every group in the ruins.</summary>
    public const int Statue = 91;

    static readonly (Figure Figure, float Scale)[][] regions =
    [
        [(Figure.Blob("slime"), 1), (Figure.Blob("mushroom", 90), 1), (Figure.Blob("slime-violet"), 0.9f), (Figure.Blob("slime-king", 106), 2.1f), (Figure.Blob("pumpkin-king", 116), 2.1f)],
        [(Figure.Hero("goblin"), 0.75f), (Figure.Beast("wolf-wild"), 0.9f), (Figure.Blob("ghost", 90), 0.9f), (Figure.Hero("orc") with { Height = 148 }, 1.7f), (Figure.Blob("titan", 116), 2.2f)],
        [(Figure.Blob("cactus", 105), 0.9f), (Figure.Beast("boar-wild"), 0.9f), (Figure.Hero("skeleton"), 0.75f), (Figure.Beast("boar-wild"), 2), (Figure.Hero("bone-king") with { Height = 152 }, 1.7f)],
        [(Figure.Blob("slime-ice", 90), 1), (Figure.Blob("mushroom-blue", 90), 1), (Figure.Blob("bat", 90), 0.8f), (Figure.Blob("slime-ice", 90), 2.4f), (Figure.Beast("wolf-wild"), 2.2f)],
        [(Figure.Hero("imp"), 0.75f), (Figure.Blob("slime-fire", 105), 1), (Figure.Blob("bat", 90), 0.8f), (Figure.Blob("golem-lava", 76), 2.3f), (Figure.Hero("demon") with { Height = 155 }, 1.7f)],
    ];

    public void AddTo(TableRows rows)
    {
        rows.Add(new CfgEnemyModel { Id = Statue, UnitStyle = Ids.Styles.Statue, StatsRatio = new() { [StatsType.HP] = 10_000, [StatsType.MS] = 0 } });
        for (var region = 1; region <= regions.Length; region++)
        {
            for (var kind = 1; kind <= GreatBoss; kind++)
            {
                var id = Id(region, kind);
                var (figure, scale) = regions[region - 1][kind - 1];
                rows.Add(figure.Style(Ids.Styles.Enemy(id), TextIds.EnemyName(id), scale) with
                {
                    Bullet = kind == Archer ? Ids.Bullets.EnemyShot : 0,
                    HpBarType = kind >= Boss ? 1 : 0,
                    DeathEffPath = kind >= Boss ? "effect/boss-death" : "effect/death",
                });
                rows.Add(new CfgEnemyModel { Id = id, UnitStyle = Ids.Styles.Enemy(id), StatsRatio = Ratio(kind) });
            }
        }
    }

    static Dictionary<StatsType, int> Ratio(int kind) => kind switch
    {
        Tough => new() { [StatsType.HP] = 11_000, [StatsType.MS] = 8_000 },
        Archer => new() { [StatsType.HP] = 9_000, [StatsType.AR] = 39_000, [StatsType.ATK] = 8_000 },
        GreatBoss => new() { [StatsType.ATK] = 12_000 },
        _ => [],
    };

    static int Id(int region, int kind) => region * PerRegion + kind;

    public static List<int> Front(int region, int level) => level < 4 ? [Id(region, 1)] : [Id(region, 1), Id(region, Tough)];

    public static List<int> Back(int region, int level) => level < 3 ? [Id(region, 1)] : [Id(region, Archer)];

    /// <summary>The last level of a chapter has the greater one.</summary>
    public static int BossOf(int region, bool isLast) => Id(region, isLast ? GreatBoss : Boss);
}
