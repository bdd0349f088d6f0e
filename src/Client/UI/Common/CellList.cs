namespace Halvost.UI;

/// <summary>Serves a recycling list with the cells of one template, and keeps the holder of each.</summary>
public sealed class CellList<T> : ICellSource, ICellData where T : class, IHolder<T>
{
    readonly Stack<T> idle = [];
    readonly Dictionary<Node, T> cells = [];

    /// <summary>Fills a cell for a row. A cell comes with whatever its last row left on it.</summary>
    public Action<T, int> Fill { get; set; } = (_, _) => { };

    public Node? GetObject(int index)
    {
        if (!idle.TryPop(out var cell))
        {
            cell = Templates.Create<T>();
            cells.Add(cell.Root, cell);
        }
        cell.Root.SetActive(true);
        return cell.Root;
    }

    public void ReturnObject(Node cell)
    {
        cell.SetActive(false);
        if (cells.TryGetValue(cell, out var holder)) idle.Push(holder);
    }

    public void ProvideData(Node cell, int index) => Fill(cells[cell], index);

    internal T HolderOf(Node cell) => cells[cell];
}

public static class CellLists
{
    /// <summary>
    /// Shows so many rows, each a cell of the template of <typeparamref name="T"/>. A list that has rows keeps its place.
    /// </summary>
    public static void Show<T>(this RecycleList list, int count, Action<T, int> fill) where T : class, IHolder<T>
    {
        if (list.Source is not CellList<T> cells)
        {
            list.Clear();
            cells = new CellList<T>();
            (list.Source, list.Data) = (cells, cells);
        }
        cells.Fill = fill;
        var refill = list.Count == 0;
        list.SetCount(count);
        if (refill) list.RefillFrom(); else list.Refresh();
    }

    /// <summary>The cell that shows a row now; none for a row outside the view.</summary>
    public static T? CellAt<T>(this RecycleList list, int index) where T : class, IHolder<T> =>
        list.CellOf(index) is { } cell && list.Source is CellList<T> cells ? cells.HolderOf(cell) : null;
}
