/*
 * Writes the other half of a partial record: constructors, reading, writing, linking, equality and
 * text. Make collects the stored fields once and hands the same list to Record and, for a row, to
 * Table, which adds the table class with its key. FieldCode supplies the statements for each
 * field's value. The naming helpers are shared with TableSetSource, so that a record, its table
 * and the set of tables agree on class and file names.
 */
using Microsoft.CodeAnalysis;

namespace Halvost.Generators.Tables;

/// <summary>The generated half of a record and, for a row, the class of its table.</summary>
static class RecordSource
{
    public static Made Make(INamedTypeSymbol type, bool isRow, int keyFields)
    {
        // The full name keeps records of the same name in different namespaces apart.
        var file = $"{type.ToDisplayString()}.g.cs";
        try
        {
            var code = new CodeText();
            code.Line($"namespace {type.ContainingNamespace.ToDisplayString()};");
            code.Line();
            var fields = Fields(type).ToList();
            Record(code, type, fields, isRow);
            if (isRow)
                Table(code, type, fields, keyFields);
            return new Made(file, code.ToString());
        }
        catch (NotSupportedException e)
        {
            // Text made before the exception is dropped: a record is generated whole or not at
            // all. The message begins with the type's name, since the result carries no source
            // location.
            return new Made(file, "", $"{type.Name}: {e.Message}");
        }
    }

    /// <summary>Stored fields are the properties with an init accessor, in the order of their declaration.</summary>
    public static IEnumerable<IPropertySymbol> Fields(ITypeSymbol type) =>
        type.GetMembers().OfType<IPropertySymbol>().Where(p => !p.IsStatic && p.SetMethod is { IsInitOnly: true });

    /// <summary>The row type that a reference field points to.</summary>
    public static ITypeSymbol? RefOf(IPropertySymbol field) =>
        field.GetAttributes().FirstOrDefault(a => a.AttributeClass?.Name == "RefAttribute")?.ConstructorArguments[0].Value as ITypeSymbol;

    /// <summary>
    /// Replaces the first three characters, so CfgProps becomes TbProps. A row's name needs at
    /// least three characters.
    /// </summary>
    public static string TableName(ITypeSymbol row) => "Tb" + row.Name.Substring(3);

    /// <summary>
    /// Takes only the last part of the namespace: CfgProps in Cfg.Item gives item_tbprops.
    /// </summary>
    public static string FileName(ITypeSymbol row) => $"{row.ContainingNamespace.Name}_{TableName(row)}".ToLowerInvariant();

