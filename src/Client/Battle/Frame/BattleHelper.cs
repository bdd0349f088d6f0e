namespace Halvost.Battle;

/// <summary>What all battles share.</summary>
public static partial class BattleHelper
{
    /// <summary>Ratios are in ten-thousandths.</summary>
    public const int One = 10000;

    /// <summary>Chance of every battle and of the market. Tests put their own in its place.</summary>
    public static Random Random { get; set; } = Random.Shared;

    public static bool Happens(int chance) => Random.Next(One) < chance;

    /// <summary>The nearest number that fits.</summary>
    public static int ToInt(BigInteger value) => value > int.MaxValue ? int.MaxValue : value < int.MinValue ? int.MinValue : (int)value;

    /// <summary>Lets chance decide whether a hit is dodged or critical, and weighs the damage by both sides' stats.</summary>
    public static DeltaHpInfo GetHitDamage(Unit? attacker, Unit? sufferer, DeltaHpInfo info)
    {
        if (attacker is null || sufferer is null) throw new ArgumentException($"GetHitDamage Error, Attacker:{attacker} Sufferer:{sufferer}");
        if (info.IsFinal) return info;
        if (Happens(ToInt(sufferer.GetStats(StatsType.EVA) - attacker.GetStats(StatsType.EVAD))))
            return info with { IsFinal = true, DeltaHp = -1, IsCrit = false, IsAvoid = true };
        var isCrit = Happens(ToInt(attacker.GetStats(StatsType.CHC) - sufferer.GetStats(StatsType.CHCD)));
        var damage = info.DeltaHp;
        if (isCrit) damage = Times(damage, attacker.GetStats(StatsType.CHD));
        var against = attacker.GetStats(sufferer.IsBoss ? StatsType.ADBoss : StatsType.ADNorm);
        if (attacker.IsBoss) against -= sufferer.GetStats(StatsType.DRBoss);
        damage = Times(damage, One + against);
        damage = Times(damage, One + attacker.GetStats(StatsType.FD) - sufferer.GetStats(StatsType.DR));
        return info with { IsFinal = true, DeltaHp = damage, IsCrit = isCrit, IsAvoid = false };
    }

    /// <summary>A reduction beyond everything leaves nothing: it must not heal.</summary>
    static BigInteger Times(BigInteger damage, BigInteger factor) => factor.Sign <= 0 ? BigInteger.Zero : damage * factor / One;
}
