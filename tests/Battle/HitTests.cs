namespace Halvost.Tests.Battle;

public sealed class HitTests
{
    sealed class Dummy : Unit
    {
        public Dummy(bool isBoss, params (StatsType Type, BigInteger Value)[] stats)
        {
            Init(new(), BattleCamp.Player, 1, new CfgUnitStyle(), null, isBoss, null);
            foreach (var (type, value) in stats) SetBaseStats(type, value, true);
        }

        public override Unit? GetTarget() => null;
        public override void AIUpdate(double deltaTime) { }
    }

    /// <summary>Always draws the same.</summary>
    sealed class Fate(int number) : Random
    {
        public override int Next(int maxValue) => Math.Min(number, maxValue - 1);
    }

    static BigInteger Hit(BigInteger raw, Dummy attacker, Dummy sufferer, out DeltaHpInfo info, int fate = 0)
    {
        BattleHelper.Random = new Fate(fate);
        try { return (info = BattleHelper.GetHitDamage(attacker, sufferer, new(raw, DeltaHpType.Skill, 7))).DeltaHp; }
        finally { BattleHelper.Random = Random.Shared; }
    }

    [Theory]
    [InlineData(-12345, 17500, 3300, 1200, 450, -30885)]
    [InlineData(-1000, 15000, 2000, 1000, 500, -1890)]
    [InlineData(-3, 5000, 0, 0, 0, -1)]
    [InlineData(-1, 15000, 0, 0, 0, -1)]
    [InlineData(-1000, 15000, 0, 0, 25000, 0)]
    [InlineData(-1000, 15000, -30000, 0, 25000, 0)]
    public void EachFactorIsAppliedInTurnAndNoneHeals(int raw, int critical, int againstBoss, int final, int reduction, int expected)
    {
        var attacker = new Dummy(false, (StatsType.CHC, 1), (StatsType.CHD, critical), (StatsType.ADBoss, againstBoss), (StatsType.ADNorm, 9999), (StatsType.FD, final));
        var damage = Hit(raw, attacker, new(true, (StatsType.DR, reduction)), out var info);
        Assert.Equal(expected, damage);
        Assert.Equal((true, true, false, DeltaHpType.Skill, 7), (info.IsFinal, info.IsCrit, info.IsAvoid, info.Type, info.TypeId));
        Assert.Equal(info, BattleHelper.GetHitDamage(attacker, new Dummy(true, (StatsType.EVA, 10000)), info));
    }

    [Theory]
    [InlineData(1999, -1)]
    [InlineData(2000, -100)]
    public void PiercingTakesFromDodging(int fate, int expected)
    {
        Assert.Equal(expected, Hit(-100, new(false, (StatsType.EVAD, 1000)), new(false, (StatsType.EVA, 3000)), out var info, fate));
        Assert.Equal(expected == -1, info.IsAvoid);
    }

    [Fact]
    public void HitPointsFollowTheirMaximumButNobodyDiesOfIt()
    {
        var unit = new Dummy(false, (StatsType.HP, 1000)) { CurHp = 300 };
        unit.SetBaseStats(StatsType.HP, 1200, false);
        Assert.Equal(500, unit.CurHp);
        unit.ChangeStatsDeltaPercent(StatsType.HP, 5000);
        Assert.Equal(1100, unit.CurHp);
        unit.ChangeStatsDeltaPercent(StatsType.HP, -5000);
        Assert.Equal(1100, unit.CurHp);
        unit.ChangeStatsDeltaValue(StatsType.HP, -5000);
        Assert.Equal(1, unit.CurHp);
        unit.SetBaseStats(StatsType.HP, 10, false);
        Assert.Equal(1, unit.CurHp);
        unit.DoDeltaHp(-50);
        unit.SetBaseStats(StatsType.HP, 5000, false);
        Assert.True(unit.IsDead);
    }

    [Fact]
    public void AShieldTakesAWholeHit()
    {
        var unit = new Dummy(false, (StatsType.HP, 100));
        unit.ChangeExtraHp(10);
        unit.DoDeltaHp(-50);
        Assert.Equal((100, 0), ((int)unit.CurHp, (int)unit.ExtraHp));
        unit.DoDeltaHp(-50);
        Assert.Equal(50, unit.CurHp);
    }

    [Theory]
    [InlineData(250, 2)]
    [InlineData(350, 4)]
    [InlineData(-250, -2)]
    [InlineData(30_000_000_000_250, 300_000_000_002)]
    public void PlacesAreRoundedToTheEvenNeighbour(long exact, long rounded) => Assert.Equal(rounded, new Dummy(false) { SPosX = exact }.PosX);

    [Fact]
    public void AStepIsNeverNothing()
    {
        var unit = new Dummy(false);
        unit.DoMove(600, 1 / 60.0);
        Assert.Equal(1000, unit.SPosX);
        unit.DoMove(0, 1 / 60.0);
        Assert.Equal(999, unit.SPosX);
        unit.DoMove(1, 1e-4);
        Assert.Equal(1000, unit.SPosX);
    }
}
