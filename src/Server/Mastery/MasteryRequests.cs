namespace Halvost.Server;

sealed class MasteryFeature : Feature
{
    internal static void RequireOpen(Player player, bool isPromotion)
    {
        var system = isPromotion ? SystemUnLockType.MasteryPromotion : SystemUnLockType.MasteryCommon;
        Call.Require(!Unlocking.IsLocked(system, player.Data.SystemUnlockData.UnlockedSystems), reason: $"{system} is locked");
    }
}

sealed class MasteryUpgrade : Handler<C2SMasteryUpgrade, S2CMasteryUpgrade>
{
    protected override S2CMasteryUpgrade Answer(Call call, C2SMasteryUpgrade request)
    {
        var (player, data, add) = (call.Player, call.Player.Data.MasteryData, request.AddLevel);
        var node = TableMgr.Tables.TbMastery.GetOrDefault(request.Id) ?? throw new Refusal(ErrorCode.Error, $"there is no node {request.Id}");
        MasteryFeature.RequireOpen(player, node.IsPromotion);
        var level = data.MasteryLevel.GetValueOrDefault(node.Id);
        Call.Require(add >= 1 && add <= node.MaxLevel - level, reason: $"{add} levels above {level}");
        Call.Require(MasteryTree.CanRise(node, data.MasteryLevel), reason: $"node {node.Id} is closed");
        var paid = player.Bag.Pay(MasteryTree.PointsOf(node.IsPromotion), (BigInteger)node.Cost * add);
        data.MasteryLevel[node.Id] = level + add;
        return new() { MasteryData = data, CostDatas = { paid.Costs } };
    }
}

sealed class MasteryReset : Handler<C2SMasteryReset, S2CMasteryReset>
{
    protected override S2CMasteryReset Answer(Call call, C2SMasteryReset request)
    {
        var (player, levels, isPromotion) = (call.Player, call.Player.Data.MasteryData.MasteryLevel, !request.IsCommon);
        MasteryFeature.RequireOpen(player, isPromotion);
        var spent = MasteryTree.Spent(levels, isPromotion);
        var paid = player.Bag.Pay(PropsType.Gem, spent > 0 ? TableMgr.Tables.TbCommon.Data.MasteryResetCost : 0);
        var got = player.Bag.Add(MasteryTree.PointsOf(isPromotion), spent);
        foreach (var node in TableMgr.Tables.TbMastery.DataList)
            if (node.IsPromotion == isPromotion) levels.Remove(node.Id);
        return new() { MasteryData = player.Data.MasteryData, DropDatas = { got.Gains }, CostDatas = { paid.Costs } };
    }
}
