namespace Halvost.Battle;

/// <summary>Every family of skills at work.</summary>
static class SkillGallery
{
    const int lasting = 100_000;

    static async Task Show(GalleryStage gallery, int stage, params SkillType[] types)
    {
        var battle = BattleGallery.Begin(gallery, stage);
        await Tasks.WaitUntil(() => battle.Units.Leader is { } leader && leader.GetTarget() is { } near && near.PosX - leader.PosX < 330);
        // Enemies that live long enough for the picture.
        foreach (var enemy in battle.Units.CurEnemies) enemy.SetBaseStats(StatsType.HP, enemy.GetBaseStats(StatsType.HP) * lasting, true);
        foreach (var type in types) SkillInvokeEvent.SendById(battle.Units.Leader!, IdOf(type));
    }

    static int IdOf(SkillType type) => type switch
    {
        SkillType.Weapon => TableMgr.Tables.TbWeapon.DataList[7].SkillId,
        SkillType.Shield => TableMgr.Tables.TbArmor.DataList[7].SkillId,
        _ => TableMgr.Tables.TbSkill.DataList.First(s => s.Type == type).Id,
    };

    [GalleryEntry("skill-fire", Seconds = 1.45)]
    static Task Fire(GalleryStage stage) => Show(stage, 9, SkillType.MeteorSwarm, SkillType.Pyrokinesis);

    [GalleryEntry("skill-hell", Seconds = 0.62)]
    static Task Hell(GalleryStage stage) => Show(stage, 46, SkillType.LordofHell);

    [GalleryEntry("skill-ice", Seconds = 1.35)]
    static Task Ice(GalleryStage stage) => Show(stage, 16, SkillType.Blizzard);

    [GalleryEntry("skill-thunder", Seconds = 0.78)]
    static Task Thunder(GalleryStage stage) => Show(stage, 26, SkillType.LightningStrikes, SkillType.Battlesphere);

    [GalleryEntry("skill-clouds", Seconds = 1.8)]
    static Task Clouds(GalleryStage stage) => Show(stage, 56, SkillType.DarkClouds);

    [GalleryEntry("skill-nature", Seconds = 0.5)]
    static Task Nature(GalleryStage stage) => Show(stage, 16, SkillType.SlimyPress, SkillType.EggThrow, SkillType.DetonativeSlime);

    [GalleryEntry("skill-projection", Seconds = 1.7)]
    static Task Projection(GalleryStage stage) => Show(stage, 9, SkillType.MagicCoin, SkillType.BirdStrike, SkillType.BatBombardier);

    [GalleryEntry("skill-summon", Seconds = 1.5)]
    static Task Summon(GalleryStage stage) => Show(stage, 36, SkillType.SummonHydra, SkillType.SummonEvilSpirit, SkillType.GoblinTroops);

    [GalleryEntry("skill-soul", Seconds = 0.36)]
    static Task Soul(GalleryStage stage) => Show(stage, 56, SkillType.Reaper, SkillType.Terrify, SkillType.Rage);

    [GalleryEntry("skill-gear", Seconds = 0.5)]
    static Task Gear(GalleryStage stage) => Show(stage, 26, SkillType.Weapon, SkillType.Shield);

    [GalleryEntry("skill-leaders", Seconds = 1.3)]
    static Task Leaders(GalleryStage stage) => Show(stage, 36, SkillType.Explosion, SkillType.HellSoldier, SkillType.MeteorShower);

    [GalleryEntry("skill-dragon", Seconds = 1.3)]
    static Task Dragon(GalleryStage stage) => Show(stage, 36, SkillType.DragonBreath);

    /// <summary>A blow has missed, and is answered.</summary>
    [GalleryEntry("skill-counter", Seconds = 0.3)]
    static async Task Counter(GalleryStage stage)
    {
        await Show(stage, 36, SkillType.BlockCounter);
        await Tasks.Delay(1.3);
        var units = BattleMgr.Inst.Units;
        units.DoUnitDeltaHp(units.CurEnemies[0], units.Leader!, new(-1, IsFinal: true, IsAvoid: true));
    }

    /// <summary>How they begin.</summary>
    [GalleryEntry("skill-cast", Seconds = 0.13)]
    static Task Cast(GalleryStage stage) => Show(stage, 16, SkillType.MeteorSwarm);

    /// <summary>The row under the battle: some work, some cool down.</summary>
    [GalleryEntry("skill-row", Seconds = 3.4)]
    static async Task Row(GalleryStage stage)
    {
        var battle = await UI.MainGallery.Open(login =>
        {
            var skills = new[] { SkillType.LightningStrikes, SkillType.SummonHydra, SkillType.Reaper, SkillType.Rage, SkillType.MagicCoin, SkillType.Pyrokinesis }
                .Select(type => TableMgr.Tables.TbSkill.DataList.First(s => s.Type == type).Id).ToList();
            login.SkillData = new() { SkillSiteCount = skills.Count, UsingSkillIds = { skills } };
            foreach (var id in skills) login.SkillData.SkillsLevel[id] = 1;
            login.MagicPropsData = new() { UsingWeaponId = 5, UsingArmorId = 8 };
            login.AssignmentData = new() { CurId = 4 };
        });
        await Tasks.WaitUntil(() => battle.Units.Leader?.GetTarget() is not null);
        SkillAutoSwitchEvent.SendEventMessage(BattleType.MainLine, BattleCamp.Player, true);
    }
}
