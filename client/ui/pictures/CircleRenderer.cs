namespace Town;

/// <summary>Draws the outline of a circle on the map.</summary>
public sealed class CircleRenderer : Component
{
    const float WIDTH = 0.05f;

    LineRenderer line_renderer => Node.GetOrAdd<LineRenderer>();

    /// <summary>Prepares the circle. It stays invisible until the first <see cref="SetCircle"/>.</summary>
    public void Init(Material? material = null)
    {
        line_renderer.Material = material;
        line_renderer.StartWidth = line_renderer.EndWidth = WIDTH;
        line_renderer.Enabled = false;
    }

    public void SetColor(Color color) => line_renderer.Color = color;

    public void SetCircle(Vector3 center, float radius, int segments = 64)
    {
        var points = new Vector3[segments + 1];
        for (int i = 0; i <= segments; i++)
        {
            var (x, y) = MathF.SinCos(i * MathF.Tau / segments);
            points[i] = center + new Vector3(x, y, 0) * radius;
        }
        line_renderer.SetPoints(points);
        line_renderer.Enabled = true;
    }
}
