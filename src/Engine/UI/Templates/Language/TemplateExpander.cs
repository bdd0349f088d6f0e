using System.Text;

namespace Halvost.Engine;

/// <summary>
/// Resolves everything that is only notation: kit parts with their parameters and slots, repetitions, conditions, styles.
/// What remains are elements of one component each and nested cells.
/// </summary>
sealed class TemplateExpander(Func<string, TemplateElement?> find)
{
    const int DeepestNesting = 40;

    sealed class Scope(Dictionary<string, string> values, List<(string Slot, TemplateElement Element)> slots)
    {
        public Dictionary<string, string> Values { get; } = values;
        /// <summary>What the user of the part put inside it, each for its slot; already expanded.</summary>
        public List<(string Slot, TemplateElement Element)> Slots { get; } = slots;
        public HashSet<TemplateElement> Used { get; set; } = new();
        /// <summary>The part stands in a list, and so do the parts that it names after itself.</summary>
        public bool InList { get; set; }
    }

    TemplateElement? styles;

    /// <summary>The whole of a window or cell.</summary>
    public TemplateElement Expand(TemplateElement template)
    {
        if (template.Tag is not ("Window" or "Cell")) throw new TemplateException(template.Place, "<" + template.Tag + "> is no window or cell");
        var root = new TemplateElement(template.Tag, template.Place);
        root.Attributes.AddRange(template.Attributes);
        foreach (var child in template.Children) Expand(child, null, root.Children, 0);
        return root;
    }

    void Expand(TemplateElement element, Scope? scope, List<TemplateElement> into, int depth)
    {
        if (depth > DeepestNesting) throw new TemplateException(element.Place, "<" + element.Tag + "> contains itself");
        if (element.Find("repeat") is { } repeat)
        {
            if (!int.TryParse(Fill(repeat, scope), NumberStyles.None, CultureInfo.InvariantCulture, out var times))
                throw new TemplateException(repeat.Place, "repeat takes a number");
            for (var i = 1; i <= times; i++)
            {
                var values = scope is null ? new Dictionary<string, string>() : new Dictionary<string, string>(scope.Values);
                values["i"] = i.ToString(CultureInfo.InvariantCulture);
                One(element, new(values, scope?.Slots ?? new()) { Used = scope?.Used ?? new(), InList = scope?.InList == true }, into, depth);
            }
        }
        else One(element, scope, into, depth);
    }

    void One(TemplateElement element, Scope? scope, List<TemplateElement> into, int depth)
    {
        if (element.Find("if") is { } wanted && !Holds(Fill(wanted, scope))) return;
        if (element.Find("unless") is { } unwanted && Holds(Fill(unwanted, scope))) return;
        if (element.Tag == "Slot")
        {
            FillSlot(element, scope, into, depth);
            return;
        }
        var result = new TemplateElement(element.Tag, element.Place);
        foreach (var a in element.Attributes)
            if (a.Name is not ("if" or "unless" or "repeat") && Named(a, scope) is { } filled) result.Attributes.Add(filled);
        foreach (var child in element.Children) Expand(child, scope, result.Children, depth + 1);

        if (TemplateKind.All.ContainsKey(element.Tag))
        {
            AddStyles(result);
            into.Add(result);
            return;
        }
        var used = find(element.Tag) ?? throw new TemplateException(element.Place, "There is no part, cell or component <" + element.Tag + ">");
        switch (used.Tag)
        {
            case "Part":
                UsePart(result, used, into, depth);
                break;
            case "Cell":
                if (result.Children.Count > 0) throw new TemplateException(result.Children[0].Place, "The cell <" + element.Tag + "> takes no elements; only parts have slots");
                into.Add(result);
                break;
            default:
                throw new TemplateException(element.Place, "<" + element.Tag + "> is a " + used.Tag + ", which cannot be nested");
        }
    }