    static void Record(CodeText code, INamedTypeSymbol type, List<IPropertySymbol> fields, bool isRow)
    {
        code.Open($"partial record {type.Name}{(isRow ? " : global::Cfg.ITableRow" : "")}");
        if (isRow)
            code.Line($"public static string TableFile => \"{FileName(type)}\";");
        // The constructor with a reader keeps C# from adding a default one, so a value needs its
        // own for object initializers. A row gets one from Origin, whose parameters are all
        // optional.
        if (isRow)
            Origin(code, type);
        else
            code.Line($"public {type.Name}() {{ }}");
        code.Open($"public {type.Name}(global::Cfg.TableByteReader reader)");
        var field = new FieldCode(code);
        // Reading and writing both follow the declaration order, and no field names are stored.
        // Moving, adding or removing a property therefore changes the data layout, and existing
        // data has to be written anew.
        foreach (var f in fields)
            field.Read(f.Type, value => $"this.{f.Name} = {value};");
        code.Close();
        code.Line($"public static {type.Name} Deserialize{type.Name}(global::Cfg.TableByteReader reader) => new(reader);");

        code.Open("public override void Write(global::Cfg.TableByteWriter writer)");
        foreach (var f in fields)
            field.Write(f.Type, $"this.{f.Name}");
        code.Close();

        // The linked rows stand beside the stored ids. A list starts empty, so it is not null
        // before ResolveRef has run; a single link is null until then.
        foreach (var f in fields)
        {
            if (RefOf(f) is { } target)
                code.Line($"public {RefType(f, target)} {f.Name}_Ref {{ get; private set; }}{(FieldCode.IsList(f.Type) ? " = [];" : "")}");
        }

        if (fields.Any(f => RefOf(f) != null || FieldCode.HasRef(f.Type)))
        {
            code.Open("public override void ResolveRef(global::Cfg.Tables tables)");
            foreach (var f in fields)
            {
                // A reference field is looked up in its target's table, while another field is
                // searched for references further down. ConvertAll keeps the positions, so entry 2
                // of the _Ref list belongs to id 2 of the stored list.
                if (RefOf(f) is not { } target)
                    field.Resolve(f.Type, $"this.{f.Name}");
                else if (FieldCode.IsList(f.Type))
                    code.Line($"this.{f.Name}_Ref = this.{f.Name}.ConvertAll(id => tables.{TableName(target)}.GetOrDefault(id));");
                else
                    code.Line($"this.{f.Name}_Ref = tables.{TableName(target)}.GetOrDefault(this.{f.Name});");
            }

            code.Close();
        }

        // Without these two members a record would compare and hash all its fields by value. Here
        // two rows with equal contents stay different, and the hash code follows the same rule. C#
        // accepts an Equals that is not virtual only in a sealed record.
        code.Line($"public bool Equals({type.Name}? other) => ReferenceEquals(this, other);");
        code.Line("public override int GetHashCode() => global::System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);");
        code.Line($"public override string ToString() => global::Cfg.TableText.Record({string.Join(", ", fields.Select(f => $"\"{f.Name}\", this.{f.Name}"))});");
        code.Close();
    }

    /// <summary>"new CfgProps { ... }" notes the line on which it stands, so that a fault in a row can be found.</summary>
    static void Origin(CodeText code, INamedTypeSymbol type)
    {
        const string caller = "global::System.Runtime.CompilerServices.Caller";
        // The compiler fills both arguments in where the row is created in code. A row read from a
        // table goes through the other constructor, which does not set them.
        code.Open($"public {type.Name}([{caller}FilePath] string? sourceFile = null, [{caller}LineNumber] int sourceLine = 0)");
        code.Line("SourceFile = sourceFile;");
        code.Line("SourceLine = sourceLine;");
        code.Close();
    }

    static string RefType(IPropertySymbol field, ITypeSymbol target) =>
        FieldCode.IsList(field.Type) ? $"global::System.Collections.Generic.List<{FieldCode.Name(target)}?>" : FieldCode.Name(target) + "?";

    static void Table(CodeText code, INamedTypeSymbol type, List<IPropertySymbol> fields, int keyFields)
    {
        var table = TableName(type);
        var keys = string.Join(", ", fields.Take(keyFields).Select(f => FieldCode.Name(f.Type)));
        // The key consists of the first declared fields. With two key fields, int Id and int
        // Level, the parent is PairTable<int, int, ...> and KeyOf returns (row.Id, row.Level). Any
        // other count is reported through Make as an error.
        var parent = keyFields switch
        {
            0 => $"OneRowTable<{type.Name}>",
            1 => $"MapTable<{keys}, {type.Name}>",
            2 => $"PairTable<{keys}, {type.Name}>",
            _ => throw new NotSupportedException("a key has at most two fields"),
        };
        code.Line();
        code.Open($"public sealed partial class {table} : global::Cfg.{parent}");
        code.Line($"public {table}(global::Cfg.TableByteReader reader) : base(reader) => OnLoaded();");
        code.Line("/// <summary>For look-ups that need an index of their own.</summary>");
        code.Line("partial void OnLoaded();");
        code.Line($"protected override {type.Name} Read(global::Cfg.TableByteReader reader) => new(reader);");
        // A table with one row has no key; its fields can be read from the table itself, through
        // Data.
        if (keyFields == 0)
        {
            foreach (var f in fields)
                code.Line($"public {FieldCode.Name(f.Type)} {f.Name} => Data.{f.Name};");
        }
        else
        {
            var key = string.Join(", ", fields.Take(keyFields).Select(f => $"row.{f.Name}"));
            // A single key is written without parentheses, because C# has no tuple type of one
            // element.
            code.Line(keyFields == 1
                ? $"protected override {keys} KeyOf({type.Name} row) => {key};"
                : $"protected override ({keys}) KeyOf({type.Name} row) => ({key});");
        }

        code.Close();
    }
}
