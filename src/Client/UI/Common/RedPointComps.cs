namespace Halvost.UI;

/// <summary>The kinds of badges, the most urgent first.</summary>
public enum RedDotType { RedDot, Ad, Pay, Package }

public sealed partial class RedPointComps
{
    /// <param name="useArrowRedDot">An arrow in place of the dot; other kinds look the same.</param>
    public void Show(RedDotType redDotType, bool useArrowRedDot = false)
    {
        Root.SetActive(true);
        mTransRed.SetActive(redDotType == RedDotType.RedDot && !useArrowRedDot);
        mTransArrow.SetActive(redDotType == RedDotType.RedDot && useArrowRedDot);
        mTransAd.SetActive(redDotType == RedDotType.Ad);
        mTransIap.SetActive(redDotType == RedDotType.Pay);
        mTransShop.SetActive(redDotType == RedDotType.Package);
    }

    public void Hide()
    {
        Root.SetActive(false);
        foreach (var look in (ReadOnlySpan<Node>)[mTransRed, mTransArrow, mTransAd, mTransIap, mTransShop]) look.SetActive(false);
    }

    /// <summary>Says by what the place can be opened.</summary>
    public void SetUnLockTips(bool needUnlock, LockType lockType)
    {
        if (!needUnlock) Hide();
        else if (lockType == LockType.Ad) Show(RedDotType.Ad);
        else if (lockType == LockType.Pay) Show(RedDotType.Pay);
        else if (lockType == LockType.Package) Show(RedDotType.Package);
    }
}

public sealed partial class LockTipsComps
{
    public void SetUnLockTips(bool needUnlock, bool canUnlock, LockType lockType)
    {
        Root.SetActive(needUnlock);
        if (!needUnlock) return;
        mTransAdbg.SetActive(canUnlock && lockType == LockType.Ad);
        mTransShopbg.SetActive(canUnlock && lockType == LockType.Package);
        mTransIapbg.SetActive(canUnlock && lockType == LockType.Pay);
    }
}
