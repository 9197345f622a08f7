namespace Town;

/// <summary>Takes a building out of the shop: a tap or a first move to the right does, everything else scrolls the list.</summary>
public sealed class MarketDragDropItem : DragDropItem
{
    [NonSerialized] public int building_id;

    /// <summary>The present drag holds a building.</summary>
    bool horizontalBeign;

    public override void OnBeginDrag(PointerEvent it)
    {
        horizontalBeign = it.Movement.X > Math.Abs(it.Movement.Y) && Node.GetAbove<MarketUIItem>() is { canBuild: true };
        Node.GetAbove<MarketUIItem>()?.HideHints();
        if (horizontalBeign) base.OnBeginDrag(it);
        else PointerEvents.Send<IBeginDrag>(Node.Parent, list => list.OnBeginDrag(it));
    }

    public override void OnDrag(PointerEvent it)
    {
        if (!horizontalBeign)
        {
            PointerEvents.Send<IDrag>(Node.Parent, list => list.OnDrag(it));
            return;
        }
        if (IsHeldBack) return;
        base.OnDrag(it);
        if (is_end || MarketView.Current is not { } shop || IsOver(it, shop.drag_root)) return;
        OnEndDrag(it);
        OnBuildBuilding(it.Position);
        MapCameraController.instance.IsCarrying = true;
    }

    public override void OnEndDrag(PointerEvent? it)
    {
        if (horizontalBeign) base.OnEndDrag(it);
        else if (it is not null) PointerEvents.Send<IEndDrag>(Node.Parent, list => list.OnEndDrag(it));
        horizontalBeign = false;
    }

    /// <summary>Without a drag: it appears in the middle of the view.</summary>
    public void TakeOut()
    {
        OnBuildBuilding(new(Screen.Width / 2f, Screen.Height / 2f));
        MapCameraController.instance.MoveToFreePlace();
    }

    void OnBuildBuilding(Vector2 screen)
    {
        MapCameraController.instance.PreCreatBuilding(building_id, new(screen, 0));
        MarketView.Current?.LeaveForPlacing();
        StoryDataManager.Instance.EndDragStep();
    }
}
