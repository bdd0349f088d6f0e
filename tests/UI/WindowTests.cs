namespace Halvost.UI
{
    abstract class Told : UIWindow
    {
        public static readonly List<string> Log = [];
        public static Action<string>? On;
        void Tell(string what)
        {
            Log.Add($"{GetType().Name} {what}");
            On?.Invoke($"{GetType().Name} {what}");
        }
        protected override void OnCreate() => Tell("create");
        public string Heard => Given<Said>()?.Words ?? "";
        protected override void OnRefresh() => Tell("refresh" + Heard);
        protected override void OnClose() => Tell("close");
        protected override void OnDestroy() => Tell("destroy");
        protected override void OnSetVisible(bool visible) => Tell(visible ? "show" : "hide");
    }

    sealed record Said(Type Window, string Words) : WindowArgs(Window);

    [Window(0)] sealed class Home : Told;
    [Window(0, true)] sealed class Page : Told;
    [Window(10000)] sealed class Pop : Told;
    [Window(10000, true)] sealed class Full : Told;
    [Window(10000)] sealed class Bar : Told;
    [Window(15000)] sealed class Info : Told;
    [Window(18000)] sealed class Tips : Told;
}

namespace Halvost.Tests.UI
{
    public class WindowTests
    {
        static readonly Dictionary<string, Type> types = typeof(Told).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Told))).Append(typeof(UIMainTab)).Append(typeof(UIResBar)).ToDictionary(t => t.Name);

        readonly List<string> messages = [];
        readonly EventGroup listeners = new();
        bool broken;

        public WindowTests()
        {
            GameEngine.Reset();
            Told.Log.Clear();
            Told.On = null;
            new Node("camera").Add(new Camera());
            WindowManager.Load = (path, under) => broken ? throw new InvalidDataException("broken " + path) : new Node(Templates.NameOf(path), under);
            listeners.AddListener<WindowOpenedEvent>(e => messages.Add("opened " + e.Window.Name));
            listeners.AddListener<WindowClosedEvent>(e => messages.Add("closed " + e.Window.Name));
        }

        /// <summary>"Home, Pop 3, -Home, purge, step": opens with user data, closes, waits.</summary>
        string Play(string script)
        {
            Told.Log.Clear();
            foreach (var step in script.Split(", "))
            {
                var words = step.Split(' ');
                if (step == "purge") WindowManager.Purge();
                else if (step == "step") GameEngine.Step(0.01);
                else if (step[0] == '-') WindowManager.Close(types[step[1..]]);
                else _ = UniWindowHelper.OpenWindowAsync(new Said(types[words[0]], string.Concat(words[1..])));
            }
            GameEngine.Step(0.01);
            return string.Join(", ", Told.Log);
        }

        static string Stack => string.Join(" ", WindowManager.Stack.Select(w => $"{w.GetType().Name}{w.Depth}{(w.IsVisible ? "" : "-")}"));

        [Theory]
        [InlineData("Home, Pop, Page", "Home0- Page100 Pop10000")]
        [InlineData("Pop, Home, Full, Page, Tips", "Home0- Page100- Pop10000- Full10100 Tips18000")]
        [InlineData("Home, Pop, Info, Bar, Pop", "Home0 Bar10000 Pop10100 Info15000")]
        [InlineData("Home, Page, Full, -Full", "Home0- Page100")]
        [InlineData("Home, Page, step, -Page, Page, -Page", "Home0")]
        [InlineData("Bar, step, Full, Bar, -Full", "Bar10000")] // closed before it had loaded
        public void LayersOrderTheStackAndFullScreenWindowsCoverIt(string script, string stack)
        {
            Play(script);
            Assert.Equal(stack, Stack);
        }

        [Fact]
        public void OperationsRunAsAWindowLives()
        {
            Assert.Equal("Pop create, Pop refresh1", Play("Pop 1"));
            Assert.Equal("Pop refresh2", Play("Pop 2"));
            Assert.Equal("Pop close, Pop refresh3", Play("-Pop, step, Pop 3"));
            Assert.Equal("", Play("-Home, purge"));
            Assert.Equal("Pop close, Pop destroy, Pop create, Pop refresh", Play("-Pop, purge, Pop"));
            Assert.Equal("Full create, Full refresh, Pop hide, Full close, Pop show", Play("Full, step, -Full"));
            GameEngine.Step(0.01);
            Assert.Equal(["opened Pop", "closed Pop", "opened Pop", "closed Pop", "opened Pop", "opened Full", "closed Full"], messages);
        }

        [Fact]
        public void ClosingWhileLoadingAndABrokenTemplateRunNoOperation()
        {
            var ended = UniWindowHelper.OpenWindowAsync<Pop>();
            Assert.True(UniWindowHelper.HasWindow<Pop>());
            UniWindowHelper.CloseWindow<Pop>();
            Assert.True(ended.IsDone);
            Assert.Null(ended.GetAwaiter().GetResult());
            broken = true;
            var failed = UniWindowHelper.OpenWindowAsync<Halvost.UI.Home>();
            GameEngine.Step(0.01);
            Assert.Throws<InvalidDataException>(() => failed.GetAwaiter().GetResult());
            GameEngine.Step(0.01);
            Assert.Equal("", string.Join(" ", Told.Log.Concat(messages)) + Stack);
            broken = false;
            Assert.Equal("Home create, Home refresh", Play("Home"));
        }

        [Theory]
        [InlineData("Pop refresh", "Pop", "")]
        [InlineData("Pop create", "Pop", "")]
        [InlineData("Page hide", "Page, step, Full", "Full10000")]
        public void AWindowMayCloseItselfInsideItsOwnOperations(string moment, string script, string stack)
        {
            Told.On = what => { if (what == moment) WindowManager.Close(types[what.Split(' ')[0]]); };
            Play(script);
            Assert.Equal((stack, 0), (Stack, Halvost.Engine.Log.Count(LogLevel.Exception)));
        }

        [Theory]
        [InlineData("Pop show", "Home, Pop, Full, step, -Full", "Home0- Pop10000- Full10100")]
        [InlineData("Pop destroy", "Pop, step, -Pop, purge", "Full10000")]
        public void OneOperationMayOpenAnotherWindow(string moment, string script, string stack)
        {
            Told.On = what => { if (what == moment) _ = UniWindowHelper.OpenWindowAsync<Full>(); };
            Play(script);
            GameEngine.Step(0.01);
            Assert.Equal((stack, 0), (Stack, Halvost.Engine.Log.Count(LogLevel.Exception)));
        }

        [Fact]
        public void AWindowMayComeAgainWhileItsOldInstanceEnds()
        {
            Told.On = what => { if (what == "Pop destroy") _ = UniWindowHelper.OpenWindowAsync<Pop>(); };
            Play("Pop, step, -Pop, purge, step");
            Assert.Equal("Pop10000", Stack);
            Assert.False(UniWindowHelper.GetWindow<Pop>()!.Root.IsDestroyed);
        }

        [Theory]
        [InlineData("Home, UIMainTab, UIResBar, Tips", "UIMainTab", true)]
        [InlineData("Home, UIMainTab, Pop", "UIMainTab", false)]
        [InlineData("Home, UIMainTab, Pop", "Home", false)]
        [InlineData("Page, UIMainTab, Pop", "Page", true)]
        [InlineData("Page, Full", "Page", false)]
        [InlineData("Page", "Home", false)]
        public void TopWindowIsAskedByKind(string script, string name, bool top)
        {
            Play(script);
            Assert.Equal(top, UniWindowHelper.CheckTopWindowName(WindowManager.Get(types[name])));
        }

        [Fact]
        public void BackToMainClosesWhatLiesOverTheTabs()
        {
            var told = 0;
            listeners.AddListener<OpenMainTabUIEvent>(_ => told++);
            Play("Home, Full, Tips");
            UniWindowHelper.BackToMain();
            Assert.Equal(("Home0- Full10000 Tips18000", 0), (Stack, told));
            Play("UIMainTab, UIResBar, Pop, Info");
            UniWindowHelper.BackToMain();
            Assert.Equal(("Home0 UIMainTab5000 UIResBar10000 Tips18000", 1), (Stack, told));
        }

        [Fact]
        public void ASavedTemplateIsShownInTheOpenWindow()
        {
            Play("Home, Pop 7, step, -Home");
            var before = UniWindowHelper.GetWindow<Pop>()!.Root;
            Templates.Forget();
            Assert.Equal("Home destroy, Pop close, Pop destroy, Pop create, Pop refresh7", Play("step"));
            Assert.True(before.IsDestroyed && !UniWindowHelper.GetWindow<Pop>()!.Root.IsDestroyed);
            broken = true;
            Templates.Forget();
            Assert.Equal("", Play("step"));
            Assert.Equal("Pop10000", Stack);
        }
    }
}
