namespace Halvost.Engine;

/// <summary>One property of a holder: a component, a nested cell's holder, or a list of either.</summary>
sealed class TemplateField(string name, string type, bool isCell, bool isList)
{
    public string Name { get; } = name;

    /// <summary>The component's class, or the nested holder's without namespace.</summary>
    public string Type { get; } = type;
    public bool IsCell { get; } = isCell;
    public bool IsList { get; } = isList;
    public List<TemplateElement> Elements { get; } = new();

    /// <summary>The tag that names the component on each element: its own, or one of its "also".</summary>
    public string Kind { get; set; } = "";

    /// <summary>The holder's fields in the order of the template.</summary>
    public static List<TemplateField> Of(TemplateElement expanded)
    {
        var fields = new List<TemplateField>();
        var byName = new Dictionary<string, TemplateField>();
        Check(expanded);
        Walk(expanded, fields, byName);
        return fields;
    }

    static void Walk(TemplateElement at, List<TemplateField> fields, Dictionary<string, TemplateField> byName)
    {
        foreach (var child in at.Children)
        {
            Add(child, child.Tag, fields, byName);
            if (child.Find("also") is { } also)
                foreach (var kind in also.Value.Split(' '))
                {
                    if (!TemplateKind.All.ContainsKey(kind)) throw new TemplateException(also.Place, "also takes tags like Img, not \"" + kind + "\"");
                    Add(child, kind, fields, byName);
                }
            Walk(child, fields, byName);
        }
    }

    static void Add(TemplateElement element, string kind, List<TemplateField> fields, Dictionary<string, TemplateField> byName)
    {
        Check(element);
        var list = element.Find("list");
        if ((list ?? element.Find("name")) is not { Value.Length: > 0 } named) return;
        foreach (var c in named.Value)
            if (!char.IsLetterOrDigit(c) && c != '_') throw new TemplateException(named.Place, "\"" + named.Value + "\" cannot be part of a field's name");
        var isCell = !TemplateKind.All.TryGetValue(kind, out var component);
        var type = isCell ? kind + "Comps" : component!.Type;
        var name = "m" + (isCell ? type : kind) + named.Value;
        if (!byName.TryGetValue(name, out var field))
        {
            field = new(name, type, isCell, list is not null) { Kind = kind };
            byName.Add(name, field);
            fields.Add(field);
        }
        else if (list is null || !field.IsList) throw new TemplateException(named.Place, "There are two of " + name);
        field.Elements.Add(element);
    }

    static void Check(TemplateElement element)
    {
        // A cell may lay out its elements itself.
        TemplateKind.All.TryGetValue(element.Tag == "Cell" ? "VGroup" : element.Tag, out var kind);
        foreach (var a in element.Attributes)
            if (!TemplateKind.Common.Contains(a.Name) && kind?.Attributes.Contains(a.Name) != true && !Also(element, a.Name))
                throw new TemplateException(a.Place, "<" + element.Tag + "> has no attribute \"" + a.Name + "\"");
    }

    static bool Also(TemplateElement element, string attribute)
    {
        foreach (var kind in (element["also"] ?? "").Split(' '))
            if (TemplateKind.All.TryGetValue(kind, out var k) && k.Attributes.Contains(attribute)) return true;
        return false;
    }
}
