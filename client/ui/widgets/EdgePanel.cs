namespace Town;

/// <summary>A panel that slides in over the edge of the screen to which its template fastens it, and leaves the same way.</summary>
public sealed class EdgePanel : Component
{
    const float SLIDE = 0.6f;

    Vector2? _home;

    /// <summary>Where it stands just outside the screen.</summary>
    Vector2 Outside
    {
        get
        {
            var home = _home ??= Node.Rect.AnchoredPosition;
            var half = Node.Rect.Size / 2;
            var edge = Node.Rect.AnchorMin + Node.Rect.AnchorMax;
            return new(Beyond(edge.X, home.X, half.X), Beyond(edge.Y, home.Y, half.Y));

            static float Beyond(float edge, float home, float half) => edge switch { 0 => -half, 2 => half, _ => home };
        }
    }

    public static EdgePanel Of(Node panel) => panel.GetOrAdd<EdgePanel>();

    /// <summary>Moves it outside the screen at once.</summary>
    public EdgePanel Hide()
    {
        Tweens.Kill(Node);
        Node.Rect.AnchoredPosition = Outside;
        return this;
    }

    public Tween Come(float seconds = SLIDE) => Go(_home ?? Node.Rect.AnchoredPosition, seconds).SetEase(Ease.OutBack);

    public Tween Leave(float seconds = SLIDE) => Go(Outside, seconds).SetEase(Ease.InBack);

    Tween Go(Vector2 to, float seconds)
    {
        Tweens.Kill(Node);
        return Node.AnchorMove(to, seconds);
    }
}
