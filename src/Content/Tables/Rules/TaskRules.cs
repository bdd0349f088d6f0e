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
            if (task.TaskActionType == TaskActionType.Adverture)
            {
                Expect(task.NumRequire > passed, task, $"main stage {passed} was asked for before");
                passed = Math.Max(passed, task.NumRequire);
            }

            CheckTitle(task, task);
            if (TaskDeeds.RowOf(task, Tables)?.System is { } system and not SystemUnLockType.None)
                Expect(Tables.TbSystemUnLock.GetByType(system) is { Invalid: false } rule && rule.StageId <= passed, task, $"{system} is not open yet when main stage {passed} is passed");
        }
    }
}
