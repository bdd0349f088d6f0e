using Buf;
using Cfg;

namespace Halvost.Server;

/// <summary>The mine's board.</summary>
sealed class MineFeature : Feature
{
    const int columns = 6, rows = 9, noReward = -1;

    public override void Create(Player player)
    {
        var data = player.Data.TileMapData = new TileMapData { RecoveryTime = (int)player.Now };
        for (var x = 0; x < columns; x++)
        {
            var column = new LineTileData();
            for (var y = 0; y < rows; y++) column.Tiles.Add(new TileData { Tiles = { (int)MineType.Mud, noReward, 0, 0, 0, y == 0 ? 1 : 0 } });
            data.LineTiles.Add(column);
        }
    }

    public override void NewDay(Player player, BegunDay day)
    {
        player.Data.TileMapData.DailyReceiveIds.Clear();
        player.Data.TileMapData.DailyProgressMap.Clear();
    }
}
