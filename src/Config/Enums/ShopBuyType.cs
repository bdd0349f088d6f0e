namespace Cfg;

public enum ShopBuyType
{
    Prop = 1,
    Free = 2,
    Ad = 3,
    Iap = 4,
}
