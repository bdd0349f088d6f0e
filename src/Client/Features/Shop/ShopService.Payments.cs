using System.Text.Json;

namespace Halvost.Game;

/// <summary>An order as the world hands it out, for whoever handles the payment.</summary>
public sealed record CorvayOrder(string ServerId, string RoleId, string OrderId, string Sku, string Params);

// What money buys. The world alone says what was paid, and gives the goods.
public sealed partial class ShopService
{
    Action? _buySuccCb;

    /// <summary>Opens an order and asks for the payment. Success means only that it was asked for.</summary>
    /// <param name="successCb">Runs at the next payment that comes in. There is one at a time: a later order takes its place.</param>
    public async Task<Result<S2CShopIapItemPurchaseOrder>> RequestShopIap(int shopId, Action? successCb = null)
    {
        _buySuccCb = successCb;
        var result = await Ask<S2CShopIapItemPurchaseOrder>(new C2SShopIapItemPurchaseOrder { PayChannel = PayChannel.Corvay, ShopItemId = shopId }, tells: true);
        if (result.Ok) Pay(result.Reply!.PayOrderString);
        return result;
    }

    static void Pay(string text)
    {
        if (text.Length == 0) return;
        try
        {
            if (JsonSerializer.Deserialize<CorvayOrder>(text) is { } order) SdkMgr.Inst.cvSdkPay(order.ServerId, order.RoleId, order.OrderId, order.Sku, order.Params, (_, _) => { });
        }
        catch (Exception e) { Log.Error($"order: {e}"); }
    }

    void OnPaid(S2CMsgShopIapItemPayResult paid)
    {
        var item = TableMgr.Tables.TbShopItem.Get(paid.ShopItemId);
        Data = paid.ShopData ?? Data;
        HandleDropsEvent.Send(paid.DropDatas);
        // Gifts of a first purchase are shown in their own way.
        if (item.Page != ShopItemPage.FirstCharge) paid.DropDatas.HandlerPushUICommGet();
        OnBought(item.Id);
        var callback = _buySuccCb;
        _buySuccCb = null;
        callback?.Invoke();
    }

    static void OnBought(int id)
    {
        DataMgr.Inst.RefAdRedPoint();
        DataMgr.Inst.RefSecretShopRedPoint();
        ShopItemBuySuccessEvent.SendEventMessage(id);
        SdkEventHelp.Current?.Shop(id, $"{TableMgr.Tables.TbShopItem.Get(id).Page}", false);
    }
}
