using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// A picture on the graphics card that exists as long as something refers to it. The garbage collector has its own thread, but only the
/// game's thread may touch the card: releasing such a picture anywhere else sooner or later ends the process.
/// </summary>
sealed class GpuPicture : IDisposable
{
    /// <summary>Keeps images from the garbage collector.</summary>
    static readonly HashSet<SKImage> Held = [];

    public GpuPicture(SKImage image) => Held.Add(Image = image);

    ~GpuPicture() => MainThread.Post(Release);

    public SKImage Image { get; }

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    void Release()
    {
        if (Held.Remove(Image)) Image.Dispose();
    }
}
