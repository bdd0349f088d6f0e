using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Halvost.Engine.Desktop;

/// <summary>
/// Draws lists with the processor: the same bytes on every machine, without a graphics driver. Pictures of the gallery
/// and of tests are made with it, and it steps in where a machine has no driver.
/// </summary>
public sealed unsafe class SoftPainter : ITextureDevice, IDisposable
{
    const int Bands = 32;

    readonly uint*[] pages = new uint*[Atlas.MaxPages];
    readonly Action<int> paintBand;

    /// <summary>What each band shows; one that shall show the same again stays as it is.</summary>
    readonly ulong[] shown = new ulong[Bands], wanted = new ulong[Bands];
    uint[] pixels = [];
    DrawList? list;

    public SoftPainter() => paintBand = PaintBand;

    public int PageWidth => Atlas.UsualWidth;
    public int PageHeight => Atlas.UsualHeight;
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>RGBA rows of the last drawing.</summary>
    public ReadOnlySpan<byte> Pixels => MemoryMarshal.AsBytes(pixels.AsSpan(0, Width * Height));

    public void Update(int page, int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        // One texel more than the page: the smoothing reads its right neighbour. Fresh pages cost nothing until written.
        if (pages[page] == null) pages[page] = (uint*)NativeMemory.AllocZeroed((nuint)(PageWidth * (PageHeight + 1) + 1), sizeof(uint));
        var from = MemoryMarshal.Cast<byte, uint>(rgba);
        for (var row = 0; row < height; row++)
            from.Slice(row * width, width).CopyTo(new Span<uint>(pages[page] + (y + row) * PageWidth + x, width));
    }

    public void Draw(DrawList drawing, int width, int height)
    {
        (Width, Height, list) = (width, height, drawing);
        if (pixels.Length < width * height) pixels = new uint[width * height];
        // A place on a page keeps its pixels until the atlas begins anew.
        wanted.AsSpan().Fill(Mix(Mix((ulong)Atlas.Generation, ((ulong)width << 32) + (ulong)height), Pack(ColorOf(drawing.Background))));
        foreach (var batch in drawing.Batches) Note(drawing, batch);
        Parallel.For(0, Bands, paintBand);
    }

    static ulong Mix(ulong sum, ulong next)
    {
        sum = (sum ^ next) * 0xD6E8_FEB8_6659_FD93;
        return sum ^ (sum >> 32);
    }

    /// <summary>Adds each triangle to the sums of the bands that it lies in.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Note(DrawList drawing, DrawBatch batch)
    {
        var vertices = drawing.Vertices;
        var indices = drawing.Indices.Slice(batch.FirstIndex, batch.IndexCount);
        for (var i = 0; i < indices.Length; i += 3)
        {
            var sum = (ulong)batch.Page;
            float low = float.MaxValue, high = float.MinValue;
            for (var corner = i; corner < i + 3; corner++)
            {
                ref readonly var vertex = ref vertices[indices[corner]];
                foreach (var part in MemoryMarshal.Cast<DrawVertex, ulong>(new ReadOnlySpan<DrawVertex>(in vertex))) sum = Mix(sum, part);
                (low, high) = (Math.Min(low, vertex.Position.Y), Math.Max(high, vertex.Position.Y));
            }
            int first = Math.Max(0, BandAt(low - 1)), last = Math.Min(Bands - 1, BandAt(high + 1));
            for (var band = first; band <= last; band++) wanted[band] = Mix(wanted[band], sum);
        }
    }

    int BandAt(float y) => (int)(Math.Clamp(y, 0, Height) * Bands / Height);

