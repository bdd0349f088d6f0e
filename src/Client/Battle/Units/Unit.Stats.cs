namespace Halvost.Battle;

public abstract partial class Unit
{
    static readonly int statsCount = (int)Enum.GetValues<StatsType>().Max() + 1;

    readonly BigInteger[] stats = new BigInteger[statsCount], statsDeltaValue = new BigInteger[statsCount], effective = new BigInteger[statsCount];
    readonly long[] statsDeltaPercent = new long[statsCount];
    readonly bool[] isKnown = new bool[statsCount];

    public BigInteger CurHp { get; set; }

    /// <summary>Shield. It takes a whole hit, however little is left of it.</summary>
    public BigInteger ExtraHp { get; private set; }

    /// <summary>What will be left when everything that flies has landed.</summary>
    public BigInteger PreHp { get; set; }

    public bool IsDead => CurHp.Sign <= 0;
    public bool IsPreDead => PreHp.Sign <= 0;

    /// <summary>What is left, from 0 to 1, in whole ten-thousandths.</summary>
    public float HpRatio => GetStats(StatsType.HP) is { Sign: > 0 } full ? (int)(BigInteger.Clamp(CurHp, 0, full) * BattleHelper.One / full) / (float)BattleHelper.One : 0;

    public BigInteger GetBaseStats(StatsType type) => stats[(int)type];
    public BigInteger GetStatsDeltaValue(StatsType type) => statsDeltaValue[(int)type];
    public long GetStatsDeltaPercent(StatsType type) => statsDeltaPercent[(int)type];

    public BigInteger GetStats(StatsType type)
    {
        var i = (int)type;
        if (isKnown[i]) return effective[i];
        isKnown[i] = true;
        return effective[i] = WorkOut(type);
    }

    protected virtual BigInteger WorkOut(StatsType type)
    {
        var i = (int)type;
        return stats[i] + statsDeltaValue[i] + stats[i] * statsDeltaPercent[i] / BattleHelper.One;
    }

    /// <summary>For ranges, speeds and chances.</summary>
    public int GetStatsInt(StatsType type) => BattleHelper.ToInt(GetStats(type));

    /// <param name="isInit">The unit is new: it begins with all its hit points.</param>
    public void SetBaseStats(StatsType type, BigInteger value, bool isInit)
    {
        if (type == StatsType.HP)
        {
            if (CurHp.IsZero || isInit) CurHp = value;
            // Who lives does not die of a change of clothes, and who is dead does not rise by one.
            else if (!IsDead) CurHp = BigInteger.Max(1, CurHp + value - stats[(int)type]);
            PreHp = CurHp;
        }
        stats[(int)type] = value;
        Array.Clear(isKnown);
    }

    public void ChangeStatsDeltaValue(StatsType type, BigInteger value)
    {
        var before = type == StatsType.HP ? GetStats(type) : 0;
        statsDeltaValue[(int)type] += value;
        Changed(type, before);
    }

    public void ChangeStatsDeltaPercent(StatsType type, long value)
    {
        var before = type == StatsType.HP ? GetStats(type) : 0;
        statsDeltaPercent[(int)type] += value;
        Changed(type, before);
    }

    void Changed(StatsType type, BigInteger before)
    {
        Array.Clear(isKnown);
        if (type != StatsType.HP || IsDead) return;
        var after = GetStats(type);
        if (after > before) CurHp += after - before;
        else if (CurHp > after) CurHp = BigInteger.Max(1, after);
    }

    public void ChangeExtraHp(BigInteger delta) => ExtraHp = BigInteger.Max(0, ExtraHp + delta);

    /// <summary>Told of damage when it is sent off.</summary>
    public virtual void DpDeltaPreHp(BigInteger delta) { }

    public virtual void DoDeltaHp(BigInteger delta)
    {
        if (!Suffer(delta)) return;
        if (IsDead) CurAnimType = UnitAnim.AnimType.die;
        else if (delta.Sign < 0) CurAnimType |= UnitAnim.AnimType.hit;
    }

    /// <summary>False when the shield has taken it.</summary>
    protected bool Suffer(BigInteger delta)
    {
        if (delta.Sign < 0 && ExtraHp.Sign > 0)
        {
            ChangeExtraHp(delta);
            return false;
        }
        CurHp += delta;
        return true;
    }
}
