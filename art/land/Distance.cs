namespace Town.Art;

/// <summary>A distance field: how far each cell lies from the nearest one of a kind, in cells. The distance
/// goes on growing outside the map.</summary>
public sealed class Distance
{
    readonly float[] _values;
    readonly int _width, _height;

    public Distance(string[] rows, Func<char, bool> isNear)
    {
        (_width, _height) = (rows[0].Length, rows.Length);
        _values = new float[_width * _height];
        for (int i = 0; i < _values.Length; i++) _values[i] = isNear(rows[i / _width][i % _width]) ? 0 : 1e6f;
        // Two passes carry the distance along rows and diagonals: off by a few per cent, which nobody sees.
        for (int i = 0; i < _values.Length; i++) Carry(i, (-1, 0), (0, -1), (-1, -1), (1, -1));
        for (int i = _values.Length - 1; i >= 0; i--) Carry(i, (1, 0), (0, 1), (1, 1), (-1, 1));
    }

    /// <summary>The distance at any place, interpolated between the middles of the cells.</summary>
    public float At(float x, float y)
    {
        float inX = Math.Clamp(x - 0.5f, 0, _width - 1), inY = Math.Clamp(y - 0.5f, 0, _height - 1),
            outside = MathF.Max(MathF.Abs(x - 0.5f - inX), MathF.Abs(y - 0.5f - inY));
        int left = (int)inX, top = (int)inY, right = Math.Min(left + 1, _width - 1), bottom = Math.Min(top + 1, _height - 1);
        return float.Lerp(float.Lerp(_values[top * _width + left], _values[top * _width + right], inX - left),
            float.Lerp(_values[bottom * _width + left], _values[bottom * _width + right], inX - left), inY - top) + outside;
    }

    void Carry(int i, params ReadOnlySpan<(int X, int Y)> steps)
    {
        int x = i % _width, y = i / _width;
        foreach (var (dx, dy) in steps)
            if (x + dx >= 0 && x + dx < _width && y + dy >= 0 && y + dy < _height)
                _values[i] = MathF.Min(_values[i], _values[(y + dy) * _width + x + dx] + (dx != 0 && dy != 0 ? 1.414f : 1));
    }
}
