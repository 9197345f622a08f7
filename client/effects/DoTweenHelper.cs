namespace Town;

/// <summary>Moves nodes along curves.</summary>
public static class DoTweenHelper
{
    const float DURATION = 0.6f;

    /// <summary>Moves a node as if it were thrown forwards: it falls faster and faster.</summary>
    /// <param name="snapping">Whether it moves in whole units.</param>
    public static void DOMoveParabola(this Node transform, Vector3 end, float duration = DURATION, bool snapping = false) =>
        transform.DOMoveWithEase(end, duration, snapping, Ease.Linear, Ease.InQuad);

    [ForScripts] public static void DOLocalMoveParabola(this Node transform, Vector3 end, float duration = DURATION, bool snapping = false)
    {
        Tweens.Value(transform, duration, transform.GetLocalX, x => transform.SetLocalX(Snap(x, snapping)), end.X).SetEase(Ease.Linear);
        Tweens.Value(transform, duration, transform.GetLocalY, y => transform.SetLocalY(Snap(y, snapping)), end.Y).SetEase(Ease.InQuad);
    }

    /// <summary>Moves a node with one easing for each direction. If they differ, its path is a curve.</summary>
    public static void DOMoveWithEase(this Node transform, Vector3 end, float duration = DURATION, bool snapping = false,
        Ease easeX = Ease.InSine, Ease easeY = Ease.InSine)
    {
        Tweens.Value(transform, duration, () => transform.Position.X,
                x => transform.Position = transform.Position with { X = Snap(x, snapping) }, end.X)
            .SetEase(easeX);
        Tweens.Value(transform, duration, () => transform.Position.Y,
                y => transform.Position = transform.Position with { Y = Snap(y, snapping) }, end.Y)
            .SetEase(easeY);
    }

    static float Snap(float value, bool snapping) => snapping ? MathF.Round(value) : value;
}

public static class RectTransformExtension
{
    [ForScripts] public static Tween DoRectMove(this Node rect, Vector2 to, float duration) => rect.AnchorMove(to, duration);

    /// <summary>Moves a node sideways. It keeps its current height, whatever else moves it meanwhile.</summary>
    [ForScripts] public static Tween DoRectMoveX(this Node rect, float x, float duration) =>
        rect.AnchorMove(rect.Rect.AnchoredPosition with { X = x }, duration);

    [ForScripts] public static Tween DoRectMoveY(this Node rect, float y, float duration) =>
        rect.AnchorMove(rect.Rect.AnchoredPosition with { Y = y }, duration);

    /// <summary>Moves a node along an arc whose top is this high above the higher of its two ends. It ends at depth 0.</summary>
    public static Tween DOMoveParabolaEx(this Node transform, Vector2 target, float height, float duration)
    {
        Vector2 from = new(transform.Position.X, transform.Position.Y);
        float top = MathF.Max(from.Y, target.Y) + height;
        // Something thrown rises and falls in times that are proportional to the square roots of the heights.
        float lower = MathF.Sqrt(height), higher = MathF.Sqrt(MathF.Abs(from.Y - target.Y) + height);
        float rise = (from.Y < target.Y ? higher : lower) / (lower + higher);
        return Tweens.Progress(transform, duration, t =>
        {
            float x = float.Lerp(from.X, target.X, t), up = t / rise, down = (t - rise) / (1 - rise);
            float y = t < rise ? from.Y + (top - from.Y) * up * (2 - up) : top + (target.Y - top) * down * down;
            transform.Position = new(x, y, 0);
        });
    }
}
