using Cfg;
using Halvost.UI;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefFarmMallRedPoint() => Badge(CheckFarmMallBadge).Ask();

    [Badge]
    void CheckFarmMallBadge()
    {
        var (isOpen, goods) = (IsOpen(SystemUnLockType.FlowerRoom), TableMgr.Tables.TbShopItem);
        Show(RedDotMgr.FarmShopPageMall, isOpen && goods.OfPage(ShopItemPage.FarmDay).Any(i => i.BuyType == ShopBuyType.Free && ShopAllowBuy(i)));
        // The offers of the second kind follow one another: each opens when the one before it is sold out.
        Show(RedDotMgr.FarmShopPageVip, isOpen && goods.OfPage(ShopItemPage.FarmVip).Any(i => i.BuyType == ShopBuyType.Free && ShopAllowBuy(i) &&
            (i.SubPage == 0 || i.SubPage == 1 && !(i.PriceDes.ElementAtOrDefault(1) is var before and > 0 && goods.GetOrDefault(before) is { } earlier && ShopAllowBuy(earlier)))));
    }
}
