namespace Halvost.UI;

/// <summary>Asks whether vouchers are to pay. No host takes any yet.</summary>
[Window(Constants.UITopOrder)]
public sealed class UIShopTicketTip : UIPopup<UIShopTicketTipComps>
{
    public sealed record Args(CfgShopItem Item) : WindowArgs<UIShopTicketTip>;

    const int NotEnoughText = 5022030;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnUse.onClick = () =>
        {
            if (Owned >= Given<Args>()!.Item.Price) CloseAnimated();
            else ShowCommonTipsEvent.SendEventMessage(NotEnoughText);
        };
    }

    static int Owned => (int)DataMgr.Inst.GetPropsNum(PropsType.Cash);

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var item = Given<Args>()!.Item;
        Comps.mTmpNum.Value = string.Create(CultureInfo.InvariantCulture, $"<color={(item.Price <= Owned ? "#00FF00" : "#E54954")}>{Owned}</color>/{item.Price}");
    }
}
