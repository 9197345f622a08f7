using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A picture in memory. Destroying it makes it absent for all who show it.</summary>
public class Texture(SKImage image) : EngineObject, IDisposable
{
    SKImage? _points = image, _file;
    bool _isReading;

    /// <summary>Its points, or, when it has let go of them, its file: then they are read again whenever it is drawn from here.</summary>
    public SKImage Image => _points ?? (_file ??= Again!());

    public int Width { get; } = image.Width;
    public int Height { get; } = image.Height;

    internal bool IsLarge => Pages.IsLarge(Width, Height);

    /// <summary>Opens the file it came from. Only those that are shown on the map have it: the rest keep their points.</summary>
    internal Func<SKImage>? Again { private get; init; }

    /// <summary>The graphics card has all of it now, or nobody is near. Whoever still asks for the points, like a window,
    /// waits until they are read again.</summary>
    internal void LetGoOfPoints()
    {
        if (Again is null) return;
        _points?.Dispose();
        _file?.Dispose();
        _points = _file = null;
    }

    /// <summary>Nobody is near: the graphics card may forget it too, if that is worth it.</summary>
    internal void Rest()
    {
        if (Again is null) return;
        LetGoOfPoints();
        if (IsLarge) LeaveCard();
    }

    /// <summary>True when it can be shown at once. Else its points are read, beside the game.</summary>
    internal bool IsReady
    {
        get
        {
            if (Place is not null || _points is not null) return true;
            if (!_isReading) _ = Read(Again!);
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

    /// <summary>From red, green, blue and alpha of every point, the lowest row first.</summary>
    public static Texture FromPixels(byte[] rgba, int width, int height) =>
        new(SKImage.FromPixelCopy(Format(width, height), Turned(rgba, height))
            ?? throw new ArgumentException($"{rgba.Length} bytes are no picture of {width} x {height}", nameof(rgba)));

    /// <summary>The same points back.</summary>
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

    /// <summary>The bytes of a picture file.</summary>
    public byte[] Encode(SKEncodedImageFormat format, int quality = 90)
    {
        using var data = Image.Encode(format, quality);
        return data.ToArray();
    }

    /// <summary>Where the graphics card has it.</summary>
    internal Place? Place { get; set; }

    /// <summary>Most textures just go when nobody holds them any more; only the game's thread may clear their place on the card.</summary>
    ~Texture()
    {
        if (Place is { } place) MainThread.Post(place.Free);
    }

    public void Dispose()
    {
        LeaveCard();
        _points?.Dispose();
        _file?.Dispose();
        GC.SuppressFinalize(this);
    }

    void LeaveCard()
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
