namespace Halvost.Game;

/// <summary>The pets that the player owns and uses. A pet is owned when it has a level.</summary>
[Service(150)]
public sealed partial class PetService : Service<PetService>
{
    public PetData PetData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        PetData = login.PetData ?? new();
        DataMgr.Inst.InitPet();
    }

    /// <summary>Raises a pet by one level, or with 0 all of them as far as their copies go. A refusal changes nothing.</summary>
    public async Task<Result<S2CPetUpgrade>> RequestPetUpgrade(int id)
    {
        var result = await Ask<S2CPetUpgrade>(new C2SPetUpgrade { Id = id }, quiet: true);
        if (!result.Ok) return result;
        foreach (var (pet, level) in result.Reply!.PetsLevel)
        {
            var old = PetData.PetsLevel.TryGetValue(pet, out var known) ? known : level;
            PetData.PetsLevel[pet] = level;
            if (old < level) PetUpgrade.SendEventMessage(pet, level);
        }
        DataMgr.Inst.RefreshStats(StatsSystem.Pets);
        return result;
    }

    /// <param name="usingPetIds">Every slot, 0 for an empty one.</param>
    public async Task<Result<S2CUsingPetsUpdate>> RequestUsingPetUpdate(IReadOnlyList<int> usingPetIds)
    {
        var result = await Ask<S2CUsingPetsUpdate>(new C2SUsingPetsUpdate { Ids = { usingPetIds } }, quiet: true);
        if (!result.Ok) return result;
        PetData.UsingPetIds.Clear();
        PetData.UsingPetIds.Add(usingPetIds);
        DataMgr.Inst.RefreshStats(StatsSystem.PetStrategy);
        return result;
    }
}
