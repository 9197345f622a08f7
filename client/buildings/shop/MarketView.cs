/*
 * Runs the shop's drawer: its tabs, the two lists within most of them, and the way out to the map.
 * A tap goes through OnSelectTgl, then OnSwitchTag where a tab has two lists, then ShowList and
 * Refill, which has MarketUIRow fill the cells from ids. MarketDataManager supplies the lists and
 * the red dots, which go out as lists are opened. When a building is taken out, MarketDragDropItem
 * calls LeaveForPlacing, which closes the shop without bringing the menu back.
 */
namespace Town;

/// <summary>The building shop: a drawer beside the map. What is bought here is dragged out and placed there.</summary>
public sealed class MarketView : LayoutBase
{
    /// <summary>
    /// Positions in tabs. A tab i between these two holds the market lists 2i - 2 and 2i - 1.
    /// </summary>
    const int NEW = 0, STORAGE = 4;
    const float DRAWER_WIDTH = 820, SLIDE_IN = 0.26f, SLIDE_OUT = 0.16f;

    public Node mask, drawer, btn_close, drag_root, sub_tags;
    public ToggleTag[] tabs;
    public ToggleTag tag_1, tag_2;
    public Text lbl_tag_1, lbl_tag_2;
    public LoopList list;

    List<int> ids = [];
    /// <summary>
    /// The tab, the list within it and the building that was asked for; -1 stands for none.
    /// </summary>
    int cur_select_index = -1, cur_index = -1, cur_select_building_id = -1;

    /// <summary>Whether the list on the screen had a red dot.</summary>
    bool TagIsNew;

    /// <summary>Whether the shop closes to place a building. The main menu stays hidden then.</summary>
    bool hide_without_show_mainmenu;

    static MarketDataManager Market => MarketDataManager.Instance;

    /// <summary>The open shop; null while it is closed.</summary>
    public static MarketView? Current { get; private set; }

    public override bool HideMainMenu => true;

    /// <summary>Whether a tap on a building that can't be bought leads to one that already stands.</summary>
    public bool ShowsWorkplaces => cur_select_index is NEW or 2;

    /// <param name="building_id">Opens at this building; 0 for none.</param>
    public static void Show(int building_id = 0) => Open<MarketView>(shop =>
    {
        if (building_id != 0) shop.GotoPage(building_id);
    });

