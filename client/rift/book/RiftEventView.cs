/*
 * Shows the event book as spreads of two pages and turns them. InitGeneralData lays out the kinds
 * of events in a tab, and a tap on one leads through InitEventData to its section. Both set
 * _curContentType, then call LoadPageData to build _pages and max_page, then OpenAt; the order
 * matters, as each step reads what the one before it set. Refresh hands the ids to the
 * RiftEventPageItem objects, which fill their entries and clear the marks of new events. An arrow
 * starts DoFlipAnim, and OnFlipEnd completes the turn.
 */
namespace Town;

/// <summary>The book of events that the player has met in rifts, on pages that turn. Anything else is a blank with a hint.</summary>
public sealed class RiftEventView : LayoutBase
{
    const int OVERVIEW = QMConfig.RIFT_GENERAL_EVENT_ITEM, SINGLE = QMConfig.RIFT_SINGLE_EVENT_ITEM, PAGES = 2;
    /// <summary>
    /// A head takes up one of these places. None of the numbers may exceed the slots on a
    /// RiftEventPageItem, or the surplus entries would not be drawn.
    /// </summary>
    const int GeneralItemPerPage = 2, SingleItemPerPage = 3, ChainItemPerPage = 3;

    public const string HEAD = "typeId-";

    public Node mask, btnClose, arrow_l, arrow_r, flip_mask;
    public ToggleTag toggle_single, toggle_chain;
    public PageContainer pageContainer;

    /// <summary>
    /// _curEventType is the tab, _curContentType what the pages hold. max_page, _next and
    /// currentPage count spreads, not pages.
    /// </summary>
    int _curEventType = QMConfig.RIFT_EVENT_MAPTYPE, _curContentType, max_page, _next;
    bool _is_anim;

    /// <summary>The entries on each page, and its background.</summary>
    List<(string[] Ids, int Ground)> _pages = [];

    /// <summary>Where the section of each kind begins.</summary>
    Dictionary<string, int> _sections = [];

    static RiftEventPageItem Page(Node node) => node.Get<RiftEventPageItem>()!;

    /// <param name="eventType">QMConfig.RIFT_EVENT_*: single events or chains.</param>
    public static void Show(int eventType) => Open<RiftEventView>(view => view.InitGeneralData(eventType));

    public override void OnShow()
    {
        _is_anim = false;
        _curContentType = OVERVIEW;
        flip_mask.SetActive(false);
        pageContainer.getPageCountHandler = () => max_page;
        pageContainer.OnFlipEnd = OnFlipEnd;
        toggle_single.obj.OnTap(() => Switch(QMConfig.RIFT_EVENT_MAPTYPE));
        toggle_chain.obj.OnTap(() => Switch(QMConfig.RIFT_EVENT_CHAIN));
        arrow_l.OnTap(() => DoFlipAnim(false));
        arrow_r.OnTap(() => DoFlipAnim(true));
        Listen(moduleRift, ModuleRift.EVENT_RIFT_EVENT_HISTORY_UPDATE, ShowNews);
        Listen(moduleRift, ModuleRift.EVENT_RIFT_CHAIN_EVENT_REWARD_UPDATE, ShowNews);
    }

    void Switch(int eventType)
    {
        if (_curEventType != eventType || _curContentType != OVERVIEW) InitGeneralData(eventType);
    }

    public void InitGeneralData(int eventType)
    {
        _curEventType = eventType;
        _curContentType = OVERVIEW;
        toggle_single.Show(eventType == QMConfig.RIFT_EVENT_MAPTYPE);
        toggle_chain.Show(eventType == QMConfig.RIFT_EVENT_CHAIN);
        LoadPageData(moduleTpl.GetRiftEventTypeIdsByType(eventType));
        OpenAt(0);
    }

    /// <summary>Shows the pages of all kinds of events in this tab, opened at one of them.</summary>
    public void InitEventData(string typeId)
    {
        if (moduleTpl.GetRiftEventTypeTpl(typeId) is not { } type) return;
        // The type of the row serves as content type directly, so QMConfig.RIFT_EVENT_MAPTYPE and
        // RIFT_EVENT_CHAIN have to equal RIFT_SINGLE_EVENT_ITEM and RIFT_CHAIN_EVENT_ITEM.
        _curContentType = type.type;
        LoadPageData(moduleTpl.GetRiftEventTypeIdsByType(type.type));
        OpenAt(_sections.GetValueOrDefault(typeId));
    }

    void OpenAt(int spread)
    {
        _is_anim = false;
        pageContainer.currentPage = spread;
        Refresh();
    }

    void LoadPageData(List<string> typeIds)
    {
        _pages = [];
        _sections = [];
        if (_curContentType == OVERVIEW) Lay([.. typeIds], GeneralItemPerPage, -1);
        else
            foreach (string id in typeIds)
            {
                _sections[id] = _pages.Count / PAGES;
                var entries = _curContentType == SINGLE
                    ? moduleTpl.GetRiftEventIdsByTypeId(id) : moduleTpl.GetRiftEventChaptersByTypeId(id);
                Lay([HEAD + id, .. entries], _curContentType == SINGLE ? SingleItemPerPage : ChainItemPerPage,
                    moduleTpl.GetRiftEventTypeTpl(id)!.pattern);
            }
        max_page = _pages.Count / PAGES;
    }

    /// <summary>Lays the entries of a section out on pages. Each section fills whole spreads.</summary>
    void Lay(string[] ids, int perPage, int ground)
    {
        foreach (string[] page in ids.Chunk(perPage)) _pages.Add((page, ground));
        // Seven ids at three a page give pages of 3, 3 and 1; an empty one makes it four. The even
        // count lets LoadPageData divide exactly: the next section starts at spread 2, on a left
        // page.
        if (_pages.Count % PAGES != 0) _pages.Add(([], ground));
    }

