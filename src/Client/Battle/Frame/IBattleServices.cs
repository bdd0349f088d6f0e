namespace Halvost.Battle;

public interface IBattleService : IDisposable
{
    /// <summary>One tick of the rules.</summary>
    void Update(double deltaTime);

    /// <summary>Shows what the tick has done.</summary>
    void UpdateView(double deltaTime);

    /// <summary>Forgets the battle that was.</summary>
    void Clear();
}

/// <summary>The runner, as its parts see it.</summary>
public interface IBattleDataHelper : IBattleService
{
    BattleType BattleType { get; }

    /// <summary>The speed of this battle, held or not.</summary>
    double TimeScale { get; }
    object GetBattleData();
    int GetLeaderEquipmentLevel(BattleCamp camp, EquipmentType type);
}

public interface IBattleSceneHelper : IBattleService
{
    /// <summary>Where units are shown; null in a battle that nobody sees. The same for bullets and skills.</summary>
    Node? UnitRoot { get; }
    Node? BulletRoot { get; }
    Node? SkillRoot { get; }

    /// <summary>Bars, numbers and speech, over everything else; null in a battle that nobody sees.</summary>
    BattleSigns? Signs { get; }

    /// <summary>Where a place on the road is within these roots.</summary>
    float ToScene(double posX);

    void Init(int sceneId);
    void Init(CfgScene cfgScene);

    /// <summary>The place on the road that the middle of the picture shows.</summary>
    long GetScreenPos();

    /// <summary>Whether the leader runs on to the next wave.</summary>
    bool NeedCutScene();

    void UpdateSceneByPos(long scenePos, bool isJumpTo);
    void ResetPos();
}

public interface IBattleBulletHelper : IBattleService
{
    /// <param name="onHit">Hears of each unit that is hit.</param>
    Bullet CreateBullet(Unit releaser, CfgBullet cfgBullet, BattlePoint start, int startHeight, Unit target, DeltaHpInfo deltaHpInfo, float scale, Action<DeltaHpInfo, Unit>? onHit = null);

    /// <summary>Flies to a place and hits whoever is there.</summary>
    Bullet CreateBullet(Unit releaser, CfgBullet cfgBullet, BattlePoint start, int startHeight, BattlePoint endPos, DeltaHpInfo deltaHpInfo, SearchTargetType targetType, float scale);

    void DestroyBullet(Bullet bullet);

    /// <summary>What still flies arrives nowhere any more.</summary>
    /// <param name="seconds">Of real time, until none is seen.</param>
    void Fade(double seconds);
}

public interface IBattleUnitHelper : IBattleService
{
    Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId);

    /// <param name="usingPets">By slot, 0 for an empty one.</param>
    void CreatePets(BattleCamp camp, IReadOnlyList<int> usingPets, IReadOnlyList<int> petLevels);

    Unit? GetLeader(BattleCamp camp);
    List<Unit?> GetUsingPets(BattleCamp camp);
    List<Unit> GetCurEnemies(BattleCamp camp);

    /// <summary>The wave that waits further down the road.</summary>
    List<Unit> GetPreEnemies(BattleCamp camp);

    BigInteger GetTotalPetAtk(BattleCamp camp);

    /// <summary>From left to right. The list is filled anew by the next search: copy it to keep it, or to hit while walking through it.</summary>
    /// <param name="rangeY">0 for any.</param>
    List<Unit> SearchEnemies(BattleCamp camp, SearchType searchType, BattlePoint pos, SearchTargetType targetType, int rangeX, int rangeY);

    DeltaHpInfo GetHitDamage(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo);
    DeltaHpInfo DoUnitDeltaHp(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo);

    /// <summary>Damage that is on its way.</summary>
    void DoUnitDeltaPreHp(Unit unit, BigInteger deltaHp);

    void PlayLeaderDialog();
    void PlayPetDialog();
    void PlayEnemyDialog();

    /// <summary>What everybody's health is multiplied by here, in ten-thousandths.</summary>
    BigInteger LentHealth => BattleHelper.One;

    /// <summary>Whether a wave that does not fight yet is so near that the leader has to wait for it.</summary>
    bool IsNextWaveNear(Unit leader) => false;
}

public interface IBattleSkillHelper : IBattleService
{
    void InitUsingSkills(Unit owner, IReadOnlyList<int> usingSkillIds, IReadOnlyList<int> usingSkillLevels);
    void InitLeaderSkill(Unit owner, int leaderLevel);
    void InitEquipmentSkill(Unit owner, int usingWeaponId, int usingWeaponLevel, int usingArmorId, int usingArmorLevel, bool newCd);

    /// <summary>By slot: six skills, the weapon's, the armour's. The list is always the same one.</summary>
    IReadOnlyList<Skill?> GetUsingSkills(BattleCamp camp);
}

public interface IBattleRelicHelper : IBattleService
{
    void InitUsingRelics(Unit owner, IReadOnlyList<int> usingRelicIds);

    /// <summary>Returns the key to take it away with.</summary>
    int AddExtraRelic(Unit owner, int id);
    void RemoveExtraRelic(BattleCamp camp, int key);
}

public interface IBattleEffectHelper : IBattleService
{
    /// <param name="direction">To which the effect's right side turns; zero keeps it as it is drawn.</param>
    /// <param name="parent">Without it, the effect stands among the units.</param>
    Node? CreateEffect(string path, BattlePoint pos, Vector2 direction = default, float scale = 0, Node? parent = null, Action? onOver = null);

    /// <summary>Stays with another node.</summary>
    Node? CreateEffect(string path, Node target, Vector2 direction = default, float scale = 0, Node? parent = null, Action? onOver = null);
}
