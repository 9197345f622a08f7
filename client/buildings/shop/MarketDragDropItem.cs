namespace Town;

/// <summary>Takes a building out of the shop, by a tap or by a drag that begins to the right. Any other drag scrolls the list.</summary>
public sealed class MarketDragDropItem : DragDropItem
{
    [NonSerialized] public int building_id;

    /// <summary>Whether the current drag began to the right and holds the building.</summary>
    bool horizontalBeign;

    bool CanBeTaken => Node.GetAbove<MarketUIItem>() is { canBuild: true };

    public override void OnBeginDrag(PointerEvent it)
    {
        horizontalBeign = it.Movement.X > Math.Abs(it.Movement.Y) && CanBeTaken;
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
        if (IsHeldBack || is_end) return;
        base.OnDrag(it);
        if (MarketView.Current is not { } shop || IsOver(it, shop.drag_root)) return;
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

    /// <summary>Takes the building out without a drag. It appears at the nearest free place.</summary>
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
