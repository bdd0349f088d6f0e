using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Halvost.Engine;

/// <summary>Where the text of a template comes from.</summary>
public interface ITemplateSource
{
    /// <summary>File name for messages and content; null when there is no such template.</summary>
    (string File, string Text)? Read(string name);
    IEnumerable<string> Names { get; }
}

/// <summary>
/// Window and cell templates: XML read when first asked for, built once into a node tree that nobody shows, and copied
/// for each instance.
/// </summary>
public static class Templates
{
    /// <summary>What has not been used for longest is built again when it is.</summary>
    const int MostPrototypes = 80;

    static readonly Dictionary<string, TemplateElement?> parsed = [];
    static readonly Dictionary<string, (Node Root, long Used)> prototypes = [];
    static long uses;
    static ITemplateSource? source;

    /// <summary>Finds a picture by name; null when there is none. Unset, nothing has a picture and nobody minds.</summary>
    public static Func<string, Sprite?>? Sprites { get; set; }

    internal static Sprite? SpriteOf(TemplateValues v)
    {
        if (Sprites is null || v.Text("sprite") is not { Length: > 0 } name) return null;
        var found = Sprites(name);
        if (found is null) Log.Warn($"{v.PlaceOf("sprite")}: there is no sprite \"{name}\"");
        return found;
    }

    public static ITemplateSource? Source
    {
        get => source;
        set
        {
            source = value;
            Forget();
        }
    }

    /// <summary>Rises when templates were dropped because one has been saved.</summary>
    public static int Version { get; private set; }

    /// <summary>Takes a plain name or the path "Assets/Res/Prefabs/UI/Name/Name.prefab".</summary>
    public static string NameOf(string path)
    {
        var start = path.LastIndexOf('/') + 1;
        var end = path.LastIndexOf('.');
        return end > start ? path[start..end] : path[start..];
    }

    public static bool Exists(string path) => Find(NameOf(path)) is { Tag: "Window" or "Cell" };

    /// <summary>A new active instance. An unknown or broken template throws with its place.</summary>
    public static Node Create(string path, Node? under = null) => Prototype(NameOf(path)).Copy(under, active: true);

    public static T Create<T>(Node? under = null) where T : class, IHolder<T> => T.Bind(Create(T.TemplateName, under));

    /// <summary>Builds it ahead of its first use.</summary>
    public static void Prepare(string path) => Prototype(NameOf(path));

    public static void Prepare<T>() where T : class, IHolder<T> => Prototype(T.TemplateName);

    /// <summary>There will be no other instance soon.</summary>
    internal static void Drop(string path)
    {
        var name = NameOf(path);
        parsed.Remove(name);
        if (prototypes.Remove(name, out var last)) last.Root.Destroy();
    }

    internal static Node Prototype(string name)
    {
        ref var known = ref CollectionsMarshal.GetValueRefOrNullRef(prototypes, name);
        if (!Unsafe.IsNullRef(ref known))
        {
            known.Used = ++uses;
            return known.Root;
        }
        var element = Find(name) ?? throw new KeyNotFoundException($"There is no template \"{name}\"");
        try
        {
            var expanded = new TemplateExpander(Find).Expand(element);
            var root = TemplateBuilder.Build(name, expanded);
            if (prototypes.Count >= MostPrototypes && prototypes.Remove(prototypes.MinBy(p => p.Value.Used).Key, out var oldest)) oldest.Root.Destroy();
            prototypes[name] = (root, ++uses);
            return root;
        }
        catch (TemplateException e) { throw new InvalidDataException(e.ToString(), e); }
    }

    internal static TemplateElement? Find(string name)
    {
        if (parsed.TryGetValue(name, out var known)) return known;
        var read = source?.Read(name);
        return parsed[name] = read is { } r ? TemplateElement.Parse(r.File, r.Text) : null;
    }

    /// <summary>A colour by its name in the styles or as "#rrggbb", with an optional alpha after a space.</summary>
    public static Color ColorOf(string text)
    {
        var gap = text.IndexOf(' ');
        var name = gap < 0 ? text : text[..gap];
        if (name.Length > 0 && name[0] != '#' && Find("Styles")?.Children.Find(c => c.Tag == "Colors")?[name] is { } value) name = value;
        var color = Color.Parse(name);
        return gap < 0 ? color : color.WithAlpha(float.Parse(text.AsSpan(gap + 1), System.Globalization.CultureInfo.InvariantCulture));
    }

    /// <summary>Reads every template anew at its next use; what is shown stays as it is.</summary>
    public static void Forget()
    {
        foreach (var (root, _) in prototypes.Values) root.Destroy();
        prototypes.Clear();
        parsed.Clear();
        Version++;
    }

    // Between tests nothing but the prototypes goes: kinds and source belong to the program.
    internal static void Reset() => Forget();
}
