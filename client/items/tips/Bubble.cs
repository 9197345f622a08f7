namespace Town;

/// <summary>A panel that stands beside what it speaks of and gives way at the edges of the screen; its tail stays where it is.</summary>
public sealed class Bubble : Component
{
    const float MARGIN = 24;

    Vector2 _rest;

    protected override void OnCreated() => _rest = Node.Rect.AnchoredPosition;

    /// <summary>To be called when its parent has moved or its content has changed.</summary>
    public void Settle()
    {
        Node.Rect.AnchoredPosition = _rest;
        Layouts.Run();
        if (Node.GetAbove<LayoutBase>()?.Node is not { } screen) return;
        var corners = Array.ConvertAll(Node.Rect.WorldCorners, corner => screen.ToLocal(corner).xy());
        var (min, max) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        var (from, to) = screen.Rect.Area;
        var shift = Vector2.Max(from + new Vector2(MARGIN) - min, default) + Vector2.Min(to - new Vector2(MARGIN) - max, default);
        var turned = Node.Parent!.WorldScale;
        Node.Rect.AnchoredPosition = _rest + shift * new Vector2(MathF.Sign(turned.X), MathF.Sign(turned.Y));
    }
}
