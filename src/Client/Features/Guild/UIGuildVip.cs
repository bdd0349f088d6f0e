namespace Halvost.UI;

/// <summary>Shows that there will be a card for the guild. It is not sold yet.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIGuildVip : GuildPopup<UIGuildVipComps>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnBuy.onClick = () => ShowCommonTipsEvent.SendEventMessage(TextId.GuildNotOpen);
    }

    protected override void OnOpen() { }
}
