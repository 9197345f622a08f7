/*
 * Runs the window as a stack of pages: the visible one is at index 0, the tab's own page at the
 * end. _SwitchTab reduces the stack to one page, _PushPage lays another on top, and ClickBack
 * takes it off. Show opens the window, or reuses the open one, and both ways lead to SetData,
 * which picks the tab and then shows the guild that was passed, if any. A change of the guild's
 * base data goes through SetData too.
 */
namespace Town;

/// <summary>The guild house, with tabs for the player's guild (or the founding of one), letters, and other guilds.
/// Further pages can lie on top of a tab's own.</summary>
public sealed class GuildMainView : LayoutBase, IGuildNews
{
    /// <summary>Auto: the player's guild, or the search for those who have none.</summary>
    public enum Tab { Auto = -1, Main, Inbox, Search }

    /// <summary>
    /// PageOf uses these values as indexes into pages, so their order must stay that of tabPages.
    /// </summary>
    enum Page { Create, Badge, Detail, Inbox, Search }

    public Node mask, btnClose, btnBack;

    /// <summary>In the order of <see cref="Tab"/>; the pages below are in that of <see cref="Page"/>.</summary>
    public GuildItemTab[] tabButtons;
    public Node[] tabPages;
    public GuildTipsBadge tipsBadge;
    public GuildTipsSearch tipsSearch;
    public GuildTipsMenu tipsMenu;

    [NonSerialized] public GuildPageBase[] pages = [];

    /// <summary>The page in sight first.</summary>
    readonly List<(GuildPageBase Page, Action? OnPop)> _pageStack = [];

    Tab _currentTab = Tab.Auto;

    public override bool HideMainMenu => true;

    [Sample("circle-sign")] static void ShowSign() => ShowOwn(static view => view.EditDetail()).Forget();

    [Sample("circle-badge")] static void ShowBadge() =>
        ShowOwn(static view => view.EditBadge("2603|2615|2625|2", static _ => { })).Forget();

    static async Task ShowOwn(Action<GuildMainView> next)
    {
        await moduleGuild.CheckPush();
        Open<GuildMainView>(view =>
        {
            view.SetData(Tab.Main, null, initShow: true);
            next(view);
        });
    }

    /// <param name="data">A guild to look at: its id, its row in a search, or all about it.</param>
    public static void Show(Tab tab = Tab.Auto, object? data = null)
    {
        if (!moduleGuild.IsOpened()) moduleView.ShowStaticTipsWithId("ui.guild.locked");
        else if (Current is { } open) open.SetData(tab, data, initShow: false);
        else Open<GuildMainView>(view => view.SetData(tab, data, initShow: true));
    }

    /// <summary>
    /// Null also while the layout exists but is hidden; Show then opens it again instead of only
    /// changing its data.
    /// </summary>
    public static GuildMainView? Current =>
        moduleView.GetLayout(LayoutType.GuildMainView) is GuildMainView { isShow: true } view ? view : null;

    public Tab GetCurrentTab() => _currentTab;

    protected override void OnCreated()
    {
        pages = [.. tabPages.Select(static page => page.Get<GuildPageBase>()!)];
        foreach (var page in pages)
        {
            page.mainView = this;
            page.HideOnly();
        }
        btnBack.LeadsBack(ClickBack);
        for (int i = 0; i < tabButtons.Length; i++)
        {
            // Copied in each turn, because the lambda would otherwise see the value that i has
            // after the loop.
            var tab = (Tab)i;
            var button = tabButtons[i];
            // A tap on the selected tab does something only when another page lies on top: it
            // uncovers the tab's own page. Otherwise it would merely start that page over.
            button.OnTap(() => { if (!button.IsSelected || _pageStack.Count > 1) _SwitchTab(tab); });
        }
    }

