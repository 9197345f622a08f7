namespace Town;

/// <summary>
/// The ground under a building that is being placed: green where it may stand, red where it may not, with a red diamond on each cell in
/// the way.
/// </summary>
public sealed class SelectObjGridRenderer : Component
{
    const float RIM = 0.1f; // half as wide as the border

    static readonly Color FreeFill = new(0, 1, 0, 0.2f), FreeRim = new(0, 0.9f, 0, 0.8f), BlockedFill = new(1, 0, 0, 0.2f),
        BlockedRim = new(0.9f, 0, 0, 0.8f), BlockedCell = new(1, 0, 0, 0.5f);

    MapGridRenderer select_obj_grid;
    MeshRenderer? mesh;
    Vector2i obj_size;

    /// <summary>Prepares the ground. It stays invisible until its node is switched on.</summary>
    public void Init()
    {
        mesh ??= Node.Add<MeshRenderer>();
        mesh.SortingLayer = DrawingOrder.CLOUDS;
        mesh.Order = DrawingOrder.EFFECTS;
        select_obj_grid = new Node("Grid", Node).Add<MapGridRenderer>();
        Node.SetActive(false);
    }

    /// <summary>Makes the next update redraw it in any case.</summary>
    public void Clear() => obj_size = Vector2i.zero;

    /// <summary>Shows a footprint and returns whether none of its cells is of these kinds.
    /// It is redrawn if it has moved or changed its size.</summary>
    public bool UpdateGrid(Vector2i logic_pos, Vector2i size, IReadOnlyList<BlockType> block_types, bool result_only)
    {
        Vector2i[] blocked = [.. Cells(size).Where(cell => block_types.Contains(MapManager.Instance.GetBlockType(logic_pos + cell)))];
        if (!result_only && (size != obj_size || MapManager.Logic2WorldPos(logic_pos) != Node.LocalPosition.xy()))
            Show(logic_pos, size, blocked);
        return blocked.Length == 0;
    }

    public void SetSimpleDisplay(Vector2i logic_pos, Vector2i size, bool blocked) => Show(logic_pos, size, blocked ? [.. Cells(size)] : []);

    static IEnumerable<Vector2i> Cells(Vector2i size) =>
        from x in Enumerable.Range(0, size.x) from y in Enumerable.Range(0, size.y) select new Vector2i(x, y);

    void Show(Vector2i logic_pos, Vector2i size, Vector2i[] blocked)
    {
        select_obj_grid.UpdateGridMeshByTilePos([.. blocked.Select(MapManager.Logic2WorldPos)], BlockedCell);
        Node.LocalPosition = new(MapManager.Logic2WorldPos(logic_pos), 0);
        obj_size = size;
        UpdateMesh(size, blocked.Length > 0);
    }

    /// <summary>The footprint with half a cell around it and round corners: a fan for the ground, a band along each side.</summary>
    void UpdateMesh(Vector2i size, bool blocked)
    {
        if (mesh is null) return;
        float right = size.x + 0.5f, top = size.y + 0.5f;
        Vector2[] outline =
        [
            new(-0.5f, 0), new(-0.3f, -0.3f), new(0, -0.5f), new(right - 0.5f, -0.5f), new(right - 0.2f, -0.3f), new(right, 0),
            new(right, top - 0.5f), new(right - 0.2f, top - 0.2f), new(right - 0.5f, top), new(0, top), new(-0.3f, top - 0.2f),
            new(-0.5f, top - 0.5f)
        ];
        List<Vector2> corners = [.. outline];
        List<int> triangles = [];
        for (int i = outline.Length - 1; i > 1; i--) triangles.AddRange([0, i, i - 1]);
        for (int i = 0; i < outline.Length; i++)
        {
            var before = outline[(i + outline.Length - 1) % outline.Length];
            var at = outline[i];
            var after = outline[(i + 1) % outline.Length];
            var out1 = Outwards(before, at);
            var out2 = Outwards(at, after);
            var corner = (out1 + out2) * (RIM / (1 + Vector2.Dot(out1, out2))); // the band stays as wide around corners
            corners.AddRange([at - corner, at + corner]);
            int inner = outline.Length + 2 * i, next = outline.Length + 2 * ((i + 1) % outline.Length);
            triangles.AddRange([inner, inner + 1, next + 1, inner, next + 1, next]);
        }
        mesh.Vertices = [.. corners.Select(static corner => new Vector3(MapManager.Logic2WorldPos(corner), 0))];
        mesh.Colors = [.. corners.Select((_, i) => (i < outline.Length, blocked) switch
        {
            (true, false) => FreeFill,
            (true, true) => BlockedFill,
            (false, false) => FreeRim,
            _ => BlockedRim
        })];
        mesh.Triangles = [.. triangles];
        mesh.Redraw();
    }

    static Vector2 Outwards(Vector2 from, Vector2 to) => Vector2.Normalize(new(to.Y - from.Y, from.X - to.X));
}
