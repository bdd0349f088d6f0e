namespace Halvost.Tests.Engine.UI;

// The silent fonts: Latin letters are 0.55 of the size wide, Chinese ones 1, a line is 1.12 high.
public class TextTests
{
    readonly Sheet sheet = new();

    Text Label(float width, float height, string value, Action<Text>? set = null)
    {
        var text = new Text { FontSize = 20, Value = value };
        set?.Invoke(text);
        return sheet.Node(sheet.Root, "text", width, height).Add(text);
    }

    [Theory]
    [InlineData("plain", 5)]
    [InlineData("<b>bold</b>", 4)]
    [InlineData("a<br>bcd", 3)]
    [InlineData("<color=red>12</color>3", 3)]
    [InlineData("<color=#ff8800>12</color>3", 3)]
    [InlineData("<size=40>ab</size>cd", 6)]
    [InlineData("<size=50%>ab</size>cd", 3)]
    [InlineData("1 < 2 > 0", 9)]
    [InlineData("<unknown>", 9)]
    [InlineData("<color=nothing>", 15)]
    [InlineData("</size>ok", 2)]
    public void TagsAreReadAndEverythingElseIsShown(string value, float letters) =>
        Assert.Equal(letters * 11, Label(500, 50, value).PreferredWidth, 0.1);

    [Theory]
    [InlineData("<size=99>Boss</size>")]
    [InlineData("<<b>x")]
    [InlineData("<sprite=1>")]
    public void NamesOfPlayersAreNeverTags(string name)
    {
        Text.InlineSprite = _ => null;
        Assert.Equal((name.Length + 2) * 11, Label(900, 50, $"[{Text.Escape(name)}]").PreferredWidth, 0.1);
        Assert.Equal(name, Label(900, 50, name, t => t.RichText = false).Value);
    }

    [Theory]
    [InlineData("one two three", 8, "one two|three")]
    [InlineData("one  two ", 8, "one  two")]
    [InlineData("one two three a", 13, "one two|three a")]
    [InlineData("wonderful a", 10, "wonderful|a")]
    [InlineData("unbreakable", 4, "unbr|eaka|ble")]
    [InlineData("金币不足，打开宝箱", 9, "金币不|足，打开|宝箱")]
    [InlineData("他说「好的」了", 6, "他说|「好|的」了")]
    [InlineData("골드가 부족합니다", 10, "골드가|부족합니다")]
    [InlineData("得到1280金币", 8, "得到1280|金币")]
    [InlineData("a\n\nb", 8, "a||b")]
    public void LinesBreakWhereReadersExpectIt(string value, float letters, string expected)
    {
        var text = Label(letters * 11, 0, value, t => { t.Wrap = true; t.Align = TextAlign.Left; });
        Assert.Equal(expected, string.Join('|', text.ShownText.Split('\n').Select(l => l.Trim())));
    }

    [Fact]
    public void ATextThatDoesNotFitShrinksAndThenEndsWithDots()
    {
        Assert.Equal(10, Label(55, 30, "ten letter").ShownSize, 0.1);
        Assert.Equal(20, Label(0, 0, "unbounded").ShownSize);
        var cut = Label(55, 30, "a very long name indeed", t => t.Overflow = TextOverflow.Ellipsis);
        Assert.Equal((20f, "a v…"), (cut.ShownSize, cut.ShownText));
        var lines = Label(100, 45, string.Join(' ', Enumerable.Repeat("word", 40)), t => { t.Wrap = true; t.MinSize = 15; });
        Assert.EndsWith("…", lines.ShownText);
        Assert.Equal(2, lines.LineCount);
        var large = Label(300, 50, "1,280", t => { t.AutoSize = true; t.MaxSize = 60; });
        Assert.Equal(50 / 1.12, large.ShownSize, 0.1);
    }

    [Fact]
    public void ChangingNumbersLeaveNoGarbage()
    {
        var text = Label(200, 30, "");
        void Change(int n)
        {
            text.Write($"{n}/{n * 2}");
            GameEngine.Draw(sheet.List);
            text.SetNumber(n);
            GameEngine.Draw(sheet.List);
        }
        for (var i = 0; i < 50; i++) Change(100_000 + i);
        Assert.Equal(0, Garbage.Of(() => { for (var i = 0; i < 50; i++) Change(200_000 + i); }));
        Assert.Equal("200,049", text.Value);
    }

    [Fact]
    public void ACopyHasATextOfItsOwn()
    {
        var text = Label(200, 30, "");
        text.SetNumber(7);
        var copy = text.Node.Copy(sheet.Root).Get<Text>()!;
        text.SetNumber(8);
        Assert.Equal(("8", "7"), (text.Value, copy.Value));
    }

    sealed class Ink : IGlyphSource
    {
        public readonly List<(int Rune, float Size, float Outline)> Made = [];
        public FontMetrics Font(FontWeight weight) => new(0.88f, 0.24f);
        public GlyphMetrics Measure(int rune, FontWeight weight) => new(0.55f, true);
        public GlyphImage Raster(int rune, FontWeight weight, float pixelSize, float outline)
        {
            Made.Add((rune, pixelSize, outline));
            return new(new(1, 0, 0, 1, 1), -outline, -pixelSize - outline, 10, 10);
        }
    }

    [Fact]
    public void OutlinesLieBelowAllLettersOnWholePixelsAndGrowingMakesNoNewGlyphs()
    {
        var ink = new Ink();
        Glyphs.Source = ink;
        try
        {
            var text = Label(201, 31, "ab", t => { t.Outline = 3; t.Color = Color.White; t.OutlineColor = Color.Black; });
            GameEngine.Draw(sheet.List);
            var vertices = sheet.List.Vertices.ToArray();
            Assert.Equal(16, vertices.Length);
            Assert.Equal([0, 0, 1, 1], vertices.Chunk(4).Select(q => q[0].Color.X));
            Assert.All(vertices, v => Assert.Equal(v.Position, new(MathF.Round(v.Position.X), MathF.Round(v.Position.Y))));
            Assert.Equal([(97, 20, 0), (97, 20, 3), (98, 20, 0), (98, 20, 3)], ink.Made);
            ink.Made.Clear();
            for (var i = 0; i < 20; i++)
            {
                text.Node.LocalScale = new(0.7f + i * 0.015f);
                GameEngine.Draw(sheet.List);
            }
            Assert.Empty(ink.Made);
        }
        finally { Glyphs.Source = new SilentGlyphs(); }
    }
}
