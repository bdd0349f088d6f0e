namespace Halvost.Tests.Engine;

public sealed class EventTests : CoreCase
{
    sealed record Ping(int Number) : IEventMessage;
    record Base : IEventMessage;
    sealed record Derived : Base;

    [Fact]
    public void MessagesReachTheHandlersOfTheirExactClassInsideTheCall()
    {
        var group = new EventGroup();
        group.AddListener<Base>(_ => heard.Add("base"));
        group.AddListener<Derived>(_ => heard.Add("derived"));
        Events.Send(new Derived());
        Events.Send<Base>(new Derived());
        Events.Send(new Base());
        Assert.Equal(["derived", "derived", "base"], heard);
    }

    [Fact]
    public void HandlersMaySendSubscribeAndUnsubscribeWhileBeingCalled()
    {
        var (first, second, late) = (new EventGroup(), new EventGroup(), new EventGroup());
        first.AddListener<Ping>(p =>
        {
            heard.Add($"first {p.Number}");
            if (p.Number != 1)
                return;
            late.AddListener<Ping>(q => heard.Add($"late {q.Number}"));
            Events.Send(new Ping(2));
            second.RemoveAllListener();
        });
        second.AddListener<Ping>(p => heard.Add($"second {p.Number}"));
        Events.Send(new Ping(1));
        Events.Send(new Ping(3));
        Assert.Equal(["first 1", "first 2", "second 2", "late 2", "first 3", "late 3"], heard);
    }

    [Fact]
    public void AGroupHoldsASubscriptionOnceAndWarnsOfTheSecond()
    {
        var (group, other) = (new EventGroup(), new EventGroup());
        for (var login = 0; login < 3; login++)
            group.AddListener<Ping>(Hear);
        other.AddListener<Ping>(Hear);
        Assert.Equal(2, Log.Count(LogLevel.Warn));
        Events.Send(new Ping(1));
        Assert.Equal(2, heard.Count);
        group.RemoveAllListener();
        group.AddListener<Ping>(Hear);
        Assert.Equal(2, Log.Count(LogLevel.Warn));
    }

    void Hear(IEventMessage message) => heard.Add($"{message}");

    [Fact]
    public void AFaultyHandlerIsLoggedAndTheNextOneStillHears()
    {
        var group = new EventGroup();
        group.AddListener<Ping>(_ => throw new InvalidDataException("broken"));
        group.AddListener<Ping>(Hear);
        Events.Send(new Ping(1));
        Assert.Single(heard);
        Assert.Equal(1, Log.Count(LogLevel.Exception));
    }

    [Fact]
    public void PostedMessagesArriveInTheNextFrame()
    {
        var group = new EventGroup();
        group.AddListener<Ping>(p =>
        {
            heard.Add($"{p.Number} in {Time.Frame}");
            if (p.Number < 3)
                Events.Post(new Ping(p.Number + 1));
        });
        Steps(4);
        Events.Post(new Ping(1));
        Assert.Empty(heard);
        Steps(5);
        Assert.Equal(["1 in 5", "2 in 6", "3 in 7"], heard);
    }
}
