namespace Halvost.Battle;

public static class EffectPaths
{
    public const string LeaderDeath = "Assets/Res/Prefabs/Battle/Effect/LeaderDeath.prefab";
    public const string EnemyDeath = "Assets/Res/Prefabs/Battle/Effect/EnemyDeath.prefab";
    public const string LeaderUpgrade = "Assets/Res/Prefabs/Battle/Effect/LeaderUpgrade.prefab";
}

public sealed partial class BattleUnitMgr
{
    // Seconds after the leader's death, whatever the battle's speed.
    const double pauseDelay = 0.25, failDelay = 0.7;

    readonly BattleHits hits;

    public DeltaHpInfo GetHitDamage(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => BattleHelper.GetHitDamage(attacker, sufferer, deltaHpInfo);

    public void DoUnitDeltaPreHp(Unit unit, BigInteger deltaHp) => unit.DpDeltaPreHp(deltaHp);

    public DeltaHpInfo DoUnitDeltaHp(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => hits.DoUnitDeltaHp(attacker, sufferer, deltaHpInfo);

    void HandleDeath(Unit unit)
    {
        if (unit == Leader) LeaderFell(Leader).Forget();
        else if (unit is Enemy enemy && CurEnemies.Contains(enemy))
        {
            if (runner.Stage?.OnEnemyDead(enemy) == false) return;
            CreateDeathEff(enemy);
            RemoveEnemy(enemy);
            if (CurEnemies.Count == 0) BattleWaveClear.SendEventMessage(0, runner.Run);
        }
    }

    async Task LeaderFell(Leader leader)
    {
        var run = runner.Run;
        SounndPlayEvent.SendEventMessage(SoundType.CharacterDeath);
        runner.Updater.LogicUpdating = false;
        await Tasks.DelayUnscaled(pauseDelay);
        if (run != runner.Run) return;
        PauseAnim();
        await Tasks.DelayUnscaled(failDelay - pauseDelay);
        if (run != runner.Run) return;
        CreateDeathEff(leader, leader.CfgUnitStyle.Height, EffectPaths.LeaderDeath);
        leader.SwitchPause(true, true);
        runner.Stage?.Fail();
    }

    /// <summary>What is seen when an enemy falls, whether or not he rises again.</summary>
    internal void CreateDeathEff(Enemy enemy) => CreateDeathEff(enemy, enemy.CfgUnitStyle.Height / 2, EffectPaths.EnemyDeath);

    void CreateDeathEff(Unit unit, int height, string usual)
    {
        var path = unit.CfgUnitStyle.DeathEffPath;
        ServicesMgr.GetService<IBattleEffectHelper>().CreateEffect(path.Length > 0 ? path : usual, new BattlePoint(unit.PosX, unit.PosY + height));
    }

    /// <summary>For icons that fly from a unit.</summary>
    internal Vector2 ScreenPosOf(Unit? unit) => unit?.View is { } view ? BattleCameraMgr.Inst.ToScreen(view.Node.WorldPosition) : default;
}
