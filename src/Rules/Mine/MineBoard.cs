namespace Halvost.Rules;

/// <summary>A cell by its column, and its row from the top of the board. Rows below the board come up with the same dig.</summary>
/// <param name="IsDelay">It falls in the second beat.</param>
public readonly record struct MineCell(int X, int Y, bool IsDelay = false);

/// <summary>A tile that has fallen, as it was before.</summary>
public readonly record struct MineFall(MineCell Cell, TileData Was);

/// <summary>What a dig has done, in the order in which it happens. All cells count from the top of the board as it was.</summary>
/// <param name="Falls">Tiles that were there; what is open already falls no more.</param>
/// <param name="Rows">Those that came up, as they lay below.</param>
/// <param name="Seen">Cells that nobody saw before.</param>
public sealed record MineDig(IReadOnlyList<MineFall> Falls, IReadOnlyList<LineTileData> Rows, IReadOnlyList<MineCell> Seen);

/// <summary>
/// What the mine's tools do to the board. The game and the world both work it out; only the world knows what lies below.
/// </summary>
public static class MineBoard
{
    public const int Columns = 6, Rows = 7;

    /// <summary>So many rows at the bottom stay closed.</summary>
    const int closedRows = 1;

    static readonly (int X, int Y)[] sides = [(-1, 0), (1, 0), (0, -1), (0, 1)];

    /// <summary>Around the target: everything within two steps. The tips fall later.</summary>
    static readonly MineCell[] blast =
    [
        new(-2, 0, true), new(-1, 0), new(0, 0), new(1, 0), new(2, 0, true),
        new(-1, -1), new(0, -1), new(1, -1), new(0, -2, true),
        new(-1, 1), new(0, 1), new(1, 1), new(0, 2, true),
    ];

    /// <summary>Cells that a tool hits when it is used on one, in the order in which they fall.</summary>
    public static IEnumerable<MineCell> Reach(PropsType tool, int x, int y) => (tool switch
    {
        PropsType.Drill => Enumerable.Range(0, Rows).Select(row => new MineCell(x, row)).Append(new(x - 1, Rows - 1, true)).Append(new(x + 1, Rows - 1, true)),
        PropsType.Bomb => blast.Select(cell => cell with { X = x + cell.X, Y = y + cell.Y }),
        _ => [new(x, y)],
    }).Where(cell => cell is { X: >= 0 and < Columns, Y: >= 0 });

    public static bool IsTool(PropsType type) => type is PropsType.Pickaxe or PropsType.Drill or PropsType.Bomb;

    public static bool IsOre(int reward) => (MineType)reward is MineType.CopperMine or MineType.SliverMine or MineType.GoldMine;

    public static TileData? TileAt(TileMapData board, int x, int y) =>
        (uint)x < (uint)board.LineTiles.Count && (uint)y < (uint)board.LineTiles[x].Tiles.Count ? board.LineTiles[x].Tiles[y] : null;

    /// <summary>A pickaxe needs something to hit, the others room to stand in.</summary>
    public static bool Allows(TileMapData board, PropsType tool, int x, int y) =>
        TileAt(board, x, y) is { } tile && tile.IsSee() && IsTool(tool) && tile.IsBlack() != (tool == PropsType.Pickaxe);

    /// <param name="rows">Gives so many rows that come up from below, the upper one first.</param>
    public static MineDig Dig(TileMapData board, PropsType tool, int x, int y, Func<int, IEnumerable<LineTileData>> rows)
    {
        var target = TileAt(board, x, y)!;
        return tool == PropsType.Pickaxe && target.IsStone() && target.AddStoneHP() < BufTileMapDataEx.HitsOfRock
            ? new([], [], [])
            : Open(board, [.. Reach(tool, x, y)], rows);
    }

    /// <summary>A step of the machine: the lowest row, whatever it is made of.</summary>
    public static MineDig ClearRow(TileMapData board, Func<int, IEnumerable<LineTileData>> rows) =>
        Open(board, [.. Enumerable.Range(0, Columns).Select(x => new MineCell(x, Rows - 1))], rows);

    static MineDig Open(TileMapData board, List<MineCell> cells, Func<int, IEnumerable<LineTileData>> rows)
    {
        LineTileData[] below = [.. rows(Math.Max(0, cells.Max(cell => cell.Y) + 1 + closedRows - Rows))];
        foreach (var row in below)
            for (var x = 0; x < Columns; x++) board.LineTiles[x].Tiles.Add(row.Tiles[x].Clone());
        var falls = new List<MineFall>();
        foreach (var cell in cells)
        {
            if (TileAt(board, cell.X, cell.Y) is not { } tile || tile.IsBlack()) continue;
            falls.Add(new(cell, tile.Clone()));
            tile.Clear();
        }
        var seen = Look(board);
        foreach (var column in board.LineTiles)
            for (var i = 0; i < below.Length; i++) column.Tiles.RemoveAt(0);
        board.Row += below.Length;
        return new(falls, below, seen);
    }

    /// <summary>One sees from every open cell to the four beside it.</summary>
    static List<MineCell> Look(TileMapData board)
    {
        var seen = new List<MineCell>();
        for (var x = 0; x < board.LineTiles.Count; x++)
            for (var y = 0; y < board.LineTiles[x].Tiles.Count; y++)
            {
                if (!board.LineTiles[x].Tiles[y].IsBlack()) continue;
                foreach (var side in sides)
                {
                    if (TileAt(board, x + side.X, y + side.Y) is not { } tile || tile.IsSee()) continue;
                    tile.See();
                    seen.Add(new(x + side.X, y + side.Y));
                }
            }
        return seen;
    }
}
