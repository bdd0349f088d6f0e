namespace Halvost.Battle;

/// <summary>
/// The rules of one visit: changes of stats for the player's side or for the enemies, at once or later by the battle's
/// clock. Everyone gets each change once, whenever he comes. They end with the units.
/// </summary>
public sealed class BattleStageEffectHelper
{
    /// <summary>Those to come, the next one last.</summary>
    readonly List<(int Delay, bool ToEnemy, StageStatsAdd Add)> delayStageEffects = [];

    /// <summary>Takes over what comes later. Forgets what an earlier battle did not live to see.</summary>
    public void SetDelayStageEffects(IReadOnlyList<int>? stageEffects)
    {
        delayStageEffects.Clear();
        foreach (var id in stageEffects ?? [])
        {
            var row = TableMgr.Tables.TbDungeonEffect.Get(id);
            Later(row.AttackerEffects, false);
            Later(row.EnemyEffects, true);
        }
        delayStageEffects.Sort(static (a, b) => b.Delay.CompareTo(a.Delay));

        void Later(List<StageStatsAdd> changes, bool toEnemy)
        {
            foreach (var add in changes)
                if (add.Delay >= 1) delayStageEffects.Add((add.Delay, toEnemy, add));
        }
    }

    /// <summary>First of all in every tick.</summary>
    public void OnStageEffectUpdate(double logicTickPassTime, BattleServiceMgr serviceMgr)
    {
        for (; delayStageEffects is [.., var next] && next.Delay <= logicTickPassTime; delayStageEffects.RemoveAt(delayStageEffects.Count - 1))
        {
            var units = serviceMgr.GetService<IBattleUnitHelper>();
            if (next.ToEnemy)
            {
                foreach (var enemy in units.GetCurEnemies(BattleCamp.Player))
                    if (!enemy.IsDead) AddStageEffects2Target(enemy, next.Add);
                foreach (var enemy in units.GetPreEnemies(BattleCamp.Player)) AddStageEffects2Target(enemy, next.Add);
                continue;
            }
            if (units.GetLeader(BattleCamp.Player) is { } leader) AddStageEffects2Target(leader, next.Add);
            foreach (var pet in units.GetUsingPets(BattleCamp.Player))
                if (pet is not null) AddStageEffects2Target(pet, next.Add);
        }
    }

    /// <summary>Gives a new unit what the others have got already.</summary>
    /// <param name="logicTickPassTime">Of the battle that it joins.</param>
    public static void InvokeStageEffects(IReadOnlyList<int>? stageEffects, Unit unit, double logicTickPassTime)
    {
        foreach (var id in stageEffects ?? [])
        {
            var row = TableMgr.Tables.TbDungeonEffect.Get(id);
            foreach (var add in unit is Leader or Pet ? row.AttackerEffects : row.EnemyEffects)
                if (add.Delay <= logicTickPassTime) AddStageEffects2Target(unit, add);
        }
    }

    static void AddStageEffects2Target(Unit unit, StageStatsAdd add)
    {
        if (add.IsRatio) unit.ChangeStatsDeltaPercent(add.Type, (long)add.Value);
        else unit.ChangeStatsDeltaValue(add.Type, add.Value);
    }
}
