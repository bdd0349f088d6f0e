namespace Halvost.UI;

/// <summary>Tells until when flowers are given by themselves. User data: their kind, and what the start button does.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UICharacteristicTip : UIPopup<UICharacteristicTipComps>
{
    Action? Action;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnOpen.onClick = () =>
        {
            var start = Action;
            Close();
            start?.Invoke();
        };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Comps.mTmpContent.Value = L10nHelper.Text(TableMgr.Tables.TbCommon.Data.TraitEntryAutoPauseTip.GetValueOrDefault((PropsType)UserDatas[0]!));
        Action = (Action?)UserDatas[1];
    }

    protected override void OnClose() => Action = null;
}
