using System.Runtime.CompilerServices;
using Halvost.Engine;

namespace Halvost.Tests.Engine;

public class CoreTests
{
    const double Tick = 1.0 / 60;

    readonly List<string> heard = [];

    public CoreTests() => GameEngine.Reset();

    sealed record Ping(int Number) : IEventMessage;
    record Base : IEventMessage;
    sealed record Derived : Base;

    static void Steps(int count)
    {
        for (var i = 0; i < count; i++)
            GameEngine.Step(Tick);
    }

    [Theory]
    [InlineData(0, 1, 0, 0, new[] { 60, 120, 180, 240 })]
    [InlineData(0.5, 1, 0, 0, new[] { 89, 149, 209 })]
    [InlineData(0, 1, 3, 0, new[] { 60, 120, 180 })]
    [InlineData(0, 1, 0, 2, new[] { 60, 120 })]
    [InlineData(0, 0, 0, 3, new[] { 1, 2, 3 })]
    public void RepeatTimersFireAtTheExactStep(double delay, double interval, double duration, int maxCount, int[] firings)
    {
        var timer = new RepeatTimer(delay, interval, duration, maxCount);
        var fired = new List<int>();
        for (var step = 1; step <= 250; step++)
        {
            if (timer.Update(Tick))
                fired.Add(step);
            if (maxCount > 0)
                Assert.Equal(maxCount - fired.Count, timer.Remaining);
        }
        Assert.Equal(firings, fired);
        Assert.Equal(duration > 0 || maxCount > 0, timer.IsOver);
    }

    [Fact]
    public void TimersDropWhatALongStepHasBeyondTheInterval()
    {
        var timer = new RepeatTimer(0, 1);
        Assert.True(timer.Update(3.9));
        Assert.False(timer.Update(0.3));
        Assert.False(timer.Update(0.3));
        Assert.Equal(1, timer.Count);
    }

    [Fact]
    public void DurationTimersRunUpToTheStepThatReachesTheirLength()
    {
        var timer = new DurationTimer(2);
        for (var step = 1; step <= 120; step++)
        {
            Assert.True(timer.Update(Tick));
            Assert.Equal(step == 120, timer.IsOver);
        }
        Assert.False(timer.Update(Tick));
        timer.Reset();
        Assert.True(timer.Update(Tick));
        var endless = new DurationTimer(0);
        Assert.True(endless.Update(1e9) && endless.Update(1) && !endless.IsOver);
    }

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

    [Fact]
    public void CompletingResumesTheAwaiterBeforeTheNextLine()
    {
        Steps(1);
        var reply = new Completion<int>();
        async Task Request() => heard.Add($"reply {await reply}");
        async Task Feature()
        {
            await Request();
            heard.Add("feature");
        }
        MainThread.Install();
        Feature().Forget();
        heard.Add("before");
        reply.SetResult(7);
        heard.Add("after");
        Assert.Equal(["before", "reply 7", "feature", "after"], heard);
        Assert.False(reply.TrySetResult(8));
        Assert.Throws<InvalidOperationException>(() => reply.SetResult(8));
    }

    [Fact]
    public void WaitsEndAtTheirFrameInTheOrderInWhichTheyBegan()
    {
        async Task Wait(string name, Func<ValueTask> wait)
        {
            await wait();
            heard.Add($"{name} {Time.Frame}");
        }
        var open = false;
        Steps(10);
        MainThread.Install();
        Time.Scale = 2;
        Wait("real", () => Tasks.DelayUnscaled(1)).Forget();
        Wait("scaled", () => Tasks.Delay(1)).Forget();
        Wait("open", () => Tasks.WaitUntil(() => open)).Forget();
        Wait("next", () => Tasks.NextFrame()).Forget();
        Wait("none", () => Tasks.Delay(0)).Forget();
        Wait("end", () => Tasks.EndOfFrame()).Forget();
        Steps(30);
        open = true;
        Steps(60);
        Assert.Equal(["next 11", "none 11", "end 11", "scaled 40", "open 41", "real 70"], heard);
    }

    [Fact]
    public void TheFirstOfSeveralWins()
    {
        var (quick, never) = (new Completion<int>(), new Completion<int>());
        var results = new List<object>();
        async Task Race()
        {
            results.Add(await never.Within(3));
            results.Add(await quick.Within(3));
            results.Add(await Tasks.Any(never.AsTask(), Tasks.Delay(0.1).AsTask()));
        }
        Steps(1);
        MainThread.Install();
        Race().Forget();
        Steps(179);
        Assert.Empty(results);
        Steps(1);
        Assert.Equal([false], results);
        quick.SetResult(1);
        Assert.Equal([false, true], results);
        Steps(7);
        Assert.Equal([false, true, 1], results);
    }

    [Fact]
    public void CancelledWaitsEndInTheNextStepAndFaultsOfForgottenTasksAreLogged()
    {
        async Task Wait(CancellationToken token)
        {
            try { await Tasks.Delay(100, token); }
            finally { heard.Add($"ended {Time.Frame}"); }
        }
        async Task Fail()
        {
            await Tasks.NextFrame();
            throw new InvalidDataException("nobody awaits me");
        }
        string? report = null;
        Log.MessageReceived += (text, trace, level) =>
        {
            if (level != LogLevel.Exception)
                return;
            report = text + trace;
            // What fails inside the hook must not call it again.
            Log.Exception(new InvalidOperationException("hook"));
            throw new InvalidOperationException("hook");
        };
        using var stop = new CancellationTokenSource();
        Steps(1);
        MainThread.Install();
        Wait(stop.Token).Forget();
        Steps(3);
        stop.Cancel();
        Steps(1);
        Assert.Equal(["ended 5"], heard);
        Assert.Null(report);
        Fail().Forget();
        Steps(1);
        Assert.Contains("nobody awaits me", report);
        Assert.Contains("Fail", report);
    }

