namespace Town;

/// <summary>Enlarges a picture until it covers its frame, whatever the shape of the screen.
/// Placed on the picture itself it never shrinks it, as other things have their places there.</summary>
public sealed class AdaptBackground : Component
{
    /// <summary>The size of the picture, in units, for which particles are designed.</summary>
    const float EFFECT_SIZE = 10;

    public Node? obj_parent, bg_tex;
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
        var cover = bg_tex ?? Node;
        if (!cover.HasRect || (obj_parent ?? Node.Parent) is not { HasRect: true } around) return;
        var frame = around.Rect.Size;
        var picture = cover.Rect.Size;
        var scale = _authored ??= cover.LocalScale;
        float ratio = MathF.Max(MathF.Max(frame.X / picture.X, frame.Y / picture.Y), bg_tex is null ? 1 : 0);
        cover.LocalScale = new(extraScale + ratio * scale.X, extraScale + ratio * scale.Y, 1);
        float size = cover.Rect.SizeDelta.X * cover.LocalScale.X / EFFECT_SIZE;
        foreach (var effect in effect_render ?? []) effect.LocalScale = new(size, size, effect.LocalScale.Z);
    }
}