    void UsePart(TemplateElement use, TemplateElement part, List<TemplateElement> into, int depth)
    {
        if (part.Children.Count != 1) throw new TemplateException(part.Place, "A part has exactly one element");
        var values = new Dictionary<string, string>();
        foreach (var a in use.Attributes) values[a.Name] = a.Value;
        if (!values.ContainsKey("name")) values["name"] = use["list"] ?? "";
        var inside = use.Children.ConvertAll(c => (c["slot"] ?? "", c));
        foreach (var given in use.Children) given.Attributes.RemoveAll(a => a.Name == "slot");
        var scope = new Scope(values, inside) { InList = use.Find("list") is not null };
        foreach (var parameter in part.Attributes)
            if (!values.ContainsKey(parameter.Name)) values[parameter.Name] = Fill(parameter, scope);
        var made = new List<TemplateElement>();

        // What the part does not declare is meant for its element: placing, name, activity.
        var body = new TemplateElement(part.Children[0].Tag, part.Children[0].Place);
        body.Attributes.AddRange(part.Children[0].Attributes);
        body.Children.AddRange(part.Children[0].Children);
        var own = use.Attributes.FindAll(a => part.Find(a.Name) is null && a.Name != "slot");
        if (own.Exists(a => a.Name == "inset")) body.Attributes.RemoveAll(a => a.Name is "at" or "size" or "w" or "h" or "anchor");
        else if (own.Exists(a => a.Name is "at" or "size" or "anchor")) body.Attributes.RemoveAll(a => a.Name == "inset");
        if (own.Exists(a => a.Name == "list")) body.Attributes.RemoveAll(a => a.Name == "name");
        foreach (var a in own) body.Set(new(a.Name, a.Value.Replace("$", "$$"), a.Place));
        Expand(body, scope, made, depth + 1);
        foreach (var (slotName, given) in inside)
            if (!scope.Used.Contains(given)) throw new TemplateException(given.Place, "<" + use.Tag + "> has no place for this element" + (slotName.Length > 0 ? ": no slot \"" + slotName + "\"" : ""));
        if (use.Find("slot") is { } slot)
            foreach (var m in made) m.Set(slot);
        into.AddRange(made);
    }

    void FillSlot(TemplateElement element, Scope? scope, List<TemplateElement> into, int depth)
    {
        if (scope is null) throw new TemplateException(element.Place, "<Slot> belongs into a part");
        var name = element["name"] ?? "";
        var found = false;
        foreach (var (slot, given) in scope.Slots)
        {
            if (slot != name) continue;
            found = true;
            scope.Used.Add(given);
            into.Add(given);
        }
        if (!found)
            foreach (var child in element.Children) Expand(child, scope, into, depth + 1);
    }

    void AddStyles(TemplateElement element)
    {
        styles ??= find("Styles") ?? new("Styles", element.Place);
        if (element.Find("style") is { } names)
            foreach (var name in names.Value.Split(' '))
            {
                if (name.Length == 0) continue;
                var style = styles.Children.Find(s => s.Tag == name) ?? throw new TemplateException(names.Place, "There is no style \"" + name + "\"");
                AddMissing(element, style);
            }
        element.Attributes.RemoveAll(a => a.Name == "style");
        if (styles.Children.Find(s => s.Tag == element.Tag) is { } general) AddMissing(element, general);
    }

    static void AddMissing(TemplateElement element, TemplateElement style)
    {
        foreach (var a in style.Attributes)
            if (element.Find(a.Name) is null) element.Attributes.Add(a);
    }

    /// <summary>"" , "0" and "false" do not hold, nor does "a=b"; everything else does.</summary>
    static bool Holds(string condition)
    {
        var at = condition.IndexOf('=');
        return at >= 0 ? condition.Substring(0, at).Trim() == condition.Substring(at + 1).Trim() : condition.Length > 0 && condition is not ("0" or "false");
    }

    /// <summary>A part that is named after its user: in a list when that is, and not at all when that has no name.</summary>
    static TemplateAttribute? Named(TemplateAttribute a, Scope? scope)
    {
        if (a.Name != "name" || scope is null || !(a.Value.Contains("$name") || a.Value.Contains("${name"))) return new(a.Name, Fill(a, scope), a.Place);
        return scope.Values["name"].Length == 0 ? null : new(scope.InList ? "list" : "name", Fill(a, scope), a.Place);
    }

    static string Fill(TemplateAttribute attribute, Scope? scope)
    {
        var text = attribute.Value;
        if (text.IndexOf('$') < 0) return text;
        var result = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] != '$')
            {
                result.Append(text[i]);
                continue;
            }
            if (i + 1 < text.Length && text[i + 1] == '$')
            {
                result.Append('$');
                i++;
                continue;
            }
            // "${-state}" puts the sign before a value that is not empty; "${tone-}" behind it.
            var braced = i + 1 < text.Length && text[i + 1] == '{';
            var end = braced ? text.IndexOf('}', i) : i + 1;
            if (end < 0) throw new TemplateException(attribute.Place, "A \"}\" is missing");
            if (!braced)
                while (end < text.Length && char.IsLetterOrDigit(text[end])) end++;
            var inner = text.Substring(i + (braced ? 2 : 1), end - i - (braced ? 2 : 1));
            var from = 0;
            while (from < inner.Length && !char.IsLetterOrDigit(inner[from])) from++;
            var to = inner.Length;
            while (to > from && !char.IsLetterOrDigit(inner[to - 1])) to--;
            var name = inner.Substring(from, to - from);
            if (scope is null || !scope.Values.TryGetValue(name, out var value))
                throw new TemplateException(attribute.Place, "There is no parameter $" + name);
            if (value.Length > 0) result.Append(inner, 0, from).Append(value).Append(inner, to, inner.Length - to);
            i = braced ? end : end - 1;
        }
        return result.ToString();
    }
}
