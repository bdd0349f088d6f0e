using Halvost.Tests.Home;

namespace Halvost.Tests.Skills;

public sealed class LineUpTests : IDisposable
{
    readonly BoardTable table = new();

    public void Dispose() => table.Dispose();

    Player Player => table.Field.Player;

    /// <summary>Two skills and the weapon of it are his, and none of its pets; three slots are full, the last with a legendary skill.</summary>
    [Fact]
    public void OneTapPutsOnWhatIsOwnedAndKeepsTheRest()
    {
        var row = TableMgr.Tables.TbStrategyRecommend.DataList.First(row => row.Page == 0);
        var others = TableMgr.Tables.TbSkill.DataList.Where(skill => skill.Valid && !row.SkillRec.Contains(skill.Id)).OrderBy(skill => skill.Rarity == RarityType.Legendary).Select(skill => skill.Id).ToArray() is [var one, var two, .., var last] ? (int[])[one, two, last] : [];
        var pet = TableMgr.Tables.TbPet.DataList.First(pet => pet.Valid && !row.PetRec.Contains(pet.Id)).Id;
        // The armour that he wears is rarer than the advised one, the weapon is not.
        var (weapon, armor) = (row.MWRec - 1, row.MARec + 1);
        table.Field.World.Do(Player, call =>
        {
            var data = call.Player.Data;
            call.Player.Unlock(SystemUnLockType.Skill, SystemUnLockType.Pet, SystemUnLockType.Weapon, SystemUnLockType.Armor);
            foreach (var id in (int[])[.. others, row.SkillRec[1], row.SkillRec[3]]) data.SkillData.SkillsLevel[id] = 1;
            data.SkillData.SkillSiteCount = 3;
            for (var i = 0; i < 3; i++) data.SkillData.UsingSkillIds[i] = others[i];
            (data.PetData.PetsLevel[pet], data.PetData.UsingPetIds[0]) = (1, pet);
            data.MagicPropsData = new() { UsingWeaponId = weapon, UsingArmorId = armor, WeaponsLevel = { [weapon] = 1, [row.MWRec] = 1 }, ArmorsLevel = { [armor] = 1, [row.MARec] = 1 } };
        });
        table.Field.LogIn();
        table.Field.Open<UIStrategyRecommend>();
        var card = UniWindowHelper.GetWindow<UIStrategyRecommend>()!.Comps.mStrategyRecCompsStrategyList[0];
        Assert.Equal([true, false, true, false], card.mOwnPropsCompsSkillsList.Take(4).Select(cell => cell.mTransNotOwn.ActiveSelf));
        table.Tap(card.mBtnApply.Node);
        table.Field.Step(30);

        Assert.Equal([row.SkillRec[1], row.SkillRec[3], others[2]], Player.Data.SkillData.UsingSkillIds.Take(3));
        Assert.Equal(pet, Player.Data.PetData.UsingPetIds[0]);
        Assert.Equal((row.MWRec, armor), (Player.Data.MagicPropsData.UsingWeaponId, Player.Data.MagicPropsData.UsingArmorId));
        Assert.Equal((Player.Data.SkillData, Player.Data.PetData, Player.Data.MagicPropsData), (SkillService.Inst.SkillData, PetService.Inst.PetData, MagicPropsService.Inst.MagicPropsData));
        Assert.True(card.mOwnPropsCompsSkillsList[1].mTransIsUsing.ActiveSelf);
        Assert.False(card.mBtnApply.interactable, "there is nothing left to put on");
        Assert.Equal(Player.Stats().FightPower(), DataMgr.Inst.GetFightPower());
        // Of equally rare ones the higher stays.
        Assert.True(DataMgr.Inst.Weapons.BringsNew(weapon));
        MagicPropsService.Inst.MagicPropsData.WeaponsLevel[row.MWRec] = 2;
        Assert.False(DataMgr.Inst.Weapons.BringsNew(weapon));
    }
}
