namespace Halvost.UI;

/// <summary>Stands for a video on hosts that have none. User data: the <see cref="IAdSimulateAction"/> that waits for it.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIAdSimulation : UIPopup<UIAdSimulationComps>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnReceive.onClick = () =>
        {
            (UserData as IAdSimulateAction)?.OnAdSimulateComplete();
            Close();
            UniWindowHelper.CloseWindow<UICommAdTip>();
        };
    }
}
