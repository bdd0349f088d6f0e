/*
 * Walks once over the bytes of a table with a single position that every read moves forward, so
 * calls must come in the order in which the fields were written. Larger values are built from the
 * compact integer: a string is a byte length and UTF-8, a big integer is a string. Reads that run
 * out of bytes throw TableFormatError before they move the position.
 */
using System.Buffers.Binary;
using System.Text;

namespace Cfg;

/// <summary>Reads one table file from front to back. Compact numbers are big-endian, floats little-endian.</summary>
public sealed class TableByteReader(ReadOnlyMemory<byte> bytes)
{
    public ReadOnlyMemory<byte> Bytes { get; } = bytes;

    public int ReadPosition { get; private set; }

    public int EndPosition => Bytes.Length;

    /// <summary>Number of unread bytes.</summary>
    public int Size => EndPosition - ReadPosition;

    /// <summary>The row being read, for error messages; -1 before the first.</summary>
    public int Row { get; internal set; } = -1;

    /// <summary>
    /// The ones that lead the first byte tell how many bytes follow; the bits left over are the top
    /// of the number. Example: 81 2C is two bytes, (0x81 &amp; 0x3F) &lt;&lt; 8 | 0x2C = 300. With
    /// five bytes the first holds no part of the value, which is how negative numbers come.
    /// </summary>
    public int ReadInt()
    {
        var s = Bytes.Span[ReadPosition..];
        if (s.IsEmpty)
            throw new TableFormatError();
        int b = s[0];
        if (b < 0x80)
        {
            ReadPosition++;
            return b;
        }

        var length = b < 0xC0 ? 2 : b < 0xE0 ? 3 : b < 0xF0 ? 4 : 5;
        if (s.Length < length)
            throw new TableFormatError();
        ReadPosition += length;
        return length switch
        {
            2 => (b & 0x3F) << 8 | s[1],
            3 => (b & 0x1F) << 16 | s[1] << 8 | s[2],
            4 => (b & 0x0F) << 24 | s[1] << 16 | s[2] << 8 | s[3],
            _ => BinaryPrimitives.ReadInt32BigEndian(s[1..]),
        };
    }

    public int ReadSize() => ReadInt();

    /// <summary>Number of elements that follow. Each takes at least a byte, so more than there are bytes is damage.</summary>
    public int ReadCount()
    {
        var count = ReadSize();
        if (count < 0 || count > Size)
            throw new TableFormatError($"{count} elements announced, {Size} bytes left");
        return count;
    }

    public long ReadLong()
    {
        var s = Bytes.Span[ReadPosition..];
        if (s.IsEmpty)
            throw new TableFormatError();
        // Inverting turns leading ones into leading zeros that can be counted; 0xFF gives 8, so
        // nine bytes.
        var length = Math.Min(BitOperations.LeadingZeroCount((uint)~(s[0] << 24)), 8) + 1;
        if (s.Length < length)
            throw new TableFormatError();
        long value = length < 8 ? s[0] & (0xFF >> length) : 0;
        for (var i = 1; i < length; i++)
            value = value << 8 | s[i];
        ReadPosition += length;
        return value;
    }

    public float ReadFloat() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    public bool ReadBool() => Take(1)[0] != 0;

    public string ReadString()
    {
        var size = ReadSize();
        return size < 1 ? "" : Encoding.UTF8.GetString(Take(size));
    }

    /// <summary>
    /// Stored as decimal text, so an empty string or a fraction throws FormatException here, not
    /// TableFormatError.
    /// </summary>
    public BigInteger ReadBigInteger() => ExternalTypeUtil.NewFromCfgBigInt(ReadString());

    public Vector2 ReadVector2() => new(ReadFloat(), ReadFloat());

    public Vector3 ReadVector3() => new(ReadFloat(), ReadFloat(), ReadFloat());

    ReadOnlySpan<byte> Take(int count)
    {
        if (count > Size)
            throw new TableFormatError();
        var taken = Bytes.Span.Slice(ReadPosition, count);
        ReadPosition += count;
        return taken;
    }
}
