namespace Halvost.Game;

// What is loaded together.
public sealed partial class AssetMgr
{
    const string Prefabs = "Assets/Res/Prefabs/";

    static readonly string[] mainTemplates =
    [
        .. new[] { "FloatGold", "FloatGem", "FloatGear", "FloatMine", "FloatPropNum", "FloatEquipment" }.Select(n => $"{FloatFolder}{n}.prefab"),
        .. new[] { "ChestOpen", "CombineWeapon", "CombineShield", "CombineNecklace", "CombineRing" }.Select(n => $"{Prefabs}UIEffects/Trans_Eff{n}.prefab"),
    ];

    /// <summary>All that the home screen and the first battle need; the loading screen waits for it.</summary>
    /// <param name="progress">Hears how much is there, from 0 to 1.</param>
    public async Task Init(Action<float>? progress = null)
    {
        IEnumerable<string>[] steps = [mainTemplates, ConstantSounds(), BattleAssets()];
        for (var i = 0; i < steps.Length; i++)
        {
            await PreCacheAsset(steps[i]);
            progress?.Invoke((i + 1f) / steps.Length);
        }
    }

    static IEnumerable<string> ConstantSounds() => TableMgr.Tables.TbSound.DataList.Where(s => s.IsConstant).Select(s => s.Path);

    static IEnumerable<string> BattleAssets()
    {
        var tables = TableMgr.Tables;
        var paths = new List<string>(GetStageSceneAssetPaths(StageType.Main, StageService.Inst.StageData.CurMainStageId) ?? []);
        if (tables.TbLeader.GetOrDefault(RoleService.Inst.RoleData.UsingRoleId) is { } leader) AddStyle(paths, leader.UnitStyleId);
        return paths;
    }

    // ---- stages ----

    /// <summary>None for a stage that does not exist.</summary>
    public static List<string>? GetStageSceneAssetPaths(StageType stageType, int stageId)
    {
        var paths = new List<string>();
        if (stageType != StageType.Main)
        {
            var dungeon = Dungeon.Of(stageType);
            if (stageId < 1 || stageId > dungeon.Levels) return null;
            foreach (var style in dungeon.Styles(stageId)) AddStyle(paths, style);
            AddScene(paths, dungeon.SceneId(stageId));
            return paths;
        }
        if (TableMgr.Tables.TbMainStage.GetOrDefault(stageId) is not { } stage) return null;
        foreach (var layer in stage.Enemies)
            foreach (var model in layer.List) AddModel(paths, model);
        AddModel(paths, stage.BossModel);
        AddScene(paths, stage.SceneId);
        return paths;
    }

    public AssetLoading PrecacheStageSceneAssets(StageType stageType, int stageId) => PreCacheAsset(GetStageSceneAssetPaths(stageType, stageId));

    /// <summary>Lets go of the stage two behind, except for what the given one still shows.</summary>
    public void ReleaseLastMainStageAsset(int stageId)
    {
        if (GetStageSceneAssetPaths(StageType.Main, stageId - 2) is not { } old) return;
        var needed = GetStageSceneAssetPaths(StageType.Main, stageId) ?? [];
        foreach (var path in old.Distinct())
            if (!needed.Contains(path)) ReleaseAsset(path);
    }

    // ---- who fights ----

    public static List<string> GetBulletResPaths(int bulletId)
    {
        var paths = new List<string>();
        AddBullet(paths, bulletId);
        return paths;
    }

    public static List<string> GetPetResPaths(int petId)
    {
        var paths = new List<string>();
        if (TableMgr.Tables.TbPet.GetOrDefault(petId) is { } pet) AddStyle(paths, pet.UnitStyleId);
        return paths;
    }

    /// <summary>A player with his pets.</summary>
    public static List<string> GetBuildResPaths(PlayerBattleData build)
    {
        var paths = new List<string>();
        if (TableMgr.Tables.TbLeader.GetOrDefault(build.LeaderId) is { } leader) AddStyle(paths, leader.UnitStyleId);
        foreach (var pet in build.UsingPetIds) paths.AddRange(GetPetResPaths(pet));
        return paths;
    }

    public static List<string> GetSceneResPaths(int sceneId)
    {
        var paths = new List<string>();
        AddScene(paths, sceneId);
        return paths;
    }

    public static List<string> GetSkillResPaths(int skillId)
    {
        var paths = new List<string>();
        AddSkill(paths, skillId);
        return paths;
    }

    public static List<string> GetRelicResPaths(int relicId)
    {
        var paths = new List<string>();
        if (TableMgr.Tables.TbRelic.GetOrDefault(relicId) is not { } relic) return paths;
        foreach (var (letter, number) in RelicNumbers.Read(relic))
            if (letter is 's' or 'f') AddSkill(paths, number);
            else if (letter == 'b') AddBullet(paths, number);
            else if (letter == 'r')
                foreach (var skill in TableMgr.Tables.TbSkill.DataList)
                    if ((int)skill.Rarity == number) AddSkill(paths, skill.Id);
        return paths;
    }

    public AssetLoading PreCacheSkill(int skillId) => PreCacheAsset(GetSkillResPaths(skillId));
    public void ReleaseSkillAssets(int skillId) => ReleaseAssets(GetSkillResPaths(skillId).Distinct());
    public AssetLoading PreCacheRelic(int relicId) => PreCacheAsset(GetRelicResPaths(relicId));

    static void AddModel(List<string> paths, int model)
    {
        if (TableMgr.Tables.TbEnemyModel.GetOrDefault(model) is { } row) AddStyle(paths, row.UnitStyle);
    }

    static void AddStyle(List<string> paths, int style)
    {
        if (TableMgr.Tables.TbUnitStyle.GetOrDefault(style) is not { } row) return;
        Add(paths, row.ResPath, row.HittedEffPath, row.DeathEffPath);
        if (row.Bullet != 0) AddBullet(paths, row.Bullet);
    }

    static void AddBullet(List<string> paths, int bullet)
    {
        if (TableMgr.Tables.TbBullet.GetOrDefault(bullet) is { } row) Add(paths, row.ResPath, row.HitEffectPath);
    }

    static void AddSkill(List<string> paths, int skill)
    {
        if (TableMgr.Tables.TbSkill.GetOrDefault(skill) is not { } row) return;
        Add(paths, row.ResPath);
        Add(paths, [.. row.SubResPath]);
        foreach (var bullet in row.EffectBullets) AddBullet(paths, bullet);
        if (row is { Type: SkillType.DragonBreath, ExtraParams: [var next, ..] } && next != skill) AddSkill(paths, next);
    }

    static void AddScene(List<string> paths, int scene)
    {
        foreach (var layer in TableMgr.Tables.TbScene.GetOrDefault(scene)?.Layers ?? []) Add(paths, [.. layer.Items]);
    }

    static void Add(List<string> paths, params ReadOnlySpan<string> more)
    {
        foreach (var path in more)
            if (path.Length > 0) paths.Add(path);
    }
}
