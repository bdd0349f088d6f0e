namespace Halvost.Game;

/// <summary>The leader's magic weapons, or his magic armours. He uses one of each.</summary>
public sealed class MagicGear(bool isWeapon) :
    Collectibles<IGear>(isWeapon ? PropsType.Weapon : PropsType.Armor, isWeapon ? StatsSystem.MagicWeapons : StatsSystem.MagicArmors)
{
    static Buf.MagicPropsData Data => MagicPropsService.Inst.MagicPropsData;

    /// <summary>What owning them raises.</summary>
    public StatsType Stat => isWeapon ? StatsType.ATK : StatsType.HP;

    public override MapField<int, int> Levels => isWeapon ? Data.WeaponsLevel : Data.ArmorsLevel;

    /// <summary>0 for none.</summary>
    public int UsingId => isWeapon ? Data.UsingWeaponId : Data.UsingArmorId;

    protected override IEnumerable<IGear> All => isWeapon ? TableMgr.Tables.TbWeapon.DataList : TableMgr.Tables.TbArmor.DataList;
    public override IGear Member(int id) => isWeapon ? TableMgr.Tables.TbWeapon.Get(id) : TableMgr.Tables.TbArmor.Get(id);

    protected override int CostOf(CfgShardsUpgrade step) => step.GearCost;
    public override Task Upgrade(int id) => MagicPropsService.Inst.RequestMagicPropsUpgrade(isWeapon, id);
    public Task Use(int id) => MagicPropsService.Inst.RequestUsingMagicPropsUpdate(isWeapon, id);

    /// <summary>Whether he has a piece, and wears none that is rarer or, of equals, higher.</summary>
    public bool BringsNew(int id) => IsOwned(id) && id != UsingId && (UsingId == 0 || (Member(id).Rarity, LevelOf(id)).CompareTo((Member(UsingId).Rarity, LevelOf(UsingId))) >= 0);

    /// <summary>Puts on a piece that is recommended, unless his own is better.</summary>
    public void Suggest(int id)
    {
        if (BringsNew(id)) Use(id).Forget();
    }
}
