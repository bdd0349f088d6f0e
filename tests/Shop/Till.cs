using System.Text.Json;

namespace Halvost.Tests.Shop;

/// <summary>Buys for money, and lets days pass.</summary>
static class Till
{
    /// <summary>Opens an order and pays it.</summary>
    public static ErrorCode Pay(this Field game, int item)
    {
        var order = game.Until(NetworkMgr.Inst.Request<S2CShopIapItemPurchaseOrder>(new C2SShopIapItemPurchaseOrder { PayChannel = PayChannel.Corvay, ShopItemId = item }));
        if (!order.Ok) return order.Error;
        var id = JsonDocument.Parse(order.Reply!.PayOrderString).RootElement.GetProperty("OrderId").GetString()!;
        Assert.True(game.World.Pay(id));
        game.Step(5);
        return ErrorCode.None;
    }

    /// <summary>Whoever plays is sent to log in again.</summary>
    public static void Wait(this Field game, TimeSpan time)
    {
        game.World.MoveTime(time);
        game.Step(2);
        game.Until(() => game.IsOnline && game.Player.Link is { IsReady: true });
        game.Step(5);
    }

    /// <summary>Both sides hold the same things; the battle goes on earning gold.</summary>
    public static void Agree(this Field game)
    {
        var gold = Halvost.Server.Bag.IdOf(Cfg.PropsType.Gold);
        Assert.Empty(game.Player.Data.PropsData.Props.Keys.Where(id => id != gold && game.Player.Bag.Count(id) != DataMgr.Inst.GetPropsNum(id))
            .Select(id => $"{id}: world {game.Player.Bag.Count(id)}, game {DataMgr.Inst.GetPropsNum(id)}"));
    }
}
