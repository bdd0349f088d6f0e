using Cfg;
using Halvost.Engine;

namespace Halvost.UI;

/// <summary>Gives the guild another name.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildNameChange : GuildPopup<UIGuildNameChangeComps>
{
    const int NameMissingText = 5009093, ChangedText = 5009089;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnGemCreate.onClick = () => Rename().Forget();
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
        var price = TableMgr.Tables.TbCommon.Data.GuildReNameCost;
        if (ShowCommonTipsEvent.CheckPropsAndSendEventMessage(price.Id, price.Num))
        {
            Log.Info("没钱");
            return;
        }
        var name = Comps.mInputName.Value.Trim();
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
        ShowCommonTipsEvent.SendEventMessage(ChangedText);
        if (IsOpen) CloseAnimated();
    }
}
