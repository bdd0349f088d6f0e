namespace Halvost.Battle;

/// <summary>The units of the main battle: the leader, his pets, the wave he fights and the one that waits.</summary>
public sealed partial class BattleUnitMgr : IBattleUnitHelper
{
    readonly BattleMgr runner;
    readonly EventGroup eventGroup = new();
    readonly List<Unit> searchTargetsResult = [];

    public BattleUnitMgr(BattleMgr runner)
    {
        this.runner = runner;
        strategies = new(ServicesMgr);
        hits = new(ServicesMgr, (attacker, sufferer, deltaHp) => runner.Stage?.OnUnitDeltaHp(attacker, sufferer, deltaHp), HandleDeath);
        eventGroup.AddListener<CombineStatsUpdateEvent>(_ => RefreshStats());
        eventGroup.AddListener<FightPowerChangeEvent>(_ => RefreshStats());
        eventGroup.AddListener<CombineEquipmentUpdateEvent>(OnEquipped);
        eventGroup.AddListener<EquipmentEnhanceStatsLevelUpdateEvent>(_ => OnEnhanced());
        eventGroup.AddListener<UsingPetChangeEvent>(OnPetChanged);
        eventGroup.AddListener<BattleSpeedChangeOverEvent>(_ => SetViewTimeScale(runner.Updater.LogicTimeScale));
    }

    BattleServiceMgr ServicesMgr => runner.ServiceMgr;

    public Leader? Leader { get; private set; }

    /// <summary>By slot.</summary>
    public Pet?[] Pets { get; } = new Pet?[5];

    public List<Enemy> CurEnemies { get; private set; } = [];
    public List<Enemy> PreEnemies { get; private set; } = [];

    // ---- who is there ----

    public Unit? GetLeader(BattleCamp camp) => Leader;
    public List<Unit?> GetUsingPets(BattleCamp camp) => [.. Pets];
    public List<Unit> GetCurEnemies(BattleCamp camp) => [.. CurEnemies];
    public List<Unit> GetPreEnemies(BattleCamp camp) => [.. PreEnemies];

    public BigInteger GetTotalPetAtk(BattleCamp camp)
    {
        BigInteger sum = 0;
        foreach (var pet in Pets) sum += pet?.GetStats(StatsType.ATK) ?? 0;
        return sum;
    }

    public bool IsNextWaveNear(Unit leader)
    {
        var range = leader.GetStatsInt(StatsType.AR);
        foreach (var enemy in PreEnemies)
            if (enemy.PosX - leader.PosX <= range) return true;
        return false;
    }

    public List<Unit> SearchEnemies(BattleCamp camp, SearchType searchType, BattlePoint pos, SearchTargetType targetType, int rangeX, int rangeY)
    {
        searchTargetsResult.Clear();
        if (searchType != SearchType.RangeAll) return searchTargetsResult;
        if (targetType == SearchTargetType.Leader)
        {
            if (Leader is not null && IsNear(Leader)) searchTargetsResult.Add(Leader);
            return searchTargetsResult;
        }
        foreach (var enemy in CurEnemies)
        {
            if (!IsNear(enemy) || targetType.HasFlag(SearchTargetType.NoPreDeadEnemy) && enemy.IsPreDead || targetType.HasFlag(SearchTargetType.BossEnemy) && !enemy.IsBoss) continue;
            // Waves are small: one look at each is faster than sorting afterwards.
            var at = searchTargetsResult.Count;
            while (at > 0 && searchTargetsResult[at - 1].SPosX > enemy.SPosX) at--;
            searchTargetsResult.Insert(at, enemy);
        }
        return searchTargetsResult;

        bool IsNear(Unit unit) => Math.Abs(unit.PosX - pos.X) <= rangeX && (rangeY == 0 || Math.Abs(unit.PosY - pos.Y) <= rangeY);
    }

    // ---- ticks ----

    public void Update(double deltaTime)
    {
        Leader?.Update(deltaTime);
        foreach (var pet in Pets) pet?.Update(deltaTime);
        for (var i = 0; i < CurEnemies.Count;)
        {
            var enemy = CurEnemies[i];
            enemy.Update(deltaTime);
            // It may have fallen by its own blow.
            if (i < CurEnemies.Count && CurEnemies[i] == enemy) i++;
        }
    }

    public void UpdateView(double deltaTime)
    {
        Leader?.View?.OnUpdate(deltaTime);
        foreach (var pet in Pets) pet?.View?.OnUpdate(deltaTime);
        foreach (var enemy in CurEnemies) enemy.View?.OnUpdate(deltaTime);
    }

    public void SetViewTimeScale(double scale)
    {
        Leader?.View?.SetAnimTimeScale(scale);
        foreach (var pet in Pets) pet?.View?.SetAnimTimeScale(scale);
        foreach (var enemy in CurEnemies) enemy.View?.SetAnimTimeScale(scale);
        foreach (var enemy in PreEnemies) enemy.View?.SetAnimTimeScale(scale);
    }

    /// <summary>Freezes everyone but the leader.</summary>
    void PauseAnim()
    {
        foreach (var pet in Pets) pet?.View?.SetAnimTimeScale(0);
        foreach (var enemy in CurEnemies) enemy.View?.SetAnimTimeScale(0);
    }

    public void Clear()
    {
        strategies.Clear();
        BattleHelper.ReleaseUnitView(Leader);
        Leader = null;
        RemoveAllPets();
        RemoveEnemies(CurEnemies);
        RemoveEnemies(PreEnemies);
        hits.Clear();
    }

    public void Dispose()
    {
        Clear();
        eventGroup.Clear();
    }

    // ---- speech ----

    public void PlayLeaderDialog() => Say(Leader, TableMgr.Tables.TbCommon.Data.LeaderDialogs);

    public void PlayPetDialog()
    {
        var turn = BattleHelper.Random.Next(5);
        foreach (var pet in Pets)
            if (pet is not null && --turn == 0) Say(pet, TableMgr.Tables.TbCommon.Data.PetDialogs);
    }

    public void PlayEnemyDialog()
    {
        // Over the head of the last in the row his words hide nobody.
        if (BattleHelper.Random.Next(CurEnemies.Count) > 0) Say(CurEnemies.MaxBy(enemy => enemy.PosY), TableMgr.Tables.TbCommon.Data.OtherSideDialogs);
    }

    static void Say(Unit? unit, List<int> texts)
    {
        if (unit is { IsDead: false, View: { Node.IsActive: true } view } && texts.Count > 0) view.PlayDialog(texts[BattleHelper.Random.Next(texts.Count)]);
    }
}
