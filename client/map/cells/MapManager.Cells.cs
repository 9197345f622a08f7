namespace Town;

// Cells, the world and the screen. Cell x grows to the upper right, cell y to the lower right; a cell's point is its left corner.
public partial class MapManager
{
    /// <summary>One cell further is one world unit further, along these two directions.</summary>
    public const float x_axis = 2, y_axis = 1.0666668f;

    public static readonly float sqrt_x_y = MathF.Sqrt(x_axis * x_axis + y_axis * y_axis);
    public static readonly Vector2 x_dir = new(x_axis / sqrt_x_y, y_axis / sqrt_x_y), y_dir = new(x_axis / sqrt_x_y, -y_axis / sqrt_x_y);
    public static readonly Vector2 x_w_dir = new(sqrt_x_y / x_axis * 0.5f),
        y_w_dir = new(sqrt_x_y / y_axis * 0.5f, -sqrt_x_y / y_axis * 0.5f);

    public static Vector2 Logic2WorldPos(float x, float y) => x * x_dir + y * y_dir;

    public static Vector2 Logic2WorldPos(Vector2i pos) => Logic2WorldPos(pos.x, pos.y);

    public static Vector2 Logic2WorldPos(Vector2 pos) => Logic2WorldPos(pos.X, pos.Y);

    /// <summary>The size of the box around a footprint.</summary>
    public static Vector2 Logic2WorldSize(int x, int y) => (x + y) * x_dir;

    /// <summary>The cell at a point of the world.
    /// The added tenth keeps the point of a cell inside that cell, however it was rounded.</summary>
    public static Vector2i World2LogicPos(Vector3 world) => new(
        (int)(world.X * x_w_dir.X + world.Y * y_w_dir.X + 0.1f),
        (int)(world.X * x_w_dir.Y + world.Y * y_w_dir.Y + 0.1f));

    public static Vector2i World2LogicPos(Vector2 world) => World2LogicPos(new Vector3(world, 0));

    /// <summary>The cell under a pixel; (0, 0) while no camera looks at the map.</summary>
    public static Vector2i GetLogicPosByScreenPos(Vector3 screen) =>
        Camera.Main.OrNull() is { } camera ? World2LogicPos(camera.ToGround(screen.xy())) : Vector2i.zero;

    public static Vector2i GetLogicPosByScreenPos(Vector2 screen) => GetLogicPosByScreenPos(new Vector3(screen, 0));

    public int GetMapWidth() => map_data.width;

    public int GetMapHeight() => map_data.height;

    public int GetSceneID() => map_data.scene_id;

    public bool IsPosInGrid(int x, int y) => 0 <= x && x < map_data.width && 0 <= y && y < map_data.height;

    public bool IsPosInGrid(Vector2i pos) => IsPosInGrid(pos.x, pos.y);

    /// <summary>Whether a point between cells is on the map, to which its far edges belong.</summary>
    public bool IsInMap(Vector2 pos) => 0 <= pos.X && pos.X <= map_data.width && 0 <= pos.Y && pos.Y <= map_data.height;

    /// <summary>The index of a cell. Doesn't check whether the cell lies on the map.</summary>
    public int Pos2Index(int x, int y) => x + y * map_data.width;

    public int Pos2Index(Vector2i pos) => Pos2Index(pos.x, pos.y);

    public Vector2i Index2Pos(int index) => map_data.width == 0 ? Vector2i.zero : new(index % map_data.width, index / map_data.width);

    /// <summary>What the camera may show of the world: its least and greatest x, then its least and greatest y.</summary>
    public Vector4 GetMapMaxAndMixPos()
    {
        var map = map_data;
        int left = map.camera_bounds_offset_x_min, right = map.width - map.camera_bounds_offset_x_max;
        return new(
            Logic2WorldPos(left, 0).X + map.camera_bounds_offset_world_x_min,
            Logic2WorldPos(right, map.height).X - map.camera_bounds_offset_world_x_max,
            Logic2WorldPos(left, map.height).Y + map.camera_bounds_offset_world_y_min,
            Logic2WorldPos(right, 0).Y - map.camera_bounds_offset_world_y_max);
    }

    [ForScripts]
    public int CameraBoundsOffsetXMin { get => map_data.camera_bounds_offset_x_min; set => map_data.camera_bounds_offset_x_min = value; }
    [ForScripts]
    public int CameraBoundsOffsetXMAX { get => map_data.camera_bounds_offset_x_max; set => map_data.camera_bounds_offset_x_max = value; }
    [ForScripts] public int CameraBoundsOffsetWorldXMin
    {
        get => map_data.camera_bounds_offset_world_x_min;
        set => map_data.camera_bounds_offset_world_x_min = value;
    }
    [ForScripts] public int CameraBoundsOffsetWorldXMAX
    {
        get => map_data.camera_bounds_offset_world_x_max;
        set => map_data.camera_bounds_offset_world_x_max = value;
    }
    [ForScripts] public int CameraBoundsOffsetWorldYMin
    {
        get => map_data.camera_bounds_offset_world_y_min;
        set => map_data.camera_bounds_offset_world_y_min = value;
    }
    [ForScripts] public int CameraBoundsOffsetWorldYMAX
    {
        get => map_data.camera_bounds_offset_world_y_max;
        set => map_data.camera_bounds_offset_world_y_max = value;
    }
}
