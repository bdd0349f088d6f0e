namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefEquipRedPoint() => Badge(CheckGearBadge).Ask();

    [Badge(PropsType.Weapon, PropsType.Armor)]
    void CheckGearBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.GearSummon);
        var shards = TableMgr.Tables.TbShardsUpgrade;
        Show(RedDotMgr.SlimeWeaponEnhance, isOpen && TableMgr.Tables.TbWeapon.DataList.Exists(r => GetWeaponNum(r.Id) >= shards.GetByLevel(GetWeaponLevel(r.Id))?.GearCost));
        Show(RedDotMgr.SlimeArmorEnhance, isOpen && TableMgr.Tables.TbArmor.DataList.Exists(r => GetArmorNum(r.Id) >= shards.GetByLevel(GetArmorLevel(r.Id))?.GearCost));
    }
}
