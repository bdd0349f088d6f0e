namespace Halvost.Rules;

[Stage(StageType.Gem)]
sealed class GemDungeon : Dungeon
{
    CfgGemStage Cave(int level) => Tables.TbGemStage.Get(level);

    public override int Levels => Tables.TbGemStage.DataList.Count;
    public override int Waves(int level) => Cave(level).EnemyStats.Count;
    public override int SceneId(int level) => Cave(level).SceneId;
    public override IEnumerable<int> Styles(int level) => Cave(level).EnemyStyles;
    public override IReadOnlyList<int> Effects(int level) => Cave(level).StageEffects;
    public override IEnumerable<Drops> Rewards(int level) => [Sure(Cave(level).ClearReward), .. Cave(level).ClearRewardEx];
    public override IEnumerable<Item> FirstRewards(int level) => Cave(level).FirstRewards;
}

[Stage(StageType.Coin)]
sealed class CoinDungeon : Dungeon
{
    CfgGoldStage Vault(int level) => Tables.TbGoldStage.Get(level);

    public override int Levels => Tables.TbGoldStage.DataList.Count;
    public override int Waves(int level) => 1;
    public override int SceneId(int level) => Vault(level).SceneId;
    public override IEnumerable<int> Styles(int level) => [Vault(level).BossStyle];
    public override IReadOnlyList<int> Effects(int level) => Vault(level).StageEffects;
    public override IEnumerable<Drops> Rewards(int level) => [Vault(level).ClearReward, .. Vault(level).ClearRewardEx];
    public override IEnumerable<Item> FirstRewards(int level) => Vault(level).FirstRewards;
}

[Stage(StageType.Relic)]
sealed class RelicDungeon : Dungeon
{
    CfgRelicStage Ruins => Tables.TbRelicStage.Data;

    public override int Levels => Ruins.SceneIds.Count;
    public override int Waves(int level) => Ruins.WaveCount;
    /// <summary>The guards, and their building.</summary>
    public override int EnemiesInWave => Ruins.EnemyCount + 1;
    public override int SceneId(int level) => Ruins.SceneIds[level % Ruins.SceneIds.Count];
    public override IEnumerable<int> Styles(int level) => Ruins.EnemyModels.Append(Building(level)).Select(model => Tables.TbEnemyModel.Get(model).UnitStyle);
    public override IEnumerable<Drops> Rewards(int level) => [new() { DropsId = Ruins.DropPropsId, Num = Ruins.Drops[level - 1], Possibility = 10_000 }];

    int Building(int level) => Ruins.BuildingModels[level % Ruins.BuildingModels.Count];
}

/// <summary>Nobody chooses a level: <see cref="DreamRun"/> tells how far a run has come.</summary>
[Stage(StageType.Trait)]
sealed class TraitDungeon : Dungeon
{
    CfgTraitStage Dream => Tables.TbTraitStage.Data;

    public override int Levels => Dream.StatsIds.Count;
    public override int Waves(int level) => 1;
    public override int SceneId(int level) => Dream.SceneId;
    public override IEnumerable<int> Styles(int level) => [Dream.BossStyle];

    /// <summary>Level 0 is paid like the first, and who comes further than the table like its last.</summary>
    public override IEnumerable<Drops> Rewards(int level)
    {
        int At(int rows) => Math.Clamp(level - 1, 0, rows - 1);
        return [Sure(Dream.ClearReward[At(Dream.ClearReward.Count)]), .. Dream.ClearRewardEx[At(Dream.ClearRewardEx.Count)]];
    }
}
