namespace Town;

/// <summary>A stone that can be dragged into a chest.</summary>
public sealed class ChestCertainItem : Component
{
    public Image icon;
    public Text lbl_num;
    public ChestDragDropItem drag;

    /// <param name="_select_item">The stone that lies in the chest. It is left out of the number here.</param>
    public void SetData(string itemId, string _select_item, int i)
    {
        icon.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        lbl_num.Value = $"{moduleItem.GetItemCount(itemId) - (itemId == _select_item ? 1 : 0)}";
        drag.SetData(itemId);
        moduleView.BindTipsForReward(icon.Node, itemId, QMConfig.MAPITEM_TYPE_ITEM, 1, isTop: i == 0);
    }
}
