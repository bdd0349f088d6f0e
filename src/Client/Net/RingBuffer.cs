namespace Halvost.Game;

/// <summary>Bytes on their way between a socket and the packet coder. What was read makes room when it is needed.</summary>
public sealed class RingBuffer(int capacity)
{
    byte[] bytes = new byte[Math.Min(capacity, 4096)];
    int start, end;

    public int Readable => end - start;
    public int Writable => capacity - Readable;

    /// <summary>The unread bytes.</summary>
    public ReadOnlySpan<byte> Peek => bytes.AsSpan(start, end - start);

    public void Skip(int count)
    {
        start += count;
        if (start == end) start = end = 0;
    }

    /// <summary>Room for that many bytes; <see cref="Advance"/> tells how many were written.</summary>
    public Span<byte> Reserve(int count)
    {
        if (count > Writable) throw new InvalidOperationException("the buffer is full");
        if (bytes.Length - end < count)
        {
            var old = bytes;
            if (bytes.Length - Readable < count) bytes = new byte[Math.Min(capacity, Math.Max(old.Length * 2, Readable + count))];
            old.AsSpan(start, end - start).CopyTo(bytes);
            (start, end) = (0, end - start);
        }
        return bytes.AsSpan(end, count);
    }

    public void Advance(int count) => end += count;

    public void Clear() => start = end = 0;
}
