using System.Numerics;
using Cfg;
using Halvost.Rules;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    readonly Dictionary<PetTag, int> usingPetStrategies = [];

    public int GetPetLevel(int id) => Data.PetData.PetsLevel.TryGetValue(id, out var level) ? level : 1;
    public bool IsPetOwned(int id) => Data.PetData.PetsLevel.ContainsKey(id);
    public bool IsPetUsing(int id) => Data.PetData.UsingPetIds.Contains(id);
    public int GetPetNum(int id) => (int)GetPropsNum(PropsType.Pet, id);

    /// <summary>Copies held, and those that the next level asks for; -1 at the top.</summary>
    public (int Copies, int Need) GetPetUpgradeInfo(int id) =>
        (GetPetNum(id), TableMgr.Tables.TbShardsUpgrade.GetByLevel(GetPetLevel(id))?.PetCost ?? -1);

    public bool CheckPetCanUpgrade(int id) => GetPetUpgradeInfo(id) is var (copies, need) && need >= 1 && copies >= need;
    public bool HasPetCanUpgrade() => Data.PetData.PetsLevel.Keys.Any(CheckPetCanUpgrade);

    /// <summary>What owning the pet adds to attack and hit points, in ten-thousandths.</summary>
    public BigInteger GetPetAtkEnlarge(int id) => TableMgr.Tables.TbPet.Get(id).OwnedEffect.GetValue(GetPetLevel(id));

    /// <summary>Points of each tag. The map is filled anew by the next call.</summary>
    /// <param name="pets">Without it, the pets in use.</param>
    public IReadOnlyDictionary<PetTag, int> GetPetsStrategy(IEnumerable<int>? pets = null) =>
        StatsSources.PetStrategyPoints(pets ?? Data.PetData.UsingPetIds, usingPetStrategies);

    public (int Owned, int Total) GetPetStrategyAllNum(PetTag tag)
    {
        var (owned, total) = (0, 0);
        foreach (var id in TableMgr.Tables.TbPetStrategy.Get(tag).Pets)
        {
            var points = TableMgr.Tables.TbPet.Get(id).TagNum;
            total += points;
            if (IsPetOwned(id)) owned += points;
        }
        return (owned, total);
    }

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

    /// <summary>A pet's value in a fight. Some stats are its own, the rest is its owner's.</summary>
    /// <param name="level">0 for the player's own pet at its level.</param>
    /// <param name="owner">The final stats of another player, as he sends them; without it, the player's own.</param>
    public BigInteger GetPetStatsValue(int petId, StatsType type, int level = 0, IDictionary<int, string>? owner = null) =>
        PetStats.Value(TableMgr.Tables.TbPet.Get(petId), type, level > 0 ? level : GetPetLevel(petId),
            owner is null ? stat => GetFinalStatsValue(stat) : stat => owner.TryGetValue((int)stat, out var text) && ExternalTypeUtil.TryParse(text, out var value) ? value : 0);

    public BigInteger GetPetFightPower(int petId) => GetPetFightPower(petId, 0, null);

    public BigInteger GetPetFightPower(int petId, int level, IDictionary<int, string>? owner)
    {
        return StatsModel.FightPower(Of(StatsType.ATK), Of(StatsType.HP), Of(StatsType.ASPD), Of(StatsType.CHC), Of(StatsType.CHD), Of(StatsType.DS), Of(StatsType.TS));
        BigInteger Of(StatsType type) => GetPetStatsValue(petId, type, level, owner);
    }
}
