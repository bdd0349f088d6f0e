namespace Halvost.Tests.UI;

public class PopupQueueTests
{
    readonly WindowPopupMgr queue;

    public PopupQueueTests()
    {
        GameEngine.Reset();
        Told.Log.Clear();
        Told.On = null;
        WindowManager.Load = (path, under) => path.Contains("/Info/") ? throw new InvalidDataException("broken") : new Node(Templates.NameOf(path), under);
        queue = SingletonRegistry.Create<WindowPopupMgr>();
    }

    static string Run()
    {
        for (var i = 0; i < 4; i++) GameEngine.Step(0.01);
        return string.Join(" ", WindowManager.Stack.Select(w => $"{w.GetType().Name}{((Told)w).Heard}"));
    }

    [Fact]
    public void PopupsComeOneAfterTheOtherAndABrokenOneIsLeftOut()
    {
        queue.PushWindow(new Said(typeof(Pop), "1"));
        queue.PushWindow<Info>();
        queue.PushWindow(new Said(typeof(Pop), "2"));
        queue.PushWindow(new Said(typeof(Full), "3"));
        Assert.Equal("Pop1", Run());
        UniWindowHelper.CloseWindow<Halvost.UI.Home>();
        Assert.Equal("Pop1", Run());
        UniWindowHelper.CloseWindow<Pop>();
        Assert.Equal("Pop2", Run());
        UniWindowHelper.CloseWindow<Pop>();
        Assert.Equal("Full3", Run());
        UniWindowHelper.CloseWindow<Full>();
        Assert.Equal(("", 0), (Run(), queue.Count));
    }

    [Fact]
    public void NothingComesWhileAGuideLeadsAndNothingIsLost()
    {
        var leads = true;
        queue.MayShow = () => !leads;
        queue.PushWindow(new Said(typeof(Pop), "1"));
        Assert.Equal("", Run());
        // Somebody else's window of that class comes and goes.
        _ = UniWindowHelper.OpenWindowAsync(new Said(typeof(Pop), "7"));
        Assert.Equal("Pop7", Run());
        UniWindowHelper.CloseWindow<Pop>();
        Assert.Equal(("", 1), (Run(), queue.Count));
        leads = false;
        GuideOverEvent.SendEventMessage(1);
        Assert.Equal("Pop1", Run());
        UniWindowHelper.CloseWindow<Pop>();
        Assert.Equal("", Run());
        // It is not taken from whoever shows something in it.
        _ = UniWindowHelper.OpenWindowAsync(new Said(typeof(Pop), "8"));
        queue.PushWindow(new Said(typeof(Pop), "2"));
        Assert.Equal("Pop8", Run());
        UniWindowHelper.CloseWindow<Pop>();
        Assert.Equal("Pop2", Run());
    }

    /// <summary>It is asked for when its turn comes: hours may have passed.</summary>
    [Fact]
    public void GreetingsComeByRankEachOnceAndOnlyWhatIsStillDue()
    {
        var leads = true;
        queue.MayShow = () => !leads;
        var today = "1";
        Func<WindowArgs?> gift = () => new Said(typeof(Pop), today);
        queue.PushOffer(new Said(typeof(Full), "2"), Greeting.Prize);
        queue.PushOffer(new Said(typeof(Full), "3"), Greeting.Prize);
        queue.PushOffer(static () => null, Greeting.Gift);
        queue.PushOffer(gift, Greeting.Gift);
        queue.PushOffer(gift, Greeting.Gift);
        (today, leads) = ("7", false);
        GuideOverEvent.SendEventMessage(1);
        Assert.Equal("Pop7", Run());
        UniWindowHelper.CloseWindow<Pop>();
        Assert.Equal("Full2", Run());
        UniWindowHelper.CloseWindow<Full>();
        Assert.Equal("Full3", Run());
        UniWindowHelper.CloseWindow<Full>();
        Assert.Equal("", Run());
    }
}
