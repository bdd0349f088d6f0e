namespace Halvost.Rules;

/// <summary>One life of a guild's dragon. Past the end of the table the last row comes back, twice as strong each time.</summary>
public readonly record struct DragonLife(int Level, CfgEnemyStats Stats, BigInteger Strength)
{
    /// <summary>At full strength.</summary>
    public BigInteger Hp => Stats.Stats.Find(stat => stat.Type == StatsType.HP)!.Value * Strength;
}

/// <summary>How a dragon goes from life to life, alike for the fight and for the world that settles it.</summary>
public static class DragonWalk
{
    static List<int> Rows => TableMgr.Tables.TbDragonFight.Data.StatsIds;

    public static int LastLevel => Rows.Count;

    public static DragonLife Life(int level) => Life(Rows, TableMgr.Tables.TbEnemyStats.Get, level);

    public static DragonLife Life(IReadOnlyList<int> rows, Func<int, CfgEnemyStats> stats, int level) =>
        new(level, stats(rows[Math.Clamp(level, 1, rows.Count) - 1]), BigInteger.One << Math.Max(0, level - rows.Count));

    /// <summary>Where a dragon stands whose hit points came down to <paramref name="hp"/>. What goes below zero is taken from the lives that follow.</summary>
    public static (DragonLife Life, BigInteger Hp) After(int level, BigInteger hp) => After(Rows, TableMgr.Tables.TbEnemyStats.Get, level, hp);

    public static (DragonLife Life, BigInteger Hp) After(IReadOnlyList<int> rows, Func<int, CfgEnemyStats> stats, int level, BigInteger hp)
    {
        var life = Life(rows, stats, level);
        while (hp.Sign <= 0)
        {
            life = Life(rows, stats, life.Level + 1);
            hp += life.Hp;
        }
        return (life, hp);
    }
}
