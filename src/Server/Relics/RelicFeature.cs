namespace Halvost.Server;

/// <summary>A relic's level is the count of its item. Each is bought, one after the other.</summary>
sealed class RelicFeature : Feature
{
    public override void Sell(Player player, CfgShopItem item)
    {
        foreach (var relic in RelicsIn(item))
        {
            // A pack has the first one.
            var from = item.Page == ShopItemPage.Unlock ? item.SubPage : 0;
            var level = LevelOf(player, relic.Index);
            Call.Require(level == from, ErrorCode.ShopItemLimit, $"relic {relic.Index} stands at {level}, not at {from}");
            if (item is { Page: ShopItemPage.Unlock, SubPage: 0, BuyType: ShopBuyType.Prop })
                Call.Require(RelicDraws.Next(id => LevelOf(player, id) > 0)?.Id == relic.Index, reason: $"relic {relic.Index} is not the next one");
        }
    }

    public override void Sold(Call call, CfgShopItem item, Receipt goods)
    {
        foreach (var relic in RelicsIn(item))
            call.Player.Did(LevelOf(call.Player, relic.Index) == 1 ? TaskActionType.ObtainRelic : TaskActionType.EnhanceRelic);
    }

    static IEnumerable<CfgProps> RelicsIn(CfgShopItem item) => item.ShopItems.Select(goods => goods.CfgProps).Where(goods => goods.Type == PropsType.Relic);
    static int LevelOf(Player player, int relic) => (int)player.Bag.Count(PropsType.Relic, relic);
}