    [Fact]
    public void AFaultOfATaskThatNobodyKeepsReachesTheHook()
    {
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Start()
        {
            async Task Fail()
            {
                await Tasks.NextFrame();
                throw new InvalidDataException("lost");
            }
            _ = Fail();
            Steps(1);
        }
        Log.MessageReceived += (text, _, _) => heard.Add(text);
        MainThread.Install();
        Start();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Steps(1);
        Assert.Contains(heard, t => t.Contains("lost"));
    }

    [Fact]
    public void OtherThreadsReachTheMainThreadAtTheNextStep()
    {
        var main = Environment.CurrentManagedThreadId;
        Steps(1);
        var worker = new Thread(() => MainThread.Run(() => heard.Add($"{Environment.CurrentManagedThreadId == main} {Time.Frame}")));
        worker.Start();
        worker.Join();
        Assert.Empty(heard);
        Steps(1);
        MainThread.Run(() => heard.Add("at once"));
        Assert.Equal(["True 2", "at once"], heard);
    }

    sealed class One : Recorder<One>;
    sealed class Two : Recorder<Two>;

    abstract class Recorder<T> : Singleton<T> where T : Recorder<T>
    {
        List<string> log = [];

        public override void OnCreate(object? arg)
        {
            log = (List<string>)arg!;
            log.Add($"create {Inst.GetType().Name}");
        }

        public override void OnUpdate()
        {
            log.Add($"update {typeof(T).Name}");
            if (this is One && !Two.Exists)
                SingletonRegistry.Create<Two>(log);
        }

        public override void OnDestroy() => log.Add($"destroy {typeof(T).Name}, one {One.Exists}");
    }

    [Fact]
    public void SingletonsLiveInOrder()
    {
        SingletonRegistry.Create<One>(heard);
        Steps(2);
        Assert.Throws<InvalidOperationException>(() => SingletonRegistry.Create<One>(heard));
        SingletonRegistry.DestroyAll();
        Assert.Equal(
            ["create One", "update One", "create Two", "update One", "update Two", "destroy Two, one True", "destroy One, one True"], heard);
        Assert.False(One.Exists);
        Assert.Throws<InvalidOperationException>(() => One.Inst);
    }

    abstract class Node : IStateNode
    {
        protected StateMachine Machine = null!;
        protected List<string> Heard => (List<string>)Machine.Owner!;
        public void OnCreate(StateMachine machine) => Machine = machine;
        public virtual void OnEnter() => Heard.Add($"enter {GetType().Name}");
        public virtual void OnUpdate() => Heard.Add($"update {GetType().Name}");
        public virtual void OnExit() => Heard.Add($"exit {GetType().Name}");
    }

    sealed class Boot : Node
    {
        public override void OnUpdate() => Machine.ChangeState<Login>();
    }

    sealed class Login : Node
    {
        public override void OnEnter()
        {
            base.OnEnter();
            if (Machine.GetBlackboardValue<bool>("has token"))
                Machine.ChangeState<Main>();
            Heard.Add("login goes on");
        }
    }

    sealed class Main : Node;

    [Fact]
    public void AChangeOfStateHappensInsideTheCall()
    {
        var machine = new StateMachine(heard);
        machine.AddNode<Boot>();
        machine.AddNode<Login>();
        machine.AddNode<Main>();
        machine.SetBlackboardValue("has token", true);
        machine.Run<Boot>();
        machine.Update();
        machine.Update();
        Assert.Equal(["enter Boot", "exit Boot", "enter Login", "exit Login", "enter Main", "login goes on", "update Main"], heard);
        Assert.Equal(typeof(Main).FullName, machine.CurrentNode);
        Assert.Throws<ArgumentException>(() => machine.ChangeState("Nowhere"));
    }

    [Fact]
    public void PoolsKeepSoManyAndRefuseASecondReturn()
    {
        var pool = new ObjectPool<List<string>>(() => [], l => l.Add("taken"), l => l.Clear(), _ => heard.Add("destroyed"), maxIdle: 1);
        var (a, b) = (pool.Take(), pool.Take());
        pool.Return(a);
        Assert.Throws<InvalidOperationException>(() => pool.Return(a));
        pool.Return(b);
        Assert.Single(heard);
        Assert.Same(a, pool.Take());
        Assert.Equal(["taken"], a);
    }

    [Fact]
    public void OrderedMapsKeepThePlaceOfAReplacedKey()
    {
        var map = new OrderedMap<string, int> { ["a"] = 1, ["b"] = 2, ["c"] = 3 };
        map["a"] = 4;
        map.Remove("b");
        map["b"] = 5;
        Assert.Equal([("a", 4), ("c", 3), ("b", 5)], map.Select(p => (p.Key, p.Value)));
    }

    [Fact]
    public void ARunningGameAllocatesNothingAtRest()
    {
        var group = new EventGroup();
        group.AddListener<Ping>(_ => { });
        var message = new Ping(1);
        async Task Beat()
        {
            while (true)
                await Tasks.Delay(0.05);
        }
        MainThread.Install();
        Beat().Forget();
        Steps(100);
        Assert.Equal(0, Garbage.Of(() =>
        {
            for (var i = 0; i < 200; i++)
            {
                Events.Send(message);
                Log.Debug($"frame {i} costs nothing while the level is off");
                GameEngine.Step(Tick);
            }
        }));
    }
}
