using Halvost.Tests.Data;

namespace Halvost.Tests.UI;

/// <summary>Rewards between where they were won and where they are counted.</summary>
public class FlightTests
{
    readonly EventGroup listeners = new();
    readonly List<string> seen = [];
    readonly UIResBarComps bar;

    public FlightTests()
    {
        _ = new SmallWorld();
        new Node("camera").Add(new Camera());
        var player = SmallWorld.Player();
        player.PropsData.Props[SmallWorld.Gold] = "107";
        ServicesMgr.Inst.OnServerLoginSuccess(player);
        _ = UniWindowHelper.OpenWindowAsync<UIResBar>();
        _ = UniWindowHelper.OpenWindowAsync<UIFloat>();
        GameEngine.Step(0);
        bar = UniWindowHelper.GetWindow<UIResBar>()!.Comps;
        listeners.AddListener<FloatItemArriveEvent>(_ => seen.Add(Shown));
        listeners.AddListener<SounndPlayEvent>(e => seen.Add($"{e.SoundType}"));
    }

    string Shown => bar.mTmpGold.Value;

    static void Pass(double seconds)
    {
        for (var i = 0; i < seconds * 50; i++) GameEngine.Step(0.02);
    }

    [Fact]
    public void TheCountRisesWithEveryIconThatLands()
    {
        FloatItemEvent.SendEventMessage(PropsType.Gold, 0, new(100, 300), 3, 7, topShow: true);
        Assert.Equal("100", Shown);
        Pass(0.7);
        Assert.Empty(seen);
        Pass(0.7);
        Assert.Equal(["102", "104", "107"], seen.Where(s => char.IsDigit(s[0])));
        Assert.Equal(3, seen.Count(s => s == nameof(SoundType.CommonGetGold)));
        Assert.Equal("107", Shown);
    }

    [Theory]
    [InlineData(0, true)]
    // The home screen is not there to fly over.
    [InlineData(3, false)]
    public void WhatDoesNotFlyIsCountedAtOnce(int icons, bool topShow)
    {
        FloatItemEvent.SendEventMessage(PropsType.Gold, 0, default, icons, 7, topShow);
        Assert.Equal("CommonGetGold 107", string.Join(" ", seen));
    }

    /// <summary>Other windows are shown first, and the line is lost meanwhile.</summary>
    [Fact]
    public void ARewardThatWaitsIsCountedWhenItIsClaimed()
    {
        WindowPopupMgr.Inst.MayShow = () => false;
        new[] { new Buf.DeltaProps { Id = SmallWorld.Gold, Num = "7" } }.HandlerPushUICommGet();
        Assert.Equal("100", Shown);
        var player = SmallWorld.Player();
        player.PropsData.Props[SmallWorld.Gold] = "107";
        ServicesMgr.Inst.OnServerLoginSuccess(player);
        Assert.Equal(100, DataMgr.Inst.UIGoldNum);
        WindowPopupMgr.Inst.MayShow = () => true;
        WindowPopupMgr.Inst.TryPopupWinddow();
        Pass(1);
        Assert.Equal("100", Shown);
        UniWindowHelper.GetWindow<UICommGet>()!.Comps.mBtngetReward.onClick!();
        Assert.Equal("100", Shown);
        Pass(2);
        Assert.Equal("107", Shown);
        // Somebody else has nothing to wait for.
        new[] { new Buf.DeltaProps { Id = SmallWorld.Gold, Num = "7" } }.HandlerPushUICommGet();
        ServicesMgr.Inst.OnServerLoginSuccess(SmallWorld.Player(8));
        Assert.Equal(30, DataMgr.Inst.UIGoldNum);
    }

    /// <summary>Whoever leads home closes all that has just been opened, too.</summary>
    [Fact]
    public void ARewardWhoseWindowWasNeverSeenIsCounted()
    {
        new[] { new Buf.DeltaProps { Id = SmallWorld.Gold, Num = "7" } }.HandlerUICommGet();
        Assert.Equal("100", Shown);
        UniWindowHelper.CloseWindow<UICommGet>();
        Assert.Equal("107", Shown);
    }

    [Fact]
    public void AClaimSendsEveryRewardOnItsWay()
    {
        var flights = new List<string>();
        var closed = 0;
        listeners.AddListener<FloatItemEvent>(e => flights.Add($"{e.Type} {e.ImgCount} {e.DropNum}"));
        listeners.AddListener<UICloseEvent>(_ => closed++);
        new[] { new Buf.DeltaProps { Id = SmallWorld.Gold, Num = "1000" }, new Buf.DeltaProps { Id = SmallWorld.Gem, Num = "4" } }.HandlerUICommGet();
        GameEngine.Step(0.02);
        var comps = UniWindowHelper.GetWindow<UICommGet>()!.Comps;
        Assert.False(comps.mBtngetReward.Node.IsActive);
        Pass(0.5);
        Assert.True(comps.mBtngetReward.Node.IsActive);
        Assert.Equal("1A 4", string.Join(" ", comps.mItemPropNumCompsItemList.Where(c => c.Root.IsActive).Select(c => c.mTmpNum.Value)));
        comps.mBtngetReward.onClick!();
        Assert.Equal(("Gold 30 1000, Gem 4 4", 1), (string.Join(", ", flights), closed));
        Pass(2);
        Assert.Equal("107", Shown);
    }

    /// <summary>The purse does not tell a reward before its window, nor take it back at the claim.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheCountWaitsForTheClaim(bool claims)
    {
        new[] { new Buf.DeltaProps { Id = SmallWorld.Gold, Num = "7" } }.HandlerUICommGet();
        Pass(0.5);
        Assert.Equal("100", Shown);
        if (claims) UniWindowHelper.GetWindow<UICommGet>()!.Comps.mBtngetReward.onClick!();
        else UniWindowHelper.GetWindow<UICommGet>()!.Close();
        Assert.Equal(claims ? "100" : "107", Shown);
        Pass(2);
        Assert.Equal("107", Shown);
    }

    /// <summary>More than the usual window holds come as cards, which cannot be claimed before the last is turned.</summary>
    [Theory]
    [InlineData(18)]
    [InlineData(19)]
    public void ManyRewardsComeAsCards(int count)
    {
        Enumerable.Repeat(new Buf.DeltaProps { Id = SmallWorld.Gem, Num = "2" }, count).ToArray().HandlerUICommGet();
        GameEngine.Step(0.02);
        Assert.Equal((count < 19, count >= 19), (UniWindowHelper.GetWindow<UICommGet>() is { IsOpen: true }, UniWindowHelper.GetWindow<UIPropChest>() is { IsOpen: true }));
        if (count < 19) return;
        var close = UniWindowHelper.GetWindow<UIPropChest>()!.Comps.mBtnClose;
        Pass(1);
        Assert.False(close.Node.IsActive);
        Pass(0.5);
        Assert.True(close.Node.IsActive);
        close.onClick!();
        Assert.False(UniWindowHelper.GetWindow<UIPropChest>() is { IsOpen: true });
    }
}
