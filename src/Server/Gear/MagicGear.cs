namespace Halvost.Server;

sealed class UsingMagicPropsUpdate : Handler<C2SUsingMagicPropsUpdate, S2CUsingMagicPropsUpdate>
{
    protected override S2CUsingMagicPropsUpdate Answer(Call call, C2SUsingMagicPropsUpdate request)
    {
        var data = call.Player.Data.MagicPropsData;
        Loadouts.RequireOpen(call.Player, request.IsWeapon ? SystemUnLockType.Weapon : SystemUnLockType.Armor);
        Call.Require((request.IsWeapon ? data.WeaponsLevel : data.ArmorsLevel).ContainsKey(request.Id), reason: $"{request.Id} is not owned");
        if (request.IsWeapon) data.UsingWeaponId = request.Id;
        else data.UsingArmorId = request.Id;
        return new();
    }
}

sealed class MagicPropsUpgrade : Handler<C2SMagicPropsUpgrade, S2CMagicPropsUpgrade>
{
    protected override S2CMagicPropsUpgrade Answer(Call call, C2SMagicPropsUpgrade request)
    {
        var (player, data) = (call.Player, call.Player.Data.MagicPropsData);
        var (risen, paid) = request.IsWeapon
            ? Loadouts.Upgrade(player, SystemUnLockType.Weapon, PropsType.Weapon, data.WeaponsLevel, step => step.GearCost, request.Id)
            : Loadouts.Upgrade(player, SystemUnLockType.Armor, PropsType.Armor, data.ArmorsLevel, step => step.GearCost, request.Id);
        return new() { MagicPropsLevel = { risen }, CostDatas = { paid.Costs } };
    }
}
