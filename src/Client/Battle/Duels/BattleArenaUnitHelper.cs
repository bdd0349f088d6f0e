using System.Numerics;
using Buf;
using Cfg;

namespace Halvost.Battle;

/// <summary>Two leaders who stand and fight each other, with their pets. Whoever looks for an enemy finds the other leader.</summary>
/// <param name="builds">The record of each side.</param>
/// <param name="onDeath">Hears of everyone who has just died.</param>
public sealed class BattleArenaUnitHelper(BattleServiceMgr serviceMgr, Func<BattleCamp, PlayerBattleData> builds, Action<Unit> onDeath) : IBattleUnitHelper
{
    readonly BattleHits hits = new(serviceMgr, static (attacker, sufferer, deltaHp) => BattleUnitDoDeltaHpEvent.SendEventMessage(attacker, sufferer, deltaHp), onDeath);
    readonly BattleCampUnitData[] camps = [new(serviceMgr, BattleCamp.Player), new(serviceMgr, BattleCamp.Enemy)];
    readonly List<Unit> searchTargetsResult = [];

    public BattleCampUnitData GetUnitData(BattleCamp camp) => camps[(int)camp];

    /// <summary>A whole side with its skills.</summary>
    public void CreateCampUnits(BattleCamp camp)
    {
        var build = builds(camp);
        var leader = CreateLeader(camp, build.LeaderId, build.LeaderSkinId);
        CreatePets(camp, build.UsingPetIds, build.UsingPetLevels);
        var skills = serviceMgr.GetService<IBattleSkillHelper>();
        skills.InitUsingSkills(leader, build.UsingSkillIds, build.UsingSkillLevels);
        skills.InitLeaderSkill(leader, build.LeaderLevel);
        skills.InitEquipmentSkill(leader, build.UsingWeaponId, build.UsingWeaponLevel, build.UsingArmorrId, build.UsingArmorrLevel, false);
    }

    public Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId) => GetUnitData(camp).CreateLeader<ArenaLeader>(builds(camp), leaderId, leaderSkinId);

    public void CreatePets(BattleCamp camp, IReadOnlyList<int> usingPets, IReadOnlyList<int> petLevels) => GetUnitData(camp).CreatePets(builds(camp), usingPets, petLevels);

    // ---- who is there ----

    public Unit? GetLeader(BattleCamp camp) => GetUnitData(camp).Leader;
    public List<Unit?> GetUsingPets(BattleCamp camp) => [.. GetUnitData(camp).Pets];
    public BigInteger GetTotalPetAtk(BattleCamp camp) => GetUnitData(camp).TotalPetAtk;
    public List<Unit> GetPreEnemies(BattleCamp camp) => [];
    public List<Unit> GetCurEnemies(BattleCamp camp) => GetLeader(camp == BattleCamp.Player ? BattleCamp.Enemy : BattleCamp.Player) is { } other ? [other] : [];

    public List<Unit> SearchEnemies(BattleCamp camp, SearchType searchType, BattlePoint pos, SearchTargetType targetType, int rangeX, int rangeY)
    {
        searchTargetsResult.Clear();
        if (GetLeader(camp == BattleCamp.Player ? BattleCamp.Enemy : BattleCamp.Player) is { } other) searchTargetsResult.Add(other);
        return searchTargetsResult;
    }

    // ---- hits ----

    public DeltaHpInfo GetHitDamage(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => BattleHelper.GetHitDamage(attacker, sufferer, deltaHpInfo);
    public DeltaHpInfo DoUnitDeltaHp(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => hits.DoUnitDeltaHp(attacker, sufferer, deltaHpInfo);
    public void DoUnitDeltaPreHp(Unit unit, BigInteger deltaHp) => unit.DpDeltaPreHp(deltaHp);

    // ---- ticks ----

    public void Update(double deltaTime)
    {
        foreach (var camp in camps) camp.Update(deltaTime);
    }

    public void UpdateView(double deltaTime)
    {
        foreach (var camp in camps) camp.UpdateView(deltaTime);
    }

    public void Clear()
    {
        foreach (var camp in camps) camp.Clear();
        hits.Clear();
    }

    public void Dispose() => Clear();

    // Nobody speaks in a duel.
    public void PlayLeaderDialog() { }
    public void PlayPetDialog() { }
    public void PlayEnemyDialog() { }
}
