/*
 * Shows one item with its spare count and leads it to the view's Drop in two ways: by a tap on the
 * icon, or by a drag that ends over drag_root. SetData hands item and view to the drag component
 * on the same icon, adding it only if missing.
 */
namespace Town;

/// <summary>Something that a well takes. It is dragged into the water, or tapped; held, it says what it is.</summary>
public sealed class WishingPoolUIItem : Component
{
    public Picture tex_icon;
    public Text lbl_nums;

    /// <summary>In the bag, and not in the water yet.</summary>
    public static int Spare(string ruleId, string itemId) => Math.Max(0, BagDataManager.Instance.GetItemCountById(itemId.ToInt()) - ZOZire.moduleWishingPool.GetItemCount(ruleId, itemId));

    public void SetData(string ruleId, string itemId, WishingPoolView view)
    {
        // With 5 in the bag and 2 in the water, 3 are spare: throwing in does not lower the bag's
        // count.
        int spare = Spare(ruleId, itemId);
        lbl_nums.Value = $"{spare}";
        tex_icon.SetTexture(ZOZire.moduleTpl.GetItemTpl(itemId)?.icon);
        tex_icon.Color = tex_icon.Color with { A = spare == 0 ? 0.6f : 1 };
        tex_icon.Node.GetOrAdd<WishingPoolDragItem>().SetData(itemId, view);
        var touches = EventListener.Get(tex_icon.Node);
        touches.onClick = _ => view.Drop(itemId, tex_icon.Node.Position);
        touches.onLongPress = (_, isHeld) =>
        {
            if (isHeld) ItemTipsView.Show(itemId, tex_icon.Node.Position, "", "", false, false, 1);
            else GUIManager.Instance.HideLayout(LayoutType.ItemTipsView);
        };
    }
}

/// <summary>The same in the player's hand.</summary>
public sealed class WishingPoolDragItem : DragDropItem
{
    string _itemId = "";
    WishingPoolView? _view;

    public void SetData(string itemId, WishingPoolView view) => (_itemId, _view) = (itemId, view);

    public override void OnBeginDrag(PointerEvent it)
    {
        // Marking the drag as ended here makes OnEndDrag return at once.
        if (_view?.TakesMore() == true) base.OnBeginDrag(it);
        else is_end = true;
    }

    public override void OnEndDrag(PointerEvent? it)
    {
        if (is_end) return;
        // Taken before the base class ends the drag, so that Drop gets the place of release.
        var place = Node.Position;
        base.OnEndDrag(it);
        if (it is not null && _view is { } view && PointerEvents.HitAll(it.Position).Contains(view.drag_root)) view.Drop(_itemId, place);
    }
}
