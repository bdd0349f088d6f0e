namespace Halvost.Rules;

/// <summary>The six numbers of a tile of the mine by name.</summary>
public static class BufTileMapDataEx
{
    /// <summary>Stands where a tile holds nothing, or nothing any more.</summary>
    public const int NoReward = -1;

    public const int HitsOfRock = 2;

    public static MineType getCellType(this TileData tile) => (MineType)tile.Tiles[0];
    public static void setCellType(this TileData tile, MineType type) => tile.Tiles[0] = (int)type;

    /// <summary>A type from <see cref="MineType.Gem"/> on, or <see cref="NoReward"/>.</summary>
    public static int getRewardType(this TileData tile) => tile.Tiles[1];
    public static void setRewardType(this TileData tile, int type) => tile.Tiles[1] = type;

    public static int getRewardPropId(this TileData tile) => tile.Tiles[2];
    public static int getRewardPropNum(this TileData tile) => tile.Tiles[3];
    public static int getClickCnt(this TileData tile) => tile.Tiles[4];

    public static bool HasReward(this TileData tile) => tile.getRewardType() >= (int)MineType.Gem;
    public static bool IsSee(this TileData tile) => tile.Tiles[5] == 1;
    public static void See(this TileData tile) => tile.Tiles[5] = 1;
    public static bool IsBlack(this TileData tile) => tile.getCellType() == MineType.Empty;
    public static bool IsStone(this TileData tile) => tile.getCellType() == MineType.Rock;

    /// <summary>A rock that has been hit, and stands.</summary>
    public static bool IsShowStoneHP(this TileData tile) => tile.getClickCnt() is >= 1 and < HitsOfRock;

    public static int AddStoneHP(this TileData tile) => ++tile.Tiles[4];

    /// <summary>Dug out: what it held is gone, and everybody sees it.</summary>
    public static void Clear(this TileData tile)
    {
        tile.setRewardType(NoReward);
        tile.setCellType(MineType.Empty);
        tile.See();
    }
}
