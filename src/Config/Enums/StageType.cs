namespace Cfg;

public enum StageType
{
    Main = 0,
    Gem = 1,
    Coin = 2,
    Relic = 3,
    Trait = 4,
}
