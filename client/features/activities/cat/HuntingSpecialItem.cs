/*
 * Shows a treat with its count and lets the player drag it to the window's place.
 * HuntingSpecialItem hands the item id and window to its drag item, so SetData must run before a
 * drop can select anything.
 */
namespace Town;

/// <summary>A treat that can be taken along, and how many are left.</summary>
public sealed class HuntingSpecialItem : Component
{
    public TimeHuntingDragDropItem icon;
    public Text lbNum;

    public void SetData(string itemId, TimeHuntingStartView view)
    {
        icon.Get<Picture>()?.SetTexture(ZOZire.moduleTpl.GetItemTpl(itemId)?.icon);
        icon.SetData(itemId, view);
        ZOZire.moduleView.BindTipsForItem(icon.Node, itemId);
        // The selected treat counts as taken already: with 3 owned and this one selected, the
        // label says 2.
        lbNum.Value = $"{ZOZire.moduleItem.GetItemCount(itemId) - (view.GetSelectedSpecialItem() == itemId ? 1 : 0)}";
    }
}

/// <summary>Its picture in the player's hand, on the way to the empty place.</summary>
public sealed class TimeHuntingDragDropItem : DragDropItem
{
    string _itemId = "";
    TimeHuntingStartView? _window;

    /// <summary>A story that points at something else holds it.</summary>
    bool IsHeld => EventListener.CheckIsStory() && !EventListener.CheckStoryDeter(Node);

    public void SetData(string itemId, TimeHuntingStartView window) => (_itemId, _window) = (itemId, window);

    public override void OnBeginDrag(PointerEvent it)
    {
        if (!IsHeld) base.OnBeginDrag(it);
    }

    public override void OnDrag(PointerEvent it)
    {
        if (!IsHeld) base.OnDrag(it);
    }

    public override void OnEndDrag(PointerEvent? it)
    {
        if (is_end) return;
        // Read before the base ends the drag, since that may move the node; SetIcons needs the
        // spot where it was let go.
        var place = Node.Position;
        base.OnEndDrag(it);
        // A null event ends the drag without a drop. A hit counts on iconBG itself or on a node
        // below it.
        if (it is null || _window is not { } window || !PointerEvents.HitAll(it.Position).Exists(node => node == window.iconBG || node.IsBelow(window.iconBG))) return;
        // This tests the owned count, not the label's, so the last treat can be dropped again
        // while it is selected.
        if (ZOZire.moduleItem.GetItemCount(_itemId) < 1)
        {
            ZOZire.moduleView.ShowStaticTipsWithId("ui.insufficientingredients.title", "compose_no_count");
            SoundManager.Instance.PlayEffect("cant_use");
            return;
        }
        window.surface.SetIcons(_itemId.ToInt(), place);
        window.SetSelectSpecialItem(_itemId);
        SoundManager.Instance.PlayEffect("general_confirm");
        SoundManager.Instance.VibrateOnceSuccess();
    }
}
