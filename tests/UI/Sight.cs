using System.Text.RegularExpressions;

namespace Halvost.Tests.UI;

/// <summary>What there is to see of windows, by its place.</summary>
static partial class Sight
{
    public static Dictionary<string, string> Of(params IEnumerable<UIWindow> windows)
    {
        var parts = new Dictionary<string, string>();
        foreach (var window in windows) Add(window.Root, window.GetType().Name);
        return parts;

        void Add(Node node, string path)
        {
            // Of what may come out of a summon, each visit shows something else.
            if (!node.ActiveSelf || node.Name == "Frame") return;
            var (text, image) = (node.Get<Text>(), node.Get<Image>());
            parts[path] = $"{Clock().Replace(text?.Value ?? "", "")} {text?.Color} {image?.Shown?.Name} {image?.Color} {node.Get<Button>()?.interactable} {node.LocalScale.Y < 0}";
            for (var i = 0; i < node.ChildCount; i++) Add(node[i], $"{path}/{node[i].Name}{i}");
        }
    }

    public static Dictionary<string, string> OfAll() => Of(WindowManager.Stack.Where(window => window is { IsOpen: true, IsPrepared: true }));

    /// <summary>Seconds pass between two looks.</summary>
    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|(\d+m )?\d+s\b")]
    private static partial Regex Clock();
}
