using Halvost.Tests.Shop;

namespace Halvost.Tests.Farm;

/// <summary>The steps of the flower club.</summary>
public sealed class FarmClubTests
{
    /// <param name="isCut">The line breaks while the game is told of each payment.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void ItsPotAndItsThiefAreThereAtOnce(bool isCut)
    {
        using var game = new Field(start: new DateTime(2025, 1, 8, 4, 0, 0, DateTimeKind.Utc), hasWire: true);
        game.World.Do(game.Player, call => call.Player.Unlock(SystemUnLockType.FlowerRoom));
        game.Step(5);
        Assert.Equal((TableMgr.Tables.TbCommon.Data.InitialFlowerPot, TableMgr.Tables.TbCommon.Data.InitialThiefNum), Open());
        foreach (var step in TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.FarmVip).Where(row => row.SubPage == 1).Take(3))
        {
            if (step.BuyType != ShopBuyType.Iap)
            {
                Assert.Equal(ErrorCode.None, game.Until(ShopService.Inst.RequestShopBuy(step.Id)).Error);
                continue;
            }
            var (before, wire) = (Open(), game.Wire!);
            if (isCut) wire.Rule = frame =>
            {
                if (frame.Id == Msg.S2CMsgShopIapItemPayResult) wire.Cut();
                else wire.Forward(frame);
            };
            Assert.Equal(ErrorCode.None, game.Pay(step.Id));
            wire.Rule = null;
            game.Until(() => game.IsOnline && game.Player.Link is { IsReady: true });
            Assert.Equal(step.ShopItems[0].CfgProps.Type == PropsType.FarmVipPot ? (before.Pots + 1, before.Thieves) : (before.Pots, before.Thieves + 1), Open());
        }
        game.Agree();
    }

    static (int Pots, int Thieves) Open() => (FarmService.Inst.Data.LandData.Count(land => land.LandState != LandState.Locked), FarmService.Inst.Data.ThiefData.Count(thief => thief.Owned));
}
