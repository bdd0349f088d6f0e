using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Halvost.Engine.Desktop;

/// <summary>The window, or its unseen twin, and the renderer that shows drawing lists on it.</summary>
sealed unsafe class SdlWindow : IDisposable
{
    const string Title = "Halvost";

    SDL_Renderer* renderer;
    SdlTextures textures = null!;

    public SDL_Window* Handle { get; }
    public bool IsMinimized => (SDL_GetWindowFlags(Handle) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;

    SdlWindow(SDL_Window* handle)
    {
        Handle = handle;
        MakeRenderer();
    }

    /// <summary>As large as the display's free area lets a window of the canvas's shape be.</summary>
    public static SdlWindow Open(int width, int height, bool isHidden)
    {
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        // Shown once its frame is known and it has its final size.
        flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        var fits = width <= 0 || height <= 0;
        var handle = SDL_CreateWindow(Title, fits ? 720 : width, fits ? 1280 : height, flags);
        if (handle == null) throw new PlatformNotSupportedException($"No window: {SDL_GetError()}");
        SDL_SetWindowMinimumSize(handle, 270, 480);
        if (fits) Fit(handle);
        var window = new SdlWindow(handle);
        if (!isHidden)
        {
            SDL_ShowWindow(handle);
            if (fits) Fit(handle);
        }
        return window;
    }

    static void Fit(SDL_Window* window)
    {
        var display = SDL_GetDisplayForWindow(window);
        if (display == 0) display = SDL_GetPrimaryDisplay();
        SDL_Rect area;
        if (!SDL_GetDisplayUsableBounds(display, &area)) return;
        int top, left, bottom, right;
        // Unknown before the window is shown: a title bar of ordinary height is assumed.
        if (!SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right)) (top, left, bottom, right) = (32, 0, 0, 0);
        int w = area.w - left - right, h = area.h - top - bottom;
        if (w <= 0 || h <= 0) return;
        var unit = Math.Min(w / Screen.CanvasWidth, h / Screen.CanvasHeight);
        int width = (int)(unit * Screen.CanvasWidth), height = (int)(unit * Screen.CanvasHeight);
        SDL_SetWindowSize(window, width, height);
        SDL_SetWindowPosition(window, area.x + left + (w - width) / 2, area.y + top + (h - height) / 2);
        SDL_SyncWindow(window);
    }

    void MakeRenderer()
    {
        renderer = SDL_CreateRenderer(Handle, (Utf8String)null);
        if (renderer == null) throw new PlatformNotSupportedException($"Nothing to draw with: {SDL_GetError()}");
        if (SDL_GetRendererName(renderer) == "software")
            Log.Warn("No graphics driver found, drawing with the processor: slow, and turned pictures may look rough.");
        textures = new SdlTextures(renderer);
        Atlas.Use(textures);
        MatchDisplay();
        Measure();
    }

    /// <summary>Frames a second that the display holds the loop to; 0 when it does not.</summary>
    public double SyncRate { get; private set; }

    /// <summary>
    /// Waits for the display where its rate is 60 or a multiple: the smoothest motion. Any other display shows the
    /// newest frame whenever it comes to it.
    /// </summary>
    public void MatchDisplay()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(Handle));
        var rate = mode == null ? 0 : mode->refresh_rate;
        var every = (int)MathF.Round(rate / 60);
        var suits = every >= 1 && Math.Abs(rate / every - 60) < 0.7f;
        SyncRate = suits && SDL_SetRenderVSync(renderer, every) ? rate / every : 0;
        if (SyncRate == 0) SDL_SetRenderVSync(renderer, 0);
    }

    /// <summary>Tells the game the size in pixels and the part that nothing covers.</summary>
    public void Measure()
    {
        int w, h;
        if (!SDL_GetWindowSizeInPixels(Handle, &w, &h)) return;
        SDL_Rect safe;
        var density = SDL_GetWindowPixelDensity(Handle);
        if (density <= 0 || !SDL_GetWindowSafeArea(Handle, &safe)) Screen.Resize(w, h);
        else Screen.Resize(w, h, new(safe.x * density, h - (safe.y + safe.h) * density, safe.w * density, safe.h * density));
    }

    /// <summary>Window coordinates (y down) to screen points.</summary>
    public Vector2 ToPoint(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(Handle);
        return new(x * density, Screen.Height - y * density);
    }

    /// <summary>The renderer's device was lost: everything on it is made anew.</summary>
    public void Restore()
    {
        Log.Info("The graphics device was reset.");
        SDL_DestroyRenderer(renderer);
        MakeRenderer();
    }

    public void Draw(DrawList list)
    {
        var back = list.Background;
        SDL_SetRenderDrawColorFloat(renderer, back.R, back.G, back.B, 1);
        SDL_RenderClear(renderer);
        var vertices = list.Vertices;
        fixed (DrawVertex* v = vertices)
        fixed (int* indices = list.Indices)
            for (var i = 0; i < list.Batches.Count; i++)
            {
                var batch = list.Batches[i];
                SDL_RenderGeometry(renderer, textures.Page(batch.Page), (SDL_Vertex*)v, vertices.Length, indices + batch.FirstIndex, batch.IndexCount);
            }
    }

    public void Present() => SDL_RenderPresent(renderer);

    /// <summary>What was drawn and not yet presented, as RGBA rows.</summary>
    public byte[] ReadPixels(out int width, out int height)
    {
        var read = SDL_RenderReadPixels(renderer, null);
        if (read == null) throw new InvalidOperationException($"The picture cannot be read back: {SDL_GetError()}");
        var surface = SDL_ConvertSurface(read, SDL_PIXELFORMAT_RGBA32);
        SDL_DestroySurface(read);
        (width, height) = (surface->w, surface->h);
        var pixels = new byte[width * height * 4];
        for (var y = 0; y < height; y++)
            Marshal.Copy(surface->pixels + y * surface->pitch, pixels, y * width * 4, width * 4);
        SDL_DestroySurface(surface);
        return pixels;
    }

    public void Dispose()
    {
        Atlas.Use(new SilentTextures());
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(Handle);
    }
}
