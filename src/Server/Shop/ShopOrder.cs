using System.Text.Json;

namespace Halvost.Server;

/// <summary>Opens an order for what money buys; the game takes it to whoever handles payments.</summary>
sealed class ShopOrder : Handler<C2SShopIapItemPurchaseOrder, S2CShopIapItemPurchaseOrder>
{
    protected override S2CShopIapItemPurchaseOrder Answer(Call call, C2SShopIapItemPurchaseOrder request)
    {
        Call.Require(request.PayChannel == PayChannel.Corvay, reason: $"nobody takes payments by {request.PayChannel}");
        var player = call.Player;
        var item = Sales.Offer(player, request.ShopItemId, ShopBuyType.Iap);
        var order = call.World.OpenOrder(player, item.Id);
        return new()
        {
            PayOrderString = JsonSerializer.Serialize(new
            {
                ServerId = Text(player.ServerId), RoleId = Text(player.Uid), OrderId = order.Id, item.Sku, Params = Text(item.Id),
            }),
        };
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
