namespace Town;

/// <summary>A picture drawn askew.</summary>
public sealed class SkewedImage : RawImage
{
    /// <summary>How far the upper edge moves to the right and the right edge up; the opposite ones move the other way.</summary>
    public Vector2 SkewVector;

    protected override float Bleed => MathF.Max(MathF.Abs(SkewVector.X), MathF.Abs(SkewVector.Y));

    protected override Vector2[] Corners
    {
        get
        {
            var ((min, max), (x, y)) = (Node.Rect.Area, (SkewVector.X, SkewVector.Y));
            return [new(min.X - x, min.Y - y), new(min.X + x, max.Y - y), new(max.X + x, max.Y + y), new(max.X - x, min.Y + y)];
        }
    }
}
