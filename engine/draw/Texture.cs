using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A picture in memory. Once destroyed, it is gone for everything that shows it.</summary>
public class Texture(SKImage image) : EngineObject, IDisposable
{
    SKImage? _points = image, _file;
    bool _isReading;

    /// <summary>Its pixels or, once they are released, its file: that is read again whenever the texture is drawn from here.</summary>
    public SKImage Image => _points ?? (_file ??= Reopen!());

    public int Width { get; } = image.Width;
    public int Height { get; } = image.Height;

    internal bool IsLarge => Pages.IsLarge(Width, Height);

    /// <summary>Opens the file it came from. Only textures on the map have it: the others keep their pixels.</summary>
    internal Func<SKImage>? Reopen { private get; init; }

    /// <summary>Releases the pixels, as the graphics card has all of them now, or no camera is near. Whatever still asks for them, like a
    /// window, waits until they are read again.</summary>
    internal void ReleasePixels()
    {
        if (Reopen is null) return;
        _points?.Dispose();
        _file?.Dispose();
        _points = _file = null;
    }

    /// <summary>Releases the pixels while no camera is near, and the graphics card's copy if it is large.</summary>
    internal void Rest()
    {
        if (Reopen is null) return;
        ReleasePixels();
        if (IsLarge) LeaveGpu();
    }

    /// <summary>Whether it can be shown at once. If not, its pixels are read on another thread.</summary>
    internal bool IsReady
    {
        get
        {
            if (Place is not null || _points is not null) return true;
            if (!_isReading) _ = Read(Reopen!);
            return false;
        }
    }

    async Task Read(Func<SKImage> again)
    {
        _isReading = true;
        var points = await Background.Run(() =>
        {
            using var file = again();
            return Decode(file);
        });
        _isReading = false;
        if (points is null) return;
        if (this.Exists() && Place is null && _points is null) _points = points;
        else points.Dispose();
    }

    static SKImage? Decode(SKImage unread)
    {
        using var points = new SKBitmap(new SKImageInfo(unread.Width, unread.Height, SKColorType.Rgba8888, unread.AlphaType));
        if (!unread.ReadPixels(points.Info, points.GetPixels(), points.RowBytes, 0, 0, SKImageCachingHint.Disallow)) return null;
        points.SetImmutable(); // the image takes them over instead of copying them
        return SKImage.FromBitmap(points);
    }

    /// <summary>Makes a texture from the red, green, blue and alpha of every pixel, the lowest row first.</summary>
    public static Texture FromPixels(byte[] rgba, int width, int height) =>
        new(SKImage.FromPixelCopy(Format(width, height), Turned(rgba, height))
            ?? throw new ArgumentException($"{width} x {height} pixels need {4 * width * height} bytes, not {rgba.Length}", nameof(rgba)));

    /// <summary>Returns the red, green, blue and alpha of every pixel, the lowest row first.</summary>
    public byte[] ReadPixels()
    {
        byte[] rgba = new byte[Width * Height * 4];
        using var pixels = SKBitmap.FromImage(Image);
        using var plain = new SKBitmap(Format(Width, Height));
        pixels.PeekPixels().ReadPixels(plain.PeekPixels());
        plain.GetPixelSpan().CopyTo(rgba);
        return Turned(rgba, Height);
    }

    static SKImageInfo Format(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    static byte[] Turned(byte[] rgba, int rows)
    {
        byte[] turned = new byte[rgba.Length];
        int row = rgba.Length / Math.Max(rows, 1);
        for (int i = 0; i < rows; i++) rgba.AsSpan(i * row, row).CopyTo(turned.AsSpan((rows - 1 - i) * row));
        return turned;
    }

    /// <summary>The picture as the bytes of a file.</summary>
    public byte[] Encode(SKEncodedImageFormat format, int quality = 90)
    {
        using var data = Image.Encode(format, quality);
        return data.ToArray();
    }

    /// <summary>Where the graphics card has it.</summary>
    internal Place? Place { get; set; }

    /// <summary>Frees the place on the graphics card, which only the game's thread may do. Most textures are never disposed of.</summary>
    ~Texture()
    {
        if (Place is { } place) MainThread.Post(place.Free);
    }

    public void Dispose()
    {
        LeaveGpu();
        _points?.Dispose();
        _file?.Dispose();
        GC.SuppressFinalize(this);
    }

    void LeaveGpu()
    {
        Place?.Free();
        Place = null;
    }
}

/// <summary>A piece of a texture as it is shown: how large, around which point, with which borders, and where it can be hit.</summary>
public class Sprite(Texture texture) : EngineObject
{
    public Texture Texture { get; } = texture;

    /// <summary>Its part of the texture in pixels, from the top left.</summary>
    public SKRectI Area { get; init; } = new(0, 0, texture.Width, texture.Height);

    /// <summary>The point that stands on the node: 0 to 1 from the lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>Borders in pixels (left, bottom, right, top) that keep their size when an image is stretched.</summary>
    public Vector4 Border { get; init; }

    /// <summary>Outlines in world units around the pivot, for taps on the map.</summary>
    public Vector2[][] Outlines { get; init; } = [];

    public Vector2 Size => new(Area.Width / PixelsPerUnit, Area.Height / PixelsPerUnit);
}
