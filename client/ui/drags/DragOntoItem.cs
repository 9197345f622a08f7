namespace Town;

/// <summary>An icon to be dropped on one certain place. Let go anywhere else, it does nothing.</summary>
public abstract class DragOntoItem : DragDropItem
{
    public bool IsDragged { get; private set; }

    protected abstract Node? Target { get; }

    protected virtual bool CanBegin => true;

    /// <param name="from">Where it was let go. By now it is back at its own place.</param>
    protected abstract void OnDropped(Vector3 from);

    public override void OnBeginDrag(PointerEvent it)
    {
        is_end = !CanBegin;
        if (is_end) return;
        IsDragged = true;
        base.OnBeginDrag(it);
    }

    public override void OnEndDrag(PointerEvent? it)
    {
        if (!IsDragged) return;
        IsDragged = false;
        var from = Node.Position;
        base.OnEndDrag(it);
        if (IsOver(it, Target)) OnDropped(from);
    }
}
