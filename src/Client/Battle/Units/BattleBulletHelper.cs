namespace Halvost.Battle;

/// <summary>Everything that flies in one battle.</summary>
public sealed class BattleBulletHelper(BattleServiceMgr serviceMgr) : IBattleBulletHelper
{
    readonly List<Bullet> bullets = [];

    public IReadOnlyList<Bullet> Bullets => bullets;

    public Bullet CreateBullet(Unit releaser, CfgBullet cfgBullet, BattlePoint start, int startHeight, Unit target, DeltaHpInfo deltaHpInfo, float scale, Action<DeltaHpInfo, Unit>? onHit = null)
    {
        var bullet = new Bullet();
        bullet.Init(serviceMgr, releaser, cfgBullet, start, startHeight, target, deltaHpInfo, onHit);
        return Add(bullet, scale);
    }

    public Bullet CreateBullet(Unit releaser, CfgBullet cfgBullet, BattlePoint start, int startHeight, BattlePoint endPos, DeltaHpInfo deltaHpInfo, SearchTargetType targetType, float scale)
    {
        var bullet = new Bullet();
        bullet.Init(serviceMgr, releaser, cfgBullet, start, startHeight, endPos, deltaHpInfo, targetType);
        return Add(bullet, scale);
    }

    Bullet Add(Bullet bullet, float scale)
    {
        bullet.View = BattleHelper.CreateBulletView(serviceMgr.GetService<IBattleSceneHelper>(), bullet, scale);
        bullets.Add(bullet);
        return bullet;
    }

    public void DestroyBullet(Bullet bullet)
    {
        bullets.Remove(bullet);
        BattleHelper.ReleaseBulletView(bullet);
    }

    public void Fade(double seconds)
    {
        foreach (var bullet in bullets) bullet.View?.Fade(seconds);
    }

    public void Update(double deltaTime)
    {
        // From the end: a bullet may remove itself, and others with it.
        for (var i = bullets.Count - 1; i >= 0; i--)
            if (i < bullets.Count) bullets[i].Update(deltaTime);
    }

    public void UpdateView(double deltaTime)
    {
        for (var i = 0; i < bullets.Count; i++) bullets[i].View?.DoUpdate(deltaTime);
    }

    public void Clear()
    {
        for (var i = bullets.Count - 1; i >= 0; i--) BattleHelper.ReleaseBulletView(bullets[i]);
        bullets.Clear();
    }

    public void Dispose() => Clear();
}
