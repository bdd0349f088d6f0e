/*
 * Explains automatic giving and starts it on confirmation. OnRefresh keeps the callback from Args,
 * the open button runs it, and closing drops it.
 */
namespace Halvost.UI;

/// <summary>Tells until when flowers are given by themselves.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UICharacteristicTip : UIPopup<UICharacteristicTipComps>
{
    public sealed record Args(PropsType Flower, Action? OnStart) : WindowArgs<UICharacteristicTip>;

    Action? Action;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnOpen.onClick = () =>
        {
            // Taken before Close, because OnClose clears the field and nothing would be left to
            // start.
            var start = Action;
            Close();
            start?.Invoke();
        };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        (var flower, Action) = Given<Args>()!;
        Comps.mTmpContent.Value = L10nHelper.Text(TableMgr.Tables.TbCommon.Data.TraitEntryAutoPauseTip.GetValueOrDefault(flower));
    }

    protected override void OnClose() => Action = null;
}
