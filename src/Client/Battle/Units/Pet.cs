namespace Halvost.Battle;

/// <summary>Goes at its place beside the leader.</summary>
public sealed class Pet : Unit
{
    public int DeltaPosX { get; set; }
    public int DeltaPosY { get; set; }

    protected override BigInteger WorkOut(StatsType type)
    {
        var value = base.WorkOut(type);
        return type == StatsType.ASPD ? value * (BattleHelper.One + GetStats(StatsType.ASPDPet)) / BattleHelper.One : value;
    }

    public override Unit? GetTarget() =>
        Units.SearchEnemies(Camp, SearchType.RangeAll, Pos, SearchTargetType.AllEnemy | SearchTargetType.NoPreDeadEnemy, GetStatsInt(StatsType.AR) - DeltaPosX, 0) is [var first, ..] ? first : null;

    public override void AIUpdate(double deltaTime)
    {
        DoIdle();
        if (GetTarget() is { } target) DoAttack(target);
        if (Units.GetLeader(Camp) is not { } leader) return;
        CurAnimType |= leader.CurAnimType & UnitAnim.AnimType.run;
        SPosX = leader.SPosX + DeltaPosX * 100;
        PosY = leader.PosY + DeltaPosY;
    }
}
