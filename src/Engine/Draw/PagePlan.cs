namespace Halvost.Engine;

/// <summary>
/// Where the free part of an atlas page begins. Pictures pile up from the top; each goes where it ends highest, so that
/// large backgrounds and small letters share a page without gaps that nothing fits into.
/// </summary>
sealed class PagePlan(int width, int height)
{
    readonly record struct Step(int X, int Y, int Width);

    /// <summary>From left to right without gaps; Y is the first free row.</summary>
    readonly List<Step> steps = [new(0, 0, width)];

    public bool Place(int w, int h, out int x, out int y)
    {
        var best = -1;
        (x, y) = (0, 0);
        var (end, least) = (int.MaxValue, int.MaxValue);
        for (var i = 0; i < steps.Count && steps[i].X + w <= width; i++)
        {
            var top = Top(i, w);
            if (top + h > height || top + h > end || top + h == end && steps[i].Width >= least) continue;
            (best, x, y, end, least) = (i, steps[i].X, top, top + h, steps[i].Width);
        }
        if (best < 0) return false;
        steps.Insert(best, new(x, end, w));
        // What lies beneath it now.
        for (var i = best + 1; i < steps.Count;)
        {
            var covered = x + w - steps[i].X;
            if (covered <= 0) break;
            if (covered < steps[i].Width)
            {
                steps[i] = new(x + w, steps[i].Y, steps[i].Width - covered);
                break;
            }
            steps.RemoveAt(i);
        }
        for (var i = steps.Count - 1; i > 0; i--)
            if (steps[i - 1].Y == steps[i].Y)
            {
                steps[i - 1] = steps[i - 1] with { Width = steps[i - 1].Width + steps[i].Width };
                steps.RemoveAt(i);
            }
        return true;
    }

    /// <summary>The first row that is free over the whole width.</summary>
    int Top(int first, int w)
    {
        var top = 0;
        for (var i = first; w > 0; w -= steps[i++].Width) top = Math.Max(top, steps[i].Y);
        return top;
    }
}
