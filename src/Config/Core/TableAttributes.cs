namespace Cfg;

/// <summary>
/// The record is one row of a table. The table's class (CfgProps: TbProps), its file name and the
/// code that reads, writes and links rows are generated from the record's <c>init</c> properties,
/// in the order in which they stand: files carry no tags, so that order is the file format.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute : Attribute
{
    /// <summary>Number of leading fields that make the key; 0 for a table of exactly one row.</summary>
    public int KeyFields { get; set; } = 1;
}

/// <summary>The record is stored inline in rows that have a field of its type.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ValueAttribute : Attribute;

/// <summary>All tables, in the order in which they are loaded.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableSetAttribute(params Type[] rows) : Attribute
{
    public Type[] Rows { get; } = rows;
}

/// <summary>
/// The number is the key of a row of another table, 0 or less for none. In a dictionary the keys
/// are meant where they are numbers, else the values.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public class IdOfAttribute(Type row) : Attribute
{
    public Type Row { get; } = row;
}

/// <summary>As <see cref="IdOfAttribute"/>, and the row is at hand after loading in a property of the same name with "_Ref".</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class RefAttribute(Type row) : IdOfAttribute(row);

/// <summary>The number is a text id, 0 for no text.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TextAttribute : Attribute;

/// <summary>The string is the path of an asset, empty for none.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AssetAttribute : Attribute;
