using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Town.Engine;

/// <summary>
/// A texture of the graphics card with its smaller copies. What is written goes into each copy at once: having the card make them
/// again would cost as much as the whole texture, where there is no real card as much as several frames.
/// </summary>
sealed unsafe class CardTexture : IDisposable
{
    const uint Texture2D = 0x0DE1, Rgba = 0x1908, Rgba8 = 0x8058, UnsignedByte = 0x1401;

    static readonly SKSamplingOptions Average = new(SKFilterMode.Linear);

    readonly delegate* unmanaged<uint, uint, void> _bind = (delegate* unmanaged<uint, uint, void>)SDL_GL_GetProcAddress("glBindTexture");
    readonly delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> _copy = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)SDL_GL_GetProcAddress("glTexSubImage2D");

    readonly GRContext _gpu;
    readonly uint _texture;

    public CardTexture(GRContext gpu, int width, int height, bool isOpaque)
    {
        _gpu = gpu;
        uint texture;
        ((delegate* unmanaged<int, uint*, void>)SDL_GL_GetProcAddress("glGenTextures"))(1, &texture);
        _texture = texture;
        _bind(Texture2D, texture);
        var make = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)SDL_GL_GetProcAddress("glTexImage2D");
        for (int level = 0; Math.Max(width, height) >> level > 0; level++)
            make(Texture2D, level, (int)Rgba8, Side(width, level), Side(height, level), 0, Rgba, UnsignedByte, null);
        gpu.ResetContext(GRGlBackendState.TextureBinding);
        using var backend = new GRBackendTexture(width, height, true, new GRGlTextureInfo(Texture2D, texture, Rgba8));
        Image = SKImage.FromTexture(gpu, backend, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
    }

    /// <summary>Stays the same object whatever is written.</summary>
    public SKImage Image { get; }

    /// <summary>Copies a picture to a place. The smaller copies fit exactly as long as the place and the picture's sides can be halved with them.</summary>
    public void Write(SKPixmap picture, int x, int y)
    {
        _bind(Texture2D, _texture);
        Write(picture, x, y, 0);
        _gpu.ResetContext(GRGlBackendState.TextureBinding);
    }

    void Write(SKPixmap picture, int x, int y, int level)
    {
        _copy(Texture2D, level, x, y, picture.Width, picture.Height, Rgba, UnsignedByte, (void*)picture.GetPixels());
        if (picture is { Width: 1, Height: 1 }) return;
        using var half = new SKBitmap(picture.Info.WithSize(Side(picture.Width, 1), Side(picture.Height, 1)));
        using var pixels = half.PeekPixels();
        picture.ScalePixels(pixels, Average);
        Write(pixels, x / 2, y / 2, level + 1);
    }

    public void Dispose()
    {
        Image.Dispose();
        if (Drawing.Gpu != _gpu) return; // the card has gone, and everything on it
        uint texture = _texture;
        ((delegate* unmanaged<int, uint*, void>)SDL_GL_GetProcAddress("glDeleteTextures"))(1, &texture);
    }

    static int Side(int length, int level) => Math.Max(1, length >> level);
}
