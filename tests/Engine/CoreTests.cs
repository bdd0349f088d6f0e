namespace Halvost.Tests.Engine;

public sealed class CoreTests : CoreCase
{
    sealed record Ping(int Number) : IEventMessage;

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
