using Halvost.Tests.Home;

namespace Halvost.Tests.Shop;

/// <summary>Videos for rewards: under a finger, with the desktop's own video.</summary>
public sealed class VideoTests : IDisposable
{
    readonly BoardTable table = new();
    readonly List<float> speeds = [];
    readonly List<AdType> seen = [];

    public VideoTests()
    {
        UniSoundHelper.InitGroups();
        SingletonRegistry.Create<SdkMgr>();
        new Node("Host").Add(new AndroidToGame());
        table.Field.Hear<BattleSpeedChangeEvent>(e => speeds.Add(e.SpeedUpNum));
        table.Field.Hear<AdRewardEvent>(e => seen.Add(e.AdType));
        table.Field.Open<UIMain>();
    }

    public void Dispose() => table.Dispose();

    static UIMain Home => UniWindowHelper.GetWindow<UIMain>()!;
    static UICommAdTip? Prompt => UniWindowHelper.GetWindow<UICommAdTip>();
    static int Left => DataMgr.Inst.GetAd(AdType.BattleSpeedX2, out _, out _, out _, out var left) ? left : -1;

    /// <summary>Until the effect ends by itself.</summary>
    void Wait()
    {
        DataMgr.Inst.SetAdTimeLeft(TableMgr.Tables.TbAdConfig.GetByAdType(AdType.BattleSpeedX2)!.Id, 1);
        Home.RefBattleAccelerate();
        table.Field.Until(() => Left == 0 && speeds[^1] == 1);
        table.Field.Step(5);
    }

    [Fact]
    public void DoubleSpeedIsFreeOnceAndThenWorthAVideo()
    {
        var button = Home.Comps.mBtnBattleAccelerate.Node;
        table.Field.Tap(button);
        Assert.Equal(0, Left);
        table.Field.World.Do(table.Field.Player, call => call.Player.Pass(SystemUnLockType.BattleSpeedX2));
        table.Field.Until(() => !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.BattleSpeedX2));
        table.Field.Tap(button, 30);
        Assert.Equal((600, 2), (Left, speeds[^1]));
        Wait();

        // Broken off.
        table.Field.Tap(button);
        table.Field.Tap(Prompt!.Comps.mBtnGet.Node);
        table.Field.Tap(UniWindowHelper.GetWindow<UITestVideo>()!.Comps.mBtnClose.Node);
        Assert.Equal((0, true), (Left, Prompt.IsOpen));

        // Seen to its end; a finger that goes on tapping gets no second one.
        table.Field.Tap(Prompt.Comps.mBtnGet.Node);
        table.Field.Until(() => seen.Count > 0);
        Prompt.Comps.mBtnGet.onClick!();
        SdkMgr.Inst.RunAdRewarded("UICommAdTip");
        table.Field.Step(60);
        Assert.Equal([AdType.BattleSpeedX2], seen);
        Assert.InRange(Left, 1795, 1800);
        Assert.False(Prompt is { IsOpen: true });
    }

    sealed class Caller : IAdAction
    {
        public int Rewards { get; private set; }
        public void OnAdReward(AdType adType) => Rewards++;
    }

    [Fact]
    public void OnlyItsOwnVideoPaysAndOnlyWhoAskedLast()
    {
        var (first, second, ad) = (new Caller(), new Caller(), TableMgr.Tables.TbAdConfig.GetByAdType(AdType.Atlas));
        table.Field.Open(new UICommAdTip.Args(first, ad));
        SdkMgr.Inst.RunAdRewarded("UIMine");
        table.Field.Tap(Prompt!.Comps.mBtnGet.Node);
        UniWindowHelper.CloseWindow<UICommAdTip>();
        table.Field.Until(() => !UniWindowHelper.HasWindow<UITestVideo>());
        table.Field.Step(30);
        Assert.Equal(0, first.Rewards);

        table.Field.Open(new UICommAdTip.Args(second, ad, "Two more?"));
        Assert.Equal("Two more?", Prompt!.Comps.mTmpContent.Value);
        table.Field.Open(new UIAdSimulation.Args(Prompt));
        table.Field.Tap(UniWindowHelper.GetWindow<UIAdSimulation>()!.Comps.mBtnReceive.Node);
        Assert.Equal((0, 1, false), (first.Rewards, second.Rewards, Prompt is { IsOpen: true }));
    }
}
