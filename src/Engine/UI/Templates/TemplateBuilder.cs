namespace Halvost.Engine;

/// <summary>Makes the component of a tag on its node. Called once for each element of a template, before its children exist.</summary>
public delegate Component? TemplateBuild(Node node, TemplateValues values);

/// <summary>Called when the children exist, to find the parts of a widget by their names.</summary>
public delegate void TemplateFinish(Node node, TemplateValues values);

/// <summary>Turns an expanded template into nodes.</summary>
public static partial class TemplateBuilder
{
    static readonly Dictionary<string, (TemplateBuild Build, TemplateFinish? Finish)> kinds = [];

    public static void Register(string tag, TemplateBuild build, TemplateFinish? finish = null) => kinds[tag] = (build, finish);

    sealed class Work
    {
        /// <summary>What each element has become, by tag.</summary>
        public readonly Dictionary<(TemplateElement, string), object> Parts = [];
    }

    internal static Node Build(string name, TemplateElement root)
    {
        var fields = TemplateField.Of(root);
        var work = new Work();
        var node = new Node(name);
        // Nobody shows a prototype, so nothing on it may run.
        node.SetActive(false);
        var values = new TemplateValues(root);
        if (root.Tag == "Window" && !values.Has("size")) node.Stretch();
        Place(node, values, inLayout: false, root.Tag == "Window");
        Look(node, values);
        if (HugsRows(root)) Line(node, values, new VerticalLayout());
        foreach (var child in root.Children) Add(child, node, root, work);

        if (fields.Count > 0)
        {
            var parts = new TemplateParts();
            var ends = new int[fields.Count];
            for (var i = 0; i < fields.Count; i++)
            {
                foreach (var element in fields[i].Elements) parts.Items.Add(work.Parts[(element, fields[i].Kind)]);
                ends[i] = parts.Items.Count;
            }
            parts.Map = new([.. fields.Select(f => f.Name)], ends);
            node.Add(parts);
        }
        return node;
    }

    /// <summary>A cell that is as high as what stands in it, one below the other.</summary>
    static bool HugsRows(TemplateElement element) => element.Tag == "Cell" && element.Find("hug") is not null;

    static void Add(TemplateElement element, Node under, TemplateElement parent, Work work)
    {
        var values = new TemplateValues(element);
        var label = values.Text("name") is { Length: > 0 } n ? n : values.Text("id") ?? values.Text("list") ?? element.Tag;
        var inLayout = (parent.Tag is "HGroup" or "VGroup" or "GGroup" || HugsRows(parent)) && !values.Flag("free");
        if (!TemplateKind.All.ContainsKey(element.Tag))
        {
            var cell = Templates.Prototype(element.Tag).Copy(under, active: values.Flag("active", true));
            cell.Name = label;
            Place(cell, values, inLayout, fills: false);
            Look(cell, values);
            work.Parts[(element, element.Tag)] = cell;
            return;
        }
        var node = new Node(label, under);
        if (!values.Flag("active", true)) node.SetActive(false);
        Place(node, values, inLayout, fills: true);
        Build(element, element.Tag, node, values, work);
        if (values.Text("also") is { } also)
            foreach (var tag in also.Split(' ')) Build(element, tag, node, values, work);
        Look(node, values);
        foreach (var child in element.Children) Add(child, node, element, work);
        if (kinds.TryGetValue(element.Tag, out var kind)) kind.Finish?.Invoke(node, values);
    }

    static void Build(TemplateElement element, string tag, Node node, TemplateValues values, Work work)
    {
        if (tag is "Trans" or "Rect")
        {
            work.Parts[(element, tag)] = node;
            return;
        }
        if (!kinds.TryGetValue(tag, out var kind)) throw new TemplateException(element.Place, $"Nobody has told how to make <{tag}>");
        try { work.Parts[(element, tag)] = kind.Build(node, values) ?? (object)node; }
        catch (Exception e) when (e is not TemplateException) { throw new TemplateException(element.Place, $"<{tag}>: {e.Message}"); }
    }
}
