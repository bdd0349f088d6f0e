namespace Cfg;

public enum MarketQuest
{
    WorkbenchLevel = 0,
    WorkerNumOwned = 1,
    ItemsSaleNum = 2,
    AbilityCompleted = 3,
}
