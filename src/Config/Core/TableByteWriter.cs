/*
 * Gathers the bytes of a table in a growing buffer, and ToArray hands out a copy of them.
 * Integers, lengths and booleans pass through WriteCompact, which must agree bit for bit with the
 * reader. Nothing marks where a field starts, so the order of calls is the format.
 */
using System.Buffers;
using System.Buffers.Binary;
using System.Text;

namespace Cfg;

/// <summary>The other half of <see cref="TableByteReader"/>; takes the shortest form of every number.</summary>
public sealed class TableByteWriter
{
    readonly ArrayBufferWriter<byte> _buffer = new();

    public byte[] ToArray() => _buffer.WrittenSpan.ToArray();

    public void WriteInt(int value)
    {
        // As unsigned, a negative number is above 1 << 28 and takes five bytes.
        var v = (uint)value;
        var length = v < 1u << 7 ? 1 : v < 1u << 14 ? 2 : v < 1u << 21 ? 3 : v < 1u << 28 ? 4 : 5;
        WriteCompact(v, length);
    }

    public void WriteSize(int value) => WriteInt(value);

    public void WriteLong(long value)
    {
        var bits = 64 - BitOperations.LeadingZeroCount((ulong)value);
        // Each byte up to eight adds seven bits: 300 needs 9 bits, (9 + 6) / 7 = 2 bytes. Zero
        // needs none, hence the Max.
        WriteCompact((ulong)value, bits > 56 ? 9 : Math.Max(1, (bits + 6) / 7));
    }

    public void WriteFloat(float value)
    {
        BinaryPrimitives.WriteSingleLittleEndian(_buffer.GetSpan(4), value);
        _buffer.Advance(4);
    }

    public void WriteBool(bool value) => WriteInt(value ? 1 : 0);

    public void WriteString(string value)
    {
        // Counted in bytes, not characters, since the reader takes that many bytes.
        var size = Encoding.UTF8.GetByteCount(value);
        WriteSize(size);
        Encoding.UTF8.GetBytes(value, _buffer.GetSpan(size));
        _buffer.Advance(size);
    }

    public void WriteBigInteger(BigInteger value) => WriteString(value.ToString(CultureInfo.InvariantCulture));

    public void WriteVector2(Vector2 value)
    {
        WriteFloat(value.X);
        WriteFloat(value.Y);
    }

    public void WriteVector3(Vector3 value)
    {
        WriteFloat(value.X);
        WriteFloat(value.Y);
        WriteFloat(value.Z);
    }

    /// <summary>The first byte starts with as many ones as bytes follow it.</summary>
    void WriteCompact(ulong value, int length)
    {
        var span = _buffer.GetSpan(length);
        for (var i = length - 1; i >= 0; i--, value >>= 8)
            span[i] = (byte)value;
        // Set last, because the loop overwrites the first byte; the chosen length leaves these
        // bits free.
        span[0] |= (byte)~(0xFF >> (length - 1));
        _buffer.Advance(length);
    }
}
