namespace Halvost.Tests.Shop;

public class LostAnswerTests
{
    /// <summary>Whatever brings something is cut off on its way back: the game logs in again, and it counts once.</summary>
    [Fact]
    public void ClaimsAndGiftsCountOnceWhenTheirAnswerIsLost()
    {
        using var game = new Field(start: new DateTime(2025, 1, 8, 4, 0, 0, DateTimeKind.Utc), hasWire: true);
        var (enhance, week) = (TableMgr.Tables.TbFund.Get(FundType.FundEquipmentEnhance), TableMgr.Tables.TbCommon.Data.WeekCardShopItemId);
        game.World.Do(game.Player, call =>
        {
            var (player, data) = (call.Player, call.Player.Data);
            player.Unlock(SystemUnLockType.SecretShop, SystemUnLockType.PassCard, SystemUnLockType.GrowthFund, SystemUnLockType.FirstCharge);
            data.EquipmentEnhanceData.TypeEnhanceData[(int)EquipmentType.Weapon] = new() { Levels = { 25 } };
            player.Bag.Add(PropsType.DragonCrystal, 250);
            player.Did(TaskActionType.Enemy, 500);
        });
        game.LogIn();
        Assert.Equal(ErrorCode.None, game.Pay(ShopLimits.WeekGift));
        Assert.Equal(ErrorCode.None, game.Pay(week));

        var task = TableMgr.Tables.TbPassCardQuest.DataList.Find(task => task.TaskActionType == TaskActionType.Enemy)!.Id;
        Lose(Msg.S2CSecretCardReward, async () => (await SecretShopService.Inst.RequestSecretShopCardReward(2)).Ok);
        Lose(Msg.S2CSecretDailyDiscountReward, async () => (await SecretShopService.Inst.RequestSecretShopDailyDiscountReward(1)).Ok);
        Lose(Msg.S2CSecretShopIapTotalReward, async () => (await SecretShopService.Inst.RequestSecretShopIapTotalReward(1)).Ok);
        Lose(Msg.S2CReceivePassCardReward, async () => (await PassCardService.Inst.RequestReceivePassCardReward(false, 2)).Ok);
        Lose(Msg.S2CReceivePassCardQuest, async () => (await PassCardService.Inst.RequestReceivePassCardQuest(false, task)).Ok);
        Lose(Msg.S2CReceiveFundReward, async () => (await FundServices.Inst.RequestReceiveFundReward((int)enhance.FundType, -1, -1)).Ok);

        // Nobody asks for the gift of a first payment: it is in the next snapshot.
        var gift = TableMgr.Tables.TbFirstChargeGift.DataList[0];
        Lose(Msg.S2CMsgFirstChargeDailyRewards, async () =>
        {
            game.World.Pay(game.World.OpenOrder(game.Player, gift.ShopItemId).Id);
            await Halvost.Engine.Tasks.Delay(1);
            return true;
        });
        Assert.True(DataMgr.Inst.DailyRewardsHasGot(gift.Id, 1));

        void Lose(Msg answer, Func<Task<bool>> ask)
        {
            var isLost = false;
            game.Wire!.Rule = frame =>
            {
                if (isLost || frame.Id != answer) game.Wire.Forward(frame);
                else
                {
                    isLost = true;
                    game.Wire.Cut();
                }
            };
            Assert.True(game.Until(ask()), $"{answer}");
            Assert.True(isLost, $"{answer}");
            game.Until(() => game.IsOnline && game.Player.Link is { IsReady: true });
            game.Step(5);
            game.Agree();
            Assert.Equal(game.Player.Data.SecretShopData, SecretShopService.Inst.Data);
            // The battle goes on and moves other tasks meanwhile.
            var (world, here) = (game.Player.Data.PassCardData, PassCardService.Inst.Data);
            Assert.Equal((world.NoneRewardIds, world.Quest[task].IsReceive), (here.NoneRewardIds, here.Quest[task].IsReceive));
        }
    }
}