    void ShowNews()
    {
        toggle_single.NewFlag?.SetActive(moduleTpl.HasNewRiftEventInType(QMConfig.RIFT_EVENT_MAPTYPE));
        toggle_chain.NewFlag?.SetActive(moduleTpl.HasNewRiftEventInType(QMConfig.RIFT_EVENT_CHAIN)
            || moduleTpl.CanClaimAnyChainEventReward());
    }

    void Refresh()
    {
        ShowNews();
        int spread = pageContainer.currentPage;
        arrow_l.SetActive(spread > 0);
        arrow_r.SetActive(spread < max_page - 1);
        Fill(pageContainer.LeftNext, 0, inView: true);
        // During a flip currentPage is the lower of the two spreads, in either direction. For
        // spread 1 the four sides get pages 2, 3, 4 and 5. Left and Right are filled only for the
        // flip and count as not in view, so drawing them clears no marks.
        if (_is_anim)
        {
            Fill(pageContainer.Left, 1, inView: false);
            Fill(pageContainer.Right, 2, inView: false);
        }
        Fill(pageContainer.RightNext, _is_anim ? 3 : 1, inView: true);

        void Fill(Node side, int page, bool inView)
        {
            // Past the end ElementAtOrDefault gives a tuple with null Ids, which becomes a page
            // without entries or background.
            var (ids, ground) = _pages.ElementAtOrDefault(spread * PAGES + page) is { Ids: not null } known ? known : ([], -1);
            Page(side).SetData(this, _curContentType, ground, ids, inView);
        }
    }

    public void DoFlipAnim(bool is_next)
    {
        // At either end the target equals spread and nothing happens. The inner Max is for an
        // empty book: with max_page 0 the upper bound would be -1, and Clamp throws when it is
        // below the lower.
        int spread = pageContainer.currentPage, target = Math.Clamp(spread + (is_next ? 1 : -1), 0, Math.Max(0, max_page - 1));
        if (_is_anim || target == spread) return;
        SoundManager.Instance.PlayEffect("layout_open_close");
        _is_anim = true;
        _next = target;
        flip_mask.SetActive(true);
        // Going back, the lower spread is the target, so it is set before Refresh. Going forward
        // it is the present one, and currentPage moves on only in OnFlipEnd.
        if (!is_next) pageContainer.currentPage = target;
        Refresh();
        if (is_next) pageContainer.FlipRightPage();
        else pageContainer.FlipLeftPage();
    }

    void OnFlipEnd()
    {
        _is_anim = false;
        pageContainer.currentPage = _next;
        flip_mask.SetActive(false);
        Refresh();
    }
}

/// <summary>A page of the book: kinds of events, events of one kind, or chapters of a chain.</summary>
public sealed class RiftEventPageItem : Component
{
    public Node[] bg_sets;
    public Node general_item_parent, single_item_parent, chain_item_parent;
    public RiftGeneralEventItem[] general_items;
    public RiftSingleEventItem[] single_items;
    public RiftChainEventItem[] chain_items;

    public void SetData(RiftEventView book, int type, int ground, string[] ids, bool isCurView)
    {
        for (int i = 0; i < bg_sets.Length; i++) bg_sets[i].SetActive(i == ground);
        general_item_parent.SetActive(type == QMConfig.RIFT_GENERAL_EVENT_ITEM);
        single_item_parent.SetActive(type == QMConfig.RIFT_SINGLE_EVENT_ITEM);
        chain_item_parent.SetActive(type == QMConfig.RIFT_CHAIN_EVENT_ITEM);
        RiftEventBaseItem[] items = type switch
        {
            QMConfig.RIFT_GENERAL_EVENT_ITEM => general_items,
            QMConfig.RIFT_SINGLE_EVENT_ITEM => single_items,
            _ => chain_items
        };
        for (int i = 0; i < items.Length; i++)
        {
            bool isThere = i < ids.Length;
            // Switched on before SetData, since the Refresh in it may hide the node again when the
            // row is missing.
            items[i].Node.SetActive(isThere);
            if (isThere) items[i].SetData(type, ids[i]);
            // Copied for each slot: a handler that read ids[i] would find i at its final value by
            // the time of the tap.
            string id = isThere ? ids[i] : "";
            items[i].Node.OnTap(isThere && type == QMConfig.RIFT_GENERAL_EVENT_ITEM ? () => book.InitEventData(id) : null);
        }
        // Comes last, as the entries read the marks while they are drawn.
        if (isCurView) Seen(type, ids);
    }

    /// <summary>Removes the marks of new events. They are shown once, and have just been drawn.</summary>
    static void Seen(int type, string[] ids)
    {
        // Heads are filtered out for single events; for chains a head finds no chapter row and so
        // adds nothing.
        var events = type switch
        {
            QMConfig.RIFT_SINGLE_EVENT_ITEM => ids.Where(static id => !id.StartsWith(RiftEventView.HEAD, StringComparison.Ordinal)),
            QMConfig.RIFT_CHAIN_EVENT_ITEM => ids.SelectMany(static id => moduleTpl.GetRiftEventChapterTpl(id)?.eventIds ?? []),
            _ => []
        };
        // ToArray settles the list before the first mark changes, as the filter reads the same
        // marks.
        foreach (string id in events.Where(moduleRift.GetRiftEventNew).ToArray()) moduleRift.SetRiftEventNew(id, isNew: false);
    }
}
