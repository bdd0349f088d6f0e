/*
 * Reads the XML files below a windows folder and generates a holder class for each template, plus
 * a palette of colours. Make works in two passes, since templates can refer to each other: the
 * first parses all files and checks their names, the second expands each template and writes its
 * holder. A template that fails is reported and skipped, while the others carry on.
 */
using System.Collections.Immutable;
using System.Text;
using Halvost.Engine;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Halvost.Generators.Windows;

/// <summary>
/// Makes the holder of every window and cell template: a class with one property for each named element. A template
/// that cannot be understood is an error of the build, with its file, line and column.
/// </summary>
[Generator]
public sealed class WindowsGenerator : IIncrementalGenerator
{
    static readonly DiagnosticDescriptor badTemplate = new(
        "WIN001", "Template cannot be understood", "{0}", "Windows", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // The ending is matched with its case, and backslashes are turned round first so that the
        // folder test works on Windows too. Collect joins all files into one input, so a change to
        // one runs Make for all.
        var files = context.AdditionalTextsProvider
            .Where(static f => f.Path.EndsWith(".xml", System.StringComparison.Ordinal) && f.Path.Replace('\\', '/').Contains("/windows/"))
            .Select(static (f, token) => (f.Path, Text: f.GetText(token)?.ToString() ?? ""))
            .Collect();
        context.RegisterSourceOutput(files, static (output, files) => Make(output, files));
    }

    static void Make(SourceProductionContext output, ImmutableArray<(string Path, string Text)> files)
    {
        var told = new HashSet<string>();
        void Tell(TemplateException e)
        {
            // The same fault can turn up again in several templates that expand the same element;
            // it is reported once.
            if (!told.Add(e.ToString())) return;
            var at = new LinePosition(System.Math.Max(0, e.Place.Line - 1), System.Math.Max(0, e.Place.Column - 1));
            output.ReportDiagnostic(Diagnostic.Create(badTemplate, Location.Create(e.Place.File, default, new(at, at)), e.Message));
        }

        // Sorted by ordinal name, so the second pass does not depend on the order in which files
        // arrive.
        var all = new SortedDictionary<string, TemplateElement>(System.StringComparer.Ordinal);
        foreach (var (path, text) in files)
        {
            try
            {
                var root = TemplateElement.Parse(path, text);
                var name = Path.GetFileNameWithoutExtension(path);
                // The first file of a name is kept and the later one reported. Names of components
                // are refused as well, because a tag could then mean two things.
                if (all.TryGetValue(name, out var other)) throw new TemplateException(root.Place, "There is another template of this name: " + other.Place.File);
                if (TemplateKind.All.ContainsKey(name) || name == "Slot") throw new TemplateException(root.Place, "<" + name + "> is a component already");
                all.Add(name, root);
            }
            catch (TemplateException e) { Tell(e); }
        }
        var expander = new TemplateExpander(name => all.TryGetValue(name, out var found) ? found : null);
        foreach (var pair in all)
        {
            // Goes by the root tag, not the file name. These get no holder but stay in the
            // dictionary, where the expander can find them.
            if (pair.Value.Tag is "Part" or "Styles") continue;
            output.CancellationToken.ThrowIfCancellationRequested();
            try
            {
                var fields = TemplateField.Of(expander.Expand(pair.Value));
                output.AddSource(pair.Key + "Comps.g.cs", SourceText.From(HolderSource.Make(pair.Key, fields), Encoding.UTF8));
            }
            catch (TemplateException e) { Tell(e); }
        }
        // Here the file name counts: only a template named Styles with a Colors child gives a
        // palette.
        if (all.TryGetValue("Styles", out var styles) && styles.Children.Find(c => c.Tag == "Colors") is { } colors)
            output.AddSource("Palette.g.cs", SourceText.From(HolderSource.MakePalette(colors), Encoding.UTF8));
    }
}
