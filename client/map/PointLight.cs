namespace Town;

/// <summary>A round light on a dark map. It belongs to the map: it grows and shrinks with the zoom.</summary>
public sealed class PointLight : Component
{
    public Color color = new(1, 1, 1, 0.5f);

    /// <summary>In light units, like the offset.</summary>
    public float radius = 5;

    public Vector2 offset;

    public float intensity = 1;
}
