using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// A picture on the graphics card that is there as long as somebody holds it. The collector works beside the game, but only the game's
/// thread may touch the card: let go of anywhere else, such a picture sooner or later ends the process.
/// </summary>
sealed class CardPicture : IDisposable
{
    /// <summary>What stands here the collector leaves alone.</summary>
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
