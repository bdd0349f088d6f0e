namespace Halvost.UI;

/// <summary>What others ask of the home screen; <c>UIMain</c> answers.</summary>
public interface IHomeScreen
{
    /// <summary>Shows the entries of the systems that are open now.</summary>
    void CheckSystemUnLock();
    void RefOfflineButton();
    void RefFlyChest();

    /// <summary>The open one.</summary>
    static IHomeScreen? Current => WindowManager.Get("Halvost.UI.UIMain") as IHomeScreen;
}
