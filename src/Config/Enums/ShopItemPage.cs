namespace Cfg;

public enum ShopItemPage
{
    Package = 0,
    Daily = 1,
    Weekly = 2,
    Special = 3,
    Purchase = 4,
    Unlock = 5,
    Pass = 6,
    StarAsh = 7,
    RankActivityGift = 8,
    SecretShop = 9,
    FirstCharge = 10,
    ArenaGift = 11,
    ArenaCoin = 12,
    ArenaMedal = 13,
    FarmVip = 14,
    FarmDay = 15,
    FarmWeek = 16,
    FundSeries = 17,
    Union = 18,
}
