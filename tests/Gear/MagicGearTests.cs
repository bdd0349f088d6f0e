using Halvost.Tests.Home;

namespace Halvost.Tests.Gear;

/// <summary>Magic weapons and armours under a finger, against the whole world.</summary>
public sealed class MagicGearTests : IDisposable
{
    readonly BoardTable table = new();

    public void Dispose() => table.Dispose();

    Player Player => table.Field.Player;
    MagicPropsData Theirs => Player.Data.MagicPropsData;
    static MagicPropsData Ours => MagicPropsService.Inst.MagicPropsData;
    static UIEquipmentComps Page => UniWindowHelper.GetWindow<UIEquipment>()!.Comps;

    void Open(PropsType kind)
    {
        UniWindowHelper.OpenWindowAsync(new UIEquipment.Args(kind));
        table.Field.Step(30);
    }

    void Agree()
    {
        Assert.Equal(Theirs, Ours);
        Assert.Equal(Player.Stats().FightPower(), DataMgr.Inst.GetFightPower());
    }

    [Fact]
    public void CopiesRaiseAllPiecesAsFarAsTheyGo()
    {
        table.Field.Unlock(SystemUnLockType.Weapon);
        table.Field.Give(PropsType.Weapon, 21, 1);
        Open(PropsType.Weapon);
        table.Field.Tap(Page.mBtnAllAddLv.Node);
        Assert.Equal((8, 1), (Theirs.WeaponsLevel[1], DataMgr.Inst.GetWeaponNum(1)));
        Agree();
        var result = UniWindowHelper.GetWindow<UIPropUpGradle>()!.Comps;
        Assert.Contains("+3.3% <color=#b9f27a>(+2.1%)</color>", result.mTmpOwnedEffectsTips.Value);
        table.Field.Tap(result.mBtnClose.Node);

        // Nothing is left to raise: nothing happens.
        table.Field.Tap(Page.mBtnAllAddLv.Node);
        Assert.False(UniWindowHelper.GetWindow<UIPropUpGradle>() is { IsOpen: true });
    }

    [Fact]
    public void APieceThatIsUsedFightsAtOnceAndAfterANewLogin()
    {
        table.Field.Unlock(SystemUnLockType.Armor);
        table.Field.Give(PropsType.Armor, 3, 3);
        Open(PropsType.Armor);
        Assert.Same(Page.mPropCompsEquipList[2], UniWindowHelper.GetWindow<UIEquipment>()!.GetMaxEquipment(false));
        table.Field.Tap(Page.mPropCompsEquipList[2].mBtnEquip.Node);
        table.Field.Tap(Page.mBtnAddLv.Node);
        table.Field.Tap(Page.mBtnUse.Node);
        Assert.Equal((3, 2, 1), (Theirs.UsingArmorId, Theirs.ArmorsLevel[3], DataMgr.Inst.GetArmorNum(3)));
        Assert.True(Page.mPropCompsEquipList[2].mTranstipUse.ActiveSelf);
        Assert.Equal(TableMgr.Tables.TbArmor.Get(3).SkillId, Armour());
        Agree();
        table.Field.LogIn();
        table.Field.Step(60);
        Assert.Equal((3, TableMgr.Tables.TbArmor.Get(3).SkillId), (Ours.UsingArmorId, Armour()));
        Agree();

        static int? Armour() => BattleMgr.Inst.ServiceMgr.GetService<IBattleSkillHelper>().GetUsingSkills(BattleCamp.Player)[BattleSkillMgrData.ArmorSlot]?.Cfg.Id;
    }

    [Fact]
    public void TheWayToMoreIsTheSummons()
    {
        table.Field.Unlock(SystemUnLockType.Shop);
        table.Field.Open<UIMainTab>();
        Open(PropsType.Weapon);
        table.Field.Tap(Page.mBtnShopUnLock.Node);
        table.Field.Until(() => UniWindowHelper.GetWindow<UIShop>() is { IsOpen: true, IsCreated: true });
        Assert.Equal(0, UniWindowHelper.GetWindow<UIShop>()!.SelectIndex);
    }

    [Theory]
    [InlineData(false, 1, 5, "before weapons are open")]
    [InlineData(true, 2, 5, "a piece that is not owned")]
    [InlineData(true, 0, 0, "no piece")]
    [InlineData(true, 1, 1, "too few copies")]
    public void WhatTheWorldRefusesChangesNothing(bool isOpen, int id, int copies, string what)
    {
        if (isOpen) table.Field.Unlock(SystemUnLockType.Weapon);
        if (copies > 0) table.Field.Give(PropsType.Weapon, copies, 1);
        var heard = 0;
        table.Field.Hear<UsingEquipChangeEvent>(_ => heard++).Hear<EquipUpgradeEvent>(_ => heard++);
        var before = Ours.Clone();
        var isShort = isOpen && id == 1;
        if (!isShort) Assert.NotEqual(ErrorCode.None, table.Field.Until(MagicPropsService.Inst.RequestUsingMagicPropsUpdate(true, id)).Error);
        if (id != 0) Assert.NotEqual(ErrorCode.None, table.Field.Until(MagicPropsService.Inst.RequestMagicPropsUpgrade(true, id)).Error);
        Assert.True(heard == 0, what);
        Assert.Equal(before, Ours);
        Agree();
        table.Field.Errors.RemoveAll(error => error.Contains("refused", StringComparison.Ordinal));
        Assert.Empty(table.Field.Errors);
    }
}
