/*
 * Connects three attributes to the code that generates their sources: rows and values go to
 * RecordSource, table sets to TableSetSource. Register turns each annotated type into a Made,
 * which holds either source text or an error, and then adds the source or reports the error.
 */
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Halvost.Generators.Tables;

/// <summary>
/// Makes, from the fields that a table record declares, what reads, writes, links and prints it, and
/// the class of its table.
/// </summary>
[Generator]
public sealed class TablesGenerator : IIncrementalGenerator
{
    static readonly DiagnosticDescriptor BadField = new(
        "TBL001", "Field cannot be stored", "{0}", "Tables", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        Register(context, "Cfg.TableAttribute", static (type, data) => RecordSource.Make(type, isRow: true, KeyFields(data)));
        Register(context, "Cfg.ValueAttribute", static (type, _) => RecordSource.Make(type, isRow: false, 0));
        Register(context, "Cfg.TableSetAttribute", static (type, data) => TableSetSource.Make(type, data));
    }

    /// <summary>
    /// A table that does not set KeyFields has one key field; an explicit 0 means a single row
    /// without a key.
    /// </summary>
    internal static int KeyFields(AttributeData table) =>
        table.NamedArguments.Where(a => a.Key == "KeyFields").Select(a => (int)a.Value.Value!).DefaultIfEmpty(1).First();

    static void Register(
        IncrementalGeneratorInitializationContext context, string attribute, System.Func<INamedTypeSymbol, AttributeData, Made> make)
    {
        // The symbol is turned into plain strings in this step. Made compares by content, so when
        // the text comes out the same, the output step below is not run again.
        var made = context.SyntaxProvider.ForAttributeWithMetadataName(
            attribute, static (_, _) => true, (c, _) => make((INamedTypeSymbol)c.TargetSymbol, c.Attributes[0]));
        context.RegisterSourceOutput(made, static (output, made) =>
        {
            // An error replaces the source, so nothing is added for that type. Made has no
            // location, and the message has to name the type.
            if (made.Error != null)
                output.ReportDiagnostic(Diagnostic.Create(BadField, Location.None, made.Error));
            else
                output.AddSource(made.File, SourceText.From(made.Source, Encoding.UTF8));
        });
    }
}

/// <summary>One generated file; compared by content, so that an unrelated edit generates nothing anew.</summary>
sealed class Made(string file, string source, string? error = null) : System.IEquatable<Made>
{
    public string File { get; } = file;

    public string Source { get; } = source;

    public string? Error { get; } = error;

    public bool Equals(Made? other) => other != null && File == other.File && Source == other.Source && Error == other.Error;

    public override bool Equals(object? other) => Equals(other as Made);

    /// <summary>
    /// Equal objects have equal sources, so this agrees with Equals. Errors share the hash of the
    /// empty source and are told apart by Equals.
    /// </summary>
    public override int GetHashCode() => Source.GetHashCode();
}