    public override void OnShow()
    {
        btnBack.SetActive(false);
        foreach (var tips in (Component[])[tipsBadge, tipsSearch, tipsMenu]) tips.Node.SetActive(false);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BASE_UPDATE, () =>
        {
            QuickTaps.IgnoreTapsBelow(Node, makesRoom: true); // another page comes under the finger
            // Auto decides afresh: Main if the player now has a guild, Search if not. Pages lying
            // on top are dropped.
            SetData(Tab.Auto, null, initShow: false);
        });
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_CHAT_SIGN, ShowNews);
        moduleGuild.CheckPush().Forget();
    }

    public override void OnHide()
    {
        moduleGuild.CancelPush();
        // The OnPop actions are skipped here, as in _SwitchPage. The one in use restores the title
        // of the Main tab, and _SwitchTab sets that title anyway.
        foreach (var (page, _) in _pageStack) page.HidePage();
        _pageStack.Clear();
        foreach (var page in pages) page.OnViewHide();
        _currentTab = Tab.Auto;
    }

    public void SetData(Tab tab, object? data, bool initShow)
    {
        // Runs once for each opening, before a page is shown, as the counterpart of OnViewHide;
        // later calls for the open window skip it.
        if (initShow)
            foreach (var page in pages) page.OnViewShow();
        _SwitchTab(tab != Tab.Auto ? tab : moduleGuild.IsJoined() ? Tab.Main : Tab.Search);
        ShowNews();
        // Must follow _SwitchTab, since _PushPage does nothing while the stack is empty.
        if (data is not null) ShowDetail(data);
    }

    void ShowNews() => tabButtons[(int)Tab.Inbox].news.SetActive(moduleGuild.GetMsgNum() > 0);

    GuildPageBase PageOf(Page page) => pages[(int)page];

    void _SwitchTab(Tab tab)
    {
        tabButtons[(int)Tab.Main].SetTextId(moduleGuild.IsJoined() ? "ui.guild.title" : "ui.guild.create");
        for (int i = 0; i < tabButtons.Length; i++) tabButtons[i].SetSelected(i == (int)tab);
        btnBack.SetActive(false);
        _currentTab = tab;
        // Main has two pages: Detail for a member of a guild, Create for a player without one.
        _SwitchPage(PageOf(
            tab switch { Tab.Inbox => Page.Inbox, Tab.Search => Page.Search, _ => moduleGuild.IsJoined() ? Page.Detail : Page.Create }));
    }

    /// <summary>Shows a tab's own page. If it lay below others, it comes back as it was; if it was on top, it starts over.</summary>
    void _SwitchPage(GuildPageBase page)
    {
        // With Badge on top of Detail, a switch to Detail gives isTop false and isBelow true:
        // Badge is hidden and Detail returns through ShowOnly. With Detail alone, isTop is true
        // and ShowPage starts it over. A page not in the stack also gets ShowPage.
        bool isTop = _pageStack is [var top, ..] && top.Page == page, isBelow = !isTop && _pageStack.Exists(entry => entry.Page == page);
        foreach (var (other, _) in _pageStack)
            if (other != page) other.HidePage();
        _pageStack.Clear();
        _pageStack.Add((page, null));
        if (isBelow) page.ShowOnly();
        else page.ShowPage(null);
    }

    void _PushPage(GuildPageBase page, object? data, Action? onPop)
    {
        // There is one object for each kind of page, so it can't lie in the stack twice; a second
        // push is ignored.
        if (_pageStack.Count == 0 || _pageStack.Exists(entry => entry.Page == page)) return;
        // HideOnly and not HidePage, because this page stays in the stack and ClickBack brings it
        // back with ShowOnly.
        _pageStack[0].Page.HideOnly();
        _pageStack.Insert(0, (page, onPop));
        page.ShowPage(data);
        btnBack.SetActive(true);
    }

    public void ClickBack()
    {
        // The last page is the tab's own and can't be taken off.
        if (_pageStack.Count < 2) return;
        var (page, onPop) = _pageStack[0];
        page.HidePage();
        onPop?.Invoke();
        _pageStack.RemoveAt(0);
        _pageStack[0].Page.ShowOnly();
        btnBack.SetActive(_pageStack.Count > 1);
    }

    public void ShowDetail(object? data)
    {
        // The id only serves to recognise the player's own guild. The page gets the data itself,
        // so whatever came along with the id reaches it.
        string? guildId = data switch
        {
            RespCommon.GuildSearchRet row => row.guildId,
            RespGuildGetInfoByOther other => other.guildInfo.guildId,
            string id => id,
            _ => null
        };
        if (guildId is null) return;
        if (moduleGuild.IsJoined() && guildId == moduleGuild.GetGuildId()) _SwitchTab(Tab.Main);
        else _PushPage(PageOf(Page.Detail), data, null);
    }

    /// <param name="callback">Gets the badge that the player has put together.</param>
    public void EditBadge(string badge, Action<string> callback)
    {
        // A player without a guild is choosing a badge for a new one, so the right to edit is
        // asked only of members.
        if (moduleGuild.IsJoined() && !moduleGuild.CanEditGuild()) return;
        var tab = tabButtons[(int)Tab.Main];
        // The former title is kept and comes back when the badge page is popped.
        string before = tab.SetTextId("ui.guild.edit");
        _PushPage(PageOf(Page.Badge), new GuildPageBadge.Wish(badge, callback), () => tab.SetText(before));
    }

    public void EditDetail()
    {
        if (moduleGuild.CanEditGuild()) _PushPage(PageOf(Page.Create), null, null);
    }
}
