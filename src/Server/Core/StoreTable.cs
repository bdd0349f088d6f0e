using System.Buffers.Binary;
using System.Text;

namespace Halvost.Server;

/// <summary>A table of the world's file. The last column of each row is the sum of the others.</summary>
/// <param name="Key">The columns that name a row.</param>
sealed record StoreTable(string Name, string Key, params string[] Columns)
{
    public string Select { get; } = $"SELECT {string.Join(", ", Columns)}, sum FROM {Name}";

    /// <summary>Without sums, as older versions kept it.</summary>
    public string SelectOld { get; } = $"SELECT {string.Join(", ", Columns)}, NULL FROM {Name}";

    /// <summary>Writes a row, unless it is there already.</summary>
    public string Add { get; } = Into("INSERT OR IGNORE", Name, Columns);

    /// <summary>Writes a row over what has its key, unless it is the same.</summary>
    public string Put { get; } =
        $"{Into("INSERT", Name, Columns)} ON CONFLICT ({Key}) DO UPDATE SET {string.Join(", ", Columns.Append("sum").Select(column => $"{column} = excluded.{column}"))} WHERE sum IS NOT excluded.sum";

    static string Into(string verb, string name, string[] columns) =>
        $"{verb} INTO {name} ({string.Join(", ", columns)}, sum) VALUES ({string.Join(", ", Enumerable.Range(0, columns.Length + 1).Select(i => $"${i}"))})";

    public static long SumOf(ReadOnlySpan<object> row)
    {
        var sum = Checksum.None;
        Span<byte> number = stackalloc byte[8];
        foreach (var value in row)
        {
            var bytes = value switch { byte[] data => data, string text => Encoding.UTF8.GetBytes(text), _ => null };
            BinaryPrimitives.WriteInt64LittleEndian(number, bytes?.Length ?? value switch { int few => few, long many => many, _ => 0 });
            sum = Checksum.Of(bytes, Checksum.Of(number, sum));
        }
        return (long)sum;
    }
}
