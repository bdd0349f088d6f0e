namespace Halvost.Engine;

/// <summary>The bound parts of one instance, in the order of its holder's fields.</summary>
public sealed class TemplateParts : Component
{
    /// <summary>Shared by all instances: which items belong to which field.</summary>
    internal sealed class Shape(string[] fields, int[] ends)
    {
        public string[] Fields { get; } = fields;
        public int[] Ends { get; } = ends;
    }

    internal Shape Map = new([], []);
    internal List<object> Items = [];

    public static TemplateParts Of(Node root, string template) =>
        root.Get<TemplateParts>() ?? throw new InvalidOperationException($"\"{root.Path}\" is no instance of the template {template}");

    public T Get<T>(int field, string name) where T : class
    {
        field = Find(field, name);
        return As<T>(Items[field == 0 ? 0 : Map.Ends[field - 1]], name);
    }

    public List<T> GetList<T>(int field, string name) where T : class
    {
        field = Find(field, name);
        var start = field == 0 ? 0 : Map.Ends[field - 1];
        var list = new List<T>(Map.Ends[field] - start);
        for (var i = start; i < Map.Ends[field]; i++) list.Add(As<T>(Items[i], name));
        return list;
    }

    /// <summary>
    /// The element that names of fields lead to, through nested cells and with a number behind each list:
    /// "mTabList/2/mBtnTab". None when there is no such element.
    /// </summary>
    public static Node? Find(Node root, string path)
    {
        var (at, names) = (root, path.Split('/'));
        for (var i = 0; i < names.Length; i++)
        {
            if (at.Get<TemplateParts>() is not { } parts || Array.IndexOf(parts.Map.Fields, names[i]) is not (>= 0 and var field)) return null;
            var (start, end) = (field == 0 ? 0 : parts.Map.Ends[field - 1], parts.Map.Ends[field]);
            if (i + 1 < names.Length && int.TryParse(names[i + 1], NumberStyles.None, CultureInfo.InvariantCulture, out var number))
            {
                start += number;
                i++;
            }
            if (start >= end) return null;
            at = parts.Items[start] as Node ?? ((Component)parts.Items[start]).Node;
        }
        return at;
    }

    // The template may have been saved anew since the holder's code was made, so the place is only a guess.
    int Find(int guess, string name)
    {
        if (guess < Map.Fields.Length && Map.Fields[guess] == name) return guess;
        var at = Array.IndexOf(Map.Fields, name);
        return at >= 0 ? at : throw new InvalidOperationException($"\"{Node.Path}\" has no {name}: build the game again after renaming elements");
    }

    T As<T>(object item, string name) where T : class =>
        item as T ?? throw new InvalidOperationException($"{name} of \"{Node.Path}\" is a {item.GetType().Name}, no {typeof(T).Name}");
}

/// <summary>The typed view of a template's instance; the classes are made from the templates.</summary>
public interface IHolder<T> where T : class, IHolder<T>
{
    static abstract string TemplateName { get; }
    static abstract T Bind(Node root);
    Node Root { get; set; }
}
