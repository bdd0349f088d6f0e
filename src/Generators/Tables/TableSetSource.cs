/*
 * Generates the constructor that loads every listed table, along with one property for each and
 * the static list Files. The order of the row types in the attribute is the order of the
 * properties, of loading, of All and of Files. Names come from RecordSource, so they match the
 * table classes generated there.
 */
using Microsoft.CodeAnalysis;

namespace Halvost.Generators.Tables;

/// <summary>The class that holds all tables and loads them in their order.</summary>
static class TableSetSource
{
    public static Made Make(INamedTypeSymbol type, AttributeData data)
    {
        var rows = data.ConstructorArguments[0].Values.Select(v => (ITypeSymbol)v.Value!).ToList();
        var code = new CodeText();
        code.Line($"namespace {type.ContainingNamespace.ToDisplayString()};");
        code.Line();
        code.Open($"partial class {type.Name}");
        foreach (var row in rows)
            code.Line($"public {Table(row)} {RecordSource.TableName(row)} {{ get; }}");

        code.Open($"public {type.Name}(global::System.Func<string, global::Cfg.TableByteReader> loader)");
        // Both locals stand outside the try block so that the catch block can name the file and
        // row that failed.
        code.Line("string file = \"\";");
        code.Line("global::Cfg.TableByteReader? reader = null;");
        code.Open("try");
        foreach (var row in rows)
            code.Line($"{RecordSource.TableName(row)} = new {Table(row)}(reader = Open(\"{RecordSource.FileName(row)}\"));");
        code.Close();
        code.Open("catch (global::System.Exception e)");
        code.Line("throw new global::Cfg.TableLoadError(file, reader?.Row ?? -1, e);");
        code.Close();
        code.Line($"All = [{string.Join(", ", rows.Select(RecordSource.TableName))}];");
        // Links are made only after the last table is loaded, since a row may point into a table
        // that comes later in the order.
        code.Line("ResolveRef();");
        code.Open("global::Cfg.TableByteReader Open(string name)");
        // The name is set and the old reader cleared before the loader runs. If the loader throws
        // for the third table, the error names that file with row -1, not a row of the second.
        code.Line("file = name;");
        code.Line("reader = null;");
        code.Line("return loader(name);");
        code.Close();
        code.Close();

        code.Line("/// <summary>File name, row type and whether there is exactly one row, of every table in load order.</summary>");
        code.Line("public static global::System.Collections.Generic.IReadOnlyList<(string File, global::System.Type Row, bool IsOneRow)> Files { get; } =");
        code.Line("[");
        foreach (var row in rows)
            code.Line($"(\"{RecordSource.FileName(row)}\", typeof({FieldCode.Name(row)}), {(IsOneRow(row) ? "true" : "false")}),");
        code.Line("];");
        code.Close();
        return new Made($"{type.ToDisplayString()}.g.cs", code.ToString());
    }

    static string Table(ITypeSymbol row) => $"global::{row.ContainingNamespace.ToDisplayString()}.{RecordSource.TableName(row)}";

    /// <summary>
    /// Uses the same KeyFields value that picks OneRowTable in RecordSource, so the flag agrees
    /// with the table's parent class. A row type without the attribute counts as false.
    /// </summary>
    static bool IsOneRow(ITypeSymbol row) => row.GetAttributes()
        .Where(a => a.AttributeClass?.Name == "TableAttribute").Any(a => TablesGenerator.KeyFields(a) == 0);
}
