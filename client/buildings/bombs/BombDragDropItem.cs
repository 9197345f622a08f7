namespace Town;

/// <summary>The bomb on its button: dragged out of the menu it is a bomb on the map.</summary>
public sealed class BombDragDropItem : DragDropItem
{
    public Node drag_root;

    public override void OnDrag(PointerEvent it)
    {
        if (IsHeldBack) return;
        base.OnDrag(it);
        if (is_end || IsOver(it, drag_root)) return;
        EventListener.Get(drag_root).is_drag = false;
        OnEndDrag(it);
        var place = new Vector3(it.Position, 0);
        var map = MapCameraController.instance;
        if (ZOZire.moduleMap.IsGuildMineMap()) map.PreCreateGuildMineBomb(place);
        else if (BagDataManager.Instance.GetItemCountById(ZOZire.moduleMap.GetMiniBombItemId(), 0) < 1) map.PreCreateBomb(place);
        else map.PreCreateMiniBomb(place);
    }
}
