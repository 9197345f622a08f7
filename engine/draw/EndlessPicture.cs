using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// A tile cache for an endless picture, of which only what lies in the viewport is kept. It consists of small squares. Each has a fixed
/// place on the surface, which it shares with others far away from it, so that nothing has to be copied when the view moves.
/// </summary>
sealed class EndlessPicture(int width, int height) : IDisposable
{
    /// <summary>The width and height of a square, in pixels.</summary>
    public const int Side = 32;

    static readonly SKPointI Nothing = new(int.MinValue, 0);
    static readonly SKPaint Over = new() { BlendMode = SKBlendMode.Src };

    readonly int _columns = width / Side + 2, _rows = height / Side + 2;
    readonly SKSurface _surface = Drawing.MakeSurface((width / Side + 2) * Side, (height / Side + 2) * Side);
    readonly SKPointI[] _squares = [.. Enumerable.Repeat(Nothing, (width / Side + 2) * (height / Side + 2))];
    readonly bool[] _isCovered = new bool[(width / Side + 2) * (height / Side + 2)],
        _isOld = new bool[(width / Side + 2) * (height / Side + 2)];
    SKRectI _sight;

    /// <summary>The viewport: the area of all squares in sight, in pixels.</summary>
    public SKRect Sight => PointsOf(_sight);

    /// <summary>Moves the view. Squares that leave it are forgotten, as changes aren't marked there.</summary>
    public void Look(SKRect points)
    {
        _sight = SquaresOf(points);
        for (int i = 0; i < _squares.Length; i++)
            if (!_sight.Contains(_squares[i])) _squares[i] = Nothing;
        Array.Clear(_isCovered);
    }

    /// <summary>Says that an area has something to show in this frame. All other places are left out.</summary>
    public void Cover(SKRect points) => Set(_isCovered, points, true);

    /// <summary>Adds a dirty region: an area that is out of date.</summary>
    public void Mark(SKRect points) => Set(_squares, points, Nothing);

    public void Clear() => Array.Fill(_squares, Nothing);

    /// <summary>Has every area painted that is new or out of date.</summary>
    public void Paint(Action<SKCanvas, SKRect> painter)
    {
        for (int y = _sight.Top; y < _sight.Bottom; y++)
            for (int x = _sight.Left; x < _sight.Right; x++)
            {
                int index = PlaceOf(x, y);
                _isOld[index] = _isCovered[index] && _squares[index] != new SKPointI(x, y);
                if (_isOld[index]) _squares[index] = new(x, y);
            }
        var canvas = _surface.Canvas;
        foreach (var squares in Cut(_isOld))
        {
            var area = PointsOf(squares);
            var slot = PlaceOf(squares);
            canvas.Save();
            canvas.ClipRect(slot);
            canvas.Translate(slot.Left - area.Left, slot.Top - area.Top);
            painter(canvas, area);
            canvas.Restore();
        }
    }

    /// <summary>Draws everything in sight on a canvas. To be called once a frame, after the painting.</summary>
    public void CopyTo(SKCanvas canvas, bool isOpaque, SKSamplingOptions sampling)
    {
        var paint = isOpaque ? Over : null;
        if (sampling.Filter == SKFilterMode.Nearest)
        {
            using var picture = _surface.Snapshot();
            foreach (var squares in Cut(_isCovered)) canvas.DrawImage(picture, PlaceOf(squares), PointsOf(squares), sampling, paint);
            return;
        }
        // When stretched, the rim of an area would mix with what lies beside it on the surface: that shows as a line in another colour.
        foreach (var squares in Cut(_isCovered))
        {
            using var alone = _surface.Snapshot(SKRectI.Round(PlaceOf(squares)));
            canvas.DrawImage(alone, PointsOf(squares), sampling, paint);
        }
    }

    /// <summary>Returns the wanted squares in sight, joined to areas that lie together on the surface, and resets their flags.</summary>
    IEnumerable<SKRectI> Cut(bool[] isWanted)
    {
        for (int y = _sight.Top; y < _sight.Bottom; y++)
            for (int x = _sight.Left; x < _sight.Right; x++)
            {
                if (!isWanted[PlaceOf(x, y)]) continue;
                int right = x + 1, bottom = y + 1;
                while (right < _sight.Right && Wrap(right, _columns) > 0 && isWanted[PlaceOf(right, y)]) right++;
                while (bottom < _sight.Bottom && Wrap(bottom, _rows) > 0 && IsWhole(isWanted, x, right, bottom)) bottom++;
                var squares = new SKRectI(x, y, right, bottom);
                Set(isWanted, squares, false);
                yield return squares;
            }
    }

    bool IsWhole(bool[] isWanted, int left, int right, int y)
    {
        for (int x = left; x < right; x++)
            if (!isWanted[PlaceOf(x, y)]) return false;
        return true;
    }

    public void Dispose() => _surface.Dispose();

    void Set<T>(T[] all, SKRect points, T value) => Set(all, SKRectI.Intersect(SquaresOf(points), _sight), value);

    void Set<T>(T[] all, SKRectI squares, T value)
    {
        for (int y = squares.Top; y < squares.Bottom; y++)
            for (int x = squares.Left; x < squares.Right; x++) all[PlaceOf(x, y)] = value;
    }

    /// <summary>Where squares lie on the surface.</summary>
    SKRect PlaceOf(SKRectI squares) =>
        SKRect.Create(Wrap(squares.Left, _columns) * Side, Wrap(squares.Top, _rows) * Side, squares.Width * Side, squares.Height * Side);

    int PlaceOf(int x, int y) => Wrap(y, _rows) * _columns + Wrap(x, _columns);

    static int Wrap(int value, int count) => (value % count + count) % count;

    static SKRect PointsOf(SKRectI squares) =>
        SKRect.Create(squares.Left * Side, squares.Top * Side, squares.Width * Side, squares.Height * Side);

    static SKRectI SquaresOf(SKRect points) =>
        new(Square(points.Left), Square(points.Top), Square(points.Right) + 1, Square(points.Bottom) + 1);

    static int Square(float point) => (int)MathF.Floor(Math.Clamp(point, -1e8f, 1e8f) / Side);
}
