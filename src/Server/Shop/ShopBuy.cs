namespace Halvost.Server;

/// <summary>What is free, or paid with items.</summary>
sealed class ShopBuy : Handler<C2SShopBuy, S2CShopBuy>
{
    protected override S2CShopBuy Answer(Call call, C2SShopBuy request)
    {
        var item = Sales.Offer(call.Player, request.Id, ShopBuyType.Free, ShopBuyType.Prop);
        // What pays may also be won: these are two receipts.
        var paid = new Receipt();
        if (item.BuyType == ShopBuyType.Prop)
            foreach (var price in item.PropPrice) paid.Add(call.Player.Bag.Pay(price.Id, Registry.Features.Aggregate(price.Num, (left, feature) => feature.Price(call.Player, item, left))));
        return new() { CostDatas = { paid.Costs }, DropDatas = { Sales.HandOver(call, item).Gains }, ShopData = call.Player.Data.ShopData };
    }
}
