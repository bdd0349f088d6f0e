namespace Cfg;

public enum MineType
{
    Mud = 0,
    Rock = 1,
    Empty = 2,
    Gem = 3,
    CopperMine = 4,
    SliverMine = 5,
    GoldMine = 6,
    Crystal = 7,
    Pickaxe = 8,
    Drill = 9,
    Bomb = 10,
    MineChest = 11,
}
