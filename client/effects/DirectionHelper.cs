namespace Town;

/// <summary>Turns its node in the direction of its flight: the farther it moves in a frame, the faster it turns.</summary>
public sealed class DirectionHelper : Component
{
    const float SMALLEST_WAY = 1e-10f; // squared

    [NonSerialized] public Vector3 previousPos;

    /// <summary>The last direction in degrees.</summary>
    [NonSerialized] public float angle;

    public float multiplier = 1;

    /// <summary>Whether it flies backwards.</summary>
    public bool isInverse;

    /// <param name="isInit">Whether it turns at once.</param>
    public void RefreshDirection(Vector3 from, Vector3 to, bool isInit)
    {
        previousPos = to;
        var way = isInverse ? from - to : to - from;
        if (way.LengthSquared() < SMALLEST_WAY) return;
        angle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
        var wanted = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle * MathF.PI / 180);
        Node.Rotation = isInit
            ? wanted
            : Quaternion.Slerp(Node.Rotation, wanted, Math.Clamp(Clock.Delta * way.Length() * multiplier, 0, 1));
    }

    protected override void OnStarted() => previousPos = Node.Position;

    protected override void Update() => RefreshDirection(previousPos, Node.Position, isInit: false);
}
