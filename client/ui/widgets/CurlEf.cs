namespace Town;

/// <summary>
/// The lifted corner of a page. This node is the page's back. Code only has to move <see cref="front"/>, the piece that is folded over: the
/// fold, its shade and the rotation follow.
/// </summary>
public sealed class CurlEf : Component
{
    /// <summary>What the page lies on, and the middle of its back.</summary>
    public Node parent, center;

    /// <summary>The fold cuts here, and the shade falls along it.</summary>
    public Node mask, gradOutter;

    public Node front;

    protected override void LateUpdate()
    {
        center.LocalPosition = new(Node.Rect.Size / 2, 0);
        var home = parent.Position - center.Position;
        Node.Rect.Size = front.Rect.Size;
        gradOutter.Rect.Size = new Vector2(0.35f, 3) * front.Rect.Height;

        var at = front.LocalPosition; // it can't be pulled out of the page
        front.LocalPosition = at = at.Y <= 0 ? new(0, 0, at.Z) : at with { X = MathF.Max(0, at.X) };
        float turn = 2 * float.RadiansToDegrees(MathF.Atan2(at.Y, at.X)) - 180, rest = parent.Angles.Z;
        Turn(front, turn + rest);
        mask.Position = gradOutter.Position = (Node.Position + front.Position) / 2;
        Turn(mask, turn / 2 + rest);
        Turn(gradOutter, turn / 2 + 90 + rest);
        Node.Position = home;
        Node.Angles = parent.Angles;
    }

    static void Turn(Node node, float angle) => node.Angles = new(0, 0, angle);
}
