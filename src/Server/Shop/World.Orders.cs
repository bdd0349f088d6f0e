namespace Halvost.Server;

/// <summary>Something that a player wants to buy for money.</summary>
public sealed record Order(string Id, int PlayerUid, int ShopItemId);

public sealed partial class World
{
    /// <summary>Opens an order. It is delivered when it is paid, once.</summary>
    public Order OpenOrder(Player player, int shopItemId)
    {
        var order = new Order(Guid.NewGuid().ToString("N"), player.Uid, shopItemId);
        Store.Run("INSERT INTO orders VALUES ($id, $player, $item)", ("$id", order.Id), ("$player", order.PlayerUid), ("$item", order.ShopItemId));
        return order;
    }

    /// <summary>The payment of an order has come in. False when there is no such open order.</summary>
    public bool Pay(string id)
    {
        var order = Store.Read("SELECT player, item FROM orders WHERE id = $id", r => new Order(id, r.GetInt32(0), r.GetInt32(1)), ("$id", id)).FirstOrDefault();
        if (order is null || Find(order.PlayerUid) is not { } player) return false;
        try
        {
            Do(player, call =>
            {
                Store.Run("DELETE FROM orders WHERE id = $id", ("$id", id));
                Call.Require(Registry.Features.Any(f => f.Deliver(call, order)), reason: $"nobody delivers {order.ShopItemId}");
            });
            return true;
        }
        catch (Refusal refusal)
        {
            Log($"order {order.ShopItemId} refused: {refusal.Message}");
            return false;
        }
    }
}
