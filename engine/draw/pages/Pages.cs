using SkiaSharp;

namespace Town.Engine;

/// <summary>Where a texture lies on the graphics card: a part of an atlas page, or a picture of its own.</summary>
sealed record Place(GRContext Gpu, SKImage Image, SKPointI At, Action Free);

/// <summary>
/// The texture atlas, which brings pictures to the graphics card when they are first drawn. Those of the map share a few large pages, so
/// that any run of them is one draw call; only huge ones, like baked ground, stay on their own.
/// </summary>
static class Pages
{
    const int LongestOnPage = 1024, LargestOnPage = 640 * 1024;

    static readonly SKSamplingOptions Whole = new(SKFilterMode.Linear);

    static readonly List<AtlasPage> All = [];

    static int PageSize => Drawing.IsSoftware ? 2048 : 4096;

    /// <summary>The last frame in which a picture was brought to the card.</summary>
    static int _brought;

    /// <summary>Draws a part of a texture into a rectangle of the canvas.</summary>
    public static void Draw(SKCanvas canvas, Texture texture, SKRect area, SKRect to, SKPaint paint)
    {
        var image = texture.Image;
        if (Drawing.Gpu is { } gpu)
        {
            var slot = Find(gpu, texture);
            image = slot.Image;
            area.Offset(slot.At.X, slot.At.Y);
        }
        canvas.DrawImage(image, area, to, Drawing.IsSoftware && !IsSmaller(canvas, area, to) ? Whole : Drawing.Smooth, paint);
    }

    /// <summary>Whether a picture is drawn reduced. Otherwise there is no point in looking for a smaller copy, which costs the processor a
    /// sixth of the frame.</summary>
    static bool IsSmaller(SKCanvas canvas, SKRect area, SKRect to)
    {
        var transform = canvas.TotalMatrix;
        return MathF.Abs(transform.ScaleX) * to.Width < area.Width * 0.99f;
    }

    /// <summary>Brings a picture that will soon be seen, but no more than one a frame, so that it is there when the camera moves on.
    /// Small ones are read earlier, as many may come into view at once.</summary>
    public static void Expect(Texture texture, bool isClose)
    {
        if (Drawing.Gpu is not { } gpu || !texture.Exists() || (!isClose && texture.IsLarge) || !texture.IsReady) return;
        if (isClose && _brought != Clock.Frame) Find(gpu, texture);
    }

    /// <summary>Whether a picture is too large to share a page with others.</summary>
    public static bool IsLarge(int width, int height) => width > LongestOnPage || height > LongestOnPage || width * height > LargestOnPage;

    /// <summary>Gives up all pages, because the graphics card is no longer used.</summary>
    public static void Drop()
    {
        foreach (var page in All) page.Dispose();
        All.Clear();
    }

    /// <summary>Frees the pages on which nothing lies any more.</summary>
    public static void DropEmpty()
    {
        foreach (var page in All.FindAll(static page => page.IsEmpty))
        {
            page.Dispose();
            All.Remove(page);
        }
    }

    static Place Find(GRContext gpu, Texture texture) =>
        texture.Place is { } known && known.Gpu == gpu ? known : texture.Place = Bring(gpu, texture);

    static Place Bring(GRContext gpu, Texture texture)
    {
        var image = texture.Image;
        _brought = Clock.Frame;
        if (image.IsTextureBacked) return Alone(image.ToTextureImage(gpu, mipmapped: true) ?? image);
        using var copy = image.PeekPixels() is { ColorType: SKColorType.Rgba8888 }
            ? null
            : new SKBitmap(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        if (copy is not null && !image.ReadPixels(copy.Info, copy.GetPixels(), copy.RowBytes, 0, 0, SKImageCachingHint.Disallow))
            return Alone(image);
        using var pixels = copy?.PeekPixels() ?? image.PeekPixels();
        if (texture.IsLarge)
        {
            var own = new GpuTexture(gpu, image.Width, image.Height, image.AlphaType == SKAlphaType.Opaque);
            own.Write(pixels, 0, 0);
            texture.ReleasePixels();
            return new(gpu, own.Image, SKPointI.Empty, own.Dispose);
        }
        foreach (var page in All)
            if (page.Add(pixels) is { } found) return On(page, found);
        var fresh = new AtlasPage(gpu, PageSize);
        All.Add(fresh);
        return On(fresh, fresh.Add(pixels)!.Value);

        Place Alone(SKImage own) => new(gpu, own, SKPointI.Empty, new GpuPicture(own).Dispose);
        Place On(AtlasPage page, SKRectI at)
        {
            texture.ReleasePixels();
            return new(gpu, page.Image, at.Location, () => page.Remove(at));
        }
    }
}
