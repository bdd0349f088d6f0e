using Halvost.Tests.Shop;

namespace Halvost.Tests.PassCard;

/// <summary>Purchases from open windows, with the whole world behind them.</summary>
public sealed class PassWindowTests : IDisposable
{
    readonly Field game = new(start: new DateTime(2025, 1, 8, 4, 0, 0, DateTimeKind.Utc), isSeen: true);

    public void Dispose() => game.Dispose();

    void Enter(params SystemUnLockType[] systems)
    {
        game.Unlock(systems);
        game.Give(PropsType.DragonCrystal, 250);
        game.LogIn();
    }

    /// <summary>The window came up by itself: the goods are shown over it all the same.</summary>
    [Fact]
    public void TheHeroJoinsWhoeverBuysThePassFromItsWindow()
    {
        Enter(SystemUnLockType.PassCard);
        WindowPopupMgr.Inst.PushOffer(typeof(UIPassCard), Greeting.Sale);
        var pass = game.Open<UIPassCard>();
        Assert.Equal(("3", "50/100"), (pass.Comps.mTmpPassCardLv.Value, pass.Comps.mTmpLv.Value));
        game.Open<UIPassCardDetail>();
        Assert.Equal(ErrorCode.None, game.Pay(TableMgr.Tables.TbCommon.Data.PassCardShopItemId[1]));
        game.Until(UniWindowHelper.HasWindow<UILeaderNewObtain>);
        Assert.True(pass.IsOpen && UniWindowHelper.HasWindow<UICommGet>());
        Assert.Equal(("13", "50/100"), (pass.Comps.mTmpPassCardLv.Value, pass.Comps.mTmpLv.Value));
        Assert.False(UniWindowHelper.HasWindow<UIPassCardDetail>());
        Assert.False(pass.Comps.mBtnIap.Node.IsActive);
        Assert.Equal([1], DataMgr.Inst.Data.PassCardData.IapReward);
        // The crystals of the purchase fly to the bar later, and are not counted twice.
        FloatItemArriveEvent.SendEventMessage(PropsType.DragonCrystal, 0, 1000);
        Assert.Equal("13", pass.Comps.mTmpPassCardLv.Value);
        game.Agree();
    }

    [Fact]
    public void TheFirstGiftIsShownOverItsOffer()
    {
        Enter(SystemUnLockType.FirstCharge);
        var offer = game.Open<UIFirstCharge>();
        Assert.Equal(ErrorCode.None, game.Pay(TableMgr.Tables.TbFirstChargeGift.DataList[0].ShopItemId));
        game.Until(UniWindowHelper.HasWindow<UICommGet>);
        Assert.Equal((false, true, false), (offer.Comps.mBtnBuy.Node.IsActive, offer.Comps.mFirstChargeRewardsCompsRewardsList[0].mTransMark.IsActive, offer.Comps.mFirstChargeRewardsCompsRewardsList[1].mTransMark.IsActive));
        Assert.False(FirstChargeService.Inst.IsShowRedPoint());
        game.Agree();
    }
}
