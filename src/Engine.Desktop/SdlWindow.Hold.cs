using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Halvost.Engine.Desktop;

// Windows and macOS keep whoever asks for events as long as the player holds the title bar or a border. All that comes
// through meanwhile is a call to the event watch, many times a second: a picture is wanted.
sealed unsafe partial class SdlWindow
{
    static SdlWindow? watched;

    bool isAsking;
    ExceptionDispatchInfo? fault;

    /// <summary>Plays a frame and shows it while the window is held.</summary>
    public Action? PlayOn { get; set; }

    void WatchHold()
    {
        watched = this;
        SDL_AddEventWatch(&Watch, 0);
    }

    void ForgetHold()
    {
        SDL_RemoveEventWatch(&Watch, 0);
        watched = null;
    }

    bool Poll(SDL_Event* e)
    {
        isAsking = true;
        var isThere = SDL_PollEvent(e);
        isAsking = false;
        fault?.Throw();
        return isThere;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint user, SDL_Event* e)
    {
        // 1 marks a hold; any other picture is drawn by the loop.
        if ((SDL_EventType)e->type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1) watched?.PlayHeld();
        return true;
    }

    /// <summary>Whoever asks for events within a frame, as a box does that waits for its button, gets no second frame inside the first.</summary>
    void PlayHeld()
    {
        if (!isAsking || fault is not null) return;
        isAsking = false;
        try
        {
            Measure();
            PlayOn?.Invoke();
        }
        // It can't pass through the system's own code: the loop throws it once the window is let go.
        catch (Exception e) { fault = ExceptionDispatchInfo.Capture(e); }
        isAsking = true;
    }
}
