using System.Runtime.InteropServices;

namespace Halvost.Engine;

/// <summary>
/// Memory for a moment. Pictures take megabytes, which a pool would keep for ever. Linux keeps some for the next taker, which
/// is worth it: with memory that is mapped anew each time, windows open three times slower.
/// </summary>
readonly unsafe ref struct Scratch(int length)
{
    readonly byte* bytes = (byte*)NativeMemory.Alloc((nuint)length);

    public Span<byte> Span => new(bytes, length);

    public Stream Open() => new UnmanagedMemoryStream(bytes, length);

    public void Dispose() => NativeMemory.Free(bytes);
}
