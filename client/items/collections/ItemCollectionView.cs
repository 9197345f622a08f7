/*
 * Lists the sets by ascending id and keeps the rows current while the window is open. Opening it
 * runs RefreshView, which builds the list and picks the row to start at. Claim and bag events run
 * Refresh instead, which updates the existing rows and the count without moving the list. The flag
 * set in OnShow and cleared in OnHide stops moduleItem from announcing finds over this window.
 */
namespace Town;

/// <summary>The sets of items that belong together. The player can hand in complete ones for a reward.</summary>
public sealed class ItemCollectionView : LayoutBase
{
    public Node mask, btn_close;
    public Text lbl_done_collection;
    public LoopList lv_sets;

    int[] tb_set_ids = [];

    /// <param name="goto_id">No longer used.</param>
    public static void Show(int goto_id) => Open<ItemCollectionView>(static view => view.RefreshView());

    public override void OnShow()
    {
        moduleItem.isShowItemCollectionView = true;
        foreach (string news in (string[])[EventConfig.EVENT_CHECK_COLLECTION_CLAIM, EventConfig.BAG_INFO_UPDATE]) Listen(news, Refresh);
    }

    public override void OnHide() => moduleItem.isShowItemCollectionView = false;

    /// <summary>Fills the list and scrolls to the first complete set.</summary>
    void RefreshView()
    {
        // The ids are text; compared as numbers, 10 comes after 9 and not before it.
        tb_set_ids = [.. moduleTpl.collections.Select(static set => set.id.ToInt()).Order()];
        lv_sets.Show<ItemCollectionSetItem>(tb_set_ids.Length,
            (cell, row) => cell.SetData(tb_set_ids[row], row == tb_set_ids.Length - 1, onlyText: false));
        ShowCount();
        int first = Array.FindIndex(tb_set_ids,
            static id => moduleTpl.GetCollectionTpl(id) is { } set && ItemCollectionSetItem.CountOf(set) > 0);
        // Without a complete set the index is -1, which becomes row 0.
        lv_sets.Refill(Math.Max(first, 0));
    }

    void ShowCount() => lbl_done_collection.Value = $"{moduleItem.GetCollectionNum()}/{tb_set_ids.Length}";

    void Refresh()
    {
        // Each row is filled by the id it last showed, and keeps the pictures it has already.
        foreach (var cell in lv_sets.Node.All<ItemCollectionSetItem>())
            cell.SetData(cell.current_id, cell.current_id == tb_set_ids[^1], onlyText: true);
        ShowCount();
    }
}
