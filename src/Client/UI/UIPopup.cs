namespace Halvost.UI;

/// <summary>A window in a <c>PopupFrame</c>: grows on opening, and its close button lets it shrink and close.</summary>
public abstract class UIPopup<T> : UIWindow<T> where T : class, IHolder<T>
{
    Node? content;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate()
    {
        content = Root.FindDeep("Content");
        if (content?.FindDeep("Close")?.Get<UIButtonSuper>() is { } close) close.onClick += CloseAnimated;
    }

    protected override void OnRefresh()
    {
        if (content is not null) UniWindowHelper.PlayWindowAnim(true, content);
    }

    public void CloseAnimated()
    {
        if (content is null) Close();
        else UniWindowHelper.PlayWindowAnim(false, content, Close);
    }
}
