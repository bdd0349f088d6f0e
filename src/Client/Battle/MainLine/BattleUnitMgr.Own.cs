namespace Halvost.Battle;

// The player's side.
public sealed partial class BattleUnitMgr
{
    readonly PetStrategies strategies;

    public Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId)
    {
        var leader = Leader = BattleHelper.CreateLeader<Leader>(ServicesMgr, camp, leaderId, leaderSkinId, DataMgr.Inst.GetAllUsingEquipments(), LeaderStats);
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
        var old = Pets[index];
        RemovePet(index);
        if (petId == 0)
        {
            strategies.Refresh(Leader, Pets);
            if (old is not null) BattleSetPetOverEvent.SendEventMessage(runner.BattleType, old);
            return;
        }
        var pet = Pets[index] = BattleHelper.CreatePet(ServicesMgr, BattleCamp.Player, Leader, index, petId, type => DataMgr.Inst.GetPetStatsValue(petId, type));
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
        if (Leader is not null) BattleHelper.SetStats(Leader, LeaderStats);
    }

    static BigInteger LeaderStats(StatsType type) => DataMgr.Inst.GetFinalStatsValue(type);

    public void RefreshUsingPetBaseStats(int index)
    {
        if (Pets[index] is { } pet) BattleHelper.SetStats(pet, type => DataMgr.Inst.GetPetStatsValue(pet.CfgId, type));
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
