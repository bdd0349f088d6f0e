namespace Halvost.Game;

public sealed partial class DataMgr
{
    readonly Dictionary<PetTag, int> usingPetStrategies = [];

    public Loadout Pets { get; } = new PetLoadout();

    public int GetPetLevel(int id) => Pets.LevelOf(id);
    public bool IsPetOwned(int id) => Pets.IsOwned(id);
    public bool IsPetUsing(int id) => Pets.IsUsing(id);
    public int GetPetNum(int id) => Pets.CopiesOf(id);
    public (int Copies, int Need) GetPetUpgradeInfo(int id) => Pets.NextLevel(id);
    public bool CheckPetCanUpgrade(int id) => Pets.CanUpgrade(id);
    public bool HasPetCanUpgrade() => Pets.CanUpgradeAny;
    public BigInteger GetPetAtkEnlarge(int id) => Pets.OwnedEffect(id);
    public (int Owned, int Total) GetPetStrategyAllNum(PetTag tag) => Pets.PointsOf(TableMgr.Tables.TbPetStrategy.Get(tag));

    /// <param name="petId">0 empties the slot.</param>
    public void ChangeUsingPet(int index, int petId) => Pets.Use(index, petId);
    public void SetUsingPet(IReadOnlyList<int> slots) => Pets.Use(slots);
    public void ApplyPets(IEnumerable<int> pets) => Pets.UseFirst(pets);
    public void ApplyPetStrategy(PetTag tag) => ApplyPets(TableMgr.Tables.TbPetStrategy.Get(tag).Pets);
    public Task UpgradePetLevel(int id) => Pets.Upgrade(id);
    public Task UpgradeAllPetLevelToMax() => Pets.Upgrade(0);

    /// <summary>Points of each tag. The map is filled anew by the next call.</summary>
    /// <param name="pets">Without it, the pets in use.</param>
    public IReadOnlyDictionary<PetTag, int> GetPetsStrategy(IEnumerable<int>? pets = null) =>
        StatsSources.PetStrategyPoints(pets ?? Data.PetData.UsingPetIds, usingPetStrategies);

    public int[] GetUsingPetLevels(IReadOnlyCollection<int> ids) => [.. ids.Select(id => id == 0 ? 0 : GetPetLevel(id))];

    public void InitPet()
    {
        RefreshStats(StatsSystem.Pets, StatsSystem.PetStrategy);
        RefreshPetSiteCount();
    }

    [Stats<PetStatsUpdateEvent>(StatsSystem.Pets)]
    void FillPetStats(StatsEffects sum) => StatsSources.Pets(sum, PetService.Inst.PetData);

    [Stats<PetStatsUpdateEvent>(StatsSystem.PetStrategy)]
    void FillPetStrategyStats(StatsEffects sum) => StatsSources.PetStrategy(sum, Data.PetData.UsingPetIds);

    /// <summary>Opens the slots that the stages passed have earned; the server will say the same at the next login.</summary>
    public void RefreshPetSiteCount()
    {
        var count = Unlocking.SlotCount(TableMgr.Tables.TbCommon.Data.PetSiteUnlockStageIds, SystemUnLockType.Pet, PassedMainStage, OpenSystems);
        if (Data.PetData.UnlockedPetSiteCount >= count) return;
        PetService.Inst.PetData.PetSiteCount = count;
        PetSiteCountUpdateEvent.SendEventMessage();
        Log.Info("<color=yellow>解锁了同伴位</color>");
    }

    /// <summary>Tells what opens a slot: the pets themselves, or a stage.</summary>
    public void SendPetUnlockTips(int index)
    {
        string tip;
        if (index > 0) tip = SystemUnLockMgr.GetStageTip(TableMgr.Tables.TbCommon.Data.PetSiteUnlockStageIds[index]);
        else SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Pet, out tip);
        ShowCommonTipsEvent.SendEventMessage(tip);
    }

    /// <summary>A pet's value in a fight. Some stats are its own, the rest is its owner's.</summary>
    /// <param name="level">0 for the player's own pet at its level.</param>
    /// <param name="owner">The final stats of another player, as he sends them; without it, the player's own.</param>
    public BigInteger GetPetStatsValue(int petId, StatsType type, int level = 0, IDictionary<int, string>? owner = null) =>
        PetStats.Value(TableMgr.Tables.TbPet.Get(petId), type, level > 0 ? level : GetPetLevel(petId),
            owner is null ? stat => GetFinalStatsValue(stat) : stat => owner.TryGetValue((int)stat, out var text) && ExternalTypeUtil.TryParse(text, out var value) ? value : 0);

    public BigInteger GetPetFightPower(int petId) => GetPetFightPower(petId, 0, null);

    public BigInteger GetPetFightPower(int petId, int level, IDictionary<int, string>? owner) => PetStats.FightPower(type => GetPetStatsValue(petId, type, level, owner));
}
