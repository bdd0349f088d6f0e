namespace Halvost.Server;

/// <summary>The packs of a first payment. Each brings gifts on the day of the payment and on the days after it.</summary>
sealed class FirstCharges : Feature
{
    public override void Sold(Call call, CfgShopItem item, Receipt goods)
    {
        if (item.Page != ShopItemPage.FirstCharge) return;
        var player = call.Player;
        call.Afterwards(() => call.World.Give(player));
    }

    public override void Give(Call call, Player player)
    {
        var (got, today) = (player.Data.FirstChargeGot.RewardRecord, call.World.Clock.Day);
        var message = new S2CMsgFirstChargeDailyRewards { FirstChargeGot = player.Data.FirstChargeGot };
        foreach (var gift in TableMgr.Tables.TbFirstChargeGift.DataList)
        {
            if (player.Bag.Count(gift.Id).Sign <= 0) continue;
            var system = (int)gift.SystemType;
            if (!player.Own.FirstChargeDays.TryGetValue(system, out var bought)) player.Own.FirstChargeDays[system] = bought = today;
            bought = player.Own.FirstChargeDays[system] = player.Own.Times.Mend($"first charge {gift.SystemType}", bought, today, 0, player.Own.Days);
            if (!got.TryGetValue(system, out var record)) got[system] = record = new();
            var due = Math.Min(gift.DailyRewards.Count, today - bought + 1);
            if (record.Record.Count >= due) continue;
            // What fell due on several days comes together, but each pack by itself.
            var gifts = new Receipt();
            while (record.Record.Count < due)
            {
                gifts.Add(player.Bag.Add(gift.DailyRewards[record.Record.Count]));
                record.Record[record.Record.Count + 1] = (int)call.Now;
            }
            message.FirstChargeDailyRewards[system] = new() { DropDatas = { gifts.Gains } };
        }
        if (message.FirstChargeDailyRewards.Count > 0) call.PushAfter(message, player);
    }
}

public sealed partial class Memory
{
    /// <summary>The day on which a pack of a first payment was bought, by the system that it belongs to.</summary>
    public Dictionary<int, int> FirstChargeDays { get; set; } = [];
}
