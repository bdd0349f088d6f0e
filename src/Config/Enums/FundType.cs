namespace Cfg;

public enum FundType
{
    FundEquipmentEnhance = 0,
    FundDungeonGem = 1,
    FundDungeonGold = 2,
    FundDungeonCrystal = 3,
    FundDungeonLeaderLevel = 4,
    FundDungeonArena = 5,
    FundDungeonMine = 6,
    FundDungeonResearch = 7,
    FundDungeonGreenHouse = 8,
    FundDragonFight = 9,
}
