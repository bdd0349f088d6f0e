namespace Halvost.UI;

/// <summary>Stands for a video on hosts that have none.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIAdSimulation : UIPopup<UIAdSimulationComps>
{
    public sealed record Args(IAdSimulateAction Waiting) : WindowArgs<UIAdSimulation>;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnReceive.onClick = () =>
        {
            Given<Args>()?.Waiting.OnAdSimulateComplete();
            Close();
            UniWindowHelper.CloseWindow<UICommAdTip>();
        };
    }
}
