/*
 * Lets a stone be dragged out of its cell and dropped on the chest's drop area. While dragged, the
 * picture hangs under the window, and _parent remembers its cell; at the end it returns there, and
 * a valid drop tells the window which stone was chosen.
 */
namespace Town;

/// <summary>The picture of a stone on its way into a chest.</summary>
public sealed class ChestDragDropItem : DragDropItem
{
    string itemId = "";
    Node? _parent;

    /// <summary>
    /// Falls back to the remembered cell in case the picture has no window above it during the
    /// drag.
    /// </summary>
    public ChestCertainView? ParentLayout => Node.GetAbove<ChestCertainView>() ?? _parent?.GetAbove<ChestCertainView>();

    public void SetData(string itemId) => this.itemId = itemId;

    public override void OnBeginDrag(PointerEvent it)
    {
        base.OnBeginDrag(it);
        _parent = Node.Parent;
        if (ParentLayout is { } window) Node.SetParent(window.Node); // drawn above everything else in the window
    }

    public override void OnEndDrag(PointerEvent? it)
    {
        // Both are read before the picture goes back to its cell, which changes its position and
        // clears _parent.
        var window = ParentLayout;
        var place = Node.Position;
        base.OnEndDrag(it);
        if (_parent.Exists())
        {
            Node.SetParent(_parent, keepPlace: false);
            Node.LocalPosition = Vector3.Zero;
            Node.SetAsFirst();
        }
        _parent = null;
        if (window is null || !IsOver(it, window.stone.drop_area)) return;
        // Choosing spends nothing, so the count still includes a stone that already lies in the
        // chest.
        if (moduleItem.GetItemCount(itemId) < 1)
        {
            moduleView.ShowStaticTipsWithId("ui.insufficientingredients.title", Hindrance.LACKS_GOODS);
        }
        else
        {
            window.stone.surface.SetIcons(itemId.ToInt(), place);
            window.SetSelectSpecialItem(itemId);
            SoundManager.Instance.PlayEffect("general_confirm");
            SoundManager.Instance.VibrateOnceSuccess();
        }
        // Reached after any drop on the area, even when the player lacks the stone.
        StoryDataManager.Instance.EndDragStep();
    }
}
