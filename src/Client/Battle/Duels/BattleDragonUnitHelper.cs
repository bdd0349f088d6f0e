using System.Numerics;
using Buf;
using Cfg;
using Cfg.Battle;
using Halvost.Rules;

namespace Halvost.Battle;

/// <summary>The player's leader with his pets, and one dragon. It looks for nobody but the leader.</summary>
/// <param name="build">The player's record.</param>
/// <param name="onDeath">Hears of everyone who has just died.</param>
public sealed class BattleDragonUnitHelper(BattleServiceMgr serviceMgr, Func<PlayerBattleData> build, Action<Unit> onDeath) : IBattleUnitHelper
{
    readonly BattleHits hits = new(serviceMgr, static (attacker, sufferer, deltaHp) => BattleUnitDoDeltaHpEvent.SendEventMessage(attacker, sufferer, deltaHp), onDeath);
    readonly BattleCampUnitData player = new(serviceMgr, BattleCamp.Player);
    readonly List<Unit> searchTargetsResult = [];

    public Enemy? Dragon { get; private set; }

    /// <summary>With all his skills.</summary>
    public void CreatePlayer()
    {
        var own = build();
        var leader = CreateLeader(BattleCamp.Player, own.LeaderId, own.LeaderSkinId);
        CreatePets(BattleCamp.Player, own.UsingPetIds, own.UsingPetLevels);
        var skills = serviceMgr.GetService<IBattleSkillHelper>();
        skills.InitUsingSkills(leader, own.UsingSkillIds, own.UsingSkillLevels);
        skills.InitLeaderSkill(leader, own.LeaderLevel);
        skills.InitEquipmentSkill(leader, own.UsingWeaponId, own.UsingWeaponLevel, own.UsingArmorrId, own.UsingArmorrLevel, false);
    }

    public Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId) => player.CreateLeader<Leader>(build(), leaderId, leaderSkinId);

    public void CreatePets(BattleCamp camp, IReadOnlyList<int> usingPets, IReadOnlyList<int> petLevels) => player.CreatePets(build(), usingPets, petLevels);

    /// <param name="curHp">What others have left of it.</param>
    /// <param name="damageReduction">Below zero, hits are larger.</param>
    public void CreateDragon(int statsId, int styleId, int posX, int posY, BigInteger curHp, int damageReduction)
    {
        Dragon = BattleHelper.CreateEnemy<Enemy>(serviceMgr, statsId, styleId, posX, posY);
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

    public Unit? GetLeader(BattleCamp camp) => player.Leader;
    public List<Unit?> GetUsingPets(BattleCamp camp) => [.. player.Pets];
    public BigInteger GetTotalPetAtk(BattleCamp camp) => player.TotalPetAtk;
    public List<Unit> GetPreEnemies(BattleCamp camp) => [];
    public List<Unit> GetCurEnemies(BattleCamp camp) => (camp == BattleCamp.Player ? (Unit?)Dragon : player.Leader) is { } other ? [other] : [];

    public List<Unit> SearchEnemies(BattleCamp camp, SearchType searchType, BattlePoint pos, SearchTargetType targetType, int rangeX, int rangeY)
    {
        searchTargetsResult.Clear();
        if (searchType != SearchType.RangeAll) return searchTargetsResult;
        Unit? found = targetType == SearchTargetType.Leader ? player.Leader : Dragon;
        if (found is null || Math.Abs(found.PosX - pos.X) > rangeX || rangeY != 0 && Math.Abs(found.PosY - pos.Y) > rangeY) return searchTargetsResult;
        if (targetType.HasFlag(SearchTargetType.NoPreDeadEnemy) && found.IsPreDead) return searchTargetsResult;
        searchTargetsResult.Add(found);
        return searchTargetsResult;
    }

    // ---- hits ----

    public DeltaHpInfo GetHitDamage(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => BattleHelper.GetHitDamage(attacker, sufferer, deltaHpInfo);
    public DeltaHpInfo DoUnitDeltaHp(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => hits.DoUnitDeltaHp(attacker, sufferer, deltaHpInfo);
    public void DoUnitDeltaPreHp(Unit unit, BigInteger deltaHp) => unit.DpDeltaPreHp(deltaHp);

    // ---- ticks ----

    public void Update(double deltaTime)
    {
        player.Update(deltaTime);
        Dragon?.Update(deltaTime);
    }

    public void UpdateView(double deltaTime)
    {
        player.UpdateView(deltaTime);
        if (Dragon?.View is not { } view) return;
        view.SetAnimTimeScale(serviceMgr.GetService<IBattleDataHelper>().TimeScale);
        view.OnUpdate(deltaTime);
    }

    public void Clear()
    {
        player.Clear();
        BattleHelper.ReleaseUnitView(Dragon);
        Dragon = null;
        hits.Clear();
    }

    public void Dispose() => Clear();

    // Nobody speaks in a duel.
    public void PlayLeaderDialog() { }
    public void PlayPetDialog() { }
    public void PlayEnemyDialog() { }
}
