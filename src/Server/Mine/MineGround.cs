namespace Halvost.Server;

/// <summary>What lies below a player's board. It is laid out in blocks of rows, each by the layer that it begins in.</summary>
sealed class MineGround(Player player)
{
    const int rowsOfBlock = 9, tilesOfBlock = rowsOfBlock * MineBoard.Columns, numbersOfTile = 4;

    readonly List<int> rows = player.Own.MineRows;

    /// <summary>The next rows, the upper one first.</summary>
    public IEnumerable<LineTileData> Take(int count)
    {
        // A board that is new itself has no rows yet.
        var next = player.Data.TileMapData.Row + player.Data.TileMapData.LineTiles[0].Tiles.Count + rows.Count / (numbersOfTile * MineBoard.Columns);
        var taken = new List<LineTileData>();
        for (; taken.Count < count; taken.Add(Read()))
        {
            if (rows.Count > 0) continue;
            Lay(next);
            next += rowsOfBlock;
        }
        return taken;
    }

    LineTileData Read()
    {
        var row = new LineTileData();
        for (var x = 0; x < MineBoard.Columns; x++)
            row.Tiles.Add(new TileData { Tiles = { rows.GetRange(x * numbersOfTile, numbersOfTile), 0, 0 } });
        rows.RemoveRange(0, numbersOfTile * MineBoard.Columns);
        return row;
    }

    void Lay(int depth)
    {
        var layers = TableMgr.Tables.TbMine.DataList;
        var layer = layers.Find(l => l.Depth.Min <= depth && depth <= l.Depth.Max) ?? layers.LastOrDefault();
        var random = player.World.Random;
        for (var i = 0; i < tilesOfBlock; i++) rows.AddRange([(int)MineType.Mud, BufTileMapDataEx.NoReward, 0, 0]);
        // Two drawings of places: a rock may hold something too.
        var (ground, finds) = (Places(random), Places(random));
        foreach (var grid in layer?.MineGrids ?? [])
        {
            var number = random.Next(grid.Interval.Min, grid.Interval.Max + 1);
            var places = grid.MineType < MineType.Gem ? ground : finds;
            for (; number > 0 && places.TryPop(out var place); number--) Put(place * numbersOfTile, grid);
        }
    }

    void Put(int at, MineGrid grid)
    {
        if (grid.MineType < MineType.Gem) rows[at] = (int)grid.MineType;
        else (rows[at + 1], rows[at + 2], rows[at + 3]) = ((int)grid.MineType, grid.Item.DropsId, (int)grid.Item.Num);
    }

    static Stack<int> Places(Random random)
    {
        var places = Enumerable.Range(0, tilesOfBlock).ToArray();
        random.Shuffle(places);
        return new(places);
    }
}

public sealed partial class Memory
{
    /// <summary>Rows of the mine that are laid out but were not shown yet, tile by tile: type, reward, item, number.</summary>
    public List<int> MineRows { get; set; } = [];
}
