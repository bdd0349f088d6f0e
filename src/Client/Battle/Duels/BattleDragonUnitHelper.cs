namespace Halvost.Battle;

/// <summary>The player's leader with his pets, and one dragon. It looks for nobody but the leader.</summary>
/// <param name="build">The player's record.</param>
/// <param name="onDeath">Hears of everyone who has just died.</param>
public sealed class BattleDragonUnitHelper(BattleServiceMgr serviceMgr, Func<PlayerBattleData> build, Action<Unit> onDeath) : DuelUnits(serviceMgr, onDeath)
{
    readonly BattleCampUnitData player = new(serviceMgr, BattleCamp.Player);
    readonly List<Unit> searchTargetsResult = [];

    public Enemy? Dragon { get; private set; }

    public override BigInteger LentHealth => BattleCampUnitData.LentHealth;

    public void CreatePlayer() => player.Create<Leader>(build());

    public override Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId) => player.CreateLeader<Leader>(build(), leaderId, leaderSkinId);

    public override void CreatePets(BattleCamp camp, IReadOnlyList<int> usingPets, IReadOnlyList<int> petLevels) => player.CreatePets(build(), usingPets, petLevels);

    /// <param name="curHp">What others have left of it.</param>
    /// <param name="damageReduction">Below zero, hits are larger.</param>
    public void CreateDragon(int statsId, int styleId, int posX, int posY, BigInteger curHp, int damageReduction)
    {
        Dragon = BattleHelper.CreateEnemy<Enemy>(ServiceMgr, statsId, styleId, posX, posY);
        (Dragon.View as UnitView)?.FlyAt(posY);
        Dragon.DoDeltaHp(curHp - Dragon.GetStats(StatsType.HP));
        Dragon.SetBaseStats(StatsType.DR, damageReduction, false);
    }

    /// <summary>It gets up again, as another level, without the damage that the old one could not take. Returns that level.</summary>
    public int RefreshDragon(int level)
    {
        var dragon = Dragon!;
        var (life, hp) = DragonWalk.After(level, dragon.CurHp);
        foreach (var stat in life.Stats.Stats) dragon.SetBaseStats(stat.Type, stat.Value * life.Strength, true);
        dragon.DoDeltaHp(hp - dragon.GetStats(StatsType.HP));
        return life.Level;
    }

    // ---- who is there ----

    public override Unit? GetLeader(BattleCamp camp) => player.Leader;
    public override List<Unit?> GetUsingPets(BattleCamp camp) => [.. player.Pets];
    public override BigInteger GetTotalPetAtk(BattleCamp camp) => player.TotalPetAtk;
    public override List<Unit> GetCurEnemies(BattleCamp camp) => (camp == BattleCamp.Player ? (Unit?)Dragon : player.Leader) is { } other ? [other] : [];

    public override List<Unit> SearchEnemies(BattleCamp camp, SearchType searchType, BattlePoint pos, SearchTargetType targetType, int rangeX, int rangeY)
    {
        searchTargetsResult.Clear();
        if (searchType != SearchType.RangeAll) return searchTargetsResult;
        Unit? found = targetType == SearchTargetType.Leader ? player.Leader : Dragon;
        // It flies above the road, on which much of what is meant for it lands.
        if (found is null || Math.Abs(found.PosX - pos.X) > rangeX || found != Dragon && rangeY != 0 && Math.Abs(found.PosY - pos.Y) > rangeY) return searchTargetsResult;
        if (targetType.HasFlag(SearchTargetType.NoPreDeadEnemy) && found.IsPreDead) return searchTargetsResult;
        searchTargetsResult.Add(found);
        return searchTargetsResult;
    }

    // ---- ticks ----

    public override void Update(double deltaTime)
    {
        player.Update(deltaTime);
        Dragon?.Update(deltaTime);
    }

    public override void UpdateView(double deltaTime)
    {
        player.UpdateView(deltaTime);
        if (Dragon?.View is not { } view) return;
        view.SetAnimTimeScale(ServiceMgr.GetService<IBattleDataHelper>().TimeScale);
        view.OnUpdate(deltaTime);
    }

    public override void Clear()
    {
        player.Clear();
        BattleHelper.ReleaseUnitView(Dragon);
        Dragon = null;
        base.Clear();
    }
}
