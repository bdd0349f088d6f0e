namespace Halvost.Game;

public sealed partial class DataMgr
{
    // ---- magic weapons and armours ----

    public MagicGear Weapons { get; } = new(isWeapon: true);
    public MagicGear Armors { get; } = new(isWeapon: false);

    public int GetWeaponLevel(int id) => Weapons.LevelOf(id);
    public int GetArmorLevel(int id) => Armors.LevelOf(id);
    public bool IsWeaponOwned(int id) => Weapons.IsOwned(id);
    public bool IsArmorOwned(int id) => Armors.IsOwned(id);
    public int GetWeaponNum(int id) => Weapons.CopiesOf(id);
    public int GetArmorNum(int id) => Armors.CopiesOf(id);
    public (int Level, int Copies) GetEquipWeaponLvAndNum(int id) => (GetWeaponLevel(id), GetWeaponNum(id));
    public (int Level, int Copies) GetEquipArmorLvAndNum(int id) => (GetArmorLevel(id), GetArmorNum(id));

    public Task UpgradeWeapon(int id) => Weapons.Upgrade(id);
    public Task UpgradeArmor(int id) => Armors.Upgrade(id);
    public Task UpgradeWeaponAll() => Weapons.Upgrade(0);
    public Task UpgradeArmorAll() => Armors.Upgrade(0);
    public Task EquipWeapon(int id) => Weapons.Use(id);
    public Task EquipArmor(int id) => Armors.Use(id);

    /// <summary>What owning all these pieces adds, in ten-thousandths.</summary>
    public BigInteger GetOwnedWeaponTotalStats() => StatsSources.OwnedWeapons(MagicPropsService.Inst.MagicPropsData);
    public BigInteger GetOwnedArmorTotalStats() => StatsSources.OwnedArmors(MagicPropsService.Inst.MagicPropsData);

    public void InitEquip() => RefreshEquipmentStats();

    /// <summary>After a change of levels or of the piece in use.</summary>
    public void RefreshEquipmentStats() => RefreshStats(StatsSystem.MagicWeapons, StatsSystem.MagicArmors);

    [Stats<EuipStatsValueChange>(StatsSystem.MagicWeapons)]
    void FillWeaponStats(StatsEffects sum) => StatsSources.MagicWeapons(sum, MagicPropsService.Inst.MagicPropsData);

    [Stats<EuipStatsValueChange>(StatsSystem.MagicArmors)]
    void FillArmorStats(StatsEffects sum) => StatsSources.MagicArmors(sum, MagicPropsService.Inst.MagicPropsData);

    // ---- enhancement of the merge board's equipment ----

    public int GetEquipmentEnhancePosLevel(int type, int pos) => EnhanceOf(type) is { } places && pos < places.Levels.Count ? places.Levels[pos] : 0;
    public int GetEquipmentEnhancePosBreakNum(int type, int pos) => EnhanceOf(type) is { } places && pos < places.BreakNums.Count ? places.BreakNums[pos] : 0;

    static EnhanceData? EnhanceOf(int type) =>
        EquipmentEnhanceService.Inst.EquipmentEnhanceData.TypeEnhanceData.TryGetValue(type, out var places) ? places : null;

    /// <summary>A place opens with the level of the piece that the leader wears.</summary>
    public bool IsEquipmentEnhancePosLocked(int type, int pos) =>
        GetUsingEquipmentLevel((EquipmentType)type) < TableMgr.Tables.TbEquipmentEnhance.Get((EquipmentType)type).UnlockLevels[pos];

    /// <summary>Whether a place stops at that level until its next break is paid.</summary>
    public bool IsEquipmentEnhancePosLevelNeedBreak(int type, int pos, int level) =>
        Enhancing.NextBreak(TableMgr.Tables.TbEquipmentEnhance.Get((EquipmentType)type), pos, GetEquipmentEnhancePosBreakNum(type, pos)) == level;

    /// <param name="preAddLevel">Levels that a window has added and not sent yet.</param>
    public (bool IsDue, int EquipLevel, Item Cost) GetEquipmentEnhancePosNeedBreakCost(int type, int pos, int preAddLevel)
    {
        var breaks = TableMgr.Tables.TbEquipmentEnhance.Get((EquipmentType)type).BreakCost[pos];
        var level = GetEquipmentEnhancePosLevel(type, pos) + preAddLevel;
        return IsEquipmentEnhancePosLevelNeedBreak(type, pos, level) ? (true, breaks[level].EquipLevel, breaks[level].Cost) : (false, 0, new());
    }

    public void InitEquipmentEnhance() => RefreshEnhanceStatsValues();

    public void RefreshEnhanceStatsValues() => RefreshStats(StatsSystem.CombineEnhance);

    [Stats<CombineEnhanceStatsChange>(StatsSystem.CombineEnhance)]
    void FillEnhanceStats(StatsEffects sum) => StatsSources.CombineEnhance(sum, EquipmentEnhanceService.Inst.EquipmentEnhanceData);
}
