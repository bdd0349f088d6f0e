namespace Halvost.Server;

/// <summary>What is free, or paid with items.</summary>
sealed class ShopBuy : Handler<C2SShopBuy, S2CShopBuy>
{
    protected override S2CShopBuy Answer(Call call, C2SShopBuy request)
    {
        var bag = call.Player.Bag;
        var item = Sales.Offer(call.Player, request.Id, ShopBuyType.Free, ShopBuyType.Prop);
        if (item.BuyType == ShopBuyType.Prop)
            foreach (var price in item.PropPrice) bag.Pay(price.Id, Registry.Features.Aggregate(price.Num, (left, feature) => feature.Price(call.Player, item, left)));
        var reply = new S2CShopBuy { CostDatas = { bag.Settle() } };
        Sales.HandOver(call, item);
        reply.DropDatas.Add(bag.Gains);
        reply.ShopData = call.Player.Data.ShopData;
        return reply;
    }
}
