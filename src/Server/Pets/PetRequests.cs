namespace Halvost.Server;

sealed class UsingPetsUpdate : Handler<C2SUsingPetsUpdate, S2CUsingPetsUpdate>
{
    protected override S2CUsingPetsUpdate Answer(Call call, C2SUsingPetsUpdate request)
    {
        var data = call.Player.Data.PetData;
        Loadouts.Use(call.Player, SystemUnLockType.Pet, data.UsingPetIds, data.PetSiteCount, data.PetsLevel, request.Ids);
        return new();
    }
}

sealed class PetUpgrade : Handler<C2SPetUpgrade, S2CPetUpgrade>
{
    protected override S2CPetUpgrade Answer(Call call, C2SPetUpgrade request)
    {
        var player = call.Player;
        var (risen, paid) = Loadouts.Upgrade(player, SystemUnLockType.Pet, PropsType.Pet, player.Data.PetData.PetsLevel, step => step.PetCost, request.Id);
        return new() { PetsLevel = { risen }, CostDatas = { paid.Costs } };
    }

    protected override S2CPetUpgrade Repeated(Player player, S2CPetUpgrade reply)
    {
        Loadouts.Renew(reply.PetsLevel, player.Data.PetData.PetsLevel);
        return reply;
    }
}
