namespace Halvost.UI;

/// <summary>Gives the guild another name.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildNameChange : GuildPopup<UIGuildNameChangeComps>
{
    const int NameMissingText = 5009093;

    readonly OneAtATime requests = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnGemCreate.onClick = () => requests.Run(Rename);
        Comps.mInputName.onSubmit = _ => requests.Run(Rename);
    }

    protected override void OnOpen()
    {
        Comps.mInputName.Value = "";
        Listen<PropsNumUpdateEvent>(_ => ShowPrice());
        ShowPrice();
    }

    void ShowPrice()
    {
        var price = TableMgr.Tables.TbCommon.Data.GuildReNameCost;
        Comps.mTmpGemCreatePrice.ShowPrice(Comps.mImgGemCreatePrice, price.Id, price.Num);
    }

    async Task Rename()
    {
        var name = Comps.mInputName.Value.Trim();
        // It has that name already: perhaps this is a second tap, while the window closes.
        if (name == Data.GuildInfoData.Name)
        {
            CloseAnimated();
            return;
        }
        var price = TableMgr.Tables.TbCommon.Data.GuildReNameCost;
        if (ShowCommonTipsEvent.CheckPropsAndSendEventMessage(price.Id, price.Num))
        {
            Log.Info("没钱");
            return;
        }
        if (name.Length == 0)
        {
            ShowCommonTipsEvent.SendEventMessage(NameMissingText);
            return;
        }
        var result = await Service.RequestGuildMgr(new() { Name = name }, GuildService.OpName);
        if (!result.Ok)
        {
            GuildLooks.Tell(result.Error);
            return;
        }
        ShowCommonTipsEvent.SendGoodNews(TextId.Changed);
        if (IsOpen) CloseAnimated();
    }
}
