using Buf;
using Cfg;
using Halvost.Engine;
using Halvost.Game;
using Halvost.Server;
using Halvost.Tests.Home;
using Halvost.UI;

namespace Halvost.Tests.Skills;

/// <summary>Skills under a finger, from the home screen on, against the whole world.</summary>
public sealed class SkillTests : IDisposable
{
    readonly BoardTable table = new();
    readonly int[] skills;

    public SkillTests()
    {
        // A page over the home screen lowers the battle's sounds.
        if (Sound.Group(nameof(SoundGroupType.UI)) is null) UniSoundHelper.InitGroups();
        UniWindowHelper.OpenWindowAsync<UIMain>();
        UniWindowHelper.OpenWindowAsync("UIMainTab");
        table.Field.Until(() => WindowManager.Get("Halvost.UI.UIMainTab") is { IsOpen: true } && UniWindowHelper.GetWindow<UIMain>() is { IsOpen: true });
        skills = [.. TableMgr.Tables.TbSkill.DataList.Where(skill => skill.Valid).Select(skill => skill.Id)];
        table.Field.World.Do(Player, call =>
        {
            call.Also(Player).Data.SystemUnlockData.UnlockedSystems.Add((int)SystemUnLockType.Skill);
            Player.Data.SkillData.SkillSiteCount = 2;
        });
        SystemUnlockService.Inst.SystemUnlockData.UnlockedSystems.Add((int)SystemUnLockType.Skill);
        SkillService.Inst.SkillData.SkillSiteCount = 2;
        SystemUnLockChange.SendEventMessage(SystemUnLockType.Skill);
        SkillSiteCountUpdateEvent.SendEventMessage();
        table.Field.Step(5);
    }

    public void Dispose() => table.Dispose();

    Player Player => table.Field.Player;
    SkillData Theirs => Player.Data.SkillData;
    static SkillData Ours => SkillService.Inst.SkillData;
    static UISkillsComps Page => UniWindowHelper.GetWindow<UISkills>()!.Comps;
    PropComps Cell(int index) => Page.mPropCompsskillList[index];

    /// <summary>Copies come in, as from a summon.</summary>
    void Give(int index, int copies)
    {
        var id = Bag.IdOf(PropsType.Skill, skills[index]);
        table.Field.World.Do(Player, call => call.Also(Player).Bag.Add(id, copies));
        HandleDeltaEvent.Send([Bag.Delta(id, copies)]);
        table.Field.Step(2);
    }

    void Tap(Node node)
    {
        table.Tap(node);
        table.Field.Step(40);
    }

    /// <summary>By the first place of the skill row that is empty.</summary>
    void Open()
    {
        Tap(UniWindowHelper.GetWindow<UIMain>()!.Comps.mSkillBtnsCompsSkillBtns.mBtnSkillCompsSkillList[0].mOBtnEmpty.Node);
        table.Field.Until(() => UniWindowHelper.GetWindow<UISkills>() is { IsOpen: true });
        table.Field.Step(30);
    }

    void Agree(params int[] slots)
    {
        Assert.Equal(slots, Theirs.UsingSkillIds.Take(slots.Length));
        Assert.Equal(Theirs, Ours);
        Assert.Equal(Player.Stats().FightPower(), DataMgr.Inst.GetFightPower());
    }

    [Fact]
    public void SkillsArePutUpReplacedAndTakenDown()
    {
        Give(0, 1);
        Give(2, 1);
        Give(3, 1);
        Open();
        Assert.Same(Cell(((int[])[0, 2, 3]).MaxBy(i => skills[i])), UniWindowHelper.GetWindow<UISkills>()!.GetBestSkillPropComps());
        Tap(Cell(0).mOBtnUp.Node);
        Tap(Cell(2).mOBtnUp.Node);
        Agree(skills[0], skills[2], 0);

        // Every place is taken: a pick that is given up, and one that is made.
        Tap(Cell(3).mOBtnUp.Node);
        Assert.True(Page.mOBtnCancelUp.Node.IsActive);
        Tap(Page.mBtnCancel.Node);
        Agree(skills[0], skills[2], 0);
        Tap(Cell(3).mOBtnUp.Node);
        Tap(Page.mUsingSkillCompsSkillList[0].mOBtnSelect.Node);
        Agree(skills[3], skills[2], 0);
        Assert.False(Page.mOBtnCancelUp.Node.IsActive);
        Assert.Equal("2/4", Page.mSkillStrategyNumCompsActiveStrategyList[0].mTmpNum.Value);

        Tap(Page.mUsingSkillCompsSkillList[0].mOBtnDown.Node);
        Agree(0, skills[2], 0);
        OpenMainTabUIEvent.SendEventMessage(-1);
        table.Field.Step(5);
        Assert.False(UniWindowHelper.HasWindow<UISkills>() && UniWindowHelper.GetWindow<UISkills>()!.IsOpen);
    }

