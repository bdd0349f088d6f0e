using System.Numerics;
using Cfg;
using Halvost.Game;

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
    const double hitSoundGap = 0.08;
    const int lowPriority = 10;

    readonly List<DamageNumber> damages = [];
    Action<DamageNumber>? damageOver;
    int damageCount;
    double lastHitSound;

    public DeltaHpInfo GetHitDamage(Unit attacker, Unit sufferer, DeltaHpInfo deltaHpInfo) => BattleHelper.GetHitDamage(attacker, sufferer, deltaHpInfo);

    public void DoUnitDeltaPreHp(Unit unit, BigInteger deltaHp) => unit.DpDeltaPreHp(deltaHp);

    public DeltaHpInfo DoUnitDeltaHp(Unit attacker, Unit sufferer, DeltaHpInfo info)
    {
        var wasDead = sufferer.IsDead;
        if (info.DeltaHp.Sign < 0) info = info with { DeltaHp = BattleUnitCutHpEvent.SendEventMessage(attacker, sufferer, info).DeltaHp };
        sufferer.DoDeltaHp(info.DeltaHp);
        if (info.DeltaHp.Sign < 0)
        {
            CreateDamage(sufferer, info);
            runner.OnUnitDeltaHp(attacker, sufferer, info.DeltaHp);
        }
        if (wasDead) return info;
        if (info.Type != DeltaHpType.None) BattleRecordMgr.Inst.OnUnitDeltaHp(BattleRecordMgr.RecordType.MainLine, info, attacker, sufferer);
        if (sufferer.IsDead) HandleDeath(sufferer);
        return info;
    }

    void CreateDamage(Unit sufferer, in DeltaHpInfo info)
    {
        var scene = ServicesMgr.GetService<IBattleSceneHelper>();
        if (scene.SignRoot is not { } signs) return;
        if (sufferer is Enemy) PlayHit(sufferer.IsDead ? SoundType.EnemyDeath : SoundType.EnemyHit);
        // Blows come faster than numbers fade: they don't all start at the same point.
        var aside = (damageCount++ % 5 - 2) * 14;
        var at = new Vector2(scene.ToScene(sufferer.PosX) + aside, sufferer.PosY + sufferer.CfgUnitStyle.Height * 0.8f);
        damages.Add(BattleHelper.CreateDamage(signs, at, info.DeltaHp, info.IsCrit, damageOver ??= OnDamageOver, sufferer.Camp == BattleCamp.Player));
    }

    /// <summary>Blows come by the dozen; of those that fall together one is heard.</summary>
    void PlayHit(SoundType sound)
    {
        if (Time.UnscaledNow - lastHitSound < hitSoundGap) return;
        lastHitSound = Time.UnscaledNow;
        SounndPlayEvent.SendEventMessage(sound, lowPriority);
    }

    void OnDamageOver(DamageNumber number)
    {
        damages.Remove(number);
        BattleHelper.ReturnDamage(number);
    }

    void ReturnDamages()
    {
        for (var i = damages.Count - 1; i >= 0; i--) BattleHelper.ReturnDamage(damages[i]);
        damages.Clear();
    }

    void HandleDeath(Unit unit)
    {
        if (unit == Leader) LeaderFell(Leader).Forget();
        else if (unit is Enemy enemy && CurEnemies.Contains(enemy))
        {
            runner.OnEnemyDead(enemy);
            CreateDeathEff(enemy, enemy.CfgUnitStyle.Height / 2, EffectPaths.EnemyDeath);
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
        runner.OnStageFailed();
    }

    void CreateDeathEff(Unit unit, int height, string usual)
    {
        var path = unit.CfgUnitStyle.DeathEffPath;
        ServicesMgr.GetService<IBattleEffectHelper>().CreateEffect(path.Length > 0 ? path : usual, new BattlePoint(unit.PosX, unit.PosY + height));
    }

    /// <summary>For icons that fly from a unit.</summary>
    internal Vector2 ScreenPosOf(Unit? unit) => unit?.View is { } view ? BattleCameraMgr.Inst.ToScreen(view.Node.WorldPosition) : default;
}
