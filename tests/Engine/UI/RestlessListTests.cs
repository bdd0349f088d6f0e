namespace Halvost.Tests.Engine.UI;

/// <summary>Lists that are changed, scrolled and touched in any order must come to rest without gaps.</summary>
public class RestlessListTests : ICellSource, ICellData
{
    const float View = 400;

    readonly Sheet sheet = new();
    readonly Stack<Node> idle = [];
    readonly Dictionary<int, float> heights = [];
    Random random = new();

    Node? ICellSource.GetObject(int index) => idle.TryPop(out var cell) ? cell : new Node("cell") { SizeDelta = new(90, 50) };

    void ICellSource.ReturnObject(Node cell)
    {
        Assert.DoesNotContain(cell, idle);
        cell.SetActive(false);
        idle.Push(cell);
    }

    void ICellData.ProvideData(Node cell, int index) =>
        cell.Height = heights.TryGetValue(index, out var known) ? known : heights[index] = 20 + random.Next(200);

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void ComeToRestWithoutGaps(int columns)
    {
        for (var seed = 0; seed < 300; seed++)
        {
            random = new(seed);
            heights.Clear();
            var list = sheet.Node(sheet.Root, "list", 300, View).Add(new RecycleList { Source = this, Data = this, Columns = columns, Spacing = seed % 3 * 4, Margin = seed % 2 * 10 });
            list.Node.Add(new Image());
            var moves = new List<string>();
            for (var i = 0; i < 50; i++)
            {
                moves.Add(Change(list));
                // Some changes come together in one frame.
                if (random.Next(3) == 0) continue;
                Sheet.Step(180);
                if (FindFault(list) is { } fault) Assert.Fail($"list {seed} of {list.Count}: {fault} after {string.Join(", ", moves.TakeLast(5))}");
            }
            list.Clear();
            list.Node.Destroy();
            idle.Clear();
        }
    }

    string Change(RecycleList list)
    {
        var n = random.Next(120);
        switch (random.Next(11))
        {
            case 0: list.SetCount(n); return $"count {n}";
            case 1: list.RefillFrom(n); return Reached(list, n, $"refill from {n}");
            case 2: list.RefillFromEnd(); return "refill from the end";
            case 3: list.Refresh(); return "refresh";
            case 4:
                heights.Clear();
                list.Insert(random.Next(list.Count + 1), n / 6);
                return $"insert {n / 6}";
            case 5: list.ScrollTo(n); return Reached(list, n, $"to {n}");
            case 6: list.ScrollTo(n, 0.2); return $"slowly to {n}";
            case 7:
                var way = random.Next(-600, 600);
                Sheet.Drag(Sheet.At(list.Node), new(0, n < 20 ? 5 : way), 4);
                return n < 20 ? "tap" : $"drag {way}";
            case 8:
                Input.Push(new(InputKind.Scroll, Sheet.At(list.Node), new Vector2(0, n / 12 - 5)));
                return $"wheel {n / 12 - 5}";
            case 9:
                if (list.Count > 0 && list.CellOf(n % list.Count) is { } cell) cell.Height = 20 + random.Next(300);
                return "a cell grows";
            default: list.VerticalPosition = n / 119f; return $"position {n / 119f:0.00}";
        }
    }

    static float Top(RecycleList list, Node cell) => list.Node.Rect.Top - list.Node.WorldToLocal(cell.LocalToWorld(new(0, cell.Rect.Top))).Y;

    /// <summary>The row stands at the top, or as near as the end allows.</summary>
    static string Reached(RecycleList list, int index, string what)
    {
        if (list.Count == 0) return what;
        var cell = list.CellOf(Math.Min(index, list.Count - 1));
        Assert.True(cell is not null, $"{what}: not shown");
        if (MathF.Abs(Top(list, cell) - list.Margin) < 1) return what;
        Assert.True(list.CellOf(list.Count - 1) is { } last && Top(list, last) + last.Height + list.Margin < View + 1, $"{what}: at {Top(list, cell)}");
        return what;
    }

    static string? FindFault(RecycleList list)
    {
        var shown = Enumerable.Range(0, list.Count).Where(i => list.CellOf(i) is not null).ToList();
        if (list.Count == 0) return null;
        if (shown.Count == 0) return "nothing is shown";
        if (shown[^1] - shown[0] + 1 != shown.Count) return "a cell is missing";
        var rows = shown.GroupBy(i => i / list.Columns, i => list.CellOf(i)!).Select(row => (Top: row.Max(c => Top(list, c)), Bottom: row.Max(c => Top(list, c) + c.Height))).ToList();
        for (var i = 1; i < rows.Count; i++)
            if (MathF.Abs(rows[i - 1].Bottom + list.Spacing - rows[i].Top) > 0.2f) return $"rows {i - 1} and {i} do not meet";
        var (top, bottom) = (rows[0].Top, rows[^1].Bottom);
        if (top > (shown[0] == 0 ? list.Margin : 0) + 0.5f) return $"the first row hangs at {top}";
        if (bottom + (shown[^1] == list.Count - 1 ? list.Margin : 0) < View - 0.5f && (shown[0] > 0 || top < list.Margin - 0.5f)) return $"the last row ends at {bottom}";
        return null;
    }
}
