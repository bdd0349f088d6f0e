namespace Halvost.Tests.UI;

public class RedDotTests
{
    readonly RedDotMgr dots;

    public RedDotTests()
    {
        GameEngine.Reset();
        dots = SingletonRegistry.Create<RedDotMgr>();
    }

    /// <summary>What a badge of the node would show: "dot", "ad", "pay", "shop" or nothing.</summary>
    string Badge(string name)
    {
        var badge = RedPointComps.New(null);
        dots.AddRedDotNodeView(name, badge.Root);
        var shown = !badge.Root.ActiveSelf ? "" : badge.mTransRed.ActiveSelf ? "dot" : badge.mTransAd.ActiveSelf ? "ad" : badge.mTransIap.ActiveSelf ? "pay" : badge.mTransShop.ActiveSelf ? "shop" : "?";
        dots.RemoveRedDotView(name, badge.Root);
        return shown;
    }

    [Fact]
    public void ANodeShowsTheMostUrgentOfWhatLiesBelow()
    {
        string[] way = [RedDotMgr.StageGem, RedDotMgr.Stage, RedDotMgr.Main, RedDotMgr.Shop];
        string All() => string.Join(",", way.Select(Badge));
        Assert.Equal(",,,", All());
        Assert.True(dots.ShowRedDotNode(RedDotMgr.StageGem, RedDotType.Ad));
        Assert.False(dots.ShowRedDotNode(RedDotMgr.StageGem, RedDotType.Ad));
        dots.ShowRedDotNode(RedDotMgr.StageGold, RedDotType.RedDot);
        Assert.Equal("ad,dot,dot,", All());
        dots.HideRedDotNode(RedDotMgr.StageGold, RedDotType.RedDot);
        dots.ShowRedDotNode(RedDotMgr.ShopDay, RedDotType.Package);
        dots.ShowRedDotNode(RedDotMgr.ShopDay, RedDotType.Pay);
        Assert.Equal("ad,ad,ad,pay", All());
        dots.ResetRedDotNode(RedDotMgr.ShopDay);
        Assert.True(dots.HideRedDotNode(RedDotMgr.StageGem, RedDotType.Ad));
        Assert.Equal(",,,", All());
    }

    [Fact]
    public void TheTreeGrowsAndKeepsItsSums()
    {
        dots.AddRedDotNode("late", "leaf");
        dots.ShowRedDotNode("leaf", RedDotType.RedDot);
        dots.ShowRedDotNode(RedDotMgr.RelicItem, RedDotType.Ad);
        // A badge of a node that is no leaf any more could not be taken away: it goes.
        dots.AddRedDotNode(RedDotMgr.RelicItem, "late");
        Assert.Equal(("dot", "dot", false), (Badge(RedDotMgr.RelicItem), Badge(RedDotMgr.Leader), dots.IsLogicAlreadyShow(RedDotMgr.Leader, RedDotType.Ad)));
        dots.AddRedDotNode(RedDotMgr.Shop, "leaf");
        dots.AddRedDotNode("leaf", RedDotMgr.Root);
        dots.HideRedDotNode("leaf", RedDotType.RedDot);
        Assert.Equal(("", ""), (Badge(RedDotMgr.Root), Badge(RedDotMgr.Shop)));
        Assert.False(dots.ShowRedDotNode(RedDotMgr.Leader, RedDotType.RedDot));
        Assert.False(dots.ShowRedDotNode("nobody", RedDotType.RedDot));
        Assert.Equal(3, Log.Count(LogLevel.Error));
    }
}
