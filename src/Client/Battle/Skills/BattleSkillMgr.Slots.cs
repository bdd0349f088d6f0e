namespace Halvost.Battle;

// What is in the slots, and how it is cast.
public sealed partial class BattleSkillMgr
{
    // Of the leader's hit points, in ten-thousandths, when luck heals him at a cast.
    const int healing = 500;

    void Listen()
    {
        eventListeners.AddListener<SkillAutoSwitchEvent>(e =>
        {
            if (e.BattleType == battleType) SwitchAutoSkill(e.Camp, e.Open);
        });
        eventListeners.AddListener<SkillInvokeEvent>(e =>
        {
            if (e.BattleType != battleType) return;
            if (e.Index != -1) InvokeSkillByIndex(e.Owner, e.Index);
            if (e.Id != -1) InvokeSkillById(e.Owner, e.Id);
        });
        // Other battles are fought with what the player had when they began.
        if (battleType != BattleType.MainLine) return;
        eventListeners.AddListener<LeaderUpgradeEvent>(e =>
        {
            if (GetLeader(BattleCamp.Player) is not { } leader || leader.CfgId != e.LeaderId) return;
            // It goes on as it is: a new one would be ready to cast at every level.
            if (GetSkillData(BattleCamp.Player)?.LeaderSkill is { } skill) skill.Level = e.NewLevel;
            else InitLeaderSkill(leader, e.NewLevel);
        });
        eventListeners.AddListener<ResetSkillCdEvent>(e => ResetSkillCd(e.Camp, e.Index));
        eventListeners.AddListener<UsingSkillChangeEvent>(OnSkillChanged);
        eventListeners.AddListener<UsingEquipChangeEvent>(OnGearChanged);
    }

    BattleData? MainData => ServiceMgr.GetService<IBattleDataHelper>().GetBattleData() as BattleData;

    void OnSkillChanged(UsingSkillChangeEvent e)
    {
        if (e.Index is < 0 or >= BattleSkillMgrData.SkillSlots) return;
        if (MainData is { } data) data.UsingSkills[e.Index] = e.SkillId;
        if (GetLeader(BattleCamp.Player) is { } leader) SetSkill(leader, e.Index, e.SkillId, e.SkillId == 0 ? 0 : DataMgr.Inst.GetSkillLevel(e.SkillId), newCd: true);
    }

    void OnGearChanged(UsingEquipChangeEvent e)
    {
        if (MainData is not { } data) return;
        if (e.IsWeapon) data.UsingWeaponId = e.Id;
        else data.UsingShieldId = e.Id;
        if (GetLeader(BattleCamp.Player) is not { } leader) return;
        var store = DataMgr.Inst;
        // Only what has changed: the other one may be in the middle of its work.
        InitEquipmentSkill(leader, e.IsWeapon ? e.Id : 0, store.GetWeaponLevel(e.Id), e.IsWeapon ? 0 : e.Id, store.GetArmorLevel(e.Id), newCd: true);
    }

    // ---- slots ----

    public void InitUsingSkills(Unit owner, IReadOnlyList<int> usingSkillIds, IReadOnlyList<int> usingSkillLevels)
    {
        for (var i = 0; i < usingSkillIds.Count; i++) SetSkill(owner, i, usingSkillIds[i], usingSkillLevels[i], newCd: false);
    }

    public void InitLeaderSkill(Unit owner, int leaderLevel)
    {
        if (GetSkillData(owner.Camp) is not { } data) return;
        if (data.LeaderSkill is { } old)
        {
            data.InvokeSkills.Remove(old);
            old.DeInit();
            data.LeaderSkill = null;
        }
        if (owner is not Leader leader || leaderLevel < TableMgr.Tables.TbCommon.Data.LeaderSkillUnlockLevel) return;
        var id = leader.CfgSkin?.Skill ?? 0;
        if (id == 0) id = TableMgr.Tables.TbLeader.GetOrDefault(owner.CfgId)?.Skill ?? 0;
        if (id != 0) data.LeaderSkill = CreateSkill(owner, id, leaderLevel, newCd: false);
    }

    public void InitEquipmentSkill(Unit owner, int usingWeaponId, int usingWeaponLevel, int usingArmorId, int usingArmorLevel, bool newCd)
    {
        var tables = TableMgr.Tables;
        if (!tables.TbCommon.Data.WeaponSkillEnable) return;
        if (usingWeaponId != 0) SetSkill(owner, BattleSkillMgrData.WeaponSlot, tables.TbWeapon.Get(usingWeaponId).SkillId, usingWeaponLevel, newCd);
        if (usingArmorId != 0) SetSkill(owner, BattleSkillMgrData.ArmorSlot, tables.TbArmor.Get(usingArmorId).SkillId, usingArmorLevel, newCd);
    }

