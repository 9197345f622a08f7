namespace Town;

/// <summary>An item that a wishing well takes. It is dragged into the water or tapped; a long press shows what it is.</summary>
public sealed class WishingPoolUIItem : Component
{
    public Picture tex_icon;
    public Text lbl_nums;

    /// <summary>How many of an item the player still has, beyond those already chosen for the well.</summary>
    public static int Spare(string ruleId, string itemId) =>
        Math.Max(0, BagDataManager.Instance.GetItemCountById(itemId.ToInt()) - moduleWishingPool.GetItemCount(ruleId, itemId));

    public void SetData(string ruleId, string itemId, WishingPoolView view)
    {
        int spare = Spare(ruleId, itemId);
        lbl_nums.Value = $"{spare}";
        tex_icon.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        tex_icon.Color = tex_icon.Color with { A = spare == 0 ? 0.6f : 1 };
        tex_icon.Node.GetOrAdd<WishingPoolDragItem>().SetData(itemId, view);
        tex_icon.Node.OnTap(() => view.Tap(itemId, tex_icon.Node.Position));
        moduleView.BindTipsForItem(tex_icon.Node, itemId, held: true);
    }
}

/// <summary>Lets the player drag an item into the water.</summary>
public sealed class WishingPoolDragItem : DragOntoItem
{
    string _itemId = "";
    WishingPoolView? _view;

    public void SetData(string itemId, WishingPoolView view) => (_itemId, _view) = (itemId, view);

    protected override Node? Target => _view?.drag_root;

    protected override bool CanBegin => _view?.TakesMore() == true;

    protected override void OnDropped(Vector3 from) => _view!.Drop(_itemId, from);
}
