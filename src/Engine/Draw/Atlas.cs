using System.Buffers;

namespace Halvost.Engine;

/// <summary>What an atlas page lives on. The silent twin keeps nothing.</summary>
public interface ITextureDevice
{
    /// <summary>Side of a page in pixels.</summary>
    int PageSize { get; }

    /// <summary>Writes premultiplied RGBA into a page; a page is made when first written.</summary>
    void Update(int page, int x, int y, int width, int height, ReadOnlySpan<byte> rgba);
}

public sealed class SilentTextures : ITextureDevice
{
    public int PageSize => 4096;
    public void Update(int page, int x, int y, int width, int height, ReadOnlySpan<byte> rgba) { }
}

/// <summary>
/// One growing atlas for everything that is drawn: sprites and glyphs share pages, so a whole screen is one or two
/// draw calls. Pictures enter when first drawn. When all pages are full it starts anew at the next frame, and what is
/// still in use comes back by itself.
/// </summary>
public static class Atlas
{
    public const int MaxPages = 3;
    const int Gap = 2;

    sealed class Shelf { public int Y, Height, X; }
    sealed class Page { public readonly List<Shelf> Shelves = []; public int Bottom; }

    static ITextureDevice device = new SilentTextures();
    static readonly List<Page> pages = [];
    static bool full;

    /// <summary>Rises whenever everything that was handed out has become invalid.</summary>
    public static int Generation { get; private set; }

    public static int PageCount => pages.Count;

    /// <summary>Whether something found no room in this drawing and will have it in the next.</summary>
    public static bool IsFull => full;

    public static void Use(ITextureDevice textures)
    {
        device = textures;
        Clear();
    }

    public static void Clear()
    {
        pages.Clear();
        full = false;
        Generation++;
    }

    /// <summary>Called before each drawing.</summary>
    public static void BeginFrame()
    {
        if (full) Clear();
    }

    /// <summary>The sprite's place at the resolution that suits the given pixels per unit.</summary>
    public static TextureRegion Find(Sprite sprite, float pixelsPerUnit)
    {
        if (sprite.Generation != Generation)
        {
            Array.Clear(sprite.Slots);
            sprite.Generation = Generation;
        }
        var level = 0;
        var finest = sprite.Pixels.Width / Math.Max(0.001f, sprite.Trim.Width);
        // The next halving is taken once it still has at least nine tenths of the pixels asked for.
        while (level < Sprite.Levels - 1 && finest * 0.5f >= pixelsPerUnit * 0.9f && sprite.Pixels.Width >> (level + 1) > 4 && sprite.Pixels.Height >> (level + 1) > 4)
        {
            level++;
            finest *= 0.5f;
        }
        var region = sprite.Slots[level];
        return region.IsEmpty ? Enter(sprite, level) : region;
    }

    static TextureRegion Enter(Sprite sprite, int level)
    {
        int w = sprite.Pixels.Width, h = sprite.Pixels.Height;
        var buffer = ArrayPool<byte>.Shared.Rent(w * h * 4);
        try
        {
            sprite.Pixels.Read(buffer.AsSpan(0, w * h * 4));
            for (var i = 0; i < level; i++) Halve(buffer, ref w, ref h);
            return sprite.Slots[level] = Add(w, h, buffer.AsSpan(0, w * h * 4));
        }
        finally { ArrayPool<byte>.Shared.Return(buffer); }
    }

    /// <summary>Puts premultiplied pixels on a page. An empty region when there is no room until the next frame.</summary>
    public static TextureRegion Add(int width, int height, ReadOnlySpan<byte> rgba)
    {
        var size = device.PageSize;
        int w = width + 2 * Gap, h = height + 2 * Gap;
        if (width <= 0 || height <= 0 || w > size || h > size) return default;
        for (var p = 0; p <= pages.Count && p < MaxPages; p++)
        {
            if (p == pages.Count) pages.Add(new Page());
            if (!Place(pages[p], size, w, h, out var x, out var y)) continue;
            var padded = ArrayPool<byte>.Shared.Rent(w * h * 4);
            Pad(rgba, width, height, padded.AsSpan(0, w * h * 4));
            device.Update(p, x, y, w, h, padded.AsSpan(0, w * h * 4));
            ArrayPool<byte>.Shared.Return(padded);
            float s = size;
            return new(p + 1, (x + Gap) / s, (y + Gap) / s, (x + Gap + width) / s, (y + Gap + height) / s);
        }
        full = true;
        return default;
    }

    static bool Place(Page page, int size, int w, int h, out int x, out int y)
    {
        Shelf? best = null;
        foreach (var shelf in page.Shelves)
            if (shelf.Height >= h && shelf.X + w <= size && (best is null || shelf.Height < best.Height))
                best = shelf;
        // A much taller shelf is left to taller pictures while there is room below.
        var own = (h + 7) / 8 * 8;
        if ((best is null || best.Height > own * 3 / 2) && page.Bottom + own <= size)
        {
            best = new Shelf { Y = page.Bottom, Height = own };
            page.Bottom += own;
            page.Shelves.Add(best);
        }
        (x, y) = (best?.X ?? 0, best?.Y ?? 0);
        if (best is null) return false;
        best.X += w;
        return true;
    }

    /// <summary>Repeats the edge pixels outward, so that smooth sampling at the border finds the picture's own colour.</summary>
    static void Pad(ReadOnlySpan<byte> source, int width, int height, Span<byte> target)
    {
        int w = width + 2 * Gap;
        for (var y = 0; y < height + 2 * Gap; y++)
        {
            var row = source.Slice(Math.Clamp(y - Gap, 0, height - 1) * width * 4, width * 4);
            var to = target.Slice(y * w * 4, w * 4);
            row.CopyTo(to[(Gap * 4)..]);
            for (var g = 0; g < Gap; g++)
            {
                row[..4].CopyTo(to[(g * 4)..]);
                row[^4..].CopyTo(to[((Gap + width + g) * 4)..]);
            }
        }
    }

    static void Halve(byte[] rgba, ref int width, ref int height)
    {
        int w = Math.Max(1, width / 2), h = Math.Max(1, height / 2);
        for (var y = 0; y < h; y++)
            for (var x = 0; x < w; x++)
            {
                int a = (y * 2 * width + x * 2) * 4, b = a + (width > 1 ? 4 : 0), down = height > 1 ? width * 4 : 0;
                for (var c = 0; c < 4; c++)
                    rgba[(y * w + x) * 4 + c] = (byte)((rgba[a + c] + rgba[b + c] + rgba[a + down + c] + rgba[b + down + c] + 2) / 4);
            }
        (width, height) = (w, h);
    }
}
