using System.Runtime.InteropServices;

namespace Halvost.Engine.Desktop;

public sealed record DesktopOptions
{
    /// <summary>Size of the window; 0 is as large as the display allows.</summary>
    public int Width { get; init; }
    public int Height { get; init; }

    /// <summary>Ends by itself after so many frames, and then needs no display; 0 plays on.</summary>
    public long Frames { get; init; }

    /// <summary>Saves the last frame as a PNG.</summary>
    public string? Picture { get; init; }

    public double Speed { get; init; } = 1;
}

/// <summary>Runs the game: events, a step and a drawing, 60 times a second.</summary>
public sealed class DesktopHost : IDisposable
{
    readonly DesktopOptions options;
    readonly SdlWindow? window;
    readonly SkiaGlyphs? glyphs;
    readonly Studio? studio;
    readonly DrawList list = new();
    readonly FramePace pace = new();
    readonly List<PosixSignalRegistration> signals = [];
    Action? next;
    double stepsOwed;

    /// <summary>Opens the window and puts the machine's services in place of their silent twins.</summary>
    /// <exception cref="PlatformNotSupportedException">There is nothing to show the game on.</exception>
    public DesktopHost(DesktopOptions options)
    {
        this.options = options;
        try
        {
            window = SdlWindow.Open(options.Width, options.Height);
            StartTimes.Mark("display");
            Glyphs.Source = glyphs = new SkiaGlyphs();
            SdlAudio.Open();
        }
        catch (PlatformNotSupportedException) when (options.Frames > 0)
        {
            studio = options.Width > 0 ? new(options.Width, options.Height) : new();
        }
        Serve();
        foreach (var signal in (PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP])
            signals.Add(PosixSignalRegistration.Create(signal, OnSignal));
    }

    void Serve()
    {
        // Whoever began before the window was there has its clock already.
        if (Platform.Clock is not SystemClock) Platform.Clock = new SystemClock(options.Speed);
        Platform.Device = new SystemDevice(window is null ? null : SdlWindow.FindLanguage());
        if (window is not null) Platform.Clipboard = new SdlClipboard();
    }

    /// <summary>Ends the game after the running frame and begins another one in the same window.</summary>
    public void Restart(Action start) => next = start;

    /// <summary>The first signal ends the game in good order; a second one ends it at once.</summary>
    static void OnSignal(PosixSignalContext context)
    {
        context.Cancel = !Lifecycle.QuitRequested;
        Lifecycle.Quit();
    }

    /// <summary>Seconds that the end waits for the server's last answers.</summary>
    const double LongestGoodbye = 1;

    /// <summary>Painting takes the processor many times longer than playing: of so many frames one is shown.</summary>
    public const int PaintedFrames = 2;

    /// <summary>Plays until the game or the player ends it, or the last frame asked for is over.</summary>
    public void Run()
    {
        if (window is not null) window.PlayOn = PlayHeld;
        for (long frame = 1; !Lifecycle.QuitRequested; frame++)
        {
            if (next is { } start)
            {
                next = null;
                GameEngine.Reset();
                Serve();
                window?.Measure();
                start();
            }
            pace.Wait(window?.IsInStep ?? false);
            window?.TakeEvents();
            Step(pace.Measure());
            if (frame == options.Frames)
            {
                if (options.Picture is { } file) Save(file);
                break;
            }
            if (window is not { IsMinimized: false } || window.IsPainted && frame % PaintedFrames != 0) continue;
            GameEngine.Draw(list);
            window.Show(list);
            StartTimes.Mark("first picture");
        }
        Lifecycle.Suspend();
        for (var left = LongestGoodbye; left > 0 && Lifecycle.IsSaving; left -= FramePace.Frame)
        {
            pace.Wait(false);
            GameEngine.Step(pace.Measure());
        }
        SingletonRegistry.DestroyAll();
        Platform.Files.Flush();
    }

    /// <summary>A frame while the player holds the window by its title bar or a border.</summary>
    void PlayHeld()
    {
        // What ends this game or begins another one waits until he lets go.
        if (Lifecycle.QuitRequested || next is not null) return;
        pace.Wait(window!.IsInStep);
        Step(pace.Measure());
        GameEngine.Draw(list);
        window.Show(list);
    }

    /// <summary>At other speeds the game takes more steps or a shorter one, so that it plays as it would at its own.</summary>
    void Step(double dt)
    {
        if (options.Speed <= 1)
        {
            GameEngine.Step(dt * options.Speed);
            return;
        }
        for (stepsOwed += options.Speed; stepsOwed >= 1 && !Lifecycle.QuitRequested; stepsOwed--) GameEngine.Step(dt);
    }

    void Save(string file)
    {
        if (studio is not null)
        {
            studio.Save(file);
            return;
        }
        list.Compose();
        var pixels = window!.Capture(list, out var width, out var height);
        PngFile.Write(file, pixels, width, height);
    }

    /// <summary>The picture that stands for the game on the desktop.</summary>
    public void SetIcon(Sprite icon) => window?.SetIcon(icon.Pixels);

    /// <summary>A message that the player must see, also when the game cannot start.</summary>
    public void Tell(string text)
    {
        Log.Error(text);
        // A run that ends by itself has nobody to press the button.
        if (options.Frames == 0) window?.Tell(text);
    }

    public void Dispose()
    {
        foreach (var signal in signals) signal.Dispose();
        SdlAudio.Close();
        if (glyphs is not null) Glyphs.Source = new SilentGlyphs();
        glyphs?.Dispose();
        studio?.Dispose();
        window?.Dispose();
    }
}
