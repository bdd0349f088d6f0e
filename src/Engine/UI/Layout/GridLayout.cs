namespace Halvost.Engine;

/// <summary>Cells of one size in rows.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set => Set(ref field, value); } = new(100, 100);
    public Vector2 Spacing { get; set => Set(ref field, value); }

    /// <summary>Cells in a row; 0 for as many as fit.</summary>
    public int Columns { get; set => Set(ref field, value); }

    int Fitting => Columns > 0 ? Columns : Math.Max(1, (int)((Inner(0) + Spacing.X + 0.01f) / (CellSize.X + Spacing.X)));

    int Count()
    {
        var n = 0;
        foreach (var child in Node) if (Counts(child)) n++;
        return n;
    }

    internal override Extent Measure(int axis)
    {
        var count = Count();
        var cells = axis == 0 ? Math.Min(count, Columns > 0 ? Columns : count) : (count + Fitting - 1) / Fitting;
        var length = Paddings(axis) + Span(cells, axis);
        return axis == 0 && Columns <= 0 ? new(Paddings(0) + Math.Min(count, 1) * CellSize.X, length) : new(length, length);
    }

    float Span(int cells, int axis) =>
        cells <= 0 ? 0 : axis == 0 ? cells * (CellSize.X + Spacing.X) - Spacing.X : cells * (CellSize.Y + Spacing.Y) - Spacing.Y;

    internal override void Arrange(int axis)
    {
        int columns = Fitting, count = Count(), i = 0;
        var used = Span(axis == 0 ? Math.Min(columns, count) : (count + columns - 1) / columns, axis);
        var first = Before(axis) + (Inner(axis) - used) * AlignAlong(axis);
        foreach (var child in Node)
        {
            if (!Counts(child)) continue;
            if (axis == 0) Layout.Place(child, 0, first + i % columns * (CellSize.X + Spacing.X), CellSize.X);
            else Layout.Place(child, 1, first + i / columns * (CellSize.Y + Spacing.Y), CellSize.Y);
            i++;
        }
    }
}
