namespace Town;

/// <summary>One special thing in its place in the cabinet. Until it is found, only its outline is there.</summary>
public sealed class SpecialUIItem : Component
{
    public Picture bg_item_icon, item_icon;

    /// <summary>The stand of a thing, and the shadow of the stand. Not every thing has one.</summary>
    public Picture showcase_icon, showcase_shadow;
    public Text lbl_item_num;
    public Node obj_new;

    public void SetData(string itemId)
    {
        var items = moduleItem;
        var row = moduleTpl.GetSpecialItemTpl(itemId);
        int amount = items.GetSpecialItem(itemId).amount;
        bool hasCase = row is { showcase.Length: 2 };
        foreach (var stand in (Picture[])[showcase_icon, showcase_shadow])
        {
            stand.Node.SetActive(hasCase);
            if (hasCase) stand.SetTexture(row!.showcase);
        }
        showcase_shadow.SetImageShadowLightGrey(true);
        obj_new.SetActive(amount != 0 && items.GetSpecialNewTag(itemId));
        lbl_item_num.Node.SetActive(amount != 0);
        lbl_item_num.Value = $"{amount}";
        bg_item_icon.Node.SetActive(amount == 0);
        item_icon.Node.SetActive(amount != 0);
        if (amount == 0)
        {
            if (row is { bgIcon.Length: 2 }) bg_item_icon.SetTexture(row.bgIcon);
            bg_item_icon.SetImageShadowLightGrey(true);
        }
        else if (row is { showIcon.Length: 2 }) item_icon.SetTexture(row.showIcon);
        this.OnTap(amount == 0 ? Refuse : () =>
        {
            obj_new.SetActive(false);
            items.RemoveNewTag(itemId);
            EventManager.Instance.PostEvent(EventConfig.EVENT_SPECIAL_CLICK_ITEM);
            SpecialItemDetailsView.Show(itemId);
        });
    }

    static void Refuse() => moduleView.ShowStaticTipsWithId("ui.collection.tip", "ui.collection.tip");
}
