namespace Halvost.Server;

/// <summary>Skills, pets, weapons and armours: what summons give.</summary>
sealed class SummonFeature : Feature
{
    // The battle's skill bar has six buttons.
    const int skillSlots = 6;

    public override void Create(Player player)
    {
        var common = TableMgr.Tables.TbCommon.Data;
        player.Data.SkillData = new() { UsingSkillIds = { new int[Math.Max(skillSlots, common.SkillSiteUnlockStageIds.Count)] } };
        player.Data.PetData = new() { UsingPetIds = { new int[Math.Max(1, common.PetSiteUnlockStageIds.Count)] } };
    }

    public override void After(Call call, Player player) => Refresh(player);

    /// <summary>A first copy makes the thing the player's own. The game does the same while it runs.</summary>
    static void Own(Player player, PropsType type, MapField<int, int> levels)
    {
        foreach (var item in TableMgr.Tables.TbProps.OfType(type))
            if (!levels.ContainsKey(item.Index) && player.Bag.Count(item.Id).Sign > 0) levels[item.Index] = 1;
    }

    public override void Refresh(Player player)
    {
        Own(player, PropsType.Skill, player.Data.SkillData.SkillsLevel);
        Own(player, PropsType.Pet, player.Data.PetData.PetsLevel);
        Own(player, PropsType.Weapon, player.Data.MagicPropsData.WeaponsLevel);
        Own(player, PropsType.Armor, player.Data.MagicPropsData.ArmorsLevel);
        // Slots open with the stage. The game counts them by the same rule while it runs.
        var common = TableMgr.Tables.TbCommon.Data;
        var (passed, open) = (player.Data.StageData.MaxPassedStageIds.GetValueOrDefault((int)StageType.Main), player.Data.SystemUnlockData.UnlockedSystems);
        var (skills, pets) = (player.Data.SkillData, player.Data.PetData);
        skills.SkillSiteCount = Math.Max(skills.SkillSiteCount, Unlocking.SlotCount(common.SkillSiteUnlockStageIds, SystemUnLockType.Skill, passed, open));
        pets.PetSiteCount = Math.Max(pets.PetSiteCount, Unlocking.SlotCount(common.PetSiteUnlockStageIds, SystemUnLockType.Pet, passed, open));
    }
}
