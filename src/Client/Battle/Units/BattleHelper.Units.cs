namespace Halvost.Battle;

// How units are made.
public static partial class BattleHelper
{
    public static CfgBullet? BulletOf(CfgUnitStyle style) => style.Bullet == 0 ? null : TableMgr.Tables.TbBullet.Get(style.Bullet);

    static readonly StatsType[] allStats = Enum.GetValues<StatsType>();

    /// <summary>Not shown yet: its battle must know it first.</summary>
    /// <param name="stats">What he is made of.</param>
    public static T CreateLeader<T>(BattleServiceMgr serviceMgr, BattleCamp camp, int leaderId, int skinId, Dictionary<EquipmentType, int> equipments, Func<StatsType, BigInteger> stats)
        where T : Leader, new()
    {
        var (leader, style) = (new T(), TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbLeader.Get(leaderId).UnitStyleId));
        leader.Init(serviceMgr, camp, leaderId, style, BulletOf(style), false, equipments);
        leader.SetSkin(skinId);
        SetStats(leader, stats);
        return leader;
    }

    /// <summary>At its place beside the leader, behind him as he looks. Not shown yet.</summary>
    public static Pet CreatePet(BattleServiceMgr serviceMgr, BattleCamp camp, Unit? leader, int index, int petId, Func<StatsType, BigInteger> stats)
    {
        var place = TableMgr.Tables.TbCommon.Data.PetDeltaPos[index];
        var style = TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbPet.Get(petId).UnitStyleId);
        var pet = new Pet();
        pet.Init(serviceMgr, camp, petId, style, BulletOf(style), false, null);
        (pet.DeltaPosX, pet.DeltaPosY) = (pet.Dir * (int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
        (pet.SPosX, pet.PosY) = ((leader?.SPosX ?? 0) + pet.DeltaPosX * 100, pet.DeltaPosY);
        SetStats(pet, stats);
        return pet;
    }

    /// <summary>Who has lost hit points keeps his wounds.</summary>
    public static void SetStats(Unit unit, Func<StatsType, BigInteger> stats)
    {
        foreach (var type in allStats) unit.SetBaseStats(type, stats(type), false);
    }

    public static T CreateEnemy<T>(BattleServiceMgr serviceMgr, int statsId, int styleId, long posX, int posY) where T : Enemy, new() =>
        Create<T>(serviceMgr, statsId, statsId, TableMgr.Tables.TbUnitStyle.Get(styleId), null, posX, posY);

    /// <summary>A model lends its look, and weighs the stats.</summary>
    public static T CreateModelEnemy<T>(BattleServiceMgr serviceMgr, int statsId, int modelId, long posX, int posY) where T : Enemy, new()
    {
        var model = TableMgr.Tables.TbEnemyModel.Get(modelId);
        return Create<T>(serviceMgr, modelId, statsId, TableMgr.Tables.TbUnitStyle.Get(model.UnitStyle), model, posX, posY);
    }

    static T Create<T>(BattleServiceMgr serviceMgr, int cfgId, int statsId, CfgUnitStyle style, CfgEnemyModel? model, long posX, int posY) where T : Enemy, new()
    {
        var enemy = new T { SPosX = posX * 100, PosY = posY };
        var stats = TableMgr.Tables.TbEnemyStats.Get(statsId);
        enemy.Init(serviceMgr, BattleCamp.Enemy, cfgId, style, BulletOf(style), stats.IsBoss, null);
        foreach (var stat in stats.Stats)
            enemy.SetBaseStats(stat.Type, model is not null && model.StatsRatio.TryGetValue(stat.Type, out var ratio) ? stat.Value * ratio / One : stat.Value, true);
        Show(enemy);
        return enemy;
    }

    /// <summary>Gives a figure to a unit that has its place and its stats, and announces it.</summary>
    public static void Show(Unit unit)
    {
        var style = unit.CfgUnitStyle;
        var skin = unit is Leader { CfgSkin.SkinName: { Length: > 0 } own } ? own : style.Skin;
        unit.SetView(CreateUnitView(unit.ServiceMgr.GetService<IBattleSceneHelper>().UnitRoot, unit, style.ResPath, skin));
        if (unit is Pet pet) BattleSetPetOverEvent.SendEventMessage(BattleEvent.TypeOf(unit), pet);
        BattleUnitCreated.SendEventMessage(BattleEvent.TypeOf(unit), unit);
    }
}
