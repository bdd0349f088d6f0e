/*
 * Shows a duel in the gallery without a real opponent. Duel sets up a player with pets and skills,
 * starts the home screen's battle and then awaits Mirror, whose two sides are both built from that
 * player's one record.
 */
namespace Halvost.Battle;

/// <summary>What every duel looks like under its window.</summary>
static class DuelGallery
{
    /// <summary>The player against himself.</summary>
    sealed class Mirror : DuelMgr<Mirror>
    {
        PlayerBattleData build = new();

        public override BattleType BattleType => BattleType.ArenaPvp;
        public override object GetBattleData() => build;
        public override int GetLeaderEquipmentLevel(BattleCamp camp, EquipmentType type) => build.UsingEquipments[(int)type];
        protected override int LimitTime => 60;
        protected override int SceneId => TableMgr.Tables.TbMainStage.Get(1).SceneId;
        protected override IEnumerable<string> Assets => [];
        /// <summary>
        /// The record is looked up when units are made, not here: this runs once, in OnCreate,
        /// while build is still empty. The camp is ignored, so both sides get the same one.
        /// </summary>
        protected override IBattleUnitHelper CreateUnitHelper() => new BattleArenaUnitHelper(ServiceMgr, _ => build, HandleDeath);
        protected override bool IsAhead => false;
        protected override void OnSettled(bool isWin) { }

        public Task<bool> Fight()
        {
            // Must come before Enter, which leads to CreateUnits and so reads build.
            build = DataMgr.Inst.GetPlayerBattleData();
            return Enter();
        }

        protected override void CreateUnits()
        {
            var units = (BattleArenaUnitHelper)ServiceMgr.GetService<IBattleUnitHelper>();
            units.CreateCampUnits(BattleCamp.Player);
            units.CreateCampUnits(BattleCamp.Enemy);
        }
    }

    [GalleryEntry("duel", Seconds = 2)]
    static async Task Duel(GalleryStage stage)
    {
        var tables = TableMgr.Tables;
        GalleryPlayer.Enter(login =>
        {
            login.PetData = new() { UsingPetIds = { tables.TbPet.DataList.Take(5).Select(pet => pet.Id) } };
            login.SkillData = new() { UsingSkillIds = { tables.TbSkill.DataList.Take(6).Select(skill => skill.Id) } };
        });
        // Comes first because Enter puts the duel into BattleMgr.Inst and takes its first speed
        // from there.
        SingletonRegistry.Create<BattleMgr>(BattleScene.Create()).EnterCurrentMainStage();
        await Mirror.Made.Fight();
    }
}
