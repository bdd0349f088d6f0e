namespace Halvost.Tests.Engine.UI;

public class LayoutTests
{
    readonly Sheet sheet = new();

    /// <summary>Left, top, width and height of the children inside their parent.</summary>
    static string Places(Node parent) => string.Join(" | ", parent.GetEnumerator().AsList().Where(c => c.ActiveSelf).Select(c =>
    {
        var at = c.LocalPosition + c.Rect.Min - parent.Rect.Min;
        return $"{Math.Round(at.X)},{Math.Round(parent.Height - at.Y - c.Height)} {Math.Round(c.Width)}x{Math.Round(c.Height)}";
    }));

    public static TheoryData<string, string, string> Lines => new()
    {
        { "plain", "", "10,20 50x30 | 65,20 100x60 | 170,20 20x20" },
        { "centred", "align", "110,105 50x30 | 165,90 100x60 | 270,110 20x20" },
        { "reversed", "reverse", "140,20 50x30 | 35,20 100x60 | 10,20 20x20" },
        { "shared", "expand stretch", "10,20 123x200 | 138,20 123x200 | 267,20 123x200" },
        { "hidden child", "hide", "10,20 50x30 | 65,20 20x20" },
        { "flexible child", "flex", "10,20 50x30 | 65,20 100x60 | 170,20 220x20" },
        { "child left alone", "ignore", "10,20 50x30 | 150,90 100x60 | 65,20 20x20" },
    };

    [Theory, MemberData(nameof(Lines))]
    public void ARowPlacesItsChildren(string _, string how, string expected)
    {
        var row = sheet.Node(sheet.Root, "row", 400, 240);
        var group = row.Add(new HorizontalLayout { Spacing = 5, PaddingLeft = 10, PaddingRight = 10, PaddingTop = 20, PaddingBottom = 20 });
        sheet.Node(row, "a", 50, 30);
        var b = sheet.Node(row, "b", 100, 60);
        var c = sheet.Node(row, "c", 20, 20);
        if (how.Contains("align")) group.Align = Alignment.MiddleCenter;
        if (how.Contains("expand")) group.Expand = true;
        if (how.Contains("stretch")) group.Stretch = true;
        if (how.Contains("reverse")) group.Reverse = true;
        if (how.Contains("hide")) b.SetActive(false);
        if (how.Contains("flex")) c.Add(new LayoutElement { FlexibleWidth = 1, PreferredWidth = 20 });
        if (how.Contains("ignore")) b.Add(new LayoutElement { Ignore = true });
        Sheet.Step();
        Assert.Equal(expected, Places(row));
    }

    [Fact]
    public void ATooNarrowRowTakesFromThoseThatCanGive()
    {
        var row = sheet.Node(sheet.Root, "row", 200, 50);
        row.Add(new HorizontalLayout());
        sheet.Node(row, "fixed", 100, 50);
        sheet.Node(row, "soft", 0, 50).Add(new LayoutElement { PreferredWidth = 150, MinWidth = 40 });
        sheet.Node(row, "softer", 0, 50).Add(new LayoutElement { PreferredWidth = 110, MinWidth = 0 });
        Sheet.Step();
        Assert.Equal(200, row[0].Width + row[1].Width + row[2].Width, 0.01);
        Assert.Equal(100, row[0].Width);
        Assert.True(row[1].Width > 40 && row[2].Width > 0);
    }

    [Fact]
    public void AGridFillsRowsAndGrowsWithThem()
    {
        var grid = sheet.Node(sheet.Root, "grid", 340, 10);
        grid.Add(new GridLayout { CellSize = new(100, 50), Spacing = new(10, 5) });
        grid.Add(new ContentFitter { Height = true });
        for (var i = 0; i < 4; i++) sheet.Node(grid, "cell", 1, 1);
        Sheet.Step();
        Assert.Equal("0,0 100x50 | 110,0 100x50 | 220,0 100x50 | 0,55 100x50", Places(grid));
        Assert.Equal(105, grid.Height);
        grid[0].Destroy();
        Sheet.Step();
        Assert.Equal(50, grid.Height);
    }

