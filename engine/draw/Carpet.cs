using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// A picture without end, of which only the part in sight is there. It consists of small squares; each place of the surface shows one
/// of all those that fit there, so that nothing has to be copied when the sight moves.
/// </summary>
sealed class Carpet(int width, int height) : IDisposable
{
    const int Side = 32; // points of a square

    static readonly SKPointI Nothing = new(int.MinValue, 0);
    static readonly SKPaint Over = new() { BlendMode = SKBlendMode.Src };

    readonly int _columns = width / Side + 2, _rows = height / Side + 2;
    readonly SKSurface _surface = Drawing.MakeSurface((width / Side + 2) * Side, (height / Side + 2) * Side);
    readonly SKPointI[] _squares = [.. Enumerable.Repeat(Nothing, (width / Side + 2) * (height / Side + 2))];
    SKRectI _sight;

    /// <summary>All points of the squares in sight.</summary>
    public SKRect Sight => PointsOf(_sight);

    /// <summary>Moves the sight. What is no longer in it is forgotten: nobody would mark it.</summary>
    public void Look(SKRect points)
    {
        _sight = SquaresOf(points);
        for (int i = 0; i < _squares.Length; i++)
            if (!_sight.Contains(_squares[i])) _squares[i] = Nothing;
    }

    /// <summary>What these points show is no longer true.</summary>
    public void Mark(SKRect points)
    {
        var squares = SKRectI.Intersect(SquaresOf(points), _sight);
        for (int y = squares.Top; y < squares.Bottom; y++)
            for (int x = squares.Left; x < squares.Right; x++) _squares[PlaceOf(x, y)] = Nothing;
    }

    public void Clear() => Array.Fill(_squares, Nothing);

    /// <summary>Calls the painter for every area that shows nothing true, with its points.</summary>
    public void Paint(Action<SKCanvas, SKRect> painter)
    {
        var canvas = _surface.Canvas;
        for (int y = _sight.Top; y < _sight.Bottom; y++)
            for (int x = _sight.Left; x < _sight.Right; x++)
            {
                if (IsTrue(x, y)) continue;
                var area = PointsOf(Take(x, y));
                var place = SKRect.Create(Wrap(x, _columns) * Side, Wrap(y, _rows) * Side, area.Width, area.Height);
                canvas.Save();
                canvas.ClipRect(place);
                canvas.Translate(place.Left - area.Left, place.Top - area.Top);
                painter(canvas, area);
                canvas.Restore();
            }
    }

    /// <summary>The largest area to the right of and below a square that has to be painted and lies together on the surface. From now on it counts as true.</summary>
    SKRectI Take(int left, int top)
    {
        int right = left + 1, bottom = top + 1;
        while (right < _sight.Right && Wrap(right, _columns) > 0 && !IsTrue(right, top)) right++;
        while (bottom < _sight.Bottom && Wrap(bottom, _rows) > 0 && !Enumerable.Range(left, right - left).Any(x => IsTrue(x, bottom))) bottom++;
        for (int y = top; y < bottom; y++)
            for (int x = left; x < right; x++) _squares[PlaceOf(x, y)] = new(x, y);
        return new(left, top, right, bottom);
    }

    public void CopyTo(SKCanvas canvas)
    {
        using var picture = _surface.Snapshot();
        for (int y = _sight.Top, bottom; y < _sight.Bottom; y = bottom)
        {
            bottom = Math.Min(_sight.Bottom, y + _rows - Wrap(y, _rows));
            for (int x = _sight.Left, right; x < _sight.Right; x = right)
            {
                right = Math.Min(_sight.Right, x + _columns - Wrap(x, _columns));
                var area = PointsOf(new(x, y, right, bottom));
                canvas.DrawImage(picture, SKRect.Create(Wrap(x, _columns) * Side, Wrap(y, _rows) * Side, area.Width, area.Height), area, SKSamplingOptions.Default, Over);
            }
        }
    }

    public void Dispose() => _surface.Dispose();

    bool IsTrue(int x, int y) => _squares[PlaceOf(x, y)] == new SKPointI(x, y);

    int PlaceOf(int x, int y) => Wrap(y, _rows) * _columns + Wrap(x, _columns);

    static int Wrap(int value, int count) => (value % count + count) % count;

    static SKRect PointsOf(SKRectI squares) => SKRect.Create(squares.Left * Side, squares.Top * Side, squares.Width * Side, squares.Height * Side);

    static SKRectI SquaresOf(SKRect points) => new(Square(points.Left), Square(points.Top), Square(points.Right) + 1, Square(points.Bottom) + 1);

    static int Square(float point) => (int)MathF.Floor(Math.Clamp(point, -1e8f, 1e8f) / Side);
}
