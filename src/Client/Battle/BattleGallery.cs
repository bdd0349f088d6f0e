namespace Halvost.Battle;

/// <summary>Moments of the main battle.</summary>
static class BattleGallery
{
    internal static BattleMgr Begin(GalleryStage gallery, int stage, int wave = 1, bool isBoss = false, int leader = 1)
    {
        // The merge board's place.
        var board = new Node("Board", gallery.Sheet) { AnchorMin = default, AnchorMax = new(1, 0), Pivot = new(0.5f, 0), SizeDelta = new(0, BattleCameraMgr.BoardHeight) };
        board.Add(new Image { Sprite = Templates.Sprites?.Invoke("kit/board") });
        GalleryPlayer.Enter(login =>
        {
            login.StageData.CurMainStageId = stage;
            login.RoleData = new() { UsingRoleId = leader, RolesDetail = { [leader] = new() { Id = leader, Level = 20 } } };
            var row = TableMgr.Tables.TbMainStage.Get(stage);
            login.StageData.CurMainStageWaveIndex = isBoss ? row.WaveCount : wave;
            var pet = TableMgr.Tables.TbPet.DataList.Find(p => TableMgr.Tables.TbUnitStyle.GetOrDefault(p.UnitStyleId) is not null)?.Id ?? 0;
            if (pet != 0) login.PetData = new() { UsingPetIds = { pet, 0, 0, 0, 0 }, PetsLevel = { [pet] = 3 } };
            // A weapon with which it takes some blows, and a shield to outlast them.
            var foe = row.EnemyBaseStats_Ref!.Stats.First(s => s.Type == StatsType.HP).Value;
            var level = TableMgr.Tables.TbEquipment.DataList.First(e => e.Type == EquipmentType.Weapon && (e.Stats[0].Value * 4 > foe || e.Level == 35)).Level;
            foreach (var type in (EquipmentType[])[EquipmentType.Weapon, EquipmentType.Shield])
            {
                var packet = login.CombineData.Packets[(int)type];
                packet.Cells[packet.UsingIndex] = type == EquipmentType.Weapon ? level : level + 2;
            }
        });
        var battle = SingletonRegistry.Create<BattleMgr>(BattleScene.Create());
        battle.EnterCurrentMainStage();
        // His own skill would decide what the picture shows.
        battle.ServiceMgr.GetService<IBattleSkillHelper>().InitLeaderSkill(battle.Units.Leader!, 0);
        return battle;
    }

    static BattleUnitMgr Units(BattleMgr battle) => (BattleUnitMgr)battle.ServiceMgr.GetService<IBattleUnitHelper>();

    /// <summary>Until the first blow lands.</summary>
    static async Task Meet(BattleMgr battle)
    {
        var (blows, group) = (0, new EventGroup());
        group.AddListener<BattleUnitCutHpEvent>(_ => blows++);
        await Tasks.WaitUntil(() => blows > 0);
        group.Clear();
    }

    static async Task Fight(GalleryStage gallery, int stage, int leader = 1)
    {
        var battle = Begin(gallery, stage, leader: leader);
        await Meet(battle);
    }

    /// <summary>A scene alone, in motion.</summary>
    [GalleryEntry("dev-mode", Seconds = 1.5)]
    static async Task DevMode(GalleryStage stage)
    {
        GalleryPlayer.Enter();
        var battle = SingletonRegistry.Create<BattleMgr>(BattleScene.Create());
        battle.ServiceMgr.GetService<IBattleSceneHelper>().Init(TableMgr.Tables.TbMainStage.Get(1).SceneId);
        await UniWindowHelper.OpenWindowAsync<UI.UIDevMode>();
        await Tasks.NextFrame();
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UI.UIDevMode>()!.Comps.mTglScroll.Node);
    }

    [GalleryEntry("battle-walk", Seconds = 1.1)]
    static void Walk(GalleryStage stage) => Begin(stage, 24);

    [GalleryEntry("battle-meadow", Seconds = 0.9)]
    static Task Meadow(GalleryStage stage) => Fight(stage, 9);

    [GalleryEntry("battle-forest", Seconds = 0.9)]
    static Task Forest(GalleryStage stage) => Fight(stage, 16);

    [GalleryEntry("battle-desert", Seconds = 0.9)]
    static Task Desert(GalleryStage stage) => Fight(stage, 26);

    [GalleryEntry("battle-snow", Seconds = 0.9)]
    static Task Snow(GalleryStage stage) => Fight(stage, 36);

    [GalleryEntry("battle-volcano", Seconds = 0.9)]
    static Task Volcano(GalleryStage stage) => Fight(stage, 46);

    [GalleryEntry("battle-dusk", Seconds = 0.9)]
    static Task Dusk(GalleryStage stage) => Fight(stage, 56);

    [GalleryEntry("battle-boss", Seconds = 1.2)]
    static async Task Boss(GalleryStage stage)
    {
        var battle = Begin(stage, 20, isBoss: true);
        await Meet(battle);
    }

    /// <summary>The moment after the last blow.</summary>
    [GalleryEntry("battle-victory", Seconds = 0.25)]
    static async Task Victory(GalleryStage stage)
    {
        var battle = Begin(stage, 10, isBoss: true);
        await Meet(battle);
        var boss = Units(battle).CurEnemies[0];
        boss.CurHp = 1;
        await Tasks.WaitUntil(() => boss.IsDead);
    }

    [GalleryEntry("battle-leader-2", Seconds = 0.85)]
    static Task Second(GalleryStage stage) => Fight(stage, 12, leader: 2);

    [GalleryEntry("battle-leader-3", Seconds = 0.75)]
    static Task Third(GalleryStage stage) => Fight(stage, 22, leader: 3);

    [GalleryEntry("battle-leader-6", Seconds = 0.85)]
    static Task Sixth(GalleryStage stage) => Fight(stage, 66, leader: 6);

    [GalleryEntry("battle-defeat", Seconds = 0.5)]
    static async Task Defeat(GalleryStage stage)
    {
        var battle = Begin(stage, 30, isBoss: true);
        await Meet(battle);
        var leader = Units(battle).Leader!;
        leader.CurHp = 1;
        leader.SetBaseStats(StatsType.HPR, 0, false);
        leader.SetBaseStats(StatsType.ATK, 0, false);
        await Tasks.WaitUntil(() => leader.IsDead);
    }
}
