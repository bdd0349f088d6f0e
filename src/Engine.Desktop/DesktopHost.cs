using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Halvost.Engine.Desktop;

public sealed record DesktopOptions
{
    /// <summary>Size of the window; 0 is as large as the display allows.</summary>
    public int Width { get; init; }
    public int Height { get; init; }

    /// <summary>Ends by itself after so many frames; 0 plays on.</summary>
    public long Frames { get; init; }

    /// <summary>Saves the last frame as a PNG.</summary>
    public string? Picture { get; init; }

    /// <summary>Draws without a display, silently and as fast as it goes, each frame exactly a sixtieth long.</summary>
    public bool IsStudio { get; init; }

    public double Speed { get; init; } = 1;
}

/// <summary>Runs the game in a window: events, a step and a drawing, 60 times a second.</summary>
public sealed unsafe class DesktopHost : IDisposable
{
    readonly DesktopOptions options;
    readonly SdlWindow window;
    readonly SdlInput input;
    readonly DrawList list = new();
    readonly FramePace pace = new();
    readonly List<PosixSignalRegistration> signals = [];
    double stepsOwed;

    /// <summary>Opens the window and puts the machine's services in place of their silent twins.</summary>
    /// <exception cref="PlatformNotSupportedException">There is nothing to show the game on.</exception>
    public DesktopHost(DesktopOptions options)
    {
        this.options = options;
        SetHints();
        var isHidden = options.IsStudio;
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            var why = SDL_GetError();
            if (options.Frames == 0 || options.IsStudio || !UseOffscreen()) throw new PlatformNotSupportedException($"No display: {why}");
            isHidden = true;
        }
        // An unseen window fits no display: it has the canvas's own size.
        var (width, height) = options.Width == 0 && isHidden ? ((int)Screen.CanvasWidth, (int)Screen.CanvasHeight) : (options.Width, options.Height);
        window = SdlWindow.Open(width, height, isHidden);
        input = new SdlInput(window);
        Glyphs.Source = new SkiaGlyphs();
        if (options.IsStudio) return;

        SDL_DisableScreenSaver();
        Platform.Clipboard = new SdlClipboard();
        Platform.Clock = new SystemClock();
        Platform.Device = new SystemDevice();
        SdlAudio.Open();
        foreach (var signal in (PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP])
            signals.Add(PosixSignalRegistration.Create(signal, OnSignal));
    }

    void SetHints()
    {
        SDL_SetHint(SDL_HINT_APP_NAME, "Halvost"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        // The field shows what is being composed, the system only its candidates.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // A click that brings the window to the front is a tap as well.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        if (options.IsStudio && OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
    }

    static bool UseOffscreen()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>The first signal ends the game in good order; a second one ends it at once.</summary>
    static void OnSignal(PosixSignalContext context)
    {
        context.Cancel = !Lifecycle.QuitRequested;
        Lifecycle.Quit();
    }

    /// <summary>Plays until the game or the player ends it, or a frame is the last one asked for.</summary>
    public void Run(Func<bool>? isDone = null)
    {
        for (long frame = 1; !Lifecycle.QuitRequested; frame++)
        {
            if (!options.IsStudio) pace.Wait(window.SyncRate > 0);
            TakeEvents();
            Step(options.IsStudio ? FramePace.Frame : pace.Measure());
            input.FollowCursor();
            GameEngine.Draw(list);
            var isLast = isDone?.Invoke() ?? frame == options.Frames;
            if (!window.IsMinimized || isLast) window.Draw(list);
            if (isLast)
            {
                if (options.Picture is { } file) Save(file);
                break;
            }
            if (!window.IsMinimized) window.Present();
        }
        Lifecycle.Suspend();
        SingletonRegistry.DestroyAll();
        Platform.Files.Flush();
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
        var pixels = window.ReadPixels(out var width, out var height);
        PngFile.Write(file, pixels, width, height);
    }

    void TakeEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            switch ((SDL_EventType)e.type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                case SDL_EventType.SDL_EVENT_TERMINATING:
                    Lifecycle.Quit();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                case SDL_EventType.SDL_EVENT_WILL_ENTER_BACKGROUND:
                    Lifecycle.Suspend();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                case SDL_EventType.SDL_EVENT_DID_ENTER_FOREGROUND:
                    Lifecycle.Resume();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                    window.Measure();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                case SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED:
                    window.MatchDisplay();
                    window.Measure();
                    break;
                case SDL_EventType.SDL_EVENT_RENDER_DEVICE_RESET:
                case SDL_EventType.SDL_EVENT_RENDER_DEVICE_LOST:
                    window.Restore();
                    break;
                default:
                    input.Take(e);
                    break;
            }
        }
    }

    /// <summary>A message that the player must see, also when the game cannot start.</summary>
    public static void Tell(string text)
    {
        Log.Error(text);
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0 && SDL_GetCurrentVideoDriver() != "offscreen")
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Halvost", text, null);
    }

    public void Dispose()
    {
        foreach (var signal in signals) signal.Dispose();
        SdlAudio.Close();
        window.Dispose();
        SDL_Quit();
    }
}