    void PaintBand(int band)
    {
        if (shown[band] == wanted[band]) return;
        shown[band] = wanted[band];
        int top = Height * band / Bands, bottom = Height * (band + 1) / Bands;
        pixels.AsSpan(top * Width, (bottom - top) * Width).Fill(Pack(ColorOf(list!.Background)));
        var vertices = list.Vertices;
        var indices = list.Indices;
        for (var b = 0; b < list.Batches.Count; b++)
        {
            var batch = list.Batches[b];
            if (pages[batch.Page] == null) continue;
            for (var i = batch.FirstIndex; i < batch.FirstIndex + batch.IndexCount; i += 3)
                Triangle(pages[batch.Page], vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]], top, bottom);
        }
    }

    static Vector4 ColorOf(Color back) => new(back.R, back.G, back.B, 1);

    static uint Pack(Vector4 c)
    {
        c = Vector4.Clamp(c, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | (uint)c.W << 24;
    }

    /// <summary>Paints the pixels whose centres lie inside. Triangles that share an edge share no pixel and leave no gap.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Triangle(uint* page, in DrawVertex a, in DrawVertex b, in DrawVertex c, int top, int bottom)
    {
        Vector2 pa = Snap(a.Position), pb = Snap(b.Position), pc = Snap(c.Position);
        float low = Math.Min(pa.Y, Math.Min(pb.Y, pc.Y)), high = Math.Max(pa.Y, Math.Max(pb.Y, pc.Y));
        int first = Math.Max(top, Pixel(low)), last = Math.Min(bottom, Pixel(high));
        if (first >= last) return;
        Vector2 ab = pb - pa, ac = pc - pa;
        var area = ab.X * ac.Y - ab.Y * ac.X;
        if (area == 0) return;

        // Texels and colours change evenly over the triangle.
        Vector2 u = b.Uv - a.Uv, v = c.Uv - a.Uv;
        var size = new Vector2(PageWidth, PageHeight) * 256;
        var scale = size / area;
        Vector2 uvByX = (u * ac.Y - v * ab.Y) * scale, uvByY = (v * ab.X - u * ac.X) * scale;
        var origin = a.Uv * size - new Vector2(128);
        var isPlain = a.Color == b.Color && a.Color == c.Color;
        Vector4 cb = (b.Color - a.Color) / area, cc = (c.Color - a.Color) / area;
        Vector4 colorByX = cb * ac.Y - cc * ab.Y, colorByY = cc * ab.X - cb * ac.X;
        var tint = Tint(a.Color);

        for (var y = first; y < last; y++)
        {
            var at = y + 0.5f;
            float left = float.MaxValue, right = float.MinValue;
            Cross(pa, pb, at, ref left, ref right);
            Cross(pb, pc, at, ref left, ref right);
            Cross(pc, pa, at, ref left, ref right);
            if (left > right) continue;
            int x = Math.Max(0, Pixel(left)), end = Math.Min(Width, Pixel(right));
            if (x >= end) continue;
            var offset = new Vector2(x + 0.5f, at) - pa;
            var uv = origin + uvByX * offset.X + uvByY * offset.Y;
            var color = a.Color + colorByX * offset.X + colorByY * offset.Y;
            fixed (uint* row = &pixels[y * Width])
                for (; x < end; x++, uv += uvByX)
                {
                    if (!isPlain)
                    {
                        tint = Tint(color);
                        color += colorByX;
                    }
                    row[x] = Blend(row[x], Sample(page, uv), tint);
                }
        }
    }

    /// <summary>To 256ths of a pixel, as graphics cards do: points that two shapes mean to share then are the same.</summary>
    static Vector2 Snap(Vector2 p) => new(MathF.Round(p.X * 256) / 256, MathF.Round(p.Y * 256) / 256);

    /// <summary>The first pixel whose centre is not before the coordinate.</summary>
    static int Pixel(float at) => (int)MathF.Ceiling(Math.Clamp(at, -1e6f, 1e6f) - 0.5f);

    static void Cross(Vector2 p, Vector2 q, float y, ref float left, ref float right)
    {
        // Always from the upper end, so that both triangles of an edge find the very same point.
        if (p.Y > q.Y) (p, q) = (q, p);
        if (y < p.Y || y >= q.Y) return;
        var x = p.X + (q.X - p.X) * ((y - p.Y) / (q.Y - p.Y));
        left = Math.Min(left, x);
        right = Math.Max(right, x);
    }

    /// <summary>The smoothed texel as four 16-bit channels; coordinates are in 256ths of a texel.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Vector128<ushort> Sample(uint* page, Vector2 uv)
    {
        const int right = (Atlas.UsualWidth - 1) * 256, bottom = (Atlas.UsualHeight - 1) * 256;
        int u = Math.Clamp((int)MathF.Round(uv.X), 0, right), v = Math.Clamp((int)MathF.Round(uv.Y), 0, bottom);
        var at = page + (v >> 8) * Atlas.UsualWidth + (u >> 8);
        int fx = u & 255, fy = v & 255;
        var upper = Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)at).AsByte());
        if (fy != 0)
        {
            var lower = Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)(at + Atlas.UsualWidth)).AsByte());
            upper = Round(upper * (ushort)(256 - fy) + lower * (ushort)fy);
        }
        if (fx == 0) return upper;
        // Shuffled and not halved: half vectors are emulated on most processors.
        var next = Vector128.Shuffle(upper.AsUInt64(), Vector128.Create(1ul, 0ul)).AsUInt16();
        return Round(upper * (ushort)(256 - fx) + next * (ushort)fx);
    }

    static Vector128<ushort> Tint(Vector4 color)
    {
        var c = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 256 + new Vector4(0.5f);
        return Vector128.Create((ushort)c.X, (ushort)c.Y, (ushort)c.Z, (ushort)c.W, 0, 0, 0, 0);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static uint Blend(uint under, Vector128<ushort> texel, Vector128<ushort> tint)
    {
        var over = Round(texel * tint);
        var alpha = over.GetElement(3);
        var rest = (ushort)(256 - alpha - (alpha >> 7));
        if (rest != 0) over += Round(Vector128.WidenLower(Vector128.CreateScalar(under).AsByte()) * rest);
        over = Vector128.Min(over, Vector128.Create((ushort)255));
        return Vector128.Narrow(over, over).AsUInt32().ToScalar();
    }

    /// <summary>Back from 256ths. The largest sum, 255 * 256 + 128, still fits.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<ushort> Round(Vector128<ushort> value) => (value + Vector128.Create((ushort)128)) >>> 8;

    public void Dispose()
    {
        for (var i = 0; i < pages.Length; i++)
        {
            NativeMemory.Free(pages[i]);
            pages[i] = null;
        }
    }
}
