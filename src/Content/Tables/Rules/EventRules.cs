namespace Halvost.Content.Tables;

/// <summary>Daily tasks and events, chests, funds, the dog's guide, summons.</summary>
sealed class EventRules : TableRules
{
    const int DiaryDays = 7, TasksPerDay = 11;

    protected override void Check()
    {
        ExpectAtMost(Tables.TbAssignmentDay.DataList, 21);
        foreach (var task in Tables.TbAssignmentDay.DataList)
            CheckDaily(task, task);
        foreach (var task in Tables.TbAssignmentDayMine.DataList)
        {
            CheckDaily(task, task);
            Expect(task.TaskActionType is >= TaskActionType.MineDepthStart and <= TaskActionType.MineTaskStart, task, $"the mine does not count {task.TaskActionType}");
        }

        CheckDiary();
        CheckGrowth();
        CheckChests();
        CheckFunds();
        CheckGuide();
        CheckSummons();
    }

    void CheckDaily(TableRecordBase row, IDayTask task)
    {
        Expect(task.Id == task.GetSaveTaskId(), row, $"its progress is counted under {task.GetSaveTaskId()}, and Id must be the same");
        Expect(task.NumRequire > 0 && task.Localization > 0, row, "needs a goal and a text");
    }

    void CheckDiary()
    {
        var tasks = Tables.TbAssignmentDiary.DataList;
        Expect(tasks.Count == DiaryDays * TasksPerDay, "TbAssignmentDiary", $"needs {TasksPerDay} tasks for each of {DiaryDays} days");
        for (var i = 0; i < tasks.Count; i++)
        {
            var task = tasks[i];
            Expect(task.Day == i / TasksPerDay + 1, task, $"row {i + 1} belongs to day {i / TasksPerDay + 1}");
            Expect((task.LockCfg.LockType == LockType.Ad) == (i % TasksPerDay == TasksPerDay - 1), task, "the last task of a day, and no other, opens with a video");
            CheckLock(task, task.LockCfg);
            CheckTitle(task, task);
        }

        var extras = Tables.TbAssignmentDiaryExtra.DataList;
        Expect(extras.Count >= 7 && Rises(extras.Select(e => e.Progress)) && extras[^1].Progress <= tasks.Count, "TbAssignmentDiaryExtra", $"needs 7 rows that rise to at most {tasks.Count} tasks");
    }

    void CheckGrowth()
    {
        var steps = Tables.TbAssignmentGrowUp.DataList;
        ExpectNumbered(steps, step => step.Id);
        Expect(steps.Count == 20 && steps[^1].LockCfg.LockType == LockType.Ad, "TbAssignmentGrowUp", "needs exactly 20 steps, the last behind a video");
        foreach (var step in steps)
            CheckLock(step, step.LockCfg);

        Expect(Tables.TbProps.OfType(PropsType.Scissors).Count > 0, "TbProps", "the bomb needs a pair of scissors");
        foreach (var race in Tables.TbAssignmentBoom.DataList)
        {
            Expect(race.TaskStageId.Count == race.Rewards.Count && race.TaskStageId.Count == race.IconPath.Count, race, "TaskStageId, Rewards and IconPath must be of one length");
            Expect(Rises(race.TaskStageId) && TypeOf(race.PropId) == PropsType.Leader, race, "its stages must rise and PropId must be a leader");
        }
    }

    void CheckChests()
    {
        const int flying = 5;
        foreach (var chest in Tables.TbActivityChest.DataList)
            Expect(chest.DropList.Count is >= 1 and <= 3, chest, "1 to 3 things can be shown");
        foreach (var item in Tables.TbProps.OfType(PropsType.ActivityChest))
            Expect(Tables.TbActivityChest.GetOrDefault(item.Index) is not null, item, $"TbActivityChest has no row {item.Index}");
        var wings = Tables.TbActivityChest.GetOrDefault(flying);
        Expect(wings is not null, "TbActivityChest", $"the home screen asks for row {flying}");
        if (wings is null)
            return;
        Expect(wings.DropAdList.Count > 0, wings, "the chest that flies needs a video");
        var inside = Tables.TbProps.GetOrDefault(wings.DropList.FirstOrDefault()?.DropsId ?? 0);
        Expect(inside is not null && inside.Index != flying && Tables.TbActivityChest.GetOrDefault(inside.Index) is not null, wings, "DropList must begin with a chest that has a row of its own");
    }

    void CheckFunds()
    {
        foreach (var type in Enum.GetValues<FundType>())
            Expect(Tables.TbFund.GetOrDefault(type) is not null, "TbFund", $"{type} has no row");
        foreach (var fund in Tables.TbFund.DataList)
        {
            Expect(fund.RequireNum.Count == fund.NoneReward.Count && fund.RequireNum.Count == fund.HighReward.Count, fund, "RequireNum and the two lists of rewards must be of one length");
            Expect(Rises(fund.RequireNum), fund, "RequireNum must rise");
            Expect(fund.NoneReward.TrueForAll(r => r.Count > 0) && fund.HighReward.TrueForAll(r => r.Count is > 0 and <= 3), fund, "a step has a free reward and 1 to 3 paid ones");
            Expect(Tables.TbShopItem.GetOrDefault(fund.ShopId) is not null, fund, "nobody can buy in");
            Expect(LastPlaceholder(fund.LvTitle) == 0, fund, "LvTitle must take the level");
        }
    }

    void CheckGuide()
    {
        var chapters = Tables.TbDogAdvGuide.DataList.GroupBy(g => g.ChapterName).ToList();
        Expect(chapters.Count <= 6, "TbDogAdvGuide", "there are colours for 6 chapters");
        foreach (var chapter in chapters)
            Expect(chapter.First().ShopId_Ref is not null, chapter.First(), "the first row of a chapter needs its pack");
        foreach (var gift in Tables.TbDogAdvGuide.DataList)
            Expect(gift.StageId_Ref is not null && Tables.TbMainStage.GetOrDefault(gift.StageId + 1) is not null, gift, $"its text names main stage {gift.StageId + 1}, which does not exist");
    }

    void CheckSummons()
    {
        const int all = 1_000_000;
        var levels = Tables.TbShopSummon.DataList;
        ExpectNumbered(levels, level => level.Level);
        Expect(levels is [.., { Exp: 0 }] && levels.SkipLast(1).All(l => l.Exp > 0), "TbShopSummon", "the last level, and no other, must have Exp 0");
        foreach (var level in levels)
        {
            var odds = level.SummonPossibilities;
            Expect(odds.Count == 7 && odds.Sum(o => o.Possibility) == all && odds[0].Possibility > 0, level, $"needs the odds of 7 rarities, which add up to {all}");
            Expect(level.ShowWeaponProp.Count >= 2 && level.ShowArmorProp.Count >= 2 && level.ShowPetProp.Count >= 4 && level.ShowSkillProp.Count is > 0 and <= 4, level,
                "shows 2 weapons, 2 armours, 4 pets and up to 4 skills");
        }
    }
}
