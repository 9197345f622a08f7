namespace Town;

/// <summary>A biscuit that can be carried to the target: let go over it, it does what the button does.</summary>
public sealed class TargetingDragDropItem : DragDropItem
{
    public override void OnEndDrag(PointerEvent? it)
    {
        var place = Node.Position;
        base.OnEndDrag(it);
        if (it is not null && Node.GetAbove<TargetingView>() is { } window && PointerEvents.HitAll(it.Position).Contains(window.drag_root)) window.Feed(place);
    }
}
