using Halvost.Tests.Home;

namespace Halvost.Tests.Guide;

/// <summary>Steps whose rows have forgotten when they can't be done.</summary>
public sealed class WayOutOfLessonsTests
{
    const int Guide = 5, Step = 501;

    static GuideConfig On(GuideConditionType type, params string[] values) => new() { Type = (int)type, Params = [.. values] };

    static CfgGuideStep Tap(string target) => new()
    {
        Id = Step, GuideId = Guide, Conditions = [On(GuideConditionType.TopWindow, "Halvost.UI.UIMainCombine")], ActionType = GuideActionType.MaskClick, ActionParams = ["0", "0", "2", target],
    };

    /// <summary>Without gold the chest stays closed, and what is locked is grey. Each goes on as soon as it is sure that the player can't.</summary>
    [Theory]
    [InlineData("UIMainCombine/mBtnOpen", true, 3, 5)]
    [InlineData("UIMainCombine/mBtnOpen", false, 15, 17)]
    [InlineData("UIMainCombine/mBtnEnhance", null, 5, 8)]
    public void NobodyIsHeldByWhatHeCannotDo(string target, bool? touchesIt, double from, double to)
    {
        using var table = new BoardTable(rows: Field.Rows().Add(new CfgGuide { Id = Guide, FirstStep = Step }).Add(Tap(target)));
        List<string> log = [];
        Log.MessageReceived += (text, _, _) => log.Add(text);
        table.Deal(1, 0, 0, 0, 0);
        table.Hold(0);
        // Pictures are not loaded here.
        table.Window.Comps.mTransEnhanceBgGray.Get<Image>()!.Sprite = new("kit/button-gray", Vector2.One, null!);
        var guides = SingletonRegistry.Create<GuideMgr>();
        guides.Init();
        Assert.True(guides.TryAddTodoGuide(Guide));
        guides.SwitchRunning(true);
        var start = Time.UnscaledNow;
        while (guides.IsMainGuiding)
        {
            Assert.InRange(Time.UnscaledNow - start, 0, to);
            if (touchesIt is { } hits) table.Tap(hits ? table.Window.Comps.mBtnOpen.Node : table.Window.GetIndexGridItem(4).Root);
            table.Field.Step(18);
        }
        Assert.InRange(Time.UnscaledNow - start, from, to);
        Assert.Contains(log, text => text.Contains($"{Step} is left out", StringComparison.Ordinal));
        // The screen is free again.
        table.Hold(1_000_000);
        table.Tap(table.Window.Comps.mBtnOpen.Node);
        Assert.Equal("1 1 0 0 0", table.Cells);
    }

    /// <summary>He has taken the reward before the lesson could begin, or has been away meanwhile.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void WhatIsDueComesThoughTheTaskIsDone(bool hasUsedIt)
    {
        using var table = new BoardTable();
        var task = MainLine.TaskOf(TaskActionType.ShopGet, PropsType.Skill);
        var skill = TableMgr.Tables.TbSkill.DataList.First(row => row.Valid).Id;
        SkillService.Inst.SkillData.SkillsLevel[skill] = 1;
        if (hasUsedIt) SkillService.Inst.SkillData.UsingSkillIds[0] = skill;
        LocalDataMgr.Inst.SetInt(Constants.AutoSkillKey, 1, isGlobal: false);
        var guides = SingletonRegistry.Create<GuideMgr>();
        guides.Init();
        (AssignmentService.Inst.AssignmentData.CurId, AssignmentService.Inst.AssignmentData.Progress) = (task, TableMgr.Tables.TbAssignment.Get(task).NumRequire);
        // Nobody is called for the reward alone.
        if (hasUsedIt) Assert.False(guides.TryAddTodoGuide(11));
        AssignmentService.Inst.AssignmentData.CurId = task + 2;
        Assert.False(guides.TryAddTodoGuide(11));
        DataMgr.Inst.Data.DoingGuides.Add(11);
        guides.Init();
        Assert.Equal(hasUsedIt ? [] : [11], guides.MainGuides);
    }
}
