namespace Cfg;

public enum ShopItemType
{
    Props = 0,
    RemoveAd = 1,
    AutoBlessing = 2,
}
