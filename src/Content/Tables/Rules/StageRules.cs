namespace Halvost.Content.Tables;

/// <summary>Enemies, scenes, the main line and the dungeons.</summary>
sealed class StageRules : TableRules
{
    protected override void Check()
    {
        foreach (var enemy in Tables.TbEnemyStats.DataList)
        {
            foreach (var type in (ReadOnlySpan<StatsType>)[StatsType.HP, StatsType.ATK, StatsType.ASPD, StatsType.AR])
                Expect(Value(enemy.Stats, type) > 0, enemy, $"{type} must be above 0");
            Expect(Value(enemy.Stats, StatsType.MS) < 0, enemy, "MS must be negative: enemies face left");
            Expect(Value(enemy.Stats, StatsType.CHC) == 0 || Value(enemy.Stats, StatsType.CHD) >= 10_000, enemy, "critical hits need a CHD of 10000 or more");
            Expect(enemy.Stats.Count(s => s.Type == StatsType.HP) == 1, enemy, "HP must stand once");
        }

        foreach (var scene in Tables.TbScene.DataList)
        {
            Expect(scene.Layers.Select(l => l.Order).Distinct().Count() == scene.Layers.Count, scene, "two layers have the same Order");
            Expect(scene.Layers.TrueForAll(l => l.Items.Count > 0), scene, "a layer is empty");
        }

        CheckMainLine();
        CheckDungeons();
    }

    void CheckMainLine()
    {
        var road = Tables.TbCommon.Data;
        ExpectNumbered(Tables.TbMainStage.DataList, stage => stage.Id);
        Expect(Tables.TbMainStage.DataList.Count >= 150, "TbMainStage", "needs 150 stages");
        foreach (var stage in Tables.TbMainStage.DataList)
        {
            Expect(stage.WaveCount == 4, stage, "the window shows 4 waves");
            Expect(stage.BossDrops.Count <= 4, stage, "only 4 drops can be shown");
            Expect(stage.Nnumbers.Count == stage.Enemies.Count && stage.Enemies.Count >= 2, stage, "Nnumbers and Enemies must have the same length, 2 or more");
            Expect(stage.WaveNum == stage.Nnumbers.Sum(), stage, "WaveNum must be the sum of Nnumbers, else the leader does not run to the next wave");
            var width = stage.WaveNum * road.StageEnemyGapX.Max + stage.Nnumbers.Count * road.StageEnemyWaveGapX.Max;
            Expect(stage.WaveGap > width, stage, $"a wave can be {width} wide, more than WaveGap");
            Expect(stage.Enemies.TrueForAll(l => l.List.Count > 0), stage, "a group has no enemies");
            Expect(stage.BossModel_Ref is not null && stage.BossStats_Ref is not null && stage.EnemyBaseStats_Ref is not null && stage.SceneId_Ref is not null, stage, "boss, stats or scene are missing");
        }
    }

    void CheckDungeons()
    {
        foreach (var (type, key) in (ReadOnlySpan<(StageType, PropsType)>)
            [(StageType.Gem, PropsType.GemKey), (StageType.Coin, PropsType.GoldKey), (StageType.Relic, PropsType.RelicKey), (StageType.Trait, PropsType.TraitKey)])
        {
            var door = Tables.TbDungeonEnter.GetOrDefault(type);
            Expect(door is not null, "TbDungeonEnter", $"{type} has no row");
            if (door is not null)
                Expect(Tables.TbProps.GetOrDefault(door.KeyPropsId)?.Type == key, door, $"its key must be the {key}");
        }

        Expect(Tables.TbDungeonEnter.DataList.Count == 4, "TbDungeonEnter", "needs exactly 4 rows");
        ExpectNumbered(Tables.TbGemStage.DataList, level => level.Id);
        ExpectNumbered(Tables.TbGoldStage.DataList, level => level.Id);
        foreach (var level in Tables.TbGemStage.DataList)
        {
            Shown(level, level.FirstRewards.Count, level.ClearRewardEx.Count, level.StageEffects.Count);
            Expect(level.EnemyStats.Count > 0 && level.EnemyStyles.Count > 0, level, "has no waves");
        }

        foreach (var level in Tables.TbGoldStage.DataList)
            Shown(level, level.FirstRewards.Count, level.ClearRewardEx.Count, level.StageEffects.Count);
        foreach (var effect in Tables.TbDungeonEffect.DataList)
        {
            var changes = effect.AttackerEffects.Count > 0 ? effect.AttackerEffects.Count : effect.EnemyEffects.Count;
            Expect(LastPlaceholder(effect.Dsc) < Math.Min(3, changes), effect, $"its text wants more percentages than its {changes} changes give");
        }

        CheckRuins(Tables.TbRelicStage.Data);
        CheckDream(Tables.TbTraitStage.Data);
    }

    void Shown(TableRecordBase level, int first, int extra, int effects) =>
        Expect(first <= 5 && extra <= 4 && effects <= 5, level, "up to 5 first rewards, 4 more drops and 5 effects can be shown");

    void CheckRuins(CfgRelicStage ruins)
    {
        Expect(ruins.SceneIds.Count > 0 && ruins.SceneIds.Count == ruins.Drops.Count, ruins, "SceneIds and Drops need an entry for each level");
        Expect(ruins.BuildingModels.Count > 0 && ruins.EnemyModels.Count > 0, ruins, "a list of models is empty");
        Expect(ruins.LimitTime > 0, ruins, "LimitTime must be above 0");
        for (var level = 0; level < ruins.SceneIds.Count; level++)
            Expect(Tables.TbEnemyStats.GetOrDefault(ruins.StartStatsId + level) is not null, ruins, $"level {level + 1} has no enemy stats {ruins.StartStatsId + level}");
    }

    void CheckDream(CfgTraitStage dream)
    {
        Expect(dream.StatsIds.Count >= 15, dream, "needs 15 waves");
        Expect(dream.ClearReward.Count >= dream.StatsIds.Count && dream.ClearRewardEx.Count >= dream.StatsIds.Count, dream, "every wave needs its rewards");
        Expect(dream.SleepTime > dream.TransTime, dream, "SleepTime must be above TransTime");
    }
}