    protected override void OnCreated()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // The handler needs its own copy: the loop has a single i, which would be tabs.Length
            // by the time of a tap.
            int tab = i;
            tabs[i].obj.OnTap(() => OnSelectTgl(tab, forceUpdate: false));
        }
        tag_1.obj.OnTap(() => OnSwitchTag(0));
        tag_2.obj.OnTap(() => OnSwitchTag(1));
    }

    public override void OnShow()
    {
        // Otherwise OnSelectTgl would take the first tab for already open and leave the old list
        // on the screen.
        cur_select_index = -1;
        hide_without_show_mainmenu = false;
        Current = this;
        CheckActivity();
        OnSelectTgl(NEW, forceUpdate: false);
        SoundManager.Instance.PlayEffect("layout_open_close");
        drawer.Rect.AnchoredPosition = new(-DRAWER_WIDTH, 0);
        btn_close.LocalScale = default;
        Slide(0, 1, SLIDE_IN);
        // Puts off the real hiding until the drawer has slid out.
        before_hide_func = hide => Slide(-DRAWER_WIDTH, 0, SLIDE_OUT).OnEnd(hide);
        Listen(EventConfig.BUILDING_SELL_END, OnSellEnd);
        Listen(EventConfig.PLAYER_INFO_UPDATE, () => list.Node.All<MarketUIItem>().ForEach(static item => item.ShowWhetherAffordable()));
    }

    protected override bool BringsMenuBack => !hide_without_show_mainmenu;

    /// <summary>
    /// Forgetting the building keeps the next opening from showing the drag hint on it again.
    /// </summary>
    public override void OnHide() => (cur_select_building_id, Current) = (-1, null);

    Tween Slide(float to, float closeButton, float seconds)
    {
        // Closing may begin while the drawer still slides in, and two tweens would then pull at
        // the same node.
        Tweens.Kill(drawer);
        Tweens.Kill(btn_close);
        btn_close.Scale(closeButton, seconds);
        return drawer.AnchorMoveX(to, seconds);
    }

    public void LeaveForPlacing()
    {
        // Both lines must come before Hide: OnHide resets the building to -1, and BringsMenuBack
        // reads the flag.
        csConsoleLayout.Instance?.Sought = cur_select_building_id;
        hide_without_show_mainmenu = true;
        Hide();
    }

    /// <summary>
    /// Forced, because the tab stays the same. It starts again at the tab's first list and at the
    /// top.
    /// </summary>
    void OnSellEnd(object?[] param) => OnSelectTgl(cur_select_index, forceUpdate: true);

    static List<int> Stored =>
        BagDataManager.Instance.GetBuildingIDsInBag()
            .FindAll(static id => moduleTpl.GetMapBuildingTpl(id) is { tag: QMConfig.BUILD_TAG_EVENT });

    /// <summary>Hides the storage while it is empty. It only shows what no other list has.</summary>
    public void CheckActivity() => tabs[STORAGE].obj.SetActive(Stored.Count > 0);

    public void GotoPage(int building_id)
    {
        cur_select_building_id = building_id;
        int tag = MapBuildingConfig.GetRow(building_id)?.tag ?? 0;
        if (tag is >= QMConfig.BUILD_TAG_ANIM and <= QMConfig.BUILD_TAG_FENCE)
        {
            // A building with tag t is on market list t - 1. Tag 4 gives tab 2 and its second
            // list, and 2 * 2 - 2 + 1 = 3.
            OnSelectTgl((tag + 1) / 2, forceUpdate: false);
            OnSwitchTag((tag + 1) % 2);
        }
        else OnSelectTgl(tag == QMConfig.BUILD_TAG_EVENT && Stored.Count > 0 ? STORAGE : NEW, forceUpdate: false);
        // ShowList has gone to the top, so this scrolls on to the building. One that isn't in the
        // list gives -1, which becomes 0.
        Refill(Math.Max(0, ids.IndexOf(building_id)));
    }

    // ---- tabs, and two lists in most of them

    public void OnSelectTgl(int index, bool forceUpdate)
    {
        if ((index == cur_select_index && !forceUpdate) || index < 0) return;
        cur_select_index = index;
        // Lets OnSwitchTag(0) through, which ignores a list that is already chosen.
        cur_index = -1;
        sub_tags.SetActive(index is not (NEW or STORAGE));
        if (sub_tags.ActiveSelf) OnSwitchTag(0);
        else
            ShowList(index == NEW ? Market.GetMarketIdsByType(MarketDataManager.NEW_BUILDINGS, all: false) : Stored,
                MarketDataManager.NEW_BUILDINGS);
        RefreshTabs();
    }

    public void OnSwitchTag(int index)
    {
        if (index == cur_index) return;
        cur_index = index;
        // Tab 1 starts at market list 0, tab 3 at 4.
        int first = 2 * cur_select_index - 2;
        ShowList(Market.GetMarketIdsByType(first + index, all: false), first + index);
        Mark(tag_1, lbl_tag_1, 0);
        Mark(tag_2, lbl_tag_2, 1);
        // Comes after ShowList, which may have put out a dot: the tab keeps its own until neither
        // of its lists has one.
        RefreshTabs();

        void Mark(ToggleTag tag, Text label, int tab)
        {
            tag.Show(tab == index);
            label.Value = UtilsFunc.I18n($"ui.market.list.{first + tab}");
            tag.NewFlag?.SetActive(tab != index && Market.GetMarketNewTagByType(first + tab));
        }
    }

    void ShowList(List<int> buildings, int market)
    {
        ids = buildings;
        // Must be read before the next line removes the dot, or no cell would be marked as new.
        TagIsNew = Market.GetMarketNewTagByType(market);
        Market.OpenMarketList(market);
        Refill(0);
    }

    void Refill(int from)
    {
        list.Show<MarketUIRow>(MarketUIRow.RowsFor(ids.Count), (cells, row) => cells.SetData(ids, row, TagIsNew, cur_select_building_id));
        // The list counts in rows: building 5 is in row 2, as two stand side by side.
        list.Refill(from / MarketUIRow.CELLS);
    }

    void RefreshTabs()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == cur_select_index);
            tabs[i].NewFlag?.SetActive(i switch
            {
                NEW => Market.GetMarketNewTagByType(MarketDataManager.NEW_BUILDINGS),
                STORAGE => false,
                _ => Market.GetMarketNewTagByType(2 * i - 2) || Market.GetMarketNewTagByType(2 * i - 1)
            });
        }
    }
}
