namespace Halvost.UI;

/// <summary>What lies behind the game: its colours, and, where a wide screen shows it beside the game, faintly the things it is about.</summary>
public static class ScreenSides
{
    static readonly string[] things = ["icon/pets@white", "icon/gem@white", "icon/sword@white", "icon/star@white", "icon/pickaxe@white"];
    static readonly Sprite ground = new("sides", new(4, 64), new Fade(4, 64, (_, y) => Color.Lerp(Color.Parse("#4a3d82"), Color.Parse("#211838"), y)));
    static readonly Sprite shade = new("shade", new(64, 4), new Fade(64, 4, (x, _) => Color.Black.WithAlpha(0.45f * x * x)));

    public static void Draw(DrawList list, DrawState state)
    {
        var view = Screen.View;
        list.Sprite(ground, new(0, 0, Screen.Width, Screen.Height), Color.White, state);
        if (view.Width >= Screen.Width) return;
        var unit = view.Height / Screen.CanvasHeight;
        var right = Screen.Width - view.Right;
        Side(list, state, new(0, 0, view.X, view.Height), unit);
        Side(list, state, new(view.Right, 0, right, view.Height), unit);
        var depth = 40 * unit;
        list.Sprite(shade, new(view.X - depth, 0, depth, view.Height), Color.White, state);
        list.Sprite(shade, new(view.Right + depth, 0, -depth, view.Height), Color.White, state);
    }

    static void Side(DrawList list, DrawState state, RectF side, float unit)
    {
        state.Clip = new(side.X, Screen.Height - side.Top, side.Width, side.Height);
        float step = 150 * unit, size = 74 * unit;
        var row = 0;
        for (var y = step / 2; y < side.Height + step; y += step, row++)
        {
            var column = row;
            for (var x = side.X + (row % 2 == 0 ? 0 : step / 2); x < side.Right + step; x += step, column++)
                if (Templates.Sprites?.Invoke(things[column % things.Length]) is { } thing)
                    list.Sprite(thing, new(x - size / 2, y - size / 2, size, size), Color.White.WithAlpha(0.045f), state);
        }
    }

    /// <summary>Colours that run into each other.</summary>
    internal sealed class Fade(int width, int height, Func<float, float, Color> color) : IPixelSource
    {
        public int Width => width;
        public int Height => height;

        public void Read(Span<byte> rgba)
        {
            for (var i = 0; i < width * height; i++)
            {
                var c = color(i % width / (width - 1f), i / width / (height - 1f)).Premultiplied * 255;
                for (var k = 0; k < 4; k++) rgba[i * 4 + k] = (byte)(c[k] + 0.5f);
            }
        }
    }
}
