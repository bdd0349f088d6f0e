using Halvost.App;
using Halvost.Engine.Desktop;

namespace Halvost.Tests.Home;

/// <summary>
/// The game as the launcher starts it, with its real content, its world and a save folder, played by pointer events.
/// Only the screen and the clock are others: pictures are drawn on demand, and time passes as fast as it can be played.
/// </summary>
sealed class WholeGame : IDisposable
{
    const double frame = 1.0 / 60;

    readonly Studio studio;
    readonly PurseWatch purse;

    public readonly List<string> Errors = [];

    public World World { get; }

    readonly string? pictures;

    /// <param name="folder">Of the save; the keys of the machine are kept beside it.</param>
    /// <param name="start">Of the machine's clock.</param>
    /// <param name="pictures">Where its pictures go, from <see cref="Pictures"/>; without it none are taken.</param>
    public WholeGame(string folder, DateTime start, string language, string? pictures = null)
    {
        this.pictures = pictures;
        GameFiles.Refresh();
        GameEngine.Reset();
        MainThread.Install();
        (studio, purse) = (new(), new());
        Log.MessageReceived += (text, trace, level) =>
        {
            if (level >= LogLevel.Error) Errors.Add($"{text}\n{trace}");
        };
        ((StepClock)Platform.Clock).Start = start;
        Platform.Device = new SilentDevice { Language = language };
        Platform.Files = new DiskFiles(Path.Combine(folder, "game"));
        Platform.Keys = new SystemKeys(Path.Combine(folder, "keys"));
        World = new(new() { Developer = true, Folder = Path.Combine(folder, "world"), UtcNow = () => Platform.Clock.UtcNow, Uptime = () => Platform.Clock.Uptime, Fault = Errors.Add });
        (LocalDataMgr.Server, OwnWorld.Admit) = (World.State.Id, World.Admit);
        NetworkMgr.Server = ("127.0.0.1", World.Port);
        OwnWorld.FindTrouble = () => null;
        ServicesMgr.NoticeUrl = $"http://127.0.0.1:{World.Port}/notice";
        Halvost.Boot.Boot.PackageFolder = GameFiles.Package;
        Halvost.Boot.Boot.CacheFolder = Path.Combine(folder, "content");
        new Node("MainCamera").Add(new Camera());
        new Node("Boot").Add(new Halvost.Boot.Boot());
    }

    /// <summary>A game that is handed over when it has come as far as that. One that doesn't leaves nothing behind for the next test.</summary>
    public static WholeGame Start(string folder, DateTime start, Action<WholeGame> enter)
    {
        var game = new WholeGame(folder, start, "en");
        try
        {
            enter(game);
            return game;
        }
        catch
        {
            game.Dispose();
            throw;
        }
    }

    public DateTime Now => Platform.Clock.UtcNow;

    /// <summary>Whoever plays now, in the world's record.</summary>
    public Player Player => World.Links.Single(link => link.Player is not null && !link.IsClosed).Player!;

    public void Step()
    {
        GameEngine.Step(frame);
        World.Pump();
        if (purse.Look() is { } fallen) Errors.Add(fallen);
        Assert.True(Errors.Count == 0, string.Join('\n', Errors));
    }

    public void Wait(double seconds)
    {
        for (var end = Time.UnscaledNow + seconds; Time.UnscaledNow < end;) Step();
    }

    /// <param name="each">Called before every step.</param>
    public void Until(Func<bool> condition, string what, double seconds = 60, Action? each = null)
    {
        var steps = 0;
        for (var end = Time.UnscaledNow + seconds; !condition();)
        {
            if (Time.UnscaledNow > end)
            {
                var picture = Path.Combine(GameFiles.Package, "..", $"lost-{Environment.ProcessId}.png");
                studio.Save(picture);
                Assert.Fail($"{what}: not after {seconds} seconds; see {Path.GetFullPath(picture)}");
            }
            each?.Invoke();
            Step();
            // The web and the disk take real time; what takes longer than some seconds of the game is played.
            if (each is null && (steps++ < 300 || steps % 10 == 0)) Thread.Sleep(TimeSpan.FromMilliseconds(3));
        }
    }

