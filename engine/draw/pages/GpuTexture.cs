using SkiaSharp;
using static SDL.SDL3;

namespace Town.Engine;

/// <summary>
/// A texture on the graphics card with its mipmaps, which are smaller copies. Changes are written to each copy at once: having the card
/// make the copies again would cost as much as the whole texture, and as much as several frames where there is no real card.
/// </summary>
sealed unsafe class GpuTexture : IDisposable
{
    const uint Texture2D = 0x0DE1, Rgba = 0x1908, Rgba8 = 0x8058, UnsignedByte = 0x1401;

    readonly delegate* unmanaged<uint, uint, void> _bind = (delegate* unmanaged<uint, uint, void>)SDL_GL_GetProcAddress("glBindTexture");
    readonly delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> _copy =
        (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)SDL_GL_GetProcAddress("glTexSubImage2D");

    readonly GRContext _gpu;
    readonly uint _texture;
    readonly GpuPicture _picture;

    public GpuTexture(GRContext gpu, int width, int height, bool isOpaque)
    {
        _gpu = gpu;
        uint texture;
        ((delegate* unmanaged<int, uint*, void>)SDL_GL_GetProcAddress("glGenTextures"))(1, &texture);
        _texture = texture;
        _bind(Texture2D, texture);
        int levels = 1 + int.Log2(Math.Max(width, height));
        var store = (delegate* unmanaged<uint, int, uint, int, int, void>)SDL_GL_GetProcAddress("glTexStorage2D");
        if (store is not null) store(Texture2D, levels, Rgba8, width, height);
        else
        {
            var make = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)SDL_GL_GetProcAddress("glTexImage2D");
            for (int level = 0; level < levels; level++)
                make(Texture2D, level, (int)Rgba8, Side(width, level), Side(height, level), 0, Rgba, UnsignedByte, null);
        }
        gpu.ResetContext(GRGlBackendState.TextureBinding);
        using var backend = new GRBackendTexture(width, height, true, new GRGlTextureInfo(Texture2D, texture, Rgba8));
        _picture = new(SKImage.FromTexture(gpu, backend, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888,
            isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
    }

    /// <summary>Stays the same object whatever is written.</summary>
    public SKImage Image => _picture.Image;

    /// <summary>Copies a picture to a place. The smaller copies fit exactly as long as the place and the picture's sides can
    /// be halved with them.</summary>
    public void Write(SKPixmap picture, int x, int y)
    {
        _bind(Texture2D, _texture);
        var points = picture.GetPixelSpan<uint>();
        var (width, height) = (picture.Width, picture.Height);
        for (int level = 0; ; level++)
        {
            fixed (uint* first = points) _copy(Texture2D, level, x >> level, y >> level, width, height, Rgba, UnsignedByte, first);
            if (width == 1 && height == 1) break;
            points = Halve(points, width, height);
            (width, height) = (Side(width, 1), Side(height, 1));
        }
        _gpu.ResetContext(GRGlBackendState.TextureBinding);
    }

    /// <summary>Halves a picture: each pixel is the mean of four. Two of its colours are added up at a time.</summary>
    static uint[] Halve(ReadOnlySpan<uint> points, int width, int height)
    {
        const uint pair = 0x00FF00FF, half = 0x00020002;
        int columns = Side(width, 1);
        int rows = Side(height, 1);
        uint[] smaller = new uint[columns * rows];
        for (int row = 0, i = 0; row < rows; row++)
        {
            var upper = points.Slice(2 * row * width, width);
            var lower = points.Slice(Math.Min(2 * row + 1, height - 1) * width, width);
            for (int column = 0; column < columns; column++, i++)
            {
                int left = 2 * column, right = Math.Min(left + 1, width - 1);
                uint a = upper[left], b = upper[right], c = lower[left], d = lower[right];
                smaller[i] = (((a & pair) + (b & pair) + (c & pair) + (d & pair) + half) >> 2 & pair)
                    | (((a >> 8 & pair) + (b >> 8 & pair) + (c >> 8 & pair) + (d >> 8 & pair) + half) >> 2 & pair) << 8;
            }
        }
        return smaller;
    }

    public void Dispose()
    {
        _picture.Dispose();
        if (Drawing.Gpu != _gpu) return; // the card has gone, and everything on it
        uint texture = _texture;
        ((delegate* unmanaged<int, uint*, void>)SDL_GL_GetProcAddress("glDeleteTextures"))(1, &texture);
    }

    static int Side(int length, int level) => Math.Max(1, length >> level);
}
