namespace Halvost.UI;

public sealed partial class ItemToggleComps
{
    const float OffX = 24, OnX = 99, Seconds = 0.2f;

    bool isOn;

    public bool IsSelect() => isOn;

    /// <summary>The knob always ends where the switch stands, however often it is tapped on its way.</summary>
    public void SetSelect(bool select, bool isAnim)
    {
        isOn = select;
        Tween.Kill(mRectKnob);
        mRectKnob.DoAnchorPosX(select ? OnX : OffX, isAnim ? Seconds : 0);
        mImgOn.Node.SetActive(select);
        mImgOff.Node.SetActive(!select);
    }

    /// <param name="store">Takes the new state.</param>
    public void Bind(Action<bool> store) => mBtnSwitch.onClick = () =>
    {
        SetSelect(!isOn, true);
        store(isOn);
    };
}