    [Fact]
    public void CopiesRaiseOneSkillByALevelAndAllAsFarAsTheyGo()
    {
        var rows = TableMgr.Tables.TbShardsUpgrade;
        Give(0, rows.GetByLevel(1)!.SkillCost + rows.GetByLevel(2)!.SkillCost + 1);
        Give(1, rows.GetByLevel(1)!.SkillCost - 1);
        Open();
        table.Field.Step(2);
        Assert.True(Page.mRedPointCompsItemRedPoint.Root.IsActive);
        Tap(Cell(0).mBtnEquip.Node);
        Tap(UniWindowHelper.GetWindow<UISkillInfo>()!.Comps.mBtnEnhance.Node);
        Assert.Equal((2, 1), (Theirs.SkillsLevel[skills[0]], Theirs.SkillsLevel[skills[1]]));
        Agree(0);
        UniWindowHelper.CloseWindow<UISkillInfo>();
        table.Field.Step(2);

        Tap(Page.mBtnUpgradeAll.Node);
        Assert.Equal((3, 1), (Theirs.SkillsLevel[skills[0]], Theirs.SkillsLevel[skills[1]]));
        Assert.Equal((1, 1), (DataMgr.Inst.GetSkillNum(skills[0]), (int)Player.Bag.Count(PropsType.Skill, skills[0])));
        Assert.False(Page.mRedPointCompsItemRedPoint.Root.IsActive);
        Agree(0);

        var result = UniWindowHelper.GetWindow<UIPropUpGradle>()!.Comps;
        Assert.Equal(("2", "3"), (result.mPropUpGradleCompsItemList[0].mTmpOrgLevel.Value, result.mPropUpGradleCompsItemList[0].mTmpNewLevel.Value));
        Assert.Contains("+0.5%", result.mTmpOwnedEffectsTips.Value);
        Tap(result.mBtnClose.Node);
        Assert.False(UniWindowHelper.GetWindow<UIPropUpGradle>() is { IsOpen: true });
    }

    [Fact]
    public void TheWayToMoreSkillsIsTheShop()
    {
        Player.Data.SystemUnlockData.UnlockedSystems.Add((int)SystemUnLockType.Shop);
        SystemUnlockService.Inst.SystemUnlockData.UnlockedSystems.Add((int)SystemUnLockType.Shop);
        Open();
        Tap(Page.mBtnSummon.Node);
        table.Field.Until(() => WindowManager.Get("Halvost.UI.UIShop") is { IsOpen: true });
        Assert.False(UniWindowHelper.GetWindow<UISkills>() is { IsOpen: true });
    }

    [Fact]
    public void AStrategyFillsTheOpenSlotsWithWhatIsOwned()
    {
        var strategy = TableMgr.Tables.TbSkillStrategy.Get(SkillStrategy.Thunder);
        foreach (var id in strategy.Skills.Skip(1)) Give(Array.IndexOf(skills, id), 1);
        Open();
        Tap(Page.mBtnStrategy.Node);
        var card = UniWindowHelper.GetWindow<UISkillStrategy>()!.Comps.mSkillStrategyCompsStrategyList.First(c => c.CfgSkillStrategy == strategy);
        Tap(card.mTmpName.Node);
        Tap(card.mBtnApply.Node);
        Agree(strategy.Skills[1], strategy.Skills[2], 0, 0, 0, 0);
    }

    [Theory]
    [InlineData("0 0", "too few slots")]
    [InlineData("1 1 0 0 0 0", "the same skill twice")]
    [InlineData("0 0 1 0 0 0", "a locked slot")]
    [InlineData("2 0 0 0 0 0", "a skill that is not owned")]
    public async Task TheWorldRefusesSlotsThatCannotBe(string slots, string what)
    {
        Give(0, 1);
        var request = SkillService.Inst.RequestUsingSkillUpdate([.. slots.Split(' ').Select(n => n == "0" ? 0 : skills[n[0] - '1'])]);
        table.Field.Until(() => request.IsCompleted);
        Assert.True((await request).Error != ErrorCode.None, what);
        Agree(0, 0, 0, 0, 0, 0);
        Assert.Equal(1, table.Field.Errors.RemoveAll(error => error.StartsWith("C2SUsingSkillsUpdate refused", StringComparison.Ordinal)));
    }
}
