namespace Halvost.Battle;

/// <summary>Bits, by which events find the battles that they are meant for. The main line hears all of them.</summary>
[Flags]
public enum BattleType { MainLine = 0, FarmPvp = 2, ArenaPvp = 4, DragonFight = 8 }

public enum SearchType { None, RangeAll }

[Flags]
public enum SearchTargetType
{
    /// <summary>The player's leader, not an enemy.</summary>
    Leader = 0,
    AllEnemy = 1,
    NoPreDeadEnemy = 2,
    BossEnemy = 4,
}

/// <summary>A place on the road in hundredths of a scene unit. Doubles: the leader walks for days.</summary>
public readonly record struct BattlePoint(double X, double Y)
{
    public static BattlePoint operator +(BattlePoint a, BattlePoint b) => new(a.X + b.X, a.Y + b.Y);
    public static BattlePoint operator -(BattlePoint a, BattlePoint b) => new(a.X - b.X, a.Y - b.Y);
}
