/*
 * Lets two pets fight until one falls. FarmDuelUnits makes and holds both, and each FarmPet asks
 * it for the other on every AI tick, so neither keeps a reference that could outlive Clear.
 */
namespace Halvost.Battle;

/// <summary>A pet that settles a quarrel at the farm. It stands, and hits the other one.</summary>
public sealed class FarmPet : Unit
{
    public bool IsPlayer => Camp == BattleCamp.Player;

    /// <summary>
    /// The cast holds only while the pet's service is FarmDuelUnits; under another duel's helper it
    /// would throw.
    /// </summary>
    public override Unit? GetTarget() => ((FarmDuelUnits)Units).GetTarget(IsPlayer);

    public override void AIUpdate(double deltaTime)
    {
        DoIdle();
        // No attack when the other is dead or already cleared away.
        if (GetTarget() is { IsDead: false } target) DoAttack(target);
    }
}

/// <summary>Two pets and nothing else: no leaders, no skills, Nobody who speaks.</summary>
public sealed class FarmDuelUnits(BattleServiceMgr serviceMgr, Action<Unit> onDeath) : DuelUnits(serviceMgr, onDeath)
{
    /// <summary>From the middle to each, in hundredths of a scene unit.</summary>
    const int apart = 150;

    const float size = 2.3f;

    public FarmPet? PlayerPet { get; private set; }
    public FarmPet? EnemyPet { get; private set; }

    public Unit? GetTarget(bool isPlayer) => isPlayer ? EnemyPet : PlayerPet;

    public void CreatePet(bool isPlayer, int petId, IReadOnlyDictionary<StatsType, BigInteger> stats)
    {
        var style = TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbPet.Get(petId).UnitStyleId);
        // SPosX is a hundred times finer than apart: 150 * 100 puts the player's pet at -15000 and
        // the other at 15000.
        var pet = new FarmPet { SPosX = (isPlayer ? -apart : apart) * 100 };
        pet.Init(ServiceMgr, isPlayer ? BattleCamp.Player : BattleCamp.Enemy, petId, style, BattleHelper.BulletOf(style), false, null);
        // Set after Init; types missing from stats keep what Init left.
        foreach (var (type, value) in stats) pet.SetBaseStats(type, value, false);
        if (isPlayer) PlayerPet = pet;
        else EnemyPet = pet;
        BattleHelper.Show(pet);
        // Only after Show, and skipped if there is still no view.
        pet.View?.ExtraScale = size;
    }

    public override void Update(double deltaTime)
    {
        PlayerPet?.Update(deltaTime);
        EnemyPet?.Update(deltaTime);
    }

    public override void UpdateView(double deltaTime)
    {
        PlayerPet?.View?.OnUpdate(deltaTime);
        EnemyPet?.View?.OnUpdate(deltaTime);
    }

    public override void Clear()
    {
        // Begin clears before it creates, so both pets are null here the first time.
        BattleHelper.ReleaseUnitView(PlayerPet);
        BattleHelper.ReleaseUnitView(EnemyPet);
        (PlayerPet, EnemyPet) = (null, null);
        base.Clear();
    }

    /// <summary>A bullet's splash finds Nobody else.</summary>
    public override List<Unit> SearchEnemies(BattleCamp camp, SearchType searchType, BattlePoint pos, SearchTargetType targetType, int rangeX, int rangeY) => Nobody;

    public override Unit? GetLeader(BattleCamp camp) => null;
    public override List<Unit?> GetUsingPets(BattleCamp camp) => [];
    /// <summary>
    /// Empty although an opponent stands there: the pets find each other through GetTarget alone.
    /// </summary>
    public override List<Unit> GetCurEnemies(BattleCamp camp) => Nobody;
    public override BigInteger GetTotalPetAtk(BattleCamp camp) => 0;
    /// <summary>
    /// BattleFarmPvpMgr calls only CreatePet, so a call here is a mistake and fails loudly.
    /// </summary>
    public override Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId) => throw new NotSupportedException();
    public override void CreatePets(BattleCamp camp, IReadOnlyList<int> usingPets, IReadOnlyList<int> petLevels) => throw new NotSupportedException();
}
