namespace Halvost.UI;

/// <summary>The menu behind the player's head.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIMenu : UIWindow<UIMenuComps>
{
    protected override bool IsSeeThrough => true;

    protected override void OnCreate()
    {
        Comps.mOBtnClose.onClick = () => UniWindowHelper.PlayWindowAnim(false, Comps.mTransroot, Close);
        Comps.mBtnSetting.onClick = () => UniWindowHelper.OpenWindowAsync<UISetting>();
        Comps.mBtnMail.onClick = () => UniWindowHelper.TryOpenWindow<UIMail>(SystemUnLockType.Mail);
        Comps.mBtnPlayerDeco.onClick = () =>
        {
            if (UniWindowHelper.TryOpenWindow<UIPlayerDeco>(SystemUnLockType.Decoration)) Close();
        };
        Comps.mBtnPower.onClick = () =>
        {
            Close();
            UniWindowHelper.OpenWindowAsync<UIPowerModel>();
        };
    }

    protected override void OnRefresh()
    {
        Listen<SystemUnLockChange>(_ => ShowLocks());
        ShowLocks();
        this.BindRedDot(RedDotMgr.PlayerDeco, Comps.mRedPointCompsPlayerDeco);
        this.BindRedDot(RedDotMgr.Mail, Comps.mRedPointCompsMailRed);
        UniWindowHelper.PlayWindowAnim(true, Comps.mTransroot);
    }

    void ShowLocks()
    {
        Comps.mTransDecoLock.SetActive(SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Decoration));
        Comps.mTransMailLock.SetActive(SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Mail));
    }
}
