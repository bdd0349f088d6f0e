using System.Diagnostics.CodeAnalysis;

namespace Cfg;

/// <summary>What all tables have in common, for those who go through all of them.</summary>
public interface ITable
{
    IReadOnlyList<TableRecordBase> Rows { get; }

    void ResolveRef(Tables tables);
}

/// <summary>A table whose rows are found by their first field. Rows keep the order of the file.</summary>
public abstract class MapTable<TKey, TRow> : ITable
    where TKey : notnull
    where TRow : TableRecordBase
{
    readonly Dictionary<TKey, TRow> _dataMap;
    readonly List<TRow> _dataList;

    protected MapTable(TableByteReader reader)
    {
        var count = reader.ReadCount();
        _dataList = new List<TRow>(count);
        _dataMap = new Dictionary<TKey, TRow>(count);
        for (var i = 0; i < count; i++)
        {
            reader.Row = i;
            var row = Read(reader);
            _dataList.Add(row);
            if (!_dataMap.TryAdd(KeyOf(row), row))
                throw new ArgumentException($"key {KeyOf(row)} stands twice");
        }
    }

    public List<TRow> DataList => _dataList;

    public Dictionary<TKey, TRow> DataMap => _dataMap;

    public TRow this[TKey key] => Get(key);

    IReadOnlyList<TableRecordBase> ITable.Rows => _dataList;

    public TRow? GetOrDefault(TKey key) => _dataMap.GetValueOrDefault(key);

    public TRow Get(TKey key)
    {
        if (!_dataMap.TryGetValue(key, out var row))
            ThrowMissing(key);
        return row;
    }

    public void ResolveRef(Tables tables)
    {
        foreach (var row in _dataList)
            row.ResolveRef(tables);
    }

    /// <summary>Called while the base class is being built: must not touch fields of the table.</summary>
    protected abstract TRow Read(TableByteReader reader);

    /// <summary>As <see cref="Read"/>.</summary>
    protected abstract TKey KeyOf(TRow row);

    [DoesNotReturn]
    void ThrowMissing(TKey key) => throw new KeyNotFoundException($"{GetType().Name} has no row {key}");
}

/// <summary>A table whose rows are found by their first two fields together.</summary>
public abstract class PairTable<TFirst, TSecond, TRow> : ITable
    where TRow : TableRecordBase
{
    readonly Dictionary<(TFirst, TSecond), TRow> _dataMapUnion = [];
    readonly List<TRow> _dataList;

    protected PairTable(TableByteReader reader)
    {
        var count = reader.ReadCount();
        _dataList = new List<TRow>(count);
        for (var i = 0; i < count; i++)
        {
            reader.Row = i;
            var row = Read(reader);
            _dataList.Add(row);
            if (!_dataMapUnion.TryAdd(KeyOf(row), row))
                throw new ArgumentException($"key {KeyOf(row)} stands twice");
        }
    }

    public List<TRow> DataList => _dataList;

    IReadOnlyList<TableRecordBase> ITable.Rows => _dataList;

    /// <summary>Null when there is no such row.</summary>
    public TRow? Get(TFirst first, TSecond second) => _dataMapUnion.GetValueOrDefault((first, second));

    public void ResolveRef(Tables tables)
    {
        foreach (var row in _dataList)
            row.ResolveRef(tables);
    }

    protected abstract TRow Read(TableByteReader reader);

    protected abstract (TFirst, TSecond) KeyOf(TRow row);
}

/// <summary>A table of exactly one row, whose fields are also there as properties of the table.</summary>
public abstract class OneRowTable<TRow> : ITable
    where TRow : TableRecordBase
{
    protected OneRowTable(TableByteReader reader)
    {
        if (reader.ReadSize() != 1)
            throw new TableFormatError("table mode=one, but size != 1");
        reader.Row = 0;
        Data = Read(reader);
    }

    public TRow Data { get; }

    IReadOnlyList<TableRecordBase> ITable.Rows => [Data];

    public void ResolveRef(Tables tables) => Data.ResolveRef(tables);

    protected abstract TRow Read(TableByteReader reader);
}
