namespace Halvost.Server;

sealed class GetDragon : Handler<C2SGetDragonFightData, S2CGetDragonFightData>
{
    protected override S2CGetDragonFightData Answer(Call call, C2SGetDragonFightData request)
    {
        Call.Require(call.Player.IsOpen(SystemUnLockType.DragonFight), reason: "the dragon is not open yet");
        return new() { DragonFightData = DragonFeature.DataFor(call.Player) ?? throw new Refusal(ErrorCode.GuildNotExist, "in no guild") };
    }

    // The dragon of now is worth more than that of the first answer.
    protected override S2CGetDragonFightData Repeated(Player player, S2CGetDragonFightData reply) => new() { DragonFightData = DragonFeature.DataFor(player) ?? reply.DragonFightData };
}

/// <summary>A fight is over. Its log tells what the dragon has lost.</summary>
sealed class SettleDragonFight : Handler<C2SSettleDragonFight, S2CSettleDragonFight>
{
    protected override S2CSettleDragonFight Answer(Call call, C2SSettleDragonFight request)
    {
        var (player, guilds) = (call.Player, call.Guilds());
        Call.Require(player.IsOpen(SystemUnLockType.DragonFight), reason: "the dragon is not open yet");
        var (guild, _) = GuildChecks.Own(player, guilds);
        var (own, config, dragon) = (player.Own.Dragon, TableMgr.Tables.TbDragonFight.Data, Guilds.DragonOf(guild, call.Now));
        var paid = new Receipt();
        if (own.Fights < config.FreeFightNum + More(player, 0) + More(player, 2)) own.Fights++;
        else paid = player.Bag.Pay(PropsType.DragonBall, 1);

        var damage = BigInteger.Max(0, -request.Records.Aggregate(BigInteger.Zero, (sum, record) => sum + FightLog.Change(record)));
        Call.Require(damage <= FightLog.MostOf(player, config.LimitTime), reason: $"{damage} is more than he can do");
        // A fight that began with the last week's dragon does nothing to the new one.
        if (FightLog.TimesOf(call, request.Records, config.LimitTime).Began >= dragon.Week)
        {
            Guilds.Strike(guild, damage, call.Now);
            Contests.Add(player, RankActivity.DragonFightRank, damage);
            own.HasFought = true;
        }
        DragonFeature.Follow(player);
        return new() { DragonFightData = DragonFeature.DataFor(player), DropDatas = { player.Bag.Add(config.FightRewards).Gains }, CostDatas = { paid.Costs } };
    }

    protected override S2CSettleDragonFight Repeated(Player player, S2CSettleDragonFight reply)
    {
        reply.DragonFightData = DragonFeature.DataFor(player) ?? reply.DragonFightData;
        return reply;
    }

    static int More(Player player, int pack) => ShopLimits.BuyCount(player.Data.ShopData, TableMgr.Tables.TbShopItem.Get(TableMgr.Tables.TbDragonFight.Data.PackIds[pack])) > 0 ? 1 : 0;
}

sealed class ReceiveDragonPass : Handler<C2SReceiveDragonFightPass, S2CReceiveDragonFightPass>
{
    protected override S2CReceiveDragonFightPass Answer(Call call, C2SReceiveDragonFightPass request)
    {
        var (player, row) = (call.Player, request.Index);
        var (own, config) = (player.Own.Dragon, TableMgr.Tables.TbDragonFight.Data);
        var data = DragonFeature.DataFor(player) ?? throw new Refusal(ErrorCode.GuildNotExist, "in no guild");
        Call.Require(row >= 0 && row < config.PassFreeRewards.Count, reason: $"there is no row {row}");
        Call.Require(row < data.DragonLevel, ErrorCode.TaskProgressLimit);
        Call.Require(!request.IsAdv || own.HasPass, ErrorCode.ShopItemUnPurchased);
        var claimed = request.IsAdv ? own.PassRows : own.FreeRows;
        Call.Require(!claimed.Contains(row), ErrorCode.RewardReceived);
        claimed.Add(row);
        var got = player.Bag.Add(request.IsAdv ? config.PassAdvRewards[row] : [config.PassFreeRewards[row]]);
        return new() { DragonFightData = DragonFeature.DataFor(player), DropDatas = { got.Gains } };
    }
}
