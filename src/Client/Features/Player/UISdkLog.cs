namespace Halvost.UI;

/// <summary>What the host has told the game.</summary>
[Window(Constants.UITest)]
public sealed class UISdkLog : UIPopup<UISdkLogComps>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnRefresh.onClick = Read;
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Read();
    }

    void Read()
    {
        Comps.mTmpLog.Value = SdkMgr.Inst.GetSdkLog();
        Comps.mSRectLog.VerticalPosition = 1;
    }
}
