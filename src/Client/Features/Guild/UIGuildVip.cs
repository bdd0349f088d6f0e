namespace Halvost.UI;

/// <summary>Shows that there will be a card for the guild. It is not sold yet.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIGuildVip : GuildPopup<UIGuildVipComps>
{
    const int NotOpenText = 5009019;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnBuy.onClick = () => ShowCommonTipsEvent.SendEventMessage(NotOpenText);
    }

    protected override void OnOpen() { }
}
