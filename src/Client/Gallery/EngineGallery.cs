namespace Halvost.Game;

/// <summary>What the platform itself can do, without a window of the game.</summary>
static class EngineGallery
{
    static readonly Color ink = Color.Parse("#2a2045"), paper = Color.Parse("#5a4a94");

    [GalleryEntry("engine-text")]
    static void Text(GalleryStage stage)
    {
        Fill(stage.Sheet, paper);
        float y = -90;
        foreach (var text in (string[])["Open 20 chests 1,280", "金币不足，打开宝箱", "골드가 부족합니다"])
            foreach (var size in (float[])[20, 26, 34, 46])
            {
                Line(stage.Sheet, text, new(30, y), size, Color.White, size * 0.1f);
                y -= size * 1.3f;
            }
        y -= 20;
        foreach (var (text, colour, outline) in (ReadOnlySpan<(string, string, float)>)
            [("Plain 宝箱 상자", "#ffffff", 0), ("Gold 金币 골드", "#ffd95e", 3), ("Thick 暴击 치명타", "#ff7a5c", 6), ("Ink 墨 먹", "#2a2045", 0)])
        {
            Line(stage.Sheet, text, new(30, y), 44, Color.Parse(colour), outline);
            y -= 60;
        }
        var small = Line(stage.Sheet, "Regular weight: 每日任务 일일 임무 Daily tasks", new(30, y), 24, Color.White, 0);
        small.Weight = FontWeight.Regular;
        Line(stage.Sheet, "♥ ★ → ∞ Ж Ω ñ ü é 龘 뷁", new(30, y - 50), 30, Color.White, 2);
    }

    [GalleryEntry("engine-sprites")]
    static void Sprites(GalleryStage stage)
    {
        Fill(stage.Sheet, ink);
        var random = new Random(7);
        for (var i = 0; i < 2000; i++)
        {
            var node = new Node("ball", stage.Sheet) { SizeDelta = new(24 + random.Next(40)) };
            node.Add(new SpecimenPicture
            {
                Sprite = i % 4 == 0 ? SpecimenShapes.Square : SpecimenShapes.Ball,
                Color = new(random.NextSingle(), random.NextSingle(), random.NextSingle(), 0.8f),
            });
            node.Add(new Drift { Phase = random.NextSingle() * 100, Speed = 0.3f + random.NextSingle() });
        }
    }

    /// <summary>Marks at the canvas's edges and corners, and a grid of 100 units.</summary>
    [GalleryEntry("engine-resize")]
    static void Resize(GalleryStage stage)
    {
        Fill(stage.Sheet, paper);
        for (var x = 0; x < 720; x += 100)
        {
            var line = Box(stage.Sheet, Color.White.WithAlpha(0.25f), new(2, 0));
            (line.AnchorMin, line.AnchorMax, line.AnchoredPosition) = (new(0, 0), new(0, 1), new(x, 0));
        }
        for (var y = 0; y < 1280; y += 100)
        {
            var line = Box(stage.Sheet, Color.White.WithAlpha(0.25f), new(0, 2));
            (line.AnchorMin, line.AnchorMax, line.AnchoredPosition) = (new(0, 0), new(1, 0), new(0, y));
        }
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(1, 0), new(0, 1), new(1, 1), new(0.5f, 0.5f)])
        {
            var box = Box(stage.Sheet, Color.Parse("#ffb02e"), new(90));
            box.AnchorMin = box.AnchorMax = box.Pivot = corner;
        }
        var measure = Line(stage.Sheet, "", new(40, -160), 30, Color.White, 3);
        measure.Node.Add(new Measures { Line = measure });
    }

    /// <summary>Lists what the player does as it arrives. Text entry is on.</summary>
    [GalleryEntry("engine-input")]
    static void Events(GalleryStage stage)
    {
        Fill(stage.Sheet, ink);
        var lines = new List<SpecimenLine>();
        for (var i = 0; i < 40; i++) lines.Add(Line(stage.Sheet, "", new(20, -40 - i * 30), 20, Color.White, 0));
        stage.Sheet.Add(new EventTrail { Lines = lines });
        Input.TextCursor = new RectF(20, 20, 2, 30);
    }

    static void Fill(Node sheet, Color color) => Box(sheet, color, default).Stretch();

    static Node Box(Node parent, Color color, Vector2 size)
    {
        var node = new Node("box", parent) { SizeDelta = size };
        node.Add(new SpecimenPicture { Color = color });
        return node;
    }

    static SpecimenLine Line(Node sheet, string text, Vector2 at, float size, Color color, float outline)
    {
        var node = new Node("line", sheet) { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 0), AnchoredPosition = at };
        return node.Add(new SpecimenLine { Text = text, Size = size, Color = color, Outline = ink, OutlineWidth = outline });
    }

    sealed class Drift : Component, IUpdated
    {
        public float Phase { get; set; }
        public float Speed { get; set; }

        public void Update()
        {
            var t = Phase + Time.Now * Speed;
            Node.AnchoredPosition = new((float)(Math.Sin(t * 1.3 + Phase) * 330), (float)(Math.Cos(t * 0.9 + Phase * 3) * 600));
            Node.Rotation = t * 60;
        }
    }

    sealed class EventTrail : Component, IUpdated
    {
        public List<SpecimenLine> Lines { get; set; } = [];

        public void Update()
        {
            foreach (var e in Input.Events)
            {
                for (var i = Lines.Count - 1; i > 0; i--) Lines[i].Text = Lines[i - 1].Text;
                Lines[0].Text = FormattableString.Invariant($"{Time.Frame} {e.Kind} {e.Position.X:0},{e.Position.Y:0} {e.Delta.X:0},{e.Delta.Y:0} {e.Key} {e.Modifiers} {e.Text}");
            }
        }
    }

    sealed class Measures : Component, IUpdated
    {
        int version = -1;

        public SpecimenLine? Line { get; set; }

        public void Update()
        {
            if (version == Screen.Version) return;
            version = Screen.Version;
            Line!.Text = FormattableString.Invariant($"{Screen.Width} x {Screen.Height}, 1 unit = {Screen.Scale:0.###} px");
        }
    }
}
