namespace Halvost.UI;

/// <summary>A window that knows where something lies by now that lessons point at.</summary>
public interface IGuideTargets
{
    Node? FindTarget(GuidePlace place);
}

public static class GuideTargets
{
    static readonly List<Image> images = [];

    // Lessons that wait ask for theirs in every frame.
    static readonly Dictionary<string, (string Window, string Path)> known = new(StringComparer.Ordinal);

    /// <summary>A button says by its colour that it can't do anything now.</summary>
    public static bool IsGrey(Node place)
    {
        place.GetInChildren(images);
        var isGrey = images.Exists(static image => image.Node.IsActive && image.Shown?.Name.StartsWith("kit/button-gray", StringComparison.Ordinal) == true);
        images.Clear();
        return isGrey;
    }

    /// <summary>
    /// "UIMainTab/mMainTabTogCompsItem/0/mBtnTab": a window, and the way to an element by the names of its fields. Or a
    /// window and a <see cref="GuidePlace"/>. None until it is there to be seen.
    /// </summary>
    public static Node? Find(string target)
    {
        if (!known.TryGetValue(target, out var parts))
        {
            var slash = target.IndexOf('/');
            known[target] = parts = ("Halvost.UI." + target[..slash], target[(slash + 1)..]);
        }
        var (name, path) = parts;
        if (WindowManager.Named(name) is not { IsCreated: true } window) return null;
        var found = Enum.TryParse<GuidePlace>(path, out var place) ? (window as IGuideTargets)?.FindTarget(place) : TemplateParts.Find(window.Root, path);
        return found is { IsActive: true, IsDestroyed: false } ? found : null;
    }
}
