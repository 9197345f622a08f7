namespace Town;

/// <summary>Enlarges a picture until it covers its frame, whatever the shape of the screen.</summary>
public sealed class AdaptBackground : Component
{
    /// <summary>Particles are designed for a picture of so many units.</summary>
    const float EFFECT_SIZE = 10;

    public Node obj_parent, bg_tex;
    public float extraScale;
    public Node[]? effect_render;

    Vector3? _authored;

    protected override void OnStarted()
    {
        Screen.Changed += Cover;
        Cover();
    }

    protected override void OnDestroyed() => Screen.Changed -= Cover;

    void Cover()
    {
        if (!bg_tex.HasRect) return;
        var (frame, picture, scale) = (obj_parent.Rect.Size, bg_tex.Rect.Size, _authored ??= bg_tex.LocalScale);
        float ratio = MathF.Max(frame.X / picture.X, frame.Y / picture.Y);
        bg_tex.LocalScale = new(extraScale + ratio * scale.X, extraScale + ratio * scale.Y, 1);
        float size = bg_tex.Rect.SizeDelta.X * bg_tex.LocalScale.X / EFFECT_SIZE;
        foreach (var effect in effect_render ?? []) effect.LocalScale = new(size, size, effect.LocalScale.Z);
    }
}
