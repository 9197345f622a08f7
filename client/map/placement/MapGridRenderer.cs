namespace Town;

/// <summary>Single cells of the map as diamonds with gaps between them.</summary>
public sealed class MapGridRenderer : Component
{
    const float GAP = 0.1f;

    MeshRenderer? mesh;

    public void Init()
    {
        if (mesh is not null) return;
        mesh = Node.GetOrAdd<MeshRenderer>();
        mesh.SortingLayer = DrawingOrder.CLOUDS;
        SetSortingOrder(DrawingOrder.BLOCKED_CELLS);
    }

    public void SetSortingOrder(int order) => mesh?.Order = order;

    /// <param name="center_pos_list">The left corner of each cell.</param>
    /// <param name="vertex_color">A colour for each cell that is multiplied with the common one.</param>
    public void UpdateGridMeshByTilePos(IReadOnlyList<Vector2> center_pos_list, Color color, IReadOnlyList<Color>? vertex_color = null)
    {
        Init();
        const float FLAT = GAP * MapManager.y_axis / MapManager.x_axis;
        float width = MapManager.x_dir.X, height = MapManager.x_dir.Y - FLAT;
        mesh!.Vertices = [.. center_pos_list.SelectMany(left => new Vector3[]
            { new(left.X + GAP, left.Y, 0), new(left.X + width, left.Y + height, 0), new(left.X + 2 * width - GAP, left.Y, 0),
                new(left.X + width, left.Y - height, 0) })];
        mesh.Triangles = [.. Enumerable.Range(0, center_pos_list.Count)
            .SelectMany(static i => new[] { 4 * i, 4 * i + 1, 4 * i + 2, 4 * i, 4 * i + 2, 4 * i + 3 })];
        mesh.Colors =
            [.. Enumerable.Range(0, mesh.Vertices.Length).Select(i => vertex_color is null ? color : color * vertex_color[i / 4])];
        mesh.Redraw();
    }

    protected override void OnStarted() => Init();
}
