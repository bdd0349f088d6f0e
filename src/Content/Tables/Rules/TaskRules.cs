namespace Halvost.Content.Tables;

/// <summary>Tasks of the main line, ads, income while away.</summary>
sealed class TaskRules : TableRules
{
    protected override void Check()
    {
        CheckTasks();
        foreach (var type in Enum.GetValues<AdType>())
            Expect(Tables.TbAdConfig.GetByAdType(type) is not null, "TbAdConfig", $"{type} has no row");
        foreach (var ad in Tables.TbAdConfig.DataList)
        {
            var isSummon = ad.AdType is AdType.ShopEquip or AdType.ShopSkill or AdType.ShopPet;
            Expect(ad.AdRewards.Count >= (isSummon ? 2 : 1), ad, isSummon ? "needs a number for the first view and one for the others" : "AdRewards is empty");
        }

        var income = Tables.TbOfflineReward.DataList;
        Expect(income is [.., { Id: int.MaxValue }], "TbOfflineReward", "the last Id must be the highest number, else late players fall back to the first row");
        Expect(Rises(income.Select(i => i.Id)), "TbOfflineReward", "the rows must rise");
        foreach (var row in income)
            Expect(row.GoldCollectTime >= 60 && row.GoldCollectTime % 60 == 0, row, "GoldCollectTime must be whole minutes, at least one");
    }

    /// <summary>A task may only ask for what is open by then: the tasks before it say how far the player has come.</summary>
    void CheckTasks()
    {
        ExpectNumbered(Tables.TbAssignment.DataList, task => task.Id);
        var passed = 0;
        foreach (var task in Tables.TbAssignment.DataList)
        {
            Expect(task.NumRequire > 0, task, "would be done before it begins");
            if (task.TaskActionType == TaskActionType.Adverture)
            {
                Expect(Tables.TbMainStage.GetOrDefault(task.NumRequire) is not null, task, $"there is no main stage {task.NumRequire}");
                Expect(task.NumRequire > passed, task, $"main stage {passed} was asked for before");
                passed = Math.Max(passed, task.NumRequire);
            }

            if (SystemOf(task) is not { } system)
                Expect(false, task, $"the task panel does not know {task.TaskActionType}");
            else if (system != SystemUnLockType.None)
                Expect(Tables.TbSystemUnLock.GetByType(system) is { Invalid: false } rule && rule.StageId <= passed, task, $"{system} is not open yet when main stage {passed} is passed");
            Expect(IconKind(task) is not { } kind || Tables.TbAssignmentIcon.Get(task.TaskActionType, kind) is not null, task, $"TbAssignmentIcon has no picture for ({task.TaskActionType}, \"{IconKind(task)}\")");
        }
    }

    /// <summary>Null for tasks that the main line cannot have.</summary>
    SystemUnLockType? SystemOf(CfgAssignment task) => (task.TaskActionType, task.EquipmentType) switch
    {
        (TaskActionType.Adverture or TaskActionType.Enemy, _) => SystemUnLockType.None,
        (TaskActionType.ShopGet, _) => task.PropsType switch
        {
            PropsType.Skill => SystemUnLockType.SkillSummon,
            PropsType.Pet => SystemUnLockType.PetSummon,
            PropsType.Gear => SystemUnLockType.GearSummon,
            _ => null,
        },
        (TaskActionType.Dungeon, _) => Tables.TbDungeonEnter.GetOrDefault(task.StageType)?.UnLockType,
        (TaskActionType.MineTile, _) => SystemUnLockType.Mine,
        (TaskActionType.ReSearch, _) => SystemUnLockType.Research,
        (TaskActionType.UngradeSlime, _) => SystemUnLockType.RoleSkill,
        (TaskActionType.EquipmentEnhance, EquipmentType.Weapon or EquipmentType.Shield) => SystemUnLockType.EquipmentEnhance,
        (TaskActionType.EquipmentLevel or TaskActionType.EquipmentSummon or TaskActionType.EquipmentMerge or TaskActionType.EquipmentEnhance, _) => task.EquipmentType switch
        {
            EquipmentType.Shield => SystemUnLockType.EquipmentShield,
            EquipmentType.Necklace => SystemUnLockType.EquipmentNecklace,
            EquipmentType.Ring => SystemUnLockType.EquipmentRing,
            _ => SystemUnLockType.None,
        },
        _ => null,
    };

    /// <summary>The second half of the icon's key, as the home screen builds it.</summary>
    static string? IconKind(CfgAssignment task) => task.TaskActionType switch
    {
        TaskActionType.ShopGet => $"{task.PropsType}",
        TaskActionType.Dungeon => $"{task.StageType}",
        TaskActionType.EquipmentLevel or TaskActionType.EquipmentEnhance => $"{task.EquipmentType}",
        _ => "",
    };
}
