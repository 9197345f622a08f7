/*
 * Notes for each call of Add which sprites a camera sees, as an image, a piece of it and a matrix,
 * so that the frames can be drawn later without the scene. PlaceOf copies each texture once onto a
 * shared page, or keeps it apart if it is wide. Items refer to Images by index. Add the frames
 * before reading Images: the list and the snapshot of the page are made on first use and then stay
 * as they are.
 */
using SkiaSharp;
using Town.Engine;

namespace Town.Bench;

/// <summary>The pictures of the map that are visible at each step of a pan, and nothing else:
/// the least that any engine has to draw.</summary>
sealed class BareLoop
{
    /// <summary>Where a picture is taken from, and how it lands on the screen.</summary>
    public readonly record struct Item(int Image, SKRect From, SKMatrix Place);

    const int PageSize = 4096;

    readonly Dictionary<Texture, (int Image, SKPointI At)> _places = [];
    readonly List<SKImage> _large = [];
    readonly SKSurface _page = SKSurface.Create(new SKImageInfo(PageSize, PageSize, SKColorType.Rgba8888, SKAlphaType.Premul));
    readonly List<Item[]> _frames = [];
    /// <summary>
    /// The next free spot on the page, and the height of the tallest picture in the current row.
    /// </summary>
    int _x, _y, _line;

    public IReadOnlyList<Item[]> Frames => _frames;

    /// <summary>The page first, then what is too large for it.</summary>
    public IReadOnlyList<SKImage> Images => field ??= [_page.Snapshot(), .. _large];

    public void Add(Camera camera)
    {
        var view = camera.View;
        var items = new List<Item>();
        foreach (var renderer in Drawing.InOrder)
        {
            // Leaves out what isn't a sprite, has no picture, lies on a layer the camera doesn't
            // see or is out of view. Touching the edge counts as visible.
            if (renderer is not SpriteRenderer { Sprite: { } sprite } shown || (camera.Mask & 1 << renderer.Node.Layer) == 0
                    || !view.IntersectsWithInclusive(shown.Bounds!.Value))
                continue;
            var (image, at) = PlaceOf(sprite.Texture);
            var size = shown.Size == default ? sprite.Size : shown.Size;
            float width = sprite.Area.Width, height = sprite.Area.Height;
            // Turns pixels, with y down, into units, with y up and the pivot at zero. A picture
            // 100 pixels wide, with size 2 and pivot 0.5, runs from -1 to 1.
            var upright = new SKMatrix(size.X / width, 0, -size.X * sprite.Pivot.X, 0, -size.Y / height,
                size.Y * (1 - sprite.Pivot.Y), 0, 0, 1);
            // The matrix next to the picture works first: pixels to the node's space, then to the
            // world, then to the canvas.
            items.Add(new(image, SKRect.Create(at.X + sprite.Area.Left, at.Y + sprite.Area.Top, width, height),
                camera.ToCanvas.PreConcat(shown.Node.World.ToFlat()).PreConcat(upright)));
        }
        _frames.Add([.. items]);
    }

    (int, SKPointI) PlaceOf(Texture texture)
    {
        if (_places.TryGetValue(texture, out var known)) return known;
        const int rim = 8;
        int width = texture.Width + rim, height = texture.Height + rim;
        // The width includes the rim, so pictures wider than 992 pixels are kept apart.
        if (width > 1000)
        {
            // Counted after adding, since index 0 is the page: the first large picture gets 1.
            _large.Add(texture.Image);
            return _places[texture] = (_large.Count, default);
        }
        // A picture that would pass the right edge starts a new row below the tallest one of this
        // row.
        if (_x + width > PageSize) (_x, _y, _line) = (0, _y + _line, 0);
        if (_y + height > PageSize) throw new InvalidOperationException("the scene's pictures don't fit on one page");
        _page.Canvas.DrawImage(texture.Image, _x, _y, SKSamplingOptions.Default);
        var at = new SKPointI(_x, _y);
        (_x, _line) = (_x + width, Math.Max(_line, height));
        return _places[texture] = (0, at);
    }
}
