using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Town.Engine;

/// <summary>What a window shows: Begin gives the canvas for the next frame, Present shows it.</summary>
abstract class Surface : IDisposable
{
    public abstract SKCanvas Begin(int width, int height);

    public abstract void Present();

    public abstract void Dispose();
}

/// <summary>Skia on the graphics card. It belongs to the thread that made it.</summary>
sealed unsafe class GlSurface : Surface
{
    const uint Rgba8 = 0x8058, Renderer = 0x1F01;

    /// <summary>For measurements: may replace a function of the graphics card that Skia calls, given its name and address.</summary>
    internal static Func<string, nint, nint> Function { get; set; } = static (_, address) => address;

    readonly SDL_Window* _window;
    readonly SDL_GLContextState* _context;
    readonly GRContext _gpu;
    SKSurface? _surface;
    int _width, _height;

    GlSurface(SDL_Window* window, SDL_GLContextState* context, GRContext gpu)
    {
        _window = window;
        _context = context;
        _gpu = gpu;
    }

    /// <summary>Makes a surface for a window, or returns null if the graphics card can't be used.</summary>
    public static GlSurface? On(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null) return null;
        SDL_GL_SetSwapInterval(0); // the loop keeps the pace
        // The loader of X11 ends the process when it is asked for EGL's own functions.
        using var functions = GRGlInterface.Create(static name =>
            name.StartsWith("egl", StringComparison.Ordinal) ? 0 : Function(name, SDL_GL_GetProcAddress(name)));
        if (functions is not null && GRContext.CreateGl(functions) is { } gpu)
        {
            Drawing.Gpu = gpu;
            Drawing.IsSoftware = IsSoftware;
            return new(window, context, gpu);
        }
        SDL_GL_DestroyContext(context);
        return null;
    }

    static bool IsSoftware
    {
        get
        {
            var name = Marshal.PtrToStringUTF8(((delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString"))(Renderer)) ?? "";
            return name.Contains("llvmpipe", StringComparison.Ordinal) || name.Contains("softpipe", StringComparison.Ordinal)
                || name.Contains("SwiftShader", StringComparison.Ordinal);
        }
    }

    public override SKCanvas Begin(int width, int height)
    {
        if (_surface is null || _width != width || _height != height)
        {
            _surface?.Dispose();
            (_width, _height) = (width, height);
            using var target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
            _surface = SKSurface.Create(_gpu, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        return _surface.Canvas;
    }

    public override void Present()
    {
        _gpu.Flush();
        SDL_GL_SwapWindow(_window);
    }

    public override void Dispose()
    {
        _surface?.Dispose();
        Pages.Drop();
        Drawing.World.Drop();
        if (Drawing.Gpu == _gpu) Drawing.Gpu = null;
        _gpu.AbandonContext(releaseResources: true); // pictures still in use are released later, without it
        _gpu.Dispose();
        SDL_GL_DestroyContext(_context);
    }
}

/// <summary>The same drawing without a graphics card, straight into the window's memory.</summary>
sealed unsafe class CpuSurface(SDL_Window* window) : Surface
{
    SKSurface? _surface;

    public override SKCanvas Begin(int width, int height)
    {
        _surface?.Dispose();
        var memory = SDL_GetWindowSurface(window); // a new one after every change of size
        if (memory is null) throw new InvalidOperationException($"the window has no memory to draw in: {SDL_GetError()}");
        _surface = SKSurface.Create(new SKImageInfo(memory->w, memory->h, SKColorType.Bgra8888, SKAlphaType.Opaque),
            memory->pixels, memory->pitch);
        return _surface.Canvas;
    }

    public override void Present() => SDL_UpdateWindowSurface(window);

    public override void Dispose()
    {
        _surface?.Dispose();
        Drawing.World.Drop();
    }
}
