namespace Town;

/// <summary>
/// A light map: darkens the map and lets lights through. It multiplies the map by a coarse mesh whose corners know how bright it is there:
/// that costs next to nothing on any machine, and light has no sharp edges anyway.
/// </summary>
public sealed class LightMask : Component
{
    const int MAX_POINT_LIGHT = 20, MAX_FAN_LIGHT = 20;
    const int CELL = 20; // pixels
    const int FINE = 4; // pieces of a cell near the point of a beam, where light is narrower than a cell
    const int ABOVE_CLOUDS = 2;

    static readonly Vector2 PT_ZERO = new(0, 0), PT_VECT = new(1, 2);

    /// <summary>World units in a light unit.</summary>
    public static readonly float UNIT = Vector2.Distance(PT_ZERO, PT_VECT);

    /// <summary>Moonlight: as bright as grey, and colder.</summary>
    static readonly Vector3 Night = new(0.94f, 1, 1.1f);

    public float bgBrightness = 0.5f, maxBrightness = 1;

    readonly List<PointLight> _pointLights = [];
    readonly List<FanLight> _fanLights = [];
    readonly List<Vector3> _corners = [];
    readonly List<int> _triangles = [];
    MeshRenderer _mesh;

    /// <summary>Makes places brighter than by day, on maps that allow it: multiplying alone never makes anything brighter.</summary>
    MeshRenderer _glare;

    /// <summary>The state for which the mesh was made.</summary>
    (int Width, int Height, Vector3 Camera, float Size, float Background, float Most, int Lights) _lastMesh;

    /// <summary>Null where the scene has none.</summary>
    public static LightMask? instance { get; private set; }

    public void AddPointLight(PointLight pointLight) => _pointLights.Add(pointLight);

    public void RemovePointLight(PointLight pointLight) => _pointLights.Remove(pointLight);

    public void AddFanLight(FanLight fanLight) => _fanLights.Add(fanLight);

    public void RemoveFanLight(FanLight fanLight) => _fanLights.Remove(fanLight);

    public void SetBgBrightness(float brightness)
    {
        bgBrightness = brightness;
        CheckActive();
    }

    public void SetMaxBrightness(float brightness) => maxBrightness = brightness;

    /// <summary>Switches the darkness on for dark maps, but only on machines that can afford it.</summary>
    public void CheckActive() =>
        Node.SetActive(moduleUser?.auth is not { oldDevice: true } && !SettingManager.Instance.IsSpeedModeOn && bgBrightness < 1);

    protected override void OnCreated()
    {
        instance = this;
        _mesh = Node.Add<MeshRenderer>();
        _mesh.Material = new("Darkness") { Name = nameof(LightMask) };
        _mesh.SortingLayer = ABOVE_CLOUDS;
        _glare = new Node("Glare", Node) { Layer = Node.Layer }.Add<MeshRenderer>();
        _glare.Material = new("Glare");
        _glare.SortingLayer = ABOVE_CLOUDS;
        _glare.Order = 1;
        Node.SetActive(false);
    }

    protected override void OnDestroyed() => instance = null;

    /// <summary>Frees the mesh, which would only take up room by day.</summary>
    protected override void OnDisabled()
    {
        _corners.Clear();
        _triangles.Clear();
        _corners.Capacity = 0;
        _triangles.Capacity = 0;
        _lastMesh = default;
        foreach (var mesh in (ReadOnlySpan<MeshRenderer>)[_mesh, _glare])
        {
            mesh.Vertices = [];
            mesh.Colors = [];
            mesh.Triangles = [];
        }
    }

    /// <summary>Works after everything has moved.</summary>
    protected override void LateUpdate()
    {
        if (Camera.Main.OrNull() is not { } camera) return;
        MapLight[] lights = [.. Nearest(_pointLights, MAX_POINT_LIGHT), .. Nearest(_fanLights, MAX_FAN_LIGHT)];
        var state = new HashCode();
        foreach (var light in lights)
            state.Add((light.Place, light.radius, light.color, light.intensity,
                light is FanLight fan ? (fan.direction, fan.angle) : default));
        var now = (Screen.Width, Screen.Height, camera.Node.Position, camera.Size, bgBrightness, maxBrightness, state.ToHashCode());
        if (now == _lastMesh) return;
        _lastMesh = now;
        RefreshMesh(camera, lights);

        IEnumerable<MapLight> Nearest(IEnumerable<MapLight> all, int most)
        {
            var view = camera.View;
            var middle = camera.Node.Position.xy();
            return all.Where(light => light.radius > 0 && IsSeen(light.Place, Reach(light)))
                .OrderBy(light => Vector2.DistanceSquared(light.Place, middle)).Take(most);

            bool IsSeen(Vector2 place, float reach) =>
                place.X >= view.Left - reach && place.X <= view.Right + reach
                && place.Y >= view.Top - reach && place.Y <= view.Bottom + reach;
        }
    }

