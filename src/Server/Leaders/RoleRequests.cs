namespace Halvost.Server;

static class Roles
{
    /// <summary>A leader whom the player may raise and dress; refuses all others.</summary>
    public static RoleDetail Role(this Player player, int id)
    {
        Call.Require(!Unlocking.IsLocked(SystemUnLockType.RoleSkill, player.Data.SystemUnlockData.UnlockedSystems), reason: "leaders are locked");
        return player.Data.RoleData.RolesDetail.TryGetValue(id, out var role) ? role : throw new Refusal(ErrorCode.Error, $"leader {id} is not owned");
    }
}

sealed class UsingRoleUpdate : Handler<C2SUsingRoleUpdate, S2CUsingRoleUpdate>
{
    protected override S2CUsingRoleUpdate Answer(Call call, C2SUsingRoleUpdate request)
    {
        call.Player.Role(request.UsingRoleId);
        call.Player.Data.RoleData.UsingRoleId = request.UsingRoleId;
        return new();
    }
}

/// <summary>Each level brings a point for the first mastery tree.</summary>
sealed class RoleUpgrade : Handler<C2SRoleUpgrade, S2CRoleUpgrade>
{
    protected override S2CRoleUpgrade Answer(Call call, C2SRoleUpgrade request)
    {
        var (player, role, add) = (call.Player, call.Player.Role(request.Id), request.AddLevel);
        Call.Require(add >= 1 && add <= LeaderGrowth.Cap(role.Star) - role.Level, reason: $"{add} levels above {role.Level} with {role.Star} stars");
        var (bonus, price) = (player.Stat(StatsType.ExpBonus), BigInteger.Zero);
        for (var level = role.Level; level < role.Level + add; level++) price += LeaderGrowth.Price(level, bonus);
        var paid = player.Bag.Pay(TableMgr.Tables.TbCommon.Data.LeaderUpgradeCostId, price);
        var got = player.Bag.Add(PropsType.CP, add);
        role.Level += add;
        player.Did(TaskActionType.UngradeSlime, add);
        return new() { RoleDetail = role, CostDatas = { paid.Costs }, DropDatas = { got.Gains } };
    }

    // He may have risen further since.
    protected override S2CRoleUpgrade Repeated(Player player, S2CRoleUpgrade reply)
    {
        reply.RoleDetail = player.Data.RoleData.RolesDetail[reply.RoleDetail.Id];
        return reply;
    }
}

/// <summary>Each star brings a point for the second tree. The answer has no room for it.</summary>
sealed class RoleBreakthrough : Handler<C2SRoleBreakthrough, S2CRoleBreakthrough>
{
    protected override S2CRoleBreakthrough Answer(Call call, C2SRoleBreakthrough request)
    {
        var (player, role, common) = (call.Player, call.Player.Role(request.Id), TableMgr.Tables.TbCommon.Data);
        Call.Require(role.Star < common.LeaderMaxBreak, reason: "there is no further star");
        Call.Require(role.Level >= LeaderGrowth.Cap(role.Star), reason: $"level {role.Level} is too low");
        role.Star++;
        var paid = player.Bag.Pay(common.LeaderBreakCostId, LeaderGrowth.StarPrice(role.Star));
        call.PushAfter(new S2CMsgPropsDatUpdate { DropDatas = { player.Bag.Add(PropsType.PP, 1).Gains } });
        return new() { RoleDetail = role, CostDatas = { paid.Costs } };
    }

    protected override S2CRoleBreakthrough Repeated(Player player, S2CRoleBreakthrough reply)
    {
        reply.RoleDetail = player.Data.RoleData.RolesDetail[reply.RoleDetail.Id];
        return reply;
    }
}

sealed class RoleExchangeSkin : Handler<C2SRoleExchangeSkin, S2CRoleExchangeSkin>
{
    protected override S2CRoleExchangeSkin Answer(Call call, C2SRoleExchangeSkin request)
    {
        var (player, role, skin) = (call.Player, call.Player.Role(request.Id), TableMgr.Tables.TbLeaderSkin.GetOrDefault(request.SkinId));
        Call.Require(skin is { ShardsId: not 0 } && skin.LeaderId == role.Id, reason: $"nothing is exchanged for outfit {request.SkinId}");
        Call.Require(player.Bag.Count(skin!.Id).IsZero, ErrorCode.ShopItemLimit);
        var paid = player.Bag.Pay(skin.ShardsId, skin.ShardsNum);
        return new() { DropDatas = { player.Bag.Add(skin.Id, 1).Gains }, CostDatas = { paid.Costs } };
    }
}

sealed class RoleSwitchSkin : Handler<C2SRoleSwitchSkin, S2CRoleSwitchSkin>
{
    protected override S2CRoleSwitchSkin Answer(Call call, C2SRoleSwitchSkin request)
    {
        var (player, role, id) = (call.Player, call.Player.Role(request.Id), request.SkinId);
        Call.Require(id == 0 || TableMgr.Tables.TbLeaderSkin.GetOrDefault(id)?.LeaderId == role.Id && player.Bag.Count(id).Sign > 0, reason: $"outfit {id} is not his");
        role.UsingSkin = id;
        return new() { RoleDetail = role };
    }

    protected override S2CRoleSwitchSkin Repeated(Player player, S2CRoleSwitchSkin reply)
    {
        reply.RoleDetail = player.Data.RoleData.RolesDetail[reply.RoleDetail.Id];
        return reply;
    }
}
