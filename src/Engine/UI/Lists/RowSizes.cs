namespace Halvost.Engine;

/// <summary>Where the rows of a list begin. Rows not yet seen are taken to be as long as the average of those seen.</summary>
sealed class RowSizes
{
    float[] sizes = [], starts = [0];
    int known, valid;
    double sum;

    public int Count { get; private set; }
    public float Gap;
    public float First;

    /// <summary>Before any row was seen.</summary>
    public float Guess = 100;

    float Estimate => known > 0 ? (float)(sum / known) : Guess;

    /// <summary>Up to the end of the last row.</summary>
    public float End => Count == 0 ? First : Start(Count - 1) + Size(Count - 1);

    public float Size(int row) => sizes[row] >= 0 ? sizes[row] : Estimate;

    public float Start(int row)
    {
        for (; valid < row; valid++) starts[valid + 1] = starts[valid] + Size(valid) + Gap;
        return starts[row];
    }

    /// <summary>The row that lies at a distance, or the nearest.</summary>
    public int At(float distance)
    {
        if (Count == 0) return 0;
        Start(Count - 1);
        var i = Array.BinarySearch(starts, 0, Count, distance);
        return i >= 0 ? i : Math.Clamp(~i - 1, 0, Count - 1);
    }

    public bool IsKnown(int row) => sizes[row] >= 0;

    public void Set(int row, float size)
    {
        if (sizes[row] == size) return;
        if (sizes[row] >= 0) sum -= sizes[row]; else known++;
        sum += size;
        sizes[row] = size;
        valid = Math.Min(valid, row);
    }

    public void SetCount(int count)
    {
        if (sizes.Length < count)
        {
            Array.Resize(ref sizes, Math.Max(count, sizes.Length * 2));
            Array.Resize(ref starts, sizes.Length + 1);
        }
        for (var i = count; i < Count; i++) Forget(i);
        for (var i = Count; i < count; i++) sizes[i] = -1;
        Count = count;
        valid = Math.Min(valid, Math.Max(0, count - 1));
    }

    void Forget(int row)
    {
        if (sizes[row] < 0) return;
        sum -= sizes[row];
        known--;
        sizes[row] = -1;
    }

    /// <summary>Rows have come in before a row: those behind keep their lengths.</summary>
    public void Insert(int at, int rows)
    {
        var before = Count;
        SetCount(Count + rows);
        Array.Copy(sizes, at, sizes, at + rows, before - at);
        sizes.AsSpan(at, rows).Fill(-1);
        valid = Math.Min(valid, at);
    }

    public void Clear()
    {
        for (var i = 0; i < Count; i++) sizes[i] = -1;
        (known, valid, sum) = (0, 0, 0);
        starts[0] = First;
    }

    /// <summary>For another <see cref="First"/> or <see cref="Gap"/>.</summary>
    public void Settle()
    {
        valid = 0;
        starts[0] = First;
    }
}
