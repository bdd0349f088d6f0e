using System.Text.RegularExpressions;
using SkiaSharp;

namespace Halvost.Content;

/// <summary>Sprites side by side with their names, as the game reads them from the package.</summary>
public static class ContactSheet
{
    const int Width = 1280, Gap = 14, Label = 18;
    static readonly SKColor Back = new(0x6a, 0x5c, 0xa6), Text = SKColors.White;

    public static int Draw(string package, string prefixes, string file)
    {
        using var pack = SpritePack.Open(package);
        var sprites = pack.Sprites.Where(name => prefixes.Split(',').Any(p => name.StartsWith(p, StringComparison.Ordinal)))
            .OrderBy(name => Regex.Replace(name, "[0-9]+", m => m.Value.PadLeft(6, '0')), StringComparer.Ordinal)
            // "icon/gem@gray" is no name of the package, but a sprite.
            .Concat(prefixes.Split(',').Where(p => p.Contains('@'))).Select(name => pack.Get(name)).OfType<Sprite>().ToList();
        if (sprites.Count == 0)
        {
            Console.Error.WriteLine($"no sprite's name starts with \"{prefixes}\"");
            return 1;
        }
        using var font = new SKFont(SKTypeface.Default, 13);
        var places = new List<(Sprite, SKRect)>();
        float x = Gap, y = Gap, row = 0;
        foreach (var sprite in sprites)
        {
            var (w, h) = Shown(sprite);
            var wide = Math.Max(w + (IsIcon(sprite) ? 70 : 0), 90);
            if (x + wide > Width - Gap) (x, y, row) = (Gap, y + row + Label + Gap, 0);
            places.Add((sprite, SKRect.Create(x, y, w, h)));
            (x, row) = (x + wide + Gap, Math.Max(row, h));
        }
        using var surface = SKSurface.Create(new SKImageInfo(Width, (int)(y + row + Label + Gap)));
        var canvas = surface.Canvas;
        canvas.Clear(Back);
        using var paint = new SKPaint { Color = Text, IsAntialias = true };
        string[] rarities = ["common", "uncommon", "rare", "epic", "legendary", "mythic", "exotic"];
        var cells = rarities.Select(r => pack.Get($"kit/cell-{r}")).OfType<Sprite>().ToList();
        var number = 0;
        foreach (var (sprite, box) in places)
        {
            using var image = Image(sprite);
            if (IsIcon(sprite) && cells.Count > 0)
            {
                // On the colours that it will lie on.
                var cell = cells[number++ / 5 % cells.Count];
                using var back = Image(cell);
                DrawSprite(canvas, cell, back, SKRect.Create(box.Right + 2, box.Top, 66, 70));
                DrawSprite(canvas, sprite, image, SKRect.Create(box.Right + 7, box.Top + 7, 56, 56));
            }
            DrawSprite(canvas, sprite, image, box);
            // Icons also as small as the game shows them at least.
            if (IsIcon(sprite)) DrawSprite(canvas, sprite, image, SKRect.Create(box.Right + 16, box.Bottom - 28, 40, 40));
            var name = sprite.Name[(sprite.Name.LastIndexOf('/') + 1)..];
            canvas.DrawText(name, box.Left, box.Bottom + Label - 4, SKTextAlign.Left, font, paint);
        }
        using var png = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, png.Span);
        return 0;
    }

    static bool IsIcon(Sprite s) => s.Border == default && s.Size is { X: 100, Y: 100 };

    /// <summary>Frames are shown larger than they are, to see them stretched.</summary>
    static (float, float) Shown(Sprite s)
    {
        var scale = Math.Min(1, (Width - 2 * Gap) / s.Size.X);
        return s.Border == default ? (s.Size.X * scale, s.Size.Y * scale) : (s.Size.X + (s.Border.X > 0 ? 70 : 0), s.Size.Y + (s.Border.Y > 0 ? 30 : 0));
    }

    public static SKImage Image(Sprite sprite)
    {
        var info = new SKImageInfo(sprite.Pixels.Width, sprite.Pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var rgba = new byte[info.BytesSize];
        sprite.Pixels.Read(rgba);
        return SKImage.FromPixelCopy(info, rgba);
    }

    public static void DrawSprite(SKCanvas canvas, Sprite s, SKImage image, SKRect box)
    {
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        if (s.Border == default)
        {
            float sx = box.Width / s.Size.X, sy = box.Height / s.Size.Y;
            canvas.DrawImage(image, SKRect.Create(box.Left + s.Trim.X * sx, box.Bottom - s.Trim.Top * sy, s.Trim.Width * sx, s.Trim.Height * sy), smooth);
            return;
        }
        // Smaller copies would mix in what lies beyond a slice's edge.
        smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.None);
        float w = image.Width, h = image.Height, px = w / s.Size.X;
        float[] fromX = [0, s.Border.X * px, w - s.Border.Z * px, w], fromY = [0, s.Border.W * px, h - s.Border.Y * px, h];
        float[] toX = [box.Left, box.Left + s.Border.X, box.Right - s.Border.Z, box.Right], toY = [box.Top, box.Top + s.Border.W, box.Bottom - s.Border.Y, box.Bottom];
        for (var i = 0; i < 3; i++)
            for (var j = 0; j < 3; j++)
                if (fromX[i + 1] > fromX[i] && fromY[j + 1] > fromY[j])
                    canvas.DrawImage(image, new SKRect(fromX[i], fromY[j], fromX[i + 1], fromY[j + 1]), new SKRect(toX[i], toY[j], toX[i + 1], toY[j + 1]), smooth);
    }
}
