using System.Collections;
using System.Reflection;

namespace Halvost.Engine;

// Copies of live nodes, and instances of templates: a template is a node tree that nobody shows.
public sealed partial class Node
{
    /// <summary>A copy of the node and everything below it, under a new parent.</summary>
    public Node Copy(Node? under = null, bool? active = null)
    {
        var map = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = Duplicate(map);
        if (active is { } on) copy.activeSelf = on;
        foreach (var made in map.Values)
            if (made is Component c) CopyLinks.Follow(c, map);
        if (under is not null)
        {
            copy.parent = under;
            under.children.Add(copy);
        }
        copy.IsActive = false;
        copy.Wake();
        copy.RefreshActivity(under is null || under.IsActive);
        under?.ChildrenChanged();
        SortRoot.OrderChanged();
        return copy;
    }

    Node Duplicate(Dictionary<object, object> map)
    {
        var copy = new Node(Name)
        {
            activeSelf = activeSelf, IsActive = false, layer = layer,
            anchorMin = anchorMin, anchorMax = anchorMax, pivot = pivot, anchored = anchored, sizeDelta = sizeDelta,
            scale = scale, rotation = rotation, sized = sized, GivenSize = GivenSize, OwnSize = OwnSize, ContentSized = ContentSized,
        };
        map[this] = copy;
        // Few nodes are ever given more, and there are tens of thousands of them.
        (copy.components.Capacity, copy.children.Capacity) = (components.Count, children.Count);
        foreach (var c in components)
        {
            var twin = c.CopyFor(copy);
            copy.components.Add(twin);
            copy.Register(twin);
            map[c] = twin;
        }
        foreach (var child in children)
        {
            var twin = child.Duplicate(map);
            twin.parent = copy;
            copy.children.Add(twin);
        }
        return copy;
    }

    void Wake()
    {
        if (sized) Resizes.Queue(this);
        for (var i = 0; i < components.Count; i++) components[i].Attach(this);
        for (var i = 0; i < children.Count; i++) children[i].Wake();
    }
}

/// <summary>Makes a copied component's references point into the copy. Which fields matter is found once per class.</summary>
static class CopyLinks
{
    enum Kind { Link, Handlers, List, Events }

    static readonly Dictionary<Type, (FieldInfo Field, Kind Kind)[]> fields = [];

    public static void Follow(Component copy, Dictionary<object, object> map)
    {
        foreach (var (field, kind) in FieldsOf(copy.GetType()))
        {
            if (field.GetValue(copy) is not { } value) continue;
            switch (kind)
            {
                case Kind.Link:
                    if (map.TryGetValue(value, out var twin)) field.SetValue(copy, twin);
                    break;
                case Kind.Handlers:
                    field.SetValue(copy, null);
                    break;
                case Kind.Events:
                    field.SetValue(copy, new EventGroup());
                    break;
                case Kind.List:
                    var from = (IList)value;
                    var to = value is Array a ? (IList)a.Clone() : (IList)Activator.CreateInstance(value.GetType())!;
                    for (var i = 0; i < from.Count; i++)
                    {
                        var item = from[i] is { } o && map.TryGetValue(o, out var t) ? t : from[i];
                        if (to.IsFixedSize) to[i] = item; else to.Add(item);
                    }
                    field.SetValue(copy, to);
                    break;
            }
        }
    }

    static (FieldInfo, Kind)[] FieldsOf(Type type)
    {
        if (fields.TryGetValue(type, out var known)) return known;
        var found = new List<(FieldInfo, Kind)>();
        for (var at = type; at is not null && at != typeof(Component); at = at.BaseType)
            foreach (var f in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                var t = f.FieldType;
                if (typeof(Delegate).IsAssignableFrom(t))
                {
                    if (f.GetCustomAttribute<KeepOnCopyAttribute>() is null) found.Add((f, Kind.Handlers));
                }
                else if (t == typeof(EventGroup)) found.Add((f, Kind.Events));
                else if (t == typeof(Node) || typeof(Component).IsAssignableFrom(t) || t.IsInterface && !typeof(IEnumerable).IsAssignableFrom(t)) found.Add((f, Kind.Link));
                else if (t.IsArray || t.IsGenericType && t.GetGenericTypeDefinition() == typeof(List<>)) found.Add((f, Kind.List));
            }
        return fields[type] = [.. found];
    }
}
