namespace Town;

/// <summary>Shows pictures at the foot of a list that is seldom full, and hides each that a cell would cover.</summary>
public sealed class ListFoot : Component
{
    const float GAP = 12;

    protected override void LateUpdate()
    {
        float lowest = Node.Rect.Area.Max.Y;
        foreach (var list in Node.Parent!.All<ScrollArea>())
            foreach (var cell in list.Content.OrNull()?.Children ?? [])
                if (cell.Active) lowest = MathF.Min(lowest, Node.ToLocal(cell.Rect.WorldCorners[0]).Y);
        foreach (var picture in Node.Children) picture.SetActive(lowest - GAP >= Node.ToLocal(picture.Rect.WorldCorners[1]).Y);
    }
}
