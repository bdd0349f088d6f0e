namespace Halvost.Server;

/// <summary>Flowers of the dream, once a day.</summary>
sealed class TraitDailyItem : Handler<C2SGetTraitDailyItem, S2CGetTraitDailyItem>
{
    protected override S2CGetTraitDailyItem Answer(Call call, C2SGetTraitDailyItem request)
    {
        var (player, data) = (call.Player, call.Player.Data.StageData);
        Call.Require(player.IsOpen(SystemUnLockType.TraitStage), reason: "the dream is locked");
        Call.Require(!data.GotTraitDailyItem, ErrorCode.RewardReceived);
        data.GotTraitDailyItem = true;
        return new() { StageData = data, DropDatas = { player.Bag.Add([TableMgr.Tables.TbTraitStage.Data.DailyItem]).Gains } };
    }
}
