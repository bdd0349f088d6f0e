/*
 * Turns one stored type into C# statements, which it appends to the CodeText it was given. Read,
 * Write and Resolve each call themselves for the element or value type of a list or dictionary,
 * until they reach a single value. Read and Write must agree on order: the count first, then for
 * each entry the key, if there is one, and the value. One instance serves all members of a record,
 * and its counter keeps the local names apart.
 */
using Microsoft.CodeAnalysis;

namespace Halvost.Generators.Tables;

/// <summary>The statements that read, write and link a value of some type, lists and dictionaries of any depth included.</summary>
sealed class FieldCode(CodeText code)
{
    /// <summary>
    /// Goes up with each loop and is never reset, so a nested loop cannot reuse a name of the loop
    /// around it.
    /// </summary>
    int _names;

    public static string Name(ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);

    /// <summary>
    /// Goes by simple name and arity; the namespace is not compared.
    /// </summary>
    public static bool IsList(ITypeSymbol type) => type.Name == "List" && type is INamedTypeSymbol { Arity: 1 };

    public static bool IsMap(ITypeSymbol type) => type.Name == "Dictionary" && type is INamedTypeSymbol { Arity: 2 };

    /// <summary>
    /// Call it only after IsList or IsMap has said yes, as the cast relies on that. Index 0 is a
    /// list's element or a dictionary's key, 1 a dictionary's value.
    /// </summary>
    static ITypeSymbol Argument(ITypeSymbol type, int index) => ((INamedTypeSymbol)type).TypeArguments[index];

    static bool IsRecord(ITypeSymbol type) =>
        type.BaseType is { Name: "TableRecordBase" } || type.GetAttributes().Any(a => a.AttributeClass?.Name == "ValueAttribute");

    /// <summary>Whether rows hold references somewhere below this type.</summary>
    public static bool HasRef(ITypeSymbol type) =>
        IsList(type) ? HasRef(Argument(type, 0))
        : IsMap(type) ? HasRef(Argument(type, 1))
        : IsRecord(type) && RecordSource.Fields(type).Any(f => RecordSource.RefOf(f) != null || HasRef(f.Type));

    static string? Suffix(ITypeSymbol type) => type.SpecialType switch
    {
        SpecialType.System_Int32 => "Int",
        SpecialType.System_Int64 => "Long",
        SpecialType.System_Single => "Float",
        SpecialType.System_Boolean => "Bool",
        SpecialType.System_String => "String",
        _ => type.Name is "BigInteger" or "Vector2" or "Vector3" ? type.Name : null,
    };

    /// <summary>
    /// An unsupported type ends here with an exception, which RecordSource.Make turns into an
    /// error. Dictionary keys come here directly, so a list cannot be a key.
    /// </summary>
    static string ReadOne(ITypeSymbol type) =>
        type.TypeKind == TypeKind.Enum ? $"({Name(type)})reader.ReadInt()"
        : IsRecord(type) ? $"new {Name(type)}(reader)"
        : Suffix(type) is { } suffix ? $"reader.Read{suffix}()"
        : throw new NotSupportedException($"a table cannot store a {type.ToDisplayString()}");

    /// <param name="store">What to do with the value, given its expression.</param>
    public void Read(ITypeSymbol type, Func<string, string> store)
    {
        if (!IsList(type) && !IsMap(type))
        {
            code.Line(store(ReadOne(type)));
            return;
        }

        // For a List<int> stored in this.Ids, with the counter at 0, this gives n0 for the count,
        // v0 for the list, v0.Add(reader.ReadInt()) inside the loop, and this.Ids = v0 after it.
        // The value is stored only once it is filled.
        var n = _names++;
        code.Line($"int n{n} = reader.ReadCount();");
        code.Line($"var v{n} = new {Name(type)}(n{n});");
        code.Line($"for (int i{n} = 0; i{n} < n{n}; i{n}++)");
        code.Open();
        if (IsList(type))
        {
            Read(Argument(type, 0), value => $"v{n}.Add({value});");
        }
        else
        {
            code.Line($"var k{n} = {ReadOne(Argument(type, 0))};");
            Read(Argument(type, 1), value => $"v{n}.Add(k{n}, {value});");
        }

        code.Close();
        code.Line(store($"v{n}"));
    }

    public void Write(ITypeSymbol type, string value)
    {
        if (IsList(type) || IsMap(type))
        {
            var each = $"e{_names++}";
            code.Line($"writer.WriteSize({value}.Count);");
            code.Line($"foreach (var {each} in {value})");
            code.Open();
            if (IsMap(type))
                Write(Argument(type, 0), $"{each}.Key");
            Write(Argument(type, IsMap(type) ? 1 : 0), IsMap(type) ? $"{each}.Value" : each);
            code.Close();
        }
        else
        {
            // Suffix gives null for an unsupported type, but RecordSource reads all fields before
            // it writes any, so ReadOne has thrown by then.
            code.Line(type.TypeKind == TypeKind.Enum ? $"writer.WriteInt((int){value});"
                : IsRecord(type) ? $"{value}.Write(writer);"
                : $"writer.Write{Suffix(type)}({value});");
        }
    }

    public void Resolve(ITypeSymbol type, string value)
    {
        // Stops at types without references, so that no empty loops are generated. Dictionaries
        // are followed through their values only, as in HasRef.
        if (!HasRef(type))
            return;
        if (!IsList(type) && !IsMap(type))
        {
            code.Line($"{value}.ResolveRef(tables);");
            return;
        }

        var each = $"e{_names++}";
        code.Line($"foreach (var {each} in {value}{(IsMap(type) ? ".Values" : "")})");
        code.Open();
        Resolve(Argument(type, IsMap(type) ? 1 : 0), each);
        code.Close();
    }
}
