namespace Halvost.UI;

/// <summary>A window that knows where something lies by now that lessons point at.</summary>
public interface IGuideTargets
{
    Node? FindTarget(GuidePlace place);
}

public static class GuideTargets
{
    static readonly List<Image> images = [];

    /// <summary>A button says by its colour that it can't do anything now.</summary>
    public static bool IsGrey(Node place)
    {
        images.Clear();
        place.GetInChildren(images);
        return images.Exists(static image => image.Node.IsActive && image.Shown?.Name.StartsWith("kit/button-gray", StringComparison.Ordinal) == true);
    }

    /// <summary>
    /// "UIMainTab/mMainTabTogCompsItem/0/mBtnTab": a window, and the way to an element by the names of its fields. Or a
    /// window and a <see cref="GuidePlace"/>. None until it is there to be seen.
    /// </summary>
    public static Node? Find(string target)
    {
        var slash = target.IndexOf('/');
        if (WindowManager.Named("Halvost.UI." + target[..slash]) is not { IsCreated: true } window) return null;
        var path = target[(slash + 1)..];
        var found = Enum.TryParse<GuidePlace>(path, out var place) ? (window as IGuideTargets)?.FindTarget(place) : TemplateParts.Find(window.Root, path);
        return found is { IsActive: true, IsDestroyed: false } ? found : null;
    }
}
