namespace Halvost.Engine;

/// <summary>Hands out and takes back the cells of a list.</summary>
public interface ICellSource
{
    /// <summary>None: the list tries again at its next refresh.</summary>
    Node? GetObject(int index);
    void ReturnObject(Node cell);
}

/// <summary>Fills a cell for a row.</summary>
public interface ICellData
{
    void ProvideData(Node cell, int index);
}

/// <summary>A list of any length with only as many cells as are seen.</summary>
public partial class RecycleList : ScrollRect
{
    public ICellSource? Source { get; set; }
    public ICellData? Data { get; set; }

    /// <summary>Cells side by side (one above the other in a horizontal list).</summary>
    public int Columns { get; set; } = 1;
    public float Spacing { get; set; }
}
