namespace Town;

/// <summary>A wide sea. The colours of its corners tell its material how the waves go and where it thins out.</summary>
[ForScripts]
public sealed class SeaRenderer : Component
{
    const int QUAD = 100;
    const float WAVE_LENGTH = 63 / 255f;

    public int seaWidth = 30, seaHeight = 15;

    /// <summary>How much opacity each row loses towards the lower edge.</summary>
    public float seaAttenuation = 0.03f;
    public float seaWaveAmplitude = 137 / 255f, seaWaveM = 128 / 255f;
    public Color seaColor = new(0, 0.45f, 0.63f);
    public Material? seaMaterial;

    protected override void OnStarted()
    {
        var sea = Node.GetOrAdd<MeshRenderer>();
        sea.Material = seaMaterial ?? new("Sea");
        sea.Material.SetColor("_SeaColor", seaColor);
        int corners = seaWidth + 1;
        sea.Vertices =
            [.. Corners((column, row) => new Vector3(QUAD * column - QUAD * seaWidth / 2, QUAD * row - QUAD * seaHeight / 2, 0))];
        sea.Colors = [.. Corners((_, row) => new Color(seaWaveAmplitude, WAVE_LENGTH, seaWaveM, 1 - seaAttenuation * (seaHeight - row)))];
        sea.Triangles = [.. from row in Enumerable.Range(0, seaHeight)
            from column in Enumerable.Range(0, seaWidth)
            let at = row * corners + column
            from corner in new[] { at, at + corners, at + corners + 1, at, at + corners + 1, at + 1 }
            select corner];
        sea.Redraw();

        IEnumerable<T> Corners<T>(Func<int, int, T> make) =>
            from row in Enumerable.Range(0, seaHeight + 1) from column in Enumerable.Range(0, corners) select make(column, row);
    }
}
