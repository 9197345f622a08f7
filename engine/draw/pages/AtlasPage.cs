using SkiaSharp;

namespace Town.Engine;

/// <summary>A page of the texture atlas: one texture of the graphics card that many pictures share,
/// whatever bundles they came from.</summary>
sealed class AtlasPage(GRContext gpu, int size) : IDisposable
{
    const int Rim = 8;   // clear pixels between pictures, so that neighbours never bleed in, not even in small copies
    const int Step = 16; // all places and sides are multiples of it, so that they can be halved four times

    readonly Shelves _shelves = new(size);
    readonly GpuTexture _texture = new(gpu, size, size, isOpaque: false);
    bool _wasFreed;

    /// <summary>Stays the same object while pictures come and go.</summary>
    public SKImage Image => _texture.Image;

    public bool IsEmpty => _shelves.IsEmpty;

    /// <summary>Copies a picture in and returns where it lies; null if there is no room.</summary>
    public SKRectI? Add(SKPixmap picture)
    {
        var (width, height) = (Room(picture.Width), Room(picture.Height));
        if (_shelves.Take(width, height) is not { } at) return null;
        if (_wasFreed) gpu.Flush(); // the frame may still have to draw what lay there
        _wasFreed = false;
        using var room = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        room.Erase(SKColors.Transparent); // the rim too: something else may have lain there
        picture.ReadPixels(room.Info, room.GetAddress(Rim / 2, Rim / 2), room.RowBytes);
        using var pixels = room.PeekPixels();
        _texture.Write(pixels, at.X, at.Y);
        return SKRectI.Create(at.X + Rim / 2, at.Y + Rim / 2, picture.Width, picture.Height);
    }

    public void Remove(SKRectI area)
    {
        _shelves.Give(new(area.Left - Rim / 2, area.Top - Rim / 2), Room(area.Width));
        _wasFreed = true;
    }

    public void Dispose() => _texture.Dispose();

    static int Room(int side) => (side + Rim + Step - 1) / Step * Step;
}
