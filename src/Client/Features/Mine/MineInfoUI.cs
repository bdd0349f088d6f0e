namespace Halvost.UI;

/// <summary>The mine's rules, on two pages.</summary>
sealed class MineInfoUI
{
    readonly UIMineGameComps comps;

    public MineInfoUI(UIMineGameComps comps)
    {
        this.comps = comps;
        comps.mBtnPage1.onClick = () => Turn(isFirst: false);
        comps.mBtnPage2.onClick = Hide;
    }

    public void Show()
    {
        comps.mTransInfo.SetActive(true);
        Turn(isFirst: true);
    }

    public void Hide() => comps.mTransInfo.SetActive(false);

    void Turn(bool isFirst)
    {
        comps.mTransnode1.SetActive(isFirst);
        comps.mTransnode2.SetActive(!isFirst);
    }
}
