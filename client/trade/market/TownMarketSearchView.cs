/*
 * Lists goods by category and sends the trader to search for the one chosen. SelectTgl drops the
 * choice and rebuilds the list, a tap on a cell stores a new choice, and Search passes it on and
 * opens the trader's window. A bag update runs SelectTgl again, so it also clears what was chosen.
 */
namespace Town;

/// <summary>Lets the player choose what the hired trader looks for.</summary>
public sealed class TownMarketSearchView : LayoutBase
{
    static readonly string[] CATEGORIES =
        [QMConfig.ITEM_CATEGORY_MATERIAL, QMConfig.ITEM_CATEGORY_CROPS, QMConfig.ITEM_CATEGORY_TOOL, QMConfig.ITEM_CATEGORY_OTHER];

    public Node mask, btn_close;
    public BagView.BagTglItem[] tgls;
    public GridView gv_list;
    public Node lbl_choose_item, obj_chose_item;
    public Text lbl_item_name;
    public Picture icon_item;
    public Node btn_search;

    /// <summary>How long the trader stays.</summary>
    public Text lbl_next_time;

    /// <summary>
    /// Indexes both the tabs and CATEGORIES, so 1 starts on crops. It isn't reset in OnHide, unlike
    /// the choice.
    /// </summary>
    int curSelectTgl = 1;
    /// <summary>
    /// Set and cleared together: the first drives the display, the second is what the search needs.
    /// Empty means that nothing is chosen.
    /// </summary>
    string curItemId = "", curMarketItemId = "";
    List<string> curGids = [];

    public static void Show() => Open<TownMarketSearchView>(static view => view.SetData());

    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, () => SelectTgl(curSelectTgl));

    public override void OnHide() => (curItemId, curMarketItemId) = ("", "");

    public void SetData()
    {
        for (int j = 0; j < tgls.Length; j++)
        {
            // Captured directly, j would equal tgls.Length in every handler by the time of a tap.
            int tab = j;
            tgls[j].btnTgl.OnTap(() => SelectTgl(tab));
        }
        SelectTgl(curSelectTgl);
        btn_search.OnTap(Search);
    }

    void SelectTgl(int index)
    {
        curItemId = "";
        curMarketItemId = "";
        curSelectTgl = index;
        RefreshRightInfo();
        for (int j = 0; j < tgls.Length; j++)
        {
            tgls[j].btnSelect.SetActive(j == index);
            tgls[j].btnUnselect.SetActive(j != index);
        }
        // Sorted as numbers, so that 9 comes before 10, which text order would reverse.
        curGids = [.. moduleTownMarket.GetMarketItemIdList(CATEGORIES.ElementAtOrDefault(index) ?? "").OrderBy(TextExtension.ToInt)];
        gv_list.Clear();
        gv_list.Show<BagLayoutUIItem>(curGids.Count, (cell, i) =>
        {
            string item = curGids[i];
            cell.SetData(item.ToInt());
            cell.OnTap(() =>
            {
                curItemId = item;
                curMarketItemId = moduleTownMarket.GetMarketItemIdByIdx(item);
                RefreshRightInfo();
            });
        });
        gv_list.ResetPosition();
    }

    void RefreshRightInfo()
    {
        bool isChosen = curItemId != "";
        lbl_choose_item.SetActive(!isChosen);
        obj_chose_item.SetActive(isChosen);
        btn_search.Grey(!isChosen);
        if (!isChosen || ItemConfig.GetRow(curItemId.ToInt()) is not { } item) return;
        icon_item.SetTexture(item.icon);
        lbl_item_name.Value = UtilsFunc.I18n(item.name);
    }

    async Task Search()
    {
        if (curItemId == "")
        {
            moduleView.ShowStaticTipsWithId("ui.market.search.choose");
            return;
        }
        // Copied because a bag update or closing the window can empty the field during the await,
        // and the trader's window needs the same id afterwards.
        string wanted = curMarketItemId;
        await moduleTownMarket.SearchGoods(wanted);
        TownMarketTraderView.Show(TownMarketTraderView.OFFERS, wanted, noSearch: false);
    }

    protected override void LateUpdate()
    {
        int left = moduleTownMarket.GetTraderEndTIme();
        // A negative rest shows as zero. At exactly 0 the window still stays; it expires below
        // that.
        lbl_next_time.Value = UtilsFunc.FormatCooldownTime(Math.Max(left, 0));
        if (left < 0) Expire(); // the trader has gone home
    }
}
