namespace Town;

/// <summary>A biscuit that can be carried to the target: let go over it, it does what the button does.</summary>
public sealed class TargetingDragDropItem : DragOntoItem
{
    TargetingView? Window => Node.GetAbove<TargetingView>();

    protected override Node? Target => Window?.drag_root;

    protected override void OnDropped(Vector3 from) => Window!.Feed(from);
}