    static float Reach(MapLight light) => light.radius * UNIT / 2;

    /// <summary>Rebuilds the mesh. Its corners stand still in the world while the camera pans:
    /// otherwise the edges of the lights would tremble.</summary>
    void RefreshMesh(Camera camera, MapLight[] lights)
    {
        var view = camera.View;
        float cell = CELL * camera.UnitsPerPixel;
        int left = (int)MathF.Floor(view.Left / cell), bottom = (int)MathF.Floor(view.Top / cell);
        int columns = (int)MathF.Ceiling(view.Right / cell) - left, rows = (int)MathF.Ceiling(view.Bottom / cell) - bottom;
        FanLight[] beams = [.. lights.OfType<FanLight>()];
        var corners = _corners;
        var triangles = _triangles;
        corners.Clear();
        triangles.Clear();
        AddGrid(new Vector2(left, bottom) * cell, cell, columns, rows, middle => !IsNearPoint(middle));
        if (beams.Length > 0)
            for (int row = 0; row < rows; row++)
                for (int column = 0; column < columns; column++)
                {
                    var corner = new Vector2(left + column, bottom + row) * cell;
                    if (IsNearPoint(corner + new Vector2(cell / 2))) AddGrid(corner, cell / FINE, FINE, FINE, static _ => true);
                }

        if (_mesh.Vertices.Length != corners.Count)
        {
            _mesh.Vertices = new Vector3[corners.Count];
            _mesh.Colors = new Color[corners.Count];
            _glare.Colors = new Color[corners.Count];
        }
        if (_mesh.Triangles.Length != triangles.Count) _mesh.Triangles = new int[triangles.Count];
        corners.CopyTo(_mesh.Vertices);
        triangles.CopyTo(_mesh.Triangles);
        for (int i = 0; i < corners.Count; i++)
        {
            var light = Vector3.Clamp(LightAt(corners[i].xy(), lights), Vector3.Zero, new(maxBrightness));
            _mesh.Colors[i] = new(MathF.Min(1, light.X), MathF.Min(1, light.Y), MathF.Min(1, light.Z));
            _glare.Colors[i] = new(Above(light.X), Above(light.Y), Above(light.Z));
        }
        _mesh.Redraw();
        _glare.Enabled = maxBrightness > 1;
        _glare.Vertices = _mesh.Vertices;
        _glare.Triangles = _mesh.Triangles;
        _glare.Redraw();

        bool IsNearPoint(Vector2 middle) =>
            Array.Exists(beams, beam => Vector2.Distance(beam.Place, middle) < MathF.Min(view.Height / 6, Reach(beam) * 2 / 3) + cell);

        void AddGrid(Vector2 from, float size, int wide, int high, Func<Vector2, bool> isDrawn)
        {
            int first = corners.Count;
            for (int row = 0; row <= high; row++)
                for (int column = 0; column <= wide; column++) corners.Add(new(from + new Vector2(column, row) * size, 0));
            for (int row = 0; row < high; row++)
                for (int column = 0; column < wide; column++)
                {
                    if (!isDrawn(from + new Vector2(column + 0.5f, row + 0.5f) * size)) continue;
                    int at = first + row * (wide + 1) + column, above = at + wide + 1;
                    triangles.AddRange([at, above, above + 1, at, above + 1, at + 1]);
                }
        }

        static float Above(float light) => 1 - 1 / MathF.Max(1, light);
    }

    Vector3 LightAt(Vector2 place, MapLight[] lights)
    {
        var sum = Vector3.Lerp(Night, Vector3.One, MathF.Pow(bgBrightness, 6)) * bgBrightness; // by day nothing of the night is left
        foreach (var light in lights)
        {
            var way = place - light.Place;
            float reach = Reach(light), far = way.LengthSquared() / (reach * reach);
            if (far < 1)
                sum += new Vector3(light.color.R, light.color.G, light.color.B)
                    * (light.color.A * light.intensity * (1 - far) * (1 - far) * light.Towards(way));
        }
        return sum;
    }
}
