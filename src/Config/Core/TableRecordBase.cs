namespace Cfg;

/// <summary>
/// Base of all rows and of the values inside them. They are records for the sake of <c>with</c>;
/// two rows are equal only when they are the same object.
/// </summary>
public abstract record TableRecordBase
{
    /// <summary>Where the row was written, for messages about it; null for rows that come from a table file.</summary>
    public string? SourceFile { get; protected set; }

    public int SourceLine { get; protected set; }

    public abstract void Write(TableByteWriter writer);

    public virtual void ResolveRef(Tables tables)
    {
    }
}

/// <summary>Known of every row type without having a row.</summary>
public interface ITableRow
{
    static abstract string TableFile { get; }
}
