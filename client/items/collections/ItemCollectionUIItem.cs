namespace Town;

/// <summary>One item of a set. It is translucent as long as the player has none.</summary>
public sealed class ItemCollectionUIItem : Component
{
    const float GHOST = 100 / 255f;

    public Picture tex_icon;
    public Node spr_bg;
    public Text lbl_nums;

    /// <param name="onlyText">Whether to leave out the picture, as it is there already.</param>
    public void SetData(int item_id, bool onlyText)
    {
        int count = BagDataManager.Instance.GetItemCountById(item_id);
        spr_bg.SetActive(count > 0);
        if (count > 0) lbl_nums.Value = $"{count}";
        if (!onlyText)
        {
            tex_icon.SetTexture();
            tex_icon.SetTexture(new BagItemData(item_id).icon, Fade);
        }
        else Fade();

        void Fade() => tex_icon.Color = tex_icon.Color with { A = count < 1 ? GHOST : 1 };
    }
}
