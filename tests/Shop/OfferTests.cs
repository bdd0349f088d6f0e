namespace Halvost.Tests.Shop;

/// <summary>Offers under a finger, against the whole world, and paid for.</summary>
public sealed class OfferTests
{
    [Fact]
    public void GemsBringAsManyAgainForTheFirstTime()
    {
        using var shop = new ShopFloor();
        shop.Open(new UIShop.Args(UIShop.GemPage));
        var cell = ShopFloor.Window<UIShop>().Comps.mItemShopWeekGemPackageCompsGemItemList[0];
        foreach (var gems in (int[])[600, 300])
        {
            Assert.Equal(gems == 600, cell.mTransDisCountBg.IsActive);
            var after = DataMgr.Inst.GetPropsNum(PropsType.Gem) + gems;
            shop.Pay(cell.mShopBuyBtnCompsBuy.mBtnBuy.Node, () => DataMgr.Inst.GetPropsNum(PropsType.Gem) == after);
            Assert.True(ShopFloor.IsOpen<UICommGet>());
            shop.Close<UICommGet>();
        }
        Assert.False(cell.mTransDisCountBg.IsActive);
        Assert.Equal(12, DataMgr.Inst.GetTotalIapNum());
    }

    [Fact]
    public void TheMergePackIsOfferedUntilItIsBought()
    {
        using var shop = new ShopFloor();
        shop.Open<UIMain>();
        var entry = ShopFloor.Window<UIMain>().Comps.mBtnAutoMergeAdv.Node;
        shop.Tap(entry);
        var window = ShopFloor.Window<UIAutoMergeAdvPack>();
        Assert.Equal(["600", "6h", "50"], window.Comps.mItemPropNumCompsItemsList.Where(c => c.Root.IsActive).Select(c => c.mTmpNum.Value));
        shop.Pay(window.Comps.mBtnBuy.Node, DataMgr.Inst.HasHighAutoMergeAdv);
        Assert.Equal((false, false), (window.IsOpen, entry.IsActive));
        Assert.True(shop.Table.Window.Comps.mTransAdvAutoBg.IsActive);
        var gold = ((UICommGet.Args)ShopFloor.Window<UICommGet>().UserData).Drops.Find(d => d.Item1.Type == PropsType.Gold).Item2;
        Assert.Equal(6 * 60 * TableMgr.Tables.TbOfflineReward.DataList[0].GoldPerMinute, gold);
    }

    [Fact]
    public void AnOfferThatWasPaidWhileTheGameWasAwayCloses()
    {
        using var shop = new ShopFloor();
        shop.Open<UIAutoMergeAdvPack>();
        var (player, world) = (shop.Player, shop.Table.Field.World);
        player.Link!.Close();
        world.Pump();
        Assert.True(world.Pay(world.OpenOrder(player, 30010).Id));
        shop.Table.Field.Until(() => !ShopFloor.IsOpen<UIAutoMergeAdvPack>());
        Assert.True(DataMgr.Inst.HasHighAutoMergeAdv());
    }

    [Fact]
    public void WhoeverLacksPickaxesIsOfferedAllPacksThatHoldThem()
    {
        using var shop = new ShopFloor();
        shop.Table.Field.World.Do(shop.Player, call => call.Player.Bag.Add(PropsType.Gem, 10_000));
        shop.Table.Field.LogIn();
        shop.Open(new UIShopResPop.Args(TableMgr.Tables.TbProps.Get(PropsType.Pickaxe, 0)!));
        var comps = ShopFloor.Window<UIShopResPop>().Comps;
        var (names, held) = (new List<string>(), shop.Player.Bag.Count(PropsType.Pickaxe));
        while (ShopFloor.IsOpen<UIShopResPop>())
        {
            var cell = comps.mTransDay.IsActive ? comps.mItemShopDayPackageCompsDay : comps.mItemShopDayPackageCompsWeek;
            names.Add(cell.mTmpTitle.Value);
            shop.Tap(cell.mShopBuyBtnCompsBuy.mBtnBuy.Node);
            shop.Close<UICommGet>();
        }
        Assert.Equal(["Miner's Tools 0/1", "Research Grant 0/1", "Mine Supplies 0/1"], names);
        Assert.Equal(held + 30 + 40 + 300, shop.Player.Bag.Count(PropsType.Pickaxe));

        // Nothing is left to offer.
        UniWindowHelper.OpenWindowAsync(new UIShopResPop.Args(TableMgr.Tables.TbProps.Get(PropsType.Pickaxe, 0)!));
        shop.Table.Field.Step(40);
        Assert.False(UniWindowHelper.HasWindow<UIShopResPop>());
    }

    [Fact]
    public void AtMidnightTheGiftIsBack()
    {
        // In UTC+8 the day has a minute left.
        using var shop = new ShopFloor(new DateTime(2025, 1, 6, 15, 59, 0, DateTimeKind.Utc));
        shop.Open(new UIShop.Args(UIShop.GiftPage));
        var comps = ShopFloor.Window<UIShop>().Comps;
        var gift = comps.mTransDay[0].FindDeep("Buy")!.FindDeep("Buy")!;
        shop.Tap(gift);
        shop.Close<UICommGet>();
        Assert.False(gift.IsActive);
        shop.Table.Field.Step(60 * 60);
        Assert.True(gift.IsActive);
        Assert.Contains("23h", comps.mShopPeriodCompsDay.mTmpTime.Value, StringComparison.Ordinal);
    }
}
