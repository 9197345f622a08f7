namespace Town;

/// <summary>Shows pictures at the foot of a list that is seldom full, and hides each that a cell or a message would cover.</summary>
public sealed class ListFoot : Component
{
    const float GAP = 12;

    protected override void LateUpdate()
    {
        float lowest = Node.Rect.Area.Max.Y;
        foreach (var list in Node.Parent!.All<ScrollArea>())
            foreach (var cell in list.Content.OrNull()?.Children ?? [])
                if (cell.Active) lowest = MathF.Min(lowest, Node.ToLocal(cell.Rect.WorldCorners[0]).Y);
        foreach (var picture in Node.Children)
            picture.SetActive(lowest - GAP >= Node.ToLocal(picture.Rect.WorldCorners[1]).Y && !Messages.Any(message => Meet(message, picture)));
    }

    /// <summary>What stands in place of the list, such as "Nobody at the door."</summary>
    IEnumerable<Node> Messages =>
        Node.Parent!.Children.SkipWhile(beside => beside != Node).Skip(1)
            .Where(static beside => beside.Active && beside.All<ScrollArea>(inactiveToo: true) is []);

    static bool Meet(Node one, Node other)
    {
        var a = one.Rect.WorldCorners;
        var b = other.Rect.WorldCorners;
        return a[0].X < b[2].X && b[0].X < a[2].X && a[0].Y < b[2].Y && b[0].Y < a[2].Y;
    }
}
