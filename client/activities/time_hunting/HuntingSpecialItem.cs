namespace Town;

/// <summary>A treat that can be taken along, and how many are left.</summary>
public sealed class HuntingSpecialItem : Component
{
    public TimeHuntingDragDropItem icon;
    public Text lbNum;

    public void SetData(string itemId, TimeHuntingStartView view)
    {
        icon.Get<Picture>()?.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        icon.SetData(itemId, view);
        moduleView.BindTipsForItem(icon.Node, itemId, held: true);
        icon.OnTap(icon.Take);
        lbNum.Value = $"{moduleItem.GetItemCount(itemId) - (view.GetSelectedSpecialItem() == itemId ? 1 : 0)}";
    }
}

/// <summary>The picture of a treat, which can be dragged to the empty place.</summary>
public sealed class TimeHuntingDragDropItem : DragOntoItem
{
    string _itemId = "";
    TimeHuntingStartView? _window;

    public void SetData(string itemId, TimeHuntingStartView window) => (_itemId, _window) = (itemId, window);

    /// <summary>Chooses the treat after a tap, as if it had been dragged.</summary>
    public void Take() => OnDropped(Node.Position);

    protected override Node? Target => _window?.iconBG;

    protected override bool CanBegin => !IsHeldBack;

    protected override void OnDropped(Vector3 from)
    {
        if (moduleItem.GetItemCount(_itemId) < 1)
        {
            moduleView.ShowStaticTipsWithId("ui.insufficientingredients.title", Hindrance.LACKS_GOODS);
            return;
        }
        _window!.surface.SetIcons(_itemId.ToInt(), from);
        _window.SetSelectSpecialItem(_itemId);
        SoundManager.Instance.PlayEffect("general_confirm");
        SoundManager.Instance.VibrateOnceSuccess();
    }
}
