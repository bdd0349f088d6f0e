using SkiaSharp;
using Svg.Skia;

namespace Halvost.Content;

/// <summary>A picture as Windows wants it for a program: drawn in each size that its lists and its task bar show.</summary>
public static class ProgramIcon
{
    static readonly int[] sizes = [16, 24, 32, 48, 64, 128, 256];

    const int HeadLength = 6, EntryLength = 16;

    /// <param name="name">Of a square picture under content/art.</param>
    public static int Write(string content, string name, string file)
    {
        var art = Path.Combine(content, "art");
        if (Path.Combine(art, name + ".svg") is var source && !File.Exists(source))
        {
            Console.Error.WriteLine($"there is no {source}");
            return 1;
        }
        var picture = new ArtPicture(name, source, File.ReadAllText(source));
        using var svg = new SKSvg();
        var drawing = svg.FromSvg(new ArtLibrary(Path.Combine(art, "defs.svg")).Complete(picture.Svg))!;
        var images = sizes.Select(size => Draw(drawing, size, size / picture.Size.X)).ToList();

        using var to = new BinaryWriter(File.Create(file));
        to.Write((ushort)0);
        to.Write((ushort)1); // an icon, not a cursor
        to.Write((ushort)sizes.Length);
        var at = HeadLength + EntryLength * sizes.Length;
        foreach (var (size, image) in sizes.Zip(images))
        {
            // 256 is written as 0.
            to.Write((byte)size);
            to.Write((byte)size);
            to.Write((ushort)0); // no palette
            to.Write((ushort)1); // planes
            to.Write((ushort)32); // bits a pixel
            to.Write(image.Length);
            to.Write(at);
            at += image.Length;
        }
        foreach (var image in images) to.Write(image);
        return 0;
    }

    static byte[] Draw(SKPicture drawing, int size, float scale)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(scale);
        surface.Canvas.DrawPicture(drawing);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
