using SDL;
using static SDL.SDL3;

namespace Town.Engine;

/// <summary>The game's window. It runs the frames, 60 a second and never more, and passes on what the player does in it.</summary>
public sealed unsafe partial class Window : IDisposable
{
    const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
    const ulong Second = 1_000_000_000, FrameTime = Second / 60, HiddenTime = Second / 10;
    const double Patience = 10; // seconds

    readonly SDL_Window* _window;
    readonly Surface _surface;
    bool _hidden;
    double _lastTouch;

    /// <param name="size">Null: as large as suits the display.</param>
    /// <param name="offscreen">Draws like any window, but nobody sees it: for pictures where there is no display.</param>
    public Window(string title, (int Width, int Height)? size, bool offscreen = false)
    {
        if (offscreen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that brings the window to the front counts, too
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"there is no display to open a window on: {SDL_GetError()}");
        var (width, height) = size ?? Suitable();
        SDL_DisableScreenSaver();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        _window = SDL_CreateWindow(title, width, height, Flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (_window is not null && GlSurface.On(_window) is { } gl) _surface = gl;
        else
        {
            Log.Warning($"the graphics card can't be used, so the processor draws: {SDL_GetError()}");
            if (_window is not null) SDL_DestroyWindow(_window);
            _window = SDL_CreateWindow(title, width, height, Flags);
            if (_window is null) throw new InvalidOperationException($"the window can't be opened: {SDL_GetError()}");
            _surface = new CpuSurface(_window);
        }
        SDL_SetWindowMinimumSize(_window, 640, 360);
        SDL_StopTextInput(_window);
        Typing.PlaceChanged += FollowTyping;
        Clipboard.Reader = static () => SDL_GetClipboardText() ?? "";
        Clipboard.Writer = static text => SDL_SetClipboardText(text);
        Measure();
    }

    /// <summary>Runs the game until somebody ends it.</summary>
    public void Run()
    {
        Speaker.Open();
        ulong last = SDL_GetTicksNS(), due = last;
        while (!Loop.IsQuitting)
        {
            due += _hidden ? HiddenTime : FrameTime; // the clock accepts no longer frames: with them, the game would run slow
            Input.Idle = Clock.RealSeconds - _lastTouch; // before the events: a touch may have woken the machine
            ReadEvents();
            ulong now = SDL_GetTicksNS();
            bool isWatched = Input.Idle < Patience; // otherwise every second frame is drawn, and a battery lasts longer
            Loop.Frame((now - last) / 1e9f, _hidden || (!isWatched && Clock.Frame % 2 == 0) ? null : Draw);
            last = now;
            Preferences.SaveNowAndThen();
            now = SDL_GetTicksNS();
            if (now < due) SDL_DelayNS(due - now);
            else due = now; // a late frame is not caught up with
        }
        Speaker.Close();
        Loop.RaiseQuit();
        Preferences.Save();
    }

    /// <summary>Runs one frame of a given length at once, for pictures and measurements.</summary>
    public void Step(float seconds)
    {
        ReadEvents();
        Loop.Frame(seconds, Draw);
    }

    /// <summary>Leaves the window itself open until the process ends. SDL would first shrink one that fills the screen, and its frame may
    /// be gone before SDL has asked X about it: that ends the game with an error.</summary>
    public void Dispose()
    {
        Typing.PlaceChanged -= FollowTyping;
        _surface.Dispose();
    }

    /// <summary>Two thirds of the display, but at least 1280 x 720 where there is room for it.</summary>
    static (int Width, int Height) Suitable()
    {
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room)) return (1280, 720);
        float most = MathF.Min(room.w / 1280f, room.h / 720f), scale = MathF.Min(most, MathF.Max(1, most * 2 / 3));
        return ((int)(1280 * scale), (int)(720 * scale));
    }

    void Draw()
    {
        Drawing.Frame(_surface.Begin(Screen.Width, Screen.Height));
        _surface.Present();
    }

    void Measure()
    {
        int width, height;
        if (!SDL_GetWindowSizeInPixels(_window, &width, &height) || width <= 0 || height <= 0) return;
        SDL_Rect safe;
        float density = SDL_GetWindowPixelDensity(_window);
        if (SDL_GetWindowSafeArea(_window, &safe) && safe.w > 0)
            Screen.Set(width, height, (safe.x * density, height - (safe.y + safe.h) * density, safe.w * density, safe.h * density));
        else Screen.Set(width, height);
    }
}
