namespace Town;

/// <summary>Something that shines on a dark map. It belongs to the map: it grows and shrinks with the zoom.</summary>
public abstract class MapLight : Component
{
    public Color color = new(1, 1, 1, 0.5f);

    /// <summary>In light units, like the offset. The light itself ends half-way there.</summary>
    public float radius = 5;

    public Vector2 offset;

    public float intensity = 1;

    /// <summary>Where it is in the world.</summary>
    public Vector2 Place => Node.Position.xy() + offset * LightMask.UNIT;

    /// <summary>How much of it falls in a direction from its place, 0 to 1.</summary>
    public virtual float Towards(Vector2 way) => 1;
}

/// <summary>A round light.</summary>
public sealed class PointLight : MapLight
{
    protected override void OnEnabled() => LightMask.instance?.AddPointLight(this);

    protected override void OnDisabled() => LightMask.instance?.RemovePointLight(this);
}

/// <summary>A light that shines one way, like that of a lighthouse.</summary>
public sealed class FanLight : MapLight
{
    const float SOFT_EDGE = 0.2f; // of its opening

    /// <summary>Degrees: the direction, anticlockwise from the right, and how wide it opens.</summary>
    public float direction = 90, angle = 60;

    public override float Towards(Vector2 way)
    {
        float beside = MathF.Abs(MathF.IEEERemainder(MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - direction, 360));
        return Math.Clamp((angle / 2 - beside) / MathF.Max(1, angle * SOFT_EDGE), 0, 1);
    }

    protected override void OnEnabled() => LightMask.instance?.AddFanLight(this);

    protected override void OnDisabled() => LightMask.instance?.RemoveFanLight(this);
}