    /// <param name="id">0 empties the slot.</param>
    /// <param name="newCd">It has to cool down first.</param>
    public void SetSkill(Unit owner, int slot, int id, int level, bool newCd)
    {
        if (GetSkillData(owner.Camp) is not { } data) return;
        if (data.UsingSkills[slot] is { } old)
        {
            data.UsingSkills[slot] = null;
            data.InvokeSkills.Remove(old);
            old.DeInit();
        }
        var skill = id == 0 ? null : CreateSkill(owner, id, level, newCd);
        if (newCd && skill is not null) data.InvokeSkills.Add(skill);
        data.UsingSkills[slot] = skill;
        data.RefreshStrategies(ServiceMgr, owner.Camp, GetLeader(owner.Camp));
        if (skill is not null) BattleSetSkillOver.SendEventMessage(skill);
    }

    Skill CreateSkill(Unit owner, int id, int level, bool newCd)
    {
        var cfg = TableMgr.Tables.TbSkill.Get(id);
        var skill = Make(cfg.Type);
        skill.Init(ServiceMgr, owner, cfg, level, newCd);
        skill.Index = ++index;
        return skill;
    }

    // ---- casting ----

    public void InvokeSkillByIndex(Unit owner, int slot)
    {
        if (GetSkillData(owner.Camp) is not { } data) return;
        if (slot is < 0 or >= BattleSkillMgrData.Slots || data.UsingSkills[slot] is not { } skill)
        {
            Log.Warn("未装备的技能");
            return;
        }
        if (!skill.CanInvoke)
        {
            Log.Warn("CD未到，无法触发");
            return;
        }
        // A tap may still mean the leader of the battle before.
        if (owner != skill.Owner || owner.IsDead) return;
        Cast(data, skill);
        if (slot < BattleSkillMgrData.SkillSlots) OnSkillInvoked(skill);
    }

    /// <summary>Casts a skill once that is in no slot.</summary>
    public void InvokeSkillById(Unit owner, int id)
    {
        if (GetSkillData(owner.Camp) is { } data && TableMgr.Tables.TbSkill.GetOrDefault(id) is not null)
            Cast(data, CreateSkill(owner, id, DataMgr.Inst.GetSkillLevel(id), newCd: false));
    }

    void Cast(BattleSkillMgrData data, Skill skill)
    {
        if (skill.View is null) skill.SetView(SkillViews.Create(ServiceMgr.GetService<IBattleSceneHelper>().SkillRoot, skill));
        else skill.View.Init(skill);
        skill.Invoke();
        if (!data.InvokeSkills.Contains(skill)) data.InvokeSkills.Add(skill);
    }

    void OnSkillInvoked(Skill skill)
    {
        var units = ServiceMgr.GetService<IBattleUnitHelper>();
        if (units.GetLeader(skill.Owner.Camp) is { } leader && BattleHelper.Happens(leader.GetStatsInt(StatsType.SkillHPR)))
            units.DoUnitDeltaHp(leader, leader, new(leader.GetStats(StatsType.HP) * healing / BattleHelper.One));
        BattleSkillInvoked.SendEventMessage(skill);
    }

    static Skill Make(SkillType type) => type switch
    {
        SkillType.Battlesphere => new SkillBattleSphere(),
        SkillType.MagicCoin => new SkillMagicCoin(),
        SkillType.SlimyPress => new SkillBigPress(),
        SkillType.Rage => new SkillRage(),
        SkillType.EggThrow => new SkillEggThrow(),
        SkillType.LightningStrikes => new SkillLightningStrikes(),
        SkillType.Reaper => new SkillReaper(),
        SkillType.SummonHydra => new SkillSummonHydra(),
        SkillType.GoblinTroops => new SkillTroops(),
        SkillType.MeteorSwarm => new SkillMeteorSwarm(),
        SkillType.BatBombardier => new SkillBombardier(),
        SkillType.DetonativeSlime => new SkillDetonativeSlime(),
        SkillType.Pyrokinesis => new SkillPyrokinesis(),
        SkillType.SummonEvilSpirit => new SkillSummonEvilSpirit(),
        SkillType.Terrify => new SkillTerrify(),
        SkillType.BirdStrike => new SkillBirdStrike(),
        SkillType.Blizzard => new SkillBlizzard(),
        SkillType.DarkClouds => new SkillDarkClouds(),
        SkillType.LordofHell => new SkillLordOfHell(),
        SkillType.Weapon => new SkillWeapon(),
        SkillType.Shield => new SkillShield(),
        SkillType.Explosion => new SkillLeaderExplosion(),
        SkillType.ThunderstormClouds => new SkillThunderstormClouds(),
        SkillType.BlockCounter => new SkillBlockCounter(),
        SkillType.DragonBreath => new SkillDragonBreath(),
        SkillType.MeteorShower => new SkillMeteorShower(),
        SkillType.HellSoldier => new SkillHellSoldier(),
        _ => throw new InvalidOperationException("Error SkillType"),
    };
}