    public void Tap(Node node) => Tap(Field.At(node));

    public void Tap(Vector2 at)
    {
        Input.Press(at);
        Wait(0.05);
        Input.Release(at);
        Wait(0.1);
    }

    /// <summary>Beside all that is shown.</summary>
    public void TapAnywhere() => Tap(new Vector2(90, 180));

    /// <summary>The window once it has come and grown into place.</summary>
    public T Comes<T>() where T : UIWindow
    {
        Until(() => UniWindowHelper.GetWindow<T>() is { IsOpen: true, IsCreated: true }, typeof(T).Name);
        Wait(0.5);
        return UniWindowHelper.GetWindow<T>()!;
    }

    public T Open<T>(Node button) where T : UIWindow
    {
        Tap(button);
        return Comes<T>();
    }

    public void Close<T>(Node button) where T : UIWindow
    {
        Tap(button);
        Until(() => UniWindowHelper.GetWindow<T>() is not { IsOpen: true }, $"the end of {typeof(T).Name}");
    }

    /// <summary>A button of the bar at the bottom.</summary>
    public static Node Tab(int index) => UniWindowHelper.GetWindow<UIMainTab>()!.Comps.mMainTabTogCompsItem[index].mBtnTab.Node;

    public void Drag(Node from, Node to) => Drag(Field.At(from), Field.At(to));

    public void Drag(Vector2 start, Vector2 end)
    {
        Input.Press(start);
        Step();
        for (var i = 1; i <= 8; i++)
        {
            Input.Move(Vector2.Lerp(start, end, i / 8f));
            Step();
        }
        Input.Release(end);
        Wait(0.1);
    }

    /// <summary>The one on top.</summary>
    public static UIWindow? Popup => WindowManager.Stack.LastOrDefault(window =>
        window is { IsOpen: true, IsCreated: true } && window.GetType().BaseType is { IsGenericType: true } kind && kind.GetGenericTypeDefinition() == typeof(UIPopup<>));

    /// <summary>Takes today's gift and closes the offers that greet whoever comes, one after the other.</summary>
    public void CloseGreetings()
    {
        const double quiet = 2.5;
        for (var end = Time.UnscaledNow + quiet; Time.UnscaledNow < end; Wait(0.1))
        {
            if (UniWindowHelper.GetWindow<UILeaderNewObtain>() is { IsOpen: true, IsCreated: true } hero) Tap(hero.Comps.mBtnConfirm.Node);
            else if (Popup is not { } popup) continue;
            else if (popup.Root.FindDeep("Close") is { IsActive: true } close) Tap(close);
            end = Time.UnscaledNow + quiet;
        }
    }

    /// <summary>An empty folder that stays after the test, for people to look at.</summary>
    public static string Pictures(string name)
    {
        var folder = Path.Combine(GameFiles.Package, "..", name);
        if (Directory.Exists(folder)) Directory.Delete(folder, true);
        return Directory.CreateDirectory(folder).FullName;
    }

    /// <summary>Takes a picture, numbered in the order of the play.</summary>
    public void Save(string name)
    {
        if (pictures is not null) studio.Save(Path.Combine(pictures, $"{Directory.GetFiles(pictures).Length + 1:00}-{name}.png"));
    }

    /// <summary>Closes the window, as the host does it.</summary>
    /// <param name="last">Sees the game once everything is saved.</param>
    public void Close(Action last)
    {
        Lifecycle.Quit();
        Lifecycle.Suspend();
        for (var left = 1.0; left > 0 && Lifecycle.IsSaving; left -= frame) Step();
        last();
        SingletonRegistry.DestroyAll();
        Platform.Files.Flush();
    }

    public void Dispose()
    {
        purse.Dispose();
        SingletonRegistry.DestroyAll();
        // What a game that has died was writing would get into the next one's way.
        Platform.Files.Flush();
        World.Dispose();
        studio.Dispose();
        (LocalDataMgr.Server, OwnWorld.Admit, NetworkMgr.Server) = ("", null, null);
        OwnWorld.FindTrouble = null;
        ServicesMgr.NoticeUrl = null;
        GameEngine.Reset();
    }
}