    // A speech bubble: as wide as its words, but no wider than the column, and as tall as its lines.
    [Fact]
    public void ABubbleFollowsItsText()
    {
        var cell = sheet.Node(sheet.Root, "cell", 600, 0);
        cell.Add(new VerticalLayout { PaddingLeft = 100, Align = Alignment.UpperLeft });
        cell.Add(new ContentFitter { Height = true });
        var bubble = sheet.Node(cell, "bubble", 0, 0);
        bubble.Add(new HorizontalLayout { Padding = 20 });
        var text = sheet.Node(bubble, "text", 0, 0).Add(new Text { FontSize = 20, Wrap = true, Value = "Hello" });
        var line = 20 * 1.12f;
        Sheet.Step();
        Assert.Equal(new Vector2(5 * 11 + 40, line + 40), bubble.Size, Near);
        text.Value = string.Join(' ', Enumerable.Repeat("word", 30));
        Assert.Equal(new Vector2(600, 4 * line + 40), Layout.Now(cell), Near);
        // Eight words fit beside each other; the bubble is no wider than they are.
        Assert.Equal(8 * 55 - 11 + 40, bubble.Width, 0.2);
        Sheet.Step(2);
        Assert.Equal(4 * line + 40, cell.Height, 0.1);
        text.Value = "Hi";
        Sheet.Step();
        Assert.Equal(new Vector2(2 * 11 + 40, line + 40), bubble.Size, Near);
    }

    static bool Near(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.2f;

    [Fact]
    public void AChildThatGrowsByItselfMovesItsNeighbours()
    {
        var column = sheet.Node(sheet.Root, "column", 100, 400);
        column.Add(new VerticalLayout());
        var a = sheet.Node(column, "a", 100, 50);
        sheet.Node(column, "b", 100, 50);
        var element = sheet.Node(column, "c", 100, 50).Add(new LayoutElement());
        Sheet.Step();
        a.Height = 80;
        element.PreferredHeight = 10;
        Sheet.Step();
        Assert.Equal("0,0 100x80 | 0,80 100x50 | 0,130 100x10", Places(column));
        column[2].SetAsFirstSibling();
        Sheet.Step();
        Assert.Equal("0,0 100x10 | 0,10 100x80 | 0,90 100x50", Places(column));
    }

    [Fact]
    public void NothingIsAllocatedWhileNothingChanges()
    {
        var column = sheet.Node(sheet.Root, "column", 400, 400);
        column.Add(new VerticalLayout());
        for (var i = 0; i < 20; i++) sheet.Node(column, "t", 0, 0).Add(new Text { Value = "Level 7", Outline = 3 });
        for (var i = 0; i < 30; i++) { Sheet.Step(); GameEngine.Draw(sheet.List); }
        Assert.Equal(0, Garbage.Of(() => { for (var i = 0; i < 50; i++) { Sheet.Step(); GameEngine.Draw(sheet.List); } }));
    }

    [Fact]
    public void AnchorsKeepOutOfTheNotch()
    {
        var panel = new Node("panel", sheet.Root);
        panel.Stretch(10, 20, 30, 40);
        panel.Add(new SafeArea());
        Screen.Resize(1080, 2400, new(0, 60, 1080, 2260));
        GameEngine.Draw(sheet.List);
        Sheet.Step(2);
        Assert.Equal((60 / 2400f, 2320 / 2400f), (panel.AnchorMin.Y, panel.AnchorMax.Y));
        Assert.Equal((new Vector2(10, 20), new Vector2(-30, -40)), (panel.OffsetMin, panel.OffsetMax));
    }
}

static class Walk
{
    public static List<Node> AsList(this List<Node>.Enumerator nodes)
    {
        var list = new List<Node>();
        while (nodes.MoveNext()) list.Add(nodes.Current);
        return list;
    }
}
