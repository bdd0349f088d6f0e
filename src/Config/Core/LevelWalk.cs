namespace Cfg;

/// <summary>Levels whose rows tell how much experience leads to the next one.</summary>
static class LevelWalk
{
    /// <summary>Goes up while the experience lasts. A row that asks for none is the top level.</summary>
    /// <param name="at">The level reached; null when the experience leads past the last row.</param>
    /// <param name="rest">Experience gathered within the level.</param>
    public static bool Find<TRow>(List<TRow> rows, Func<TRow, int> expOf, int exp, out TRow? at, out int rest)
        where TRow : class
    {
        rest = exp;
        foreach (var row in rows)
        {
            var need = expOf(row);
            at = row;
            if (need == 0)
            {
                rest = 0;
                return true;
            }

            if (rest < need)
                return false;
            rest -= need;
        }

        at = null;
        return false;
    }

    /// <summary>As <see cref="Find"/>, for ladders whose last row is the top whatever it asks for.</summary>
    public static TRow Climb<TRow>(List<TRow> rows, Func<TRow, int> expOf, int exp, out int rest)
    {
        rest = exp;
        var i = 0;
        while (i < rows.Count - 1 && rest >= expOf(rows[i]))
            rest -= expOf(rows[i++]);
        return rows[i];
    }
}
