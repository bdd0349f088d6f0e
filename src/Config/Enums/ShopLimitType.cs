namespace Cfg;

public enum ShopLimitType
{
    None = 0,
    Day = 1,
    Week = 2,
    Month = 3,
    Forever = 4,
    RankActivityLimit = 5,
}
