/*
 * Carries what a duel's units share, while each subclass says who is on the field, how targets are
 * found and what is ticked. Damage goes through one BattleHits, which is given Tell for the
 * windows and onDeath for the duel's manager.
 */
namespace Halvost.Battle;

/// <summary>What the units of all duels have in common: they hit as everywhere, no further wave comes, and nobody speaks.</summary>
/// <param name="onDeath">Hears of everyone who has just died.</param>
public abstract class DuelUnits(BattleServiceMgr serviceMgr, Action<Unit> onDeath) : IBattleUnitHelper
{
    /// <summary>
    /// One list for all duels, handed out as it is: whoever added to it would put a unit into every
    /// later answer.
    /// </summary>
    protected static readonly List<Unit> Nobody = [];

    /// <summary>
    /// Tell has to be static, since a field initializer cannot use instance methods.
    /// </summary>
    readonly BattleHits hits = new(serviceMgr, Tell, onDeath);

    protected BattleServiceMgr ServiceMgr => serviceMgr;

    public virtual BigInteger LentHealth => BattleHelper.One;

    /// <summary>Tells the windows.</summary>
    static void Tell(Unit attacker, Unit sufferer, BigInteger deltaHp) => BattleUnitDoDeltaHpEvent.SendEventMessage(attacker, sufferer, deltaHp);

    public abstract Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId);
    public abstract void CreatePets(BattleCamp camp, IReadOnlyList<int> usingPets, IReadOnlyList<int> petLevels);

    public abstract Unit? GetLeader(BattleCamp camp);
    public abstract List<Unit?> GetUsingPets(BattleCamp camp);
    public abstract BigInteger GetTotalPetAtk(BattleCamp camp);
    public abstract List<Unit> GetCurEnemies(BattleCamp camp);
    public abstract List<Unit> SearchEnemies(BattleCamp camp, SearchType searchType, BattlePoint pos, SearchTargetType targetType, int rangeX, int rangeY);
    public List<Unit> GetPreEnemies(BattleCamp camp) => Nobody;

    public DeltaHpInfo GetHitDamage(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => BattleHelper.GetHitDamage(attacker, sufferer, deltaHpInfo);
    public DeltaHpInfo DoUnitDeltaHp(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => hits.DoUnitDeltaHp(attacker, sufferer, deltaHpInfo);
    /// <summary>
    /// Goes straight to the unit, past hits, so neither Tell nor onDeath is called from here.
    /// </summary>
    public void DoUnitDeltaPreHp(Unit unit, BigInteger deltaHp) => unit.DpDeltaPreHp(deltaHp);

    public abstract void Update(double deltaTime);
    public abstract void UpdateView(double deltaTime);
    /// <summary>
    /// An override releases its own units and then calls this, or hits would keep its state into
    /// the next duel. Dispose takes the same way.
    /// </summary>
    public virtual void Clear() => hits.Clear();
    public void Dispose() => Clear();

    public void PlayLeaderDialog() { }
    public void PlayPetDialog() { }
    public void PlayEnemyDialog() { }
}
