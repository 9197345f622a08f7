namespace Town;

/// <summary>Everything in the main bag, in four tabs. A tap on a stack describes it, and offers to sell or use it.</summary>
public sealed class BagView : LayoutBase
{
    [Serializable]
    public sealed class BagTglItem { public Node btnTgl, btnUnselect, btnSelect; }

    /// <summary>How many rows fill the window.</summary>
    const int ROWS = 5;

    static readonly string[] CATEGORIES =
        [QMConfig.ITEM_CATEGORY_MATERIAL, QMConfig.ITEM_CATEGORY_CROPS, QMConfig.ITEM_CATEGORY_TOOL, QMConfig.ITEM_CATEGORY_OTHER];

    public Node mask, btnClose;
    public BagTglItem[] tgls;
    public GridView gvItems;
    public Node lblEmpty;
    public BagLayoutUITips objTips;

    List<string> curGids = [];

    /// <summary>The selected tab, which is kept for the next time that the bag opens.</summary>
    int curSelectTgl;

    public override bool HideMainMenu => true;

    public override void OnShow()
    {
        Listen(EventConfig.EVENT_ESCAPE, args => { if (!GUIManager.Instance.IsBusy) EventEscape(args); }); // only a window above it closes
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
        objTips.Node.SetActive(false);
        for (int i = 0; i < tgls.Length; i++)
        {
            int tab = i;
            tgls[i].btnTgl.OnTap(() => SelectTgl(tab, forceRefresh: true));
        }
        SelectTgl(curSelectTgl, forceRefresh: true);
    }

    void EventEscape(object?[] all_params) => Hide();

    void Refresh(object?[] all_params) => SelectTgl(curSelectTgl, forceRefresh: false);

    /// <param name="forceRefresh">Whether to scroll back to the top.</param>
    public void SelectTgl(int index, bool forceRefresh)
    {
        curSelectTgl = index;
        for (int i = 0; i < tgls.Length; i++)
        {
            tgls[i].btnSelect.SetActive(i == index);
            tgls[i].btnUnselect.SetActive(i != index);
        }
        var stacks = index < CATEGORIES.Length ? moduleItem.GetGidsByCategory(CATEGORIES[index]) : null;
        curGids = [.. (stacks ?? []).OrderBy(ModuleItem.NumberOf)];
        if (forceRefresh) gvItems.Clear();
        int rows = (curGids.Count + gvItems.colLimit - 1) / gvItems.colLimit;
        gvItems.Show<BagLayoutUIItem>(curGids.Count == 0 ? 0 : Math.Max(rows, ROWS) * gvItems.colLimit, Fill);
        if (forceRefresh) gvItems.ResetPosition();
        lblEmpty.SetActive(curGids.Count == 0);
    }

    void Fill(BagLayoutUIItem cell, int index)
    {
        if (index >= curGids.Count)
        {
            cell.SetFree();
            cell.OnTap((Action?)null);
            return;
        }
        cell.SetGid(curGids[index], objTips, isTipRight: index % gvItems.colLimit < 2);
    }
}
