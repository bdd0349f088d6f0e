using System.Numerics;
using Cfg;
using Cfg.Battle;
using Halvost.Game;

namespace Halvost.Battle;

// The player's side.
public sealed partial class BattleUnitMgr
{
    static readonly StatsType[] allStats = Enum.GetValues<StatsType>();

    readonly PetStrategies strategies;

    public Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId)
    {
        var leader = Leader = new();
        var style = TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbLeader.Get(leaderId).UnitStyleId);
        leader.Init(ServicesMgr, camp, leaderId, style, BattleHelper.BulletOf(style), false, DataMgr.Inst.GetAllUsingEquipments());
        leader.SetSkin(leaderSkinId);
        RefreshLeaderStats();
        BattleHelper.Show(leader);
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
            strategies.Refresh(Leader, Pets);
            return;
        }
        var place = TableMgr.Tables.TbCommon.Data.PetDeltaPos[index];
        var pet = new Pet { DeltaPosX = (int)MathF.Floor(place.X), DeltaPosY = (int)MathF.Floor(place.Y) };
        (pet.SPosX, pet.PosY) = ((Leader?.SPosX ?? 0) + pet.DeltaPosX * 100, pet.DeltaPosY);
        var style = TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbPet.Get(petId).UnitStyleId);
        pet.Init(ServicesMgr, BattleCamp.Player, petId, style, BattleHelper.BulletOf(style), false, null);
        Pets[index] = pet;
        RefreshUsingPetBaseStats(index);
        strategies.Refresh(Leader, Pets);
        BattleHelper.Show(pet);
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
