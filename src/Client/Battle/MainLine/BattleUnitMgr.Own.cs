using System.Numerics;
using Cfg;
using Cfg.Battle;
using Halvost.Game;

namespace Halvost.Battle;

// The player's side.
public sealed partial class BattleUnitMgr
{
    static readonly StatsType[] allStats = Enum.GetValues<StatsType>();

    readonly int[] petIds = new int[5];
    readonly Dictionary<PetTag, int> petStrategies = [];
    readonly List<int> petStrategyRelicIndexes = [];

    static CfgBullet? BulletOf(CfgUnitStyle style) => style.Bullet == 0 ? null : TableMgr.Tables.TbBullet.Get(style.Bullet);

    public Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId)
    {
        var leader = Leader = new();
        var style = TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbLeader.Get(leaderId).UnitStyleId);
        leader.Init(ServicesMgr, camp, leaderId, style, BulletOf(style), false, DataMgr.Inst.GetAllUsingEquipments());
        leader.SetSkin(leaderSkinId);
        RefreshLeaderStats();
        leader.SetView(BattleHelper.CreateUnitView(UnitParent, leader, style.ResPath, leader.CfgSkin is { SkinName.Length: > 0 } skin ? skin.SkinName : style.Skin));
        BattleUnitCreated.SendEventMessage(BattleType.MainLine, leader);
        return leader;
    }

    public void CreatePets(BattleCamp camp, IReadOnlyList<int> usingPets, IReadOnlyList<int> petLevels)
    {
        for (var i = 0; i < usingPets.Count; i++)
            if (usingPets[i] != 0) SetPet(i, usingPets[i]);
    }

    public void SetPet(int index, int petId)
    {
        RemovePet(index);
        if (petId == 0)
        {
            RefreshPetStrategies();
            return;
        }
        var place = TableMgr.Tables.TbCommon.Data.PetDeltaPos[index];
        var pet = new Pet { DeltaPosX = (int)MathF.Floor(place.X), DeltaPosY = (int)MathF.Floor(place.Y) };
        (pet.SPosX, pet.PosY) = ((Leader?.SPosX ?? 0) + pet.DeltaPosX * 100, pet.DeltaPosY);
        var style = TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbPet.Get(petId).UnitStyleId);
        pet.Init(ServicesMgr, BattleCamp.Player, petId, style, BulletOf(style), false, null);
        Pets[index] = pet;
        RefreshUsingPetBaseStats(index);
        RefreshPetStrategies();
        pet.SetView(BattleHelper.CreateUnitView(UnitParent, pet, style.ResPath, style.Skin));
        BattleSetPetOverEvent.SendEventMessage(BattleType.MainLine, pet);
        BattleUnitCreated.SendEventMessage(BattleType.MainLine, pet);
    }

    public void RemovePet(int index)
    {
        BattleHelper.ReleaseUnitView(Pets[index]);
        Pets[index] = null;
    }

    public void RemoveAllPets()
    {
        for (var i = 0; i < Pets.Length; i++) RemovePet(i);
    }

    // ---- stats ----

    void RefreshStats()
    {
        RefreshLeaderStats();
        for (var i = 0; i < Pets.Length; i++) RefreshUsingPetBaseStats(i);
    }

    public void RefreshLeaderStats()
    {
        if (Leader is null) return;
        foreach (var type in allStats) Leader.SetBaseStats(type, DataMgr.Inst.GetFinalStatsValue(type), false);
    }

    public void RefreshUsingPetBaseStats(int index)
    {
        if (Pets[index] is not { } pet) return;
        foreach (var type in allStats) pet.SetBaseStats(type, DataMgr.Inst.GetPetStatsValue(pet.CfgId, type), false);
    }

    /// <summary>Pets of one family in use together strengthen the leader.</summary>
    public void RefreshPetStrategies()
    {
        ClearPetStrategy(Leader);
        if (Leader is null) return;
        for (var i = 0; i < Pets.Length; i++) petIds[i] = Pets[i]?.CfgId ?? 0;
        foreach (var (tag, count) in DataMgr.Inst.GetPetsStrategy(petIds)) petStrategies[tag] = count;
        foreach (var (tag, count) in petStrategies)
        {
            Apply(Leader, tag, count, 1);
            var relics = TableMgr.Tables.TbPetStrategy.Get(tag).Relic;
            for (var i = 0; i < relics.Count && i < count; i++)
                if (relics[i] != 0 && ServicesMgr.FindService<IBattleRelicHelper>() is { } service) petStrategyRelicIndexes.Add(service.AddExtraRelic(Leader, relics[i]));
        }
    }

    public void ClearPetStrategy(Unit? target)
    {
        if (target is not null)
            foreach (var (tag, count) in petStrategies) Apply(target, tag, count, -1);
        petStrategies.Clear();
        foreach (var key in petStrategyRelicIndexes) ServicesMgr.FindService<IBattleRelicHelper>()?.RemoveExtraRelic(BattleCamp.Player, key);
        petStrategyRelicIndexes.Clear();
    }

    static void Apply(Unit unit, PetTag tag, int count, int sign)
    {
        var levels = TableMgr.Tables.TbPetStrategy.Get(tag).Effects;
        for (var i = 0; i < levels.Count && i < count; i++)
            foreach (var add in levels[i])
            {
                if (add.IsRatio) unit.ChangeStatsDeltaPercent(add.Type, sign * (long)add.Value);
                else unit.ChangeStatsDeltaValue(add.Type, sign * add.Value);
            }
    }

    // ---- changes at home ----

    void OnEquipped(CombineEquipmentUpdateEvent e)
    {
        Leader?.ReplaceEquipments(e.Type, e.Level);
        CreateLeaderUpgradeEff();
    }

    void OnEnhanced()
    {
        RefreshLeaderStats();
        CreateLeaderUpgradeEff();
    }

    void OnPetChanged(UsingPetChangeEvent e)
    {
        if (e.Index < 0 || e.Index >= Pets.Length) return;
        runner.Data.UsingPetIds[e.Index] = e.PetId;
        if (Leader is not null) SetPet(e.Index, e.PetId);
    }

    void CreateLeaderUpgradeEff()
    {
        if (Leader is null) return;
        if (Leader.View is { } view) ServicesMgr.GetService<IBattleEffectHelper>().CreateEffect(EffectPaths.LeaderUpgrade, view.Node);
        SounndPlayEvent.SendEventMessage(SoundType.CharacterUpgrade);
    }
}
