namespace Town;

/// <summary>The shadow of something that flies: it stays on the ground below, however high the model above it rises.</summary>
public sealed class SoftShadow : Component
{
    const int CORNERS = 24;
    const float WIDE = 1.5f, DEEP = 0.8f, DARK = 0.3f;

    /// <summary>Where it lies on the ground, relative to the model's node when that has landed.</summary>
    public Vector2 Place;

    protected override void OnCreated()
    {
        var mesh = Node.Add<MeshRenderer>();
        mesh.Vertices = [default,
            .. Enumerable.Range(0, CORNERS)
                .Select(static i => new Vector3(WIDE * MathF.Cos(i * MathF.Tau / CORNERS), DEEP * MathF.Sin(i * MathF.Tau / CORNERS), 0))];
        mesh.Colors = [new(0, 0, 0, DARK), .. Enumerable.Repeat(Color.Clear, CORNERS)];
        mesh.Triangles = [.. Enumerable.Range(0, CORNERS).SelectMany(static i => new[] { 0, i + 1, (i + 1) % CORNERS + 1 })];
        mesh.Redraw();
    }

    protected override void LateUpdate()
    {
        if (Node.Parent is { } model) Node.LocalPosition = new(Place.X, Place.Y - model.LocalPosition.Y, 0);
    }
}
