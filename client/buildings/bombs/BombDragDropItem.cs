namespace Town;

/// <summary>The bomb on its button in the menu. Dragged off the button, it becomes a bomb on the map.</summary>
public sealed class BombDragDropItem : DragDropItem
{
    public override void OnDrag(PointerEvent it)
    {
        if (IsHeldBack) return;
        base.OnDrag(it);
        var button = Node.Parent!;
        if (is_end || IsOver(it, button)) return;
        EventListener.Get(button).is_drag = false;
        OnEndDrag(it);
        var place = new Vector3(it.Position, 0);
        var map = MapCameraController.instance;
        if (moduleMap.IsGuildMineMap()) map.PreCreateGuildMineBomb(place);
        else if (BagDataManager.Instance.GetItemCountById(moduleMap.GetMiniBombItemId(), 0) < 1) map.PreCreateBomb(place);
        else map.PreCreateMiniBomb(place);
    }
}
