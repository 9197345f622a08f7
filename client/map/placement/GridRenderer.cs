namespace Town;

/// <summary>A line from point to point.</summary>
[ForScripts]
public sealed class GridRenderer : Component
{
    MeshRenderer? line_renderer;

    /// <param name="vertices">In the node's own coordinates.</param>
    public void SetVertices(IReadOnlyList<Vector2> vertices, Color color, int sorting_order, float width)
    {
        var line = line_renderer ??= Node.GetOrAdd<MeshRenderer>();
        line.Order = sorting_order;
        int pieces = Math.Max(vertices.Count - 1, 0);
        line.Vertices = [.. Enumerable.Range(0, pieces).SelectMany(i => Band(vertices[i], vertices[i + 1], width / 2))];
        line.Triangles =
            [.. Enumerable.Range(0, pieces).SelectMany(static i => new[] { 4 * i, 4 * i + 1, 4 * i + 2, 4 * i, 4 * i + 2, 4 * i + 3 })];
        SetColor(color);
    }

    public void SetColor(Color color)
    {
        if (line_renderer is not { } line) return;
        line.Colors = [.. Enumerable.Repeat(color, line.Vertices.Length)];
        line.Redraw();
    }

    /// <summary>One straight piece of the line, a little longer than the way itself, so that corners close.</summary>
    static Vector3[] Band(Vector2 from, Vector2 to, float half)
    {
        var along = from == to ? Vector2.UnitX * half : Vector2.Normalize(to - from) * half;
        var across = new Vector2(-along.Y, along.X);
        return [new(from - along + across, 0), new(to + along + across, 0), new(to + along - across, 0), new(from - along - across, 0)];
    }
}
