/*
 * Runs the window that holds the maze's tabs. Show is the way in: it checks status, level and
 * loaded data, resolves Auto, then switches the tab of a window already shown or opens one. OnShow
 * subscribes to status and bag updates, prepares the pages and picks a tab; from then on
 * _RefreshTabCtrl adapts the tabs to each status change, and Update runs the countdown. OnHide
 * closes the pages and resets _tabIndex, which IsShow and Visit rely on to know the current tab.
 */
namespace Town;

/// <summary>The maze's window: its goals, its shop, and who is ahead. After the end only the rankings stay.</summary>
public sealed class MazeView : LayoutBase
{
    /// <summary>
    /// The values from Goal on are indexes into tabButtons and tabPages, so both arrays must keep
    /// this order; Auto has to be resolved before it reaches _SwitchTo.
    /// </summary>
    public enum Tab { Auto = -1, Goal, Shop, RankL, RankG }

    [Serializable]
    public sealed class TabButton
    {
        public Node root, selected, unselect;
    }

    public Text txtTitle, txtTime, txtScore;
    public Node btnClose, viewMask, panelBottom;
    public TabButton[] tabButtons = [];
    public MazeTabBase[] tabPages = [];

    int _tabIndex = -1, _endTime;

    public override bool HideMainMenu => true;

    public static bool IsShow() => moduleView.GetLayout(LayoutType.MazeView) is not null;

    public static bool IsShow(Tab tab) => moduleView.GetLayout(LayoutType.MazeView) is MazeView open && open._tabIndex == (int)tab;

    /// <param name="tab">Auto: the one that matters most now.</param>
    public static void Show(Tab tab)
    {
        int status = moduleMaze.GetStatus();
        if (status is not (ActivityState.RUNNING or ActivityState.ENDED) || moduleMaze.GetScheduleInfo() is not { actTpl: { } row }) return;
        if (moduleUser.GetLevel() < row.minLevel)
        {
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.marathon.info", row.minLevel));
            return;
        }
        if (status == ActivityState.RUNNING && moduleMaze.GetMazeTpl() is null) return; // the goals are still loading
        if (tab == Tab.Auto) tab = BestTab;
        if (status == ActivityState.ENDED && tab is not (Tab.RankL or Tab.RankG)) return;
        if (moduleView.GetLayout(LayoutType.MazeView) is MazeView { isShow: true } open) open._SwitchTo((int)tab);
        else Open<MazeView>(view => view.Begin((int)tab));
    }

    /// <summary>
    /// After the end this is RankG only if the reward status is the global one; in other cases,
    /// even without a schedule, it is RankL.
    /// </summary>
    static Tab BestTab =>
        moduleMaze.GetStatus() == ActivityState.RUNNING ? Tab.Goal : moduleMaze.GetScheduleInfo() is { } over
            && moduleActivity.GetRewardStatus(over) == QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL ? Tab.RankG : Tab.RankL;

    protected override void OnCreated()
    {
        viewMask.OnTap(Hide);
        for (int i = 0; i < tabButtons.Length; i++)
        {
            // A for loop shares one i among its closures; without the copy each button would
            // switch to tabButtons.Length.
            int index = i;
            tabButtons[i].unselect.OnTap(() => _SwitchTo(index));
        }
    }

    void Begin(int tab)
    {
        _SwitchTo(tab);
        var schedule = moduleMaze.GetScheduleInfo();
        tabButtons[(int)Tab.RankL].root.SetActive(schedule?.actGroupRankRewardTpl is not null);
        tabButtons[(int)Tab.RankG].root.SetActive(schedule?.actGlobalRankRewardTpl is not null);
    }

    public void _SwitchTo(int index)
    {
        // The shorter array sets the limit, so a button without a page is left as it is.
        for (int i = 0; i < Math.Min(tabButtons.Length, tabPages.Length); i++)
        {
            tabPages[i].Node.SetActive(i == index);
            tabButtons[i].selected.SetActive(i == index);
            tabButtons[i].unselect.SetActive(i != index);
        }
        _tabIndex = index;
    }

    public override void OnShow()
    {
        Listen(moduleMaze, ModuleMaze.EVENT_MAZE_STATUS_UPDATE, _RefreshTabCtrl);
        Listen(EventConfig.BAG_INFO_UPDATE, _RefreshItemCount);
        txtTitle.Value = moduleMaze.GetActName();
        RankOtherInfoView.onClick = Visit;
        foreach (var page in tabPages) page.OnViewShow();
        Begin((int)BestTab); // a story opens the window without choosing a tab
        // Comes after Begin because it reads _tabIndex and may move on from the tab just chosen.
        _RefreshTabCtrl();
        _RefreshItemCount();
    }

    /// <summary>Visits somebody from a ranking, and returns to it afterwards.</summary>
    static void Visit(string accountId, int rankType, string scheduleId)
    {
        // Read before leaving, since OnHide sets _tabIndex to -1 and the way back could no longer
        // tell.
        var ranking = IsShow(Tab.RankL) ? Tab.RankL : Tab.RankG; // most rows don't say in which one they are
        moduleOtherUser.ViewHomeMap(accountId, () => Show(ranking), isGarden: false);
    }

    void _RefreshTabCtrl()
    {
        int status = moduleMaze.GetStatus();
        if (status is not (ActivityState.RUNNING or ActivityState.ENDED))
        {
            Expire();
            return;
        }
        panelBottom.SetActive(status == ActivityState.RUNNING);
        if (status == ActivityState.RUNNING) _endTime = moduleMaze.GetScheduleInfo()?.endTime ?? 0;
        tabButtons[(int)Tab.Goal].root.SetActive(status == ActivityState.RUNNING);
        tabButtons[(int)Tab.Shop].root.SetActive(status == ActivityState.RUNNING);
        // Someone already on a ranking stays there; only a player at the goals or the shop is
        // moved.
        if (status != ActivityState.ENDED || _tabIndex is not ((int)Tab.Goal or (int)Tab.Shop)) return;
        TakeBackQuestions();
        _SwitchTo((int)Tab.RankL);
    }

    protected override void Update()
    {
        // With _endTime at 100 and Now at 103 the timer gets 0, not -3.
        if (panelBottom.ActiveSelf) txtTime.Value = UtilsFunc.formatH2M2S2Timer(Math.Max(0, _endTime - Now));
    }

    void _RefreshItemCount() => txtScore.Value = $"{moduleItem.CountInMainBag(moduleMaze.CostItemId)}";

    public override void OnHide()
    {
        foreach (var page in tabPages)
        {
            page.OnViewHide();
            page.Node.SetActive(false);
        }
        _tabIndex = -1;
        // Delegates to the same static method are equal, so a handler that someone else has set
        // since then is kept.
        if (RankOtherInfoView.onClick == Visit) RankOtherInfoView.onClick = null;
        moduleMaze.SetRankDirty();
    }
}
