/*
 * Builds C# source as plain text: a holder class for one template, and the palette of named
 * colours. A holder's constructor takes the root node, fetches every named part into its property
 * and calls OnBound last. WindowsGenerator supplies the fields, and their order matters, because
 * each part is fetched by position and name.
 */
using System.Text;
using Halvost.Engine;

namespace Halvost.Generators.Windows;

/// <summary>The text of a holder class.</summary>
static class HolderSource
{
    /// <summary>
    /// Both outputs start with this. Generated files do not take over the project's nullable
    /// setting, so the directive is needed for annotations such as Node?.
    /// </summary>
    const string Head = "// Made from the window templates.\n#nullable enable\nnamespace Halvost.UI;\n\n";

    public static string Make(string template, List<TemplateField> fields)
    {
        var name = template + "Comps";
        var text = new StringBuilder(Head);
        text.Append("public sealed partial class ").Append(name).Append(" : global::Halvost.Engine.IHolder<").Append(name).Append(">\n{\n");
        text.Append("    public const string Template = \"").Append(template).Append("\";\n\n");
        text.Append("    public ").Append(name).Append("(global::Halvost.Engine.Node root)\n    {\n        Root = root;\n");
        // A template without named elements needs no parts, so the look-up is left out.
        if (fields.Count > 0) text.Append("        var parts = global::Halvost.Engine.TemplateParts.Of(root, Template);\n");
        for (var i = 0; i < fields.Count; i++)
        {
            var f = fields[i];
            text.Append("        ").Append(f.Name).Append(" = ");
            // Holds the arguments of the look-up. A list of cells at position 2, named Rows and of
            // type RowComps, becomes Rows = parts.GetList<global::Halvost.Engine.Node>(2,
            // "Rows").ConvertAll(static n => new RowComps(n)). Cells are fetched as nodes and
            // wrapped in their holders; other parts are fetched as their own type.
            var key = "(" + i + ", \"" + f.Name + "\")";
            if (f.IsList && f.IsCell) text.Append("parts.GetList<global::Halvost.Engine.Node>").Append(key).Append(".ConvertAll(static n => new ").Append(f.Type).Append("(n));\n");
            else if (f.IsCell) text.Append("new(parts.Get<global::Halvost.Engine.Node>").Append(key).Append(");\n");
            else text.Append(f.IsList ? "parts.GetList<" : "parts.Get<").Append("global::").Append(f.Type).Append('>').Append(key).Append(";\n");
        }
        // Comes after all assignments, so a handwritten OnBound can use every property. Without
        // such a part the compiler drops the call.
        text.Append("        OnBound();\n    }\n\n");
        text.Append("    public global::Halvost.Engine.Node Root { get; set; }\n");
        foreach (var f in fields)
        {
            // Has to give the same type that the constructor assigns above. A cell's type is
            // written as it stands, another type needs its full name for the global:: prefix.
            var type = f.IsCell ? f.Type : "global::" + f.Type;
            if (f.IsList) type = "global::System.Collections.Generic.List<" + type + ">";
            text.Append("    public ").Append(type).Append(' ').Append(f.Name).Append(" { get; set; }\n");
        }
        text.Append("\n    /// <summary>A new instance of the template.</summary>\n");
        text.Append("    public static ").Append(name).Append(" New(global::Halvost.Engine.Node? under) => new(global::Halvost.Engine.Templates.Create(Template, under));\n\n");
        // Explicit static members are reached through a type parameter, so generic code can find
        // the template and bind a holder knowing only its type.
        text.Append("    static string global::Halvost.Engine.IHolder<").Append(name).Append(">.TemplateName => Template;\n");
        text.Append("    static ").Append(name).Append(" global::Halvost.Engine.IHolder<").Append(name).Append(">.Bind(global::Halvost.Engine.Node root) => new(root);\n\n");
        text.Append("    /// <summary>For what a holder's own part prepares once.</summary>\n    partial void OnBound();\n}\n");
        return text.ToString();
    }

    public static string MakePalette(TemplateElement colors)
    {
        var text = new StringBuilder(Head);
        text.Append("/// <summary>The colours that templates know by name.</summary>\npublic static class Palette\n{\n");
        // Capitalises the first letter, so gold becomes Palette.Gold; two names must differ in
        // more than the case of that letter. The value is copied as text and parsed when the
        // program runs, not during the build.
        foreach (var c in colors.Attributes)
            text.Append("    public static readonly global::Halvost.Engine.Color ").Append(char.ToUpperInvariant(c.Name[0])).Append(c.Name.Substring(1))
                .Append(" = global::Halvost.Engine.Color.Parse(\"").Append(c.Value).Append("\");\n");
        return text.Append("}\n").ToString();
    }
}
