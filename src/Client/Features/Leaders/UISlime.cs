namespace Halvost.UI;

/// <summary>The first page of the character: who fights, and what he is made of.</summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed class UISlime : UIWindow<UISlimeComps>
{
    static DataMgr Store => DataMgr.Inst;

    protected override void OnCreate()
    {
        Comps.mBtnStats.IsSwitch = true;
        Comps.mBtnStats.onClick = () => ShowStats(!Comps.mTransStatsInfo.ActiveSelf);
        Comps.mBtnChangeSlime.onClick = () => UniWindowHelper.OpenWindowAsync<UILeaderSelect>();
        Comps.mOBtnChangeSlimeGray.onClick = () => TellLock(SystemUnLockType.RoleSkill);
        Comps.mEquipSoltCompsSoltWeapon.mBtnSolt.onClick = () => UniWindowHelper.TryOpenWindow(SystemUnLockType.Weapon, new UIEquipment.Args(PropsType.Weapon));
        Comps.mEquipSoltCompsSoltArmor.mBtnSolt.onClick = () => UniWindowHelper.TryOpenWindow(SystemUnLockType.Armor, new UIEquipment.Args(PropsType.Armor));
        SpriteLoadHelper.LoadSprite(Comps.mEquipSoltCompsSoltArmor.mImgtypeicon, "gear/shield-0@gray");
    }

    protected override void OnRefresh()
    {
        if (Given<UISlimeTab.PageArgs>() is { IsFirst: true }) Comps.mDAnimPanel.Restart();
        this.BindRedDot(RedDotMgr.SlimeWeapon, Comps.mEquipSoltCompsSoltWeapon.mRedPointCompsRedPoint);
        this.BindRedDot(RedDotMgr.SlimeArmor, Comps.mEquipSoltCompsSoltArmor.mRedPointCompsRedPoint);
        this.BindRedDot(RedDotMgr.LeaderChange, Comps.mRedPointCompsChangeSlime);
        Listen<UsingEquipChangeEvent>(_ => RefreshSlots());
        Listen<EquipUpgradeEvent>(_ => RefreshSlots());
        Listen<SystemUnLockChange>(_ => RefreshSlots());
        // Levels and stars.
        Listen<LeaderStatsEnhanceUpgrade>(_ => RefreshLeader());
        Listen<UsingLeaderChangeEvent>(_ => RefreshLeader());
        Listen<FightPowerChangeEvent>(_ => RefreshStats());
        ShowStats(false);
        RefreshSlots();
        RefreshLeader();
    }


    static void TellLock(SystemUnLockType system)
    {
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(system, out var tip)) ShowCommonTipsEvent.SendEventMessage(tip);
    }

    void ShowStats(bool isShown)
    {
        Comps.mTransStatsInfo.SetActive(isShown);
        Comps.mLeaderSkillInfoCompsSkillInfo.mTransSkillInfo.SetActive(!isShown);
        Comps.mLeaderSkillInfoCompsSkillInfo.HideTip();
    }

    void RefreshSlots()
    {
        Comps.mOBtnChangeSlimeGray.Node.SetActive(SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.RoleSkill));
        var (weapon, armor) = (Comps.mEquipSoltCompsSoltWeapon, Comps.mEquipSoltCompsSoltArmor);
        weapon.Lock(SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Weapon));
        armor.Lock(SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Armor));
        var gear = Store.Data.EquipData;
        if (TableMgr.Tables.TbWeapon.GetOrDefault(gear.UsingWeaponId) is { } blade) weapon.Fill(blade.IconPath, blade.Rarity, Store.GetWeaponLevel(blade.Id));
        else weapon.Fill(null);
        if (TableMgr.Tables.TbArmor.GetOrDefault(gear.UsingArmorId) is { } shield) armor.Fill(shield.IconPath, shield.Rarity, Store.GetArmorLevel(shield.Id));
        else armor.Fill(null);
    }

    void RefreshLeader()
    {
        var row = TableMgr.Tables.TbLeader.Get(Store.Data.LeaderId);
        Comps.mTmpLeaderName.Value = L10nHelper.Text(row.Name);
        Comps.mTmpLeaderLevel.Value = Amounts.Level(Store.GetLeaderLevel(row.Id));
        SpriteLoadHelper.LoadGrade(Comps.mImgLeaderQuality, row.Quality);
        TableMgr.Tables.TbUnitStyle.Get(row.UnitStyleId).SetSpine(Comps.mSpineLeader, TableMgr.Tables.TbLeaderSkin.GetOrDefault(Store.GetLeaderUsingSkin(row.Id))?.SkinName,
            onLoaded: () => Store.SetSpineEquipments(Comps.mSpineLeader));
        Comps.mLeaderSkillInfoCompsSkillInfo.Refresh(row.Id, false);
        RefreshStats();
    }

    void RefreshStats()
    {
        var rows = TableMgr.Tables.TbStats.DataList;
        for (var i = 0; i < Comps.mSlimeStatsCompsSlimeStatsList.Count; i++)
        {
            var cell = Comps.mSlimeStatsCompsSlimeStatsList[i];
            var value = i < rows.Count ? Store.GetFinalStatsValue(rows[i].StatsType) : 0;
            var isShown = i < rows.Count && (rows[i].Growth || value > Store.GetInitialBaseStatsValue(rows[i].StatsType));
            cell.Root.SetActive(isShown);
            if (!isShown) continue;
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, rows[i].Icon);
            cell.mTmpName.Value = L10nHelper.Text(rows[i].Name);
            cell.mTmpvalue.Value = StatsValueFormatter.Format(rows[i].StatsType, value);
        }
    }
}
