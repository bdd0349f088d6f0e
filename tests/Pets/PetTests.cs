using Halvost.Tests.Skills;
using Field = Halvost.Tests.Battle.Field;

namespace Halvost.Tests.Pets;

public sealed class PetTests : IDisposable
{
    readonly LoadoutTable table = new(SystemUnLockType.Pet, () => DataMgr.Inst.Pets);

    public void Dispose() => table.Dispose();

    static UIPetComps Page => UniWindowHelper.GetWindow<UIPet>()!.Comps;
    static PropComps Cell(int index) => Page.mPropCompsPetList[index];
    IEnumerable<int> Beside => Field.Units.Pets.Select(pet => pet is null ? -1 : table.Listed.ToList().FindIndex(row => row.Id == pet.CfgId));

    void Open()
    {
        OpenMainTabUIEvent.SendEventMessage(1);
        table.Field.Until(() => UniWindowHelper.GetWindow<UIPet>() is { IsOpen: true });
        table.Field.Step(30);
    }

    [Fact]
    public void WhoIsPutInFightsAtOnceAndAQuickFingerLosesNothing()
    {
        foreach (var pet in (int[])[0, 1, 4]) table.Give(pet, 1);
        Open();
        // Faster than any answer.
        foreach (var pet in (int[])[0, 1]) Cell(pet).mOBtnUp.onClick!();
        table.Field.Step(40);
        table.Agree(0, 1, -1, -1, -1);
        Assert.Equal([0, 1, -1, -1, -1], Beside);
        Assert.Equal("2/3", Page.mSkillStrategyNumCompsActiveStrategyList[0].mTmpNum.Value);

        // Both places are taken.
        table.Tap(Cell(4).mOBtnUp.Node);
        Assert.Equal([true, true, false, false, false], Page.mUsingPetCompsPosList.Select(slot => slot.mTransLightCircle.IsActive));
        table.Tap(Page.mUsingPetCompsPosList[1].mOBtnSelect.Node);
        table.Agree(0, 4, -1, -1, -1);

        table.Tap(Page.mUsingPetCompsPosList[0].mBtnBg.Node);
        table.Tap(UniWindowHelper.GetWindow<UIPetInfo>()!.Comps.mBtnSwitchSet.Node);
        table.Agree(-1, 4, -1, -1, -1);
        Assert.Equal([-1, 4, -1, -1, -1], Beside);
    }

    [Fact]
    public void CopiesRaiseAPetAndTheBadgeSaysSo()
    {
        var rows = TableMgr.Tables.TbShardsUpgrade;
        table.Give(0, rows.GetByLevel(1)!.PetCost + rows.GetByLevel(2)!.PetCost);
        Open();
        Assert.True(Page.mRedPointCompsRedPoint.Root.IsActive);
        table.Tap(Cell(0).mBtnEquip.Node);
        table.Tap(UniWindowHelper.GetWindow<UIPetInfo>()!.Comps.mBtnEnhance.Node);
        Assert.Equal(2, DataMgr.Inst.GetPetLevel(table.Listed[0].Id));
        UniWindowHelper.CloseWindow<UIPetInfo>();
        table.Field.Step(2);
        table.Tap(Page.mBtnUpgradeAll.Node);
        Assert.Equal(("2", "3"), UniWindowHelper.GetWindow<UIPropUpGradle>()!.Comps.mPropUpGradleCompsItemList[0] is var cell ? (cell.mTmpOrgLevel.Value, cell.mTmpNewLevel.Value) : default);
        Assert.False(Page.mRedPointCompsRedPoint.Root.IsActive);
        table.Agree(-1);
    }

    /// <summary>Also to one that he has not, and the arrows go on from there.</summary>
    [Fact]
    public void ATapOnItsFamilyTurnsTheCard()
    {
        table.Give(0, 1);
        Open();
        table.Tap(Cell(0).mBtnEquip.Node);
        var card = UniWindowHelper.GetWindow<UIPetInfo>()!.Comps;
        var family = DataMgr.Inst.Pets.FamilyOf(table.Listed[0])!.Members.ConvertAll(DataMgr.Inst.Pets.Member);
        Assert.Equal((table.Listed[0].Name, false), Shown());
        table.Tap(card.mOwnPropsCompsPropsList[2].mBtnRarity.Node);
        Assert.Equal((family[2].Name, true), Shown());
        table.Tap(card.mBtnRight.Node);
        Assert.Equal((table.Listed[table.Listed.ToList().IndexOf(family[2]) + 1].Name, true), Shown());
        table.Tap(card.mBtnLeft.Node);
        table.Tap(card.mOwnPropsCompsPropsList[0].mBtnRarity.Node);
        table.Tap(card.mBtnSwitchSet.Node);
        table.Agree(0, -1, -1, -1, -1);

        (int Name, bool IsGray) Shown() => (table.Listed.Single(pet => L10nHelper.Text(pet.Name) == card.mTmpTitle.Value).Name, card.mTransGraySwtichSet.IsActive);
    }

    /// <summary>His owner has an attack of 1,000,000, and 8 % more for his pets.</summary>
    [Fact]
    public void TheCardShowsWhatAPetStrikesWith()
    {
        var jelly = table.Listed[0];
        PetService.Inst.PetData.PetsLevel[jelly.Id] = 8;
        foreach (var source in Enum.GetValues<StatsSystem>()) DataMgr.Inst.GetStatsSystemEffects(source).Clear();
        var equipment = DataMgr.Inst.GetStatsSystemEffects(StatsSystem.CombineEquipments);
        equipment.Add(StatsType.ATK, 1_000_000 - DataMgr.Inst.GetFinalStatsValue(StatsType.ATK), isRatio: false);
        equipment.Add(StatsType.ATKPet, 800, isRatio: false);
        UniWindowHelper.ShowResTips(Server.Bag.IdOf(PropsType.Pet, jelly.Id), default);
        table.Field.Until(() => UniWindowHelper.GetWindow<UIPetInfo>() is { IsOpen: true });
        table.Field.Step(2);
        var card = UniWindowHelper.GetWindow<UIPetInfo>()!.Comps;
        Assert.Equal(("97.52A", false), (card.mTmpATK.Value, card.mBtnEnhance.Node.IsActive));
    }

    [Fact]
    public async Task AClosedSystemTakesNoRequests()
    {
        table.Give(0, 50);
        table.Field.World.Do(table.Player, call => call.Player.Data.SystemUnlockData.UnlockedSystems.Remove((int)SystemUnLockType.Pet));
        var (use, raise) = (PetService.Inst.RequestUsingPetUpdate([table.Listed[0].Id, 0, 0, 0, 0]), PetService.Inst.RequestPetUpgrade(0));
        table.Field.Until(() => raise.IsCompleted);
        Assert.False((await use).Ok || (await raise).Ok);
        table.Agree(-1, -1, -1, -1, -1);
        Assert.Equal(2, table.Field.Errors.RemoveAll(error => error.Contains("refused", StringComparison.Ordinal)));
    }
}
