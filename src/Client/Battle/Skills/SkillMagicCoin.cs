namespace Halvost.Battle;

/// <summary>Coins that circle about the leader, follow him, and dive at enemies.</summary>
public class SkillMagicCoin : Skill, IMagicBulletHelper
{
    const int most = 51;

    readonly EventGroup eventListeners = new();
    bool isCuttingScene;

    /// <summary>Of all such skills.</summary>
    public static int TotalCount { get; private set; }

    public List<MagicBullet> MagicBullets { get; } = [];

    public BattlePoint GetGeneratePos() => new(Owner.PosX + Dir * P(0), Owner.PosY + P(1));

    protected override void OnStart()
    {
        isCuttingScene = ServiceMgr.GetService<IBattleSceneHelper>().NeedCutScene() && FirstTarget is null;
        eventListeners.Clear();
        if (BattleType == BattleType.MainLine) eventListeners.AddListener<LeaderCutSceneSwitchEvent>(OnCutScene);
    }

    void OnCutScene(LeaderCutSceneSwitchEvent e)
    {
        isCuttingScene = e.CuttingScene;
        if (!isCuttingScene) return;
        foreach (var coin in MagicBullets) coin.SwitchState(MagicBulletState.Following);
    }

    protected override void OnFire()
    {
        var coin = new MagicBullet();
        coin.Init(this, GetGeneratePos(), new(Between(-10, 10), P(3)));
        coin.Index = ++TotalCount;
        MagicBullets.Add(coin);
        coin.SwitchState(isCuttingScene ? MagicBulletState.Following : MagicBulletState.Normal);
    }

    protected override void OnUpdate(double deltaTime)
    {
        for (var i = MagicBullets.Count - 1; i >= 0; i--)
            if (i < MagicBullets.Count) MagicBullets[i].Update(deltaTime);
        if (TotalCount >= most)
            for (var i = MagicBullets.Count - 1; i >= 0; i--) FireEffectOver(MagicBullets[i]);
        // Ready again, and the last coin has gone.
        if (CanInvoke && MagicBullets.Count == 0) IsStarted = false;
    }

    protected override void OnFireEffectOver(MagicBullet item)
    {
        if (MagicBullets.Remove(item)) TotalCount--;
    }

    /// <summary>Its coins fly on.</summary>
    protected override void OnCdOver()
    {
        if (MagicBullets.Count == 0) IsStarted = false;
    }

    protected override void OnOver() => eventListeners.Clear();

    protected override void OnDeInit()
    {
        eventListeners.Clear();
        TotalCount -= MagicBullets.Count;
        MagicBullets.Clear();
    }

    // ---- what the coins ask ----

    static float Between(float from, float to) => from + (to - from) * BattleHelper.Random.NextSingle();

    public virtual void OnSwitchState(MagicBullet bullet) { }

    public float GetSpeed(MagicBulletState state) => state switch
    {
        MagicBulletState.Attack => P(5),
        MagicBulletState.Following => TableMgr.Tables.TbCommon.Data.CutSceneSpeed + BattleHelper.Random.Next(100, 200),
        _ => P(4),
    };

    public float GetGapTime(MagicBulletState state) => state == MagicBulletState.Following ? Between(0.5f, 0.8f) : Between(0.2f, 0.4f);

    public void OnGapOver(MagicBullet bullet)
    {
        if (!isCuttingScene) bullet.SwitchState(MagicBulletState.Normal);
    }

    public float GetRotateSpeed(MagicBulletState oldState, MagicBulletState newState) =>
        newState != MagicBulletState.Following ? BattleHelper.Random.Next(400, 700) : oldState == MagicBulletState.Following ? BattleHelper.Random.Next(100, 300) : 500;

    public BattlePoint? GetRotateCenter(MagicBullet bullet) => bullet.Target?.Pos ?? new BattlePoint(Owner.PosX + P(2), Owner.PosY + P(3));

    public void SetTarget(MagicBullet bullet)
    {
        // One that has just hit asks once more.
        if (!MagicBullets.Contains(bullet) || FirstTarget is not { } target) return;
        var hit = GetFinalHitDamage(target);
        Units.DoUnitDeltaPreHp(target, hit.DeltaHp);
        bullet.SwitchState(MagicBulletState.Attack);
        (bullet.Target, bullet.DeltaHpInfo) = (target, hit);
    }

    public bool CheckHit(BattlePoint position, Unit target)
    {
        var half = (int)MathF.Floor(target.CfgUnitStyle.ShadowSize.X * 0.5f);
        return Dir > 0 ? position.X > target.PosX - half : position.X < target.PosX + half;
    }

    public void OnHit(MagicBullet bullet)
    {
        if (bullet.Target is { IsDead: false } target) Units.DoUnitDeltaHp(Owner, target, bullet.DeltaHpInfo);
        ServiceMgr.GetService<IBattleEffectHelper>().CreateEffect(Cfg.SubResPath[1], bullet.Position);
        FireEffectOver(bullet);
    }
}

public sealed class SkillSummonEvilSpirit : SkillMagicCoin;
