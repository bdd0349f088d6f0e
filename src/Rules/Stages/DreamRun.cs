namespace Halvost.Rules;

/// <summary>
/// A run through the dream: its one boss rises again whenever he falls, stronger each time. The level reached is the number
/// of lives that he has lost.
/// </summary>
public static class DreamRun
{
    const int one = 10_000;

    static CfgTraitStage Dream => TableMgr.Tables.TbTraitStage.Data;

    /// <summary>What he is in a life, from 0 on. Beyond the last row he has that one's stats so many times.</summary>
    public static (CfgEnemyStats Stats, int Times) Life(int life)
    {
        var rows = Dream.StatsIds;
        return (TableMgr.Tables.TbEnemyStats.Get(rows[Math.Min(life, rows.Count - 1)]), Math.Max(1, life - rows.Count + 2));
    }

    /// <summary>Damage that the first lives take, when no rule changes them.</summary>
    public static BigInteger Health(int lives)
    {
        var (health, rows) = (BigInteger.Zero, Dream.StatsIds.Count);
        for (var life = 0; life < Math.Min(lives, rows); life++) health += HealthOf(Life(life).Stats);
        // 2 + 3 + 4 + ...
        BigInteger further = Math.Max(0, lives - rows);
        return health + further * (further + 3) / 2 * HealthOf(Life(rows - 1).Stats);
    }

    static BigInteger HealthOf(CfgEnemyStats stats) => stats.Stats.First(stat => stat.Type == StatsType.HP).Value;

    /// <summary>Whether the damage may have brought him there, by whichever rules.</summary>
    public static bool CanReach(int level, BigInteger damage)
    {
        var weaker = Dream.StageEffects.SelectMany(id => TableMgr.Tables.TbDungeonEffect.Get(id).EnemyEffects)
            .Where(change => change is { Type: StatsType.HP, IsRatio: true, Value.Sign: < 0 }).Sum(change => (int)change.Value);
        return damage * one >= Health(level) * (one + weaker);
    }

    /// <summary>How far a damage leads.</summary>
    public static int LevelOf(BigInteger damage)
    {
        var level = 0;
        while (Health(level + 1) <= damage) level++;
        return level;
    }

    /// <summary>The rules of a day, the same for everybody: runs are compared.</summary>
    /// <param name="day">Its number.</param>
    public static List<int> Effects(long day)
    {
        var (random, chosen) = (new Random((int)(day * 2654435761 & int.MaxValue)), new List<CfgDungeonEffect>());
        var left = Dream.StageEffects.Select(TableMgr.Tables.TbDungeonEffect.Get).ToList();
        while (chosen.Count < Dream.StageEffectsNum && left.Count > 0)
        {
            var next = left[random.Next(left.Count)];
            chosen.Add(next);
            left.RemoveAll(other => other == next || next.Exclusion != 0 && other.Exclusion == next.Exclusion);
        }
        return [.. chosen.Select(effect => effect.Id).Order()];
    }
}
