using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Town.Engine;

/// <summary>One texture of the graphics card that many pictures share, whatever bundles they came from.</summary>
sealed unsafe class AtlasPage : IDisposable
{
    const uint Texture2D = 0x0DE1, Rgba = 0x1908, Rgba8 = 0x8058, UnsignedByte = 0x1401;
    const int Rim = 8; // clear points between pictures, so that neighbours never bleed in, not even in small copies

    readonly delegate* unmanaged<uint, uint, void> _bind = (delegate* unmanaged<uint, uint, void>)SDL_GL_GetProcAddress("glBindTexture");
    readonly delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> _copy = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)SDL_GL_GetProcAddress("glTexSubImage2D");
    readonly delegate* unmanaged<uint, void> _shrink = (delegate* unmanaged<uint, void>)SDL_GL_GetProcAddress("glGenerateMipmap");

    readonly GRContext _gpu;
    readonly Shelves _shelves;
    readonly uint _texture;
    bool _isNew, _wasFreed;

    public AtlasPage(GRContext gpu, int size)
    {
        (_gpu, _shelves) = (gpu, new(size));
        uint texture;
        ((delegate* unmanaged<int, uint*, void>)SDL_GL_GetProcAddress("glGenTextures"))(1, &texture);
        _texture = texture;
        _bind(Texture2D, texture);
        var fill = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)SDL_GL_GetProcAddress("glTexImage2D");
        fixed (byte* clear = new byte[size * size * 4]) fill(Texture2D, 0, (int)Rgba8, size, size, 0, Rgba, UnsignedByte, clear);
        _shrink(Texture2D);
        gpu.ResetContext(GRGlBackendState.TextureBinding);
        using var backend = new GRBackendTexture(size, size, true, new GRGlTextureInfo(Texture2D, texture, Rgba8));
        Image = SKImage.FromTexture(gpu, backend, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888, SKAlphaType.Premul);
    }

    /// <summary>Stays the same object while pictures come and go.</summary>
    public SKImage Image { get; }

    /// <summary>Copies a picture in and says where it lies; null when there is no room.</summary>
    public SKRectI? Add(SKPixmap picture)
    {
        if (_shelves.Take(picture.Width + Rim, picture.Height + Rim) is not { } at) return null;
        if (_wasFreed) _gpu.Flush(); // the frame may still have to draw what lay there
        _wasFreed = false;
        var place = SKRectI.Create(at.X + Rim / 2, at.Y + Rim / 2, picture.Width, picture.Height);
        using var room = new SKBitmap(new SKImageInfo(picture.Width + Rim, picture.Height + Rim, SKColorType.Rgba8888, SKAlphaType.Premul));
        room.Erase(SKColors.Transparent); // the rim too: something else may have lain there
        picture.ReadPixels(room.Info, room.GetAddress(Rim / 2, Rim / 2), room.RowBytes);
        _bind(Texture2D, _texture);
        _copy(Texture2D, 0, at.X, at.Y, room.Width, room.Height, Rgba, UnsignedByte, (void*)room.GetPixels());
        _gpu.ResetContext(GRGlBackendState.TextureBinding);
        _isNew = true;
        return place;
    }

    public void Remove(SKRectI place)
    {
        _shelves.Give(new(place.Left - Rim / 2, place.Top - Rim / 2), place.Width + Rim);
        _wasFreed = true;
    }

    /// <summary>Makes the small copies of what came in.</summary>
    public void Finish()
    {
        if (!_isNew) return;
        _isNew = false;
        _bind(Texture2D, _texture);
        _shrink(Texture2D);
        _gpu.ResetContext(GRGlBackendState.TextureBinding);
    }

    public void Dispose()
    {
        Image.Dispose();
        uint texture = _texture;
        ((delegate* unmanaged<int, uint*, void>)SDL_GL_GetProcAddress("glDeleteTextures"))(1, &texture);
    }
}
