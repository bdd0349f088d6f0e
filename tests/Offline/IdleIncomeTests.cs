using Halvost.Tests.Shop;

namespace Halvost.Tests.Offline;

/// <summary>Income of idle hours, from the button on the home screen to the bag.</summary>
public sealed class IdleIncomeTests : IDisposable
{
    const int FreeGems = 30;

    readonly ShopFloor floor = new(rows: Field.Rows().Change<CfgOfflineReward>(row =>
        row with { GoldCollectNum = 7201, GoldCollectTime = 150, TimeMax = 36_000, FreeGem = FreeGems, AdGem = 7, AdRewardTime = 7200 }));

    static UIMain Home => ShopFloor.Window<UIMain>();

    public void Dispose() => floor.Dispose();

    /// <summary>The player comes back after so many seconds.</summary>
    void Away(int seconds, Action<Player>? change = null)
    {
        floor.Table.Field.World.Do(floor.Player, call =>
        {
            call.Player.Data.OfflineData.RecoveryTime = call.Player.Own.IdleHoursFrom = (int)call.Now - seconds;
            change?.Invoke(call.Player);
        });
        floor.LogIn();
        if (!ShopFloor.IsOpen<UIMain>()) floor.Open<UIMain>();
        Home.RefOfflineButton();
        floor.Table.Field.Step(5);
    }

    static void HasMonthCard(Player player) => player.Data.ShopData.ShopTimes[DataMgr.MonthCardId] = int.MaxValue;

    static (BigInteger Gold, BigInteger Gems) Ours => (DataMgr.Inst.GetPropsNum(PropsType.Gold), DataMgr.Inst.GetPropsNum(PropsType.Gem));

    [Theory]
    [InlineData(11 * 3600, 600, "2.16B", 2_160_000, 10)]
    [InlineData(59 * 60 + 50, 59, "212.4A", 212_400, 0)]
    public void WhatTheWindowShowsIsInTheBag(int seconds, int minutes, string shown, int gold, int chests)
    {
        Away(seconds);
        floor.Tap(Home.Comps.mBtnOffline.Node);
        var window = ShopFloor.Window<UIOffline>().Comps;
        Assert.Equal(($"Idle time: {minutes} min", "3.6A/m", shown, $"{FreeGems * chests}"), (window.mTmpTime.Value, window.mTmpRate.Value, window.mTmpGold.Value, window.mTmpGem.Value));
        Assert.Equal(chests > 0 ? $"{chests}" : null, window.mRewardPropCompsItemList.FirstOrDefault(cell => cell.Root.ActiveSelf)?.mTmpNum.Value);

        var (before, crystals) = (Ours, DataMgr.Inst.GetPropsNum(PropsType.Crystal));
        Assert.Equal("Month Card", window.mTmpExtraState.Value);
        // The second tap finds the window on its way out.
        floor.Table.Tap(window.mBtnClaim.Node);
        floor.Table.Field.Step(6);
        floor.Tap(window.mBtnClaim.Node);
        floor.Table.Field.Until(() => !ShopFloor.IsOpen<UIOffline>());
        Assert.False(ShopFloor.IsOpen<UIOfflineAd>());
        // The fight goes on meanwhile, and pays by the kill.
        Assert.InRange(Ours.Gold - before.Gold, gold, gold + 5000);
        Assert.Equal((before.Gems + FreeGems * chests, crystals + 2 * chests), (Ours.Gems, DataMgr.Inst.GetPropsNum(PropsType.Crystal)));
        Assert.Equal(floor.Player.Bag.Count(PropsType.Gem), Ours.Gems);
        Assert.False(Home.Comps.mBtnOffline.Node.ActiveSelf);
        Assert.Equal(1, floor.Player.Data.AssignmentDailyData.ProgressMap[(int)TaskActionType.ObtainIdleRewards]);
    }

    [Fact]
    public void TheOwnerOfTheMonthCardGetsAnExtraShare()
    {
        Away(600, HasMonthCard);
        floor.Tap(Home.Comps.mBtnOffline.Node);
        floor.Tap(ShopFloor.Window<UIOffline>().Comps.mBtnClaim.Node);
        var before = Ours;
        floor.Tap(ShopFloor.Window<UIOfflineAd>().Comps.mBtnClaim.Node);
        Assert.InRange(Ours.Gold - before.Gold, 120 * 3600, 120 * 3600 + 5000);
        Assert.Equal(before.Gems + 7, Ours.Gems);
        Assert.Equal(7200, floor.Player.Data.OfflineData.ExtraRecoveryTime - floor.Player.Now, 5.0);
    }

    [Theory]
    [InlineData("twice within five minutes", true, 200, false)]
    [InlineData("an extra share without the card", false, 600, false)]
    [InlineData("an extra share before its time", false, 600, true)]
    public void TheWorldRefuses(string what, bool isNormal, int seconds, bool hasCard)
    {
        Away(seconds, player =>
        {
            if (hasCard) HasMonthCard(player);
            player.Data.OfflineData.ExtraRecoveryTime = (int)player.Now + (hasCard ? 60 : 0);
        });
        var before = floor.Player.Data.OfflineData.Clone();
        Assert.Equal((what, ErrorCode.Error), (what, floor.Table.Field.Until(OfflineService.Inst.RequestReceive(isNormal)).Error));
        Assert.Equal(before, floor.Player.Data.OfflineData);
        Assert.Equal(1, floor.Table.Field.Errors.RemoveAll(e => e.Contains("refused", StringComparison.Ordinal)));
    }

    /// <summary>A day of work, and whoever looks in all the time.</summary>
    [Fact]
    public void EightHoursBringTheSameInOneClaimAndInNinetySix()
    {
        using var online = new Net.Online(tables: Field.Rows());
        online.Enter(23);
        online.World.Do(online.Player, call => call.Player.Unlock(SystemUnLockType.OfflineReward));
        Claim();
        var (once, often) = (After(8, 1), After(8, 96));
        Assert.Equal(once, often);
        Assert.Equal((8 * 2, 8 * 2), (once[PropsType.Gem], once[PropsType.Crystal]));
        // No more than ten hours are paid, neither at once nor by the next claim.
        Assert.Equal(10 * 2, After(14.5, 1)[PropsType.Gem]);
        Assert.False(After(0.75, 1).ContainsKey(PropsType.Gem));

        // What chance gives aside.
        Dictionary<PropsType, BigInteger> After(double hours, int claims)
        {
            var all = new Dictionary<PropsType, BigInteger>();
            for (var i = 0; i < claims; i++)
            {
                online.Skip(hours / claims);
                foreach (var drop in Claim())
                    if (TableMgr.Tables.TbProps.Get(drop.Id).Type is var type and (PropsType.Gold or PropsType.Gem or PropsType.Crystal)) all[type] = all.GetValueOrDefault(type) + Bag.Parse(drop.Num);
            }
            return all;
        }

        IEnumerable<DeltaProps> Claim() => online.Until(OfflineService.Inst.RequestReceive(true)).Reply!.DropDatas;
    }

    /// <summary>A clock that ran ahead does not keep anybody waiting until then.</summary>
    [Fact]
    public void AClockSetBackCostsNothing()
    {
        Away(-1_000_000, player => player.Data.OfflineData.ExtraRecoveryTime = (int)player.Now + 1_000_000);
        Assert.Equal((0, 7200), (DataMgr.Inst.GetOfflineTime(), OfflineService.Inst.Data.ExtraRecoveryTime - floor.Player.Now), (a, b) => Math.Abs(a.Item1 - b.Item1) <= 2 && Math.Abs(a.Item2 - b.Item2) <= 2);
    }
}
