using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// A picture on the graphics card that exists as long as something refers to it. The garbage collector has its own thread, but only the
/// game's thread may touch the card: releasing such a picture anywhere else sooner or later ends the process.
/// </summary>
sealed class CardPicture : IDisposable
{
    /// <summary>Keeps images from the garbage collector.</summary>
    static readonly HashSet<SKImage> Held = [];

    public CardPicture(SKImage image) => Held.Add(Image = image);

    ~CardPicture() => MainThread.Post(LetGo);

    public SKImage Image { get; }

    public void Dispose()
    {
        LetGo();
        GC.SuppressFinalize(this);
    }

    void LetGo()
    {
        if (Held.Remove(Image)) Image.Dispose();
    }
}
