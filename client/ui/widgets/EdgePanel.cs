namespace Town;

/// <summary>A panel that comes in over the edge to which its template fastens it, and leaves the same way.</summary>
public sealed class EdgePanel : Component
{
    const float SLIDE = 0.6f;

    Vector2? _home;

    /// <summary>Where it stands when nobody sees it.</summary>
    Vector2 Outside
    {
        get
        {
            var (home, half, edge) = (_home ??= Node.Rect.AnchoredPosition, Node.Rect.Size / 2, Node.Rect.AnchorMin + Node.Rect.AnchorMax);
            return new(Beyond(edge.X, home.X, half.X), Beyond(edge.Y, home.Y, half.Y));

            static float Beyond(float edge, float home, float half) => edge switch { 0 => -half, 2 => half, _ => home };
        }
    }

    public static EdgePanel Of(Node panel) => panel.GetOrAdd<EdgePanel>();

    /// <summary>Away with it, at once.</summary>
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
