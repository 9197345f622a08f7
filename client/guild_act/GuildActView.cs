/*
 * Runs the contest's main window. Open refuses while the guild or the contest is closed, switches
 * tabs if the window is already up, and else opens it. _CheckTabBtns derives from the join status
 * which tabs are allowed, and _SwitchTab obeys that, so _tabEnable must be filled before a tab is
 * chosen. Events from the module refresh the header, icons and tabs separately, and OnHide resets
 * the state so that the next opening starts afresh.
 */
namespace Town;

/// <summary>The guild contest: three pages, and above them the round, the time left, the guild's points and the player's coins.</summary>
public sealed class GuildActView : LayoutBase, IGuildNews
{
    /// <summary>Auto: the race when there are results, else the tasks.</summary>
    public enum Tab { Auto = -1, Task, Match, Season }

    const float GAIN_TIME = 1.2f, GAIN_RISE = 60;

    public Node mask, btnHelp, btnClose, panelTabs, animScore, imageTime, imageScore, imageCoin;
    public Text txtTitle, txtAdd, txtTime, txtScore, txtCoin;
    public GuildActTipsText tipsTime;
    public GuildActTipsSimple tipsScore, tipsCoin;

    /// <summary>In the order of <see cref="Tab"/>, as are their pages.</summary>
    public GuildActItemTab[] tabBtns;
    public Node[] tabPages;

    GuildActPageBase[] _pages = [];
    GuildActPageBase? _currPage;
    /// <summary>
    /// Auto here means that no page is shown yet.
    /// </summary>
    Tab _currentTab = Tab.Auto;
    bool[] _tabEnable = new bool[3];
    Tween? _gain;

    public override bool HideMainMenu => true;

    /// <summary>
    /// Takes the number of a Tab, so -1 leaves the choice to the window.
    /// </summary>
    public static void Show(int tab) => Open((Tab)tab);

    static void Open(Tab tab)
    {
        if (!moduleGuild.IsOpened()) moduleView.ShowStaticTipsWithId("ui.guild.locked");
        else if (moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.NotOpen)
            moduleView.ShowStaticTipsWithId("ui.guild.act.locked");
        else if (moduleView.GetLayout(LayoutType.GuildActView) is GuildActView { isShow: true } open
            && !GUIManager.Instance.IsGoing(LayoutType.GuildActView))
            open._SetData(tab, initShow: false);
        else
        {
            // A finished task is claimed on the way in, and an open choice of tab then becomes the
            // race. A tab that the caller named is kept.
            if (moduleGuildAct.HasTaskReward())
            {
                moduleGuildAct.GuildFinishTask().Forget(); // the window opens first, so that the pay flies above it
                if (tab == Tab.Auto) tab = Tab.Match;
            }
            Open<GuildActView>(view => view._SetData(tab, initShow: true));
        }
    }

    protected override void OnCreated()
    {
        // Pages are found by the same index as Tab and tabBtns, so the three orders must agree,
        // and each page node must carry a GuildActPageBase.
        _pages = [.. tabPages.Select(static page => page.Get<GuildActPageBase>()!)];
        foreach (var page in _pages) page.HideOnly();
        for (int i = 0; i < tabBtns.Length; i++)
        {
            // A copy for each pass; a lambda that captured i would see its final value, past the
            // last tab.
            var tab = (Tab)i;
            tabBtns[i].Node.OnTap(() => _SwitchTab(tab));
        }
        btnHelp.OnTap(static () => HelpItemView.Show("ui.guild.act.help"));
        imageTime.OnTap(() => tipsTime.Show(imageTime, IsActive ? "ui.guild.act.tip.time" : "ui.guild.act.waitnext"));
        imageScore.OnTap(() => tipsScore.Show(imageScore));
        imageCoin.OnTap(() => tipsCoin.Show(imageCoin));
    }

    static bool IsActive => moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Active;

    public override void OnShow()
    {
        foreach (var tips in (GuildActTipsSimple[])[tipsTime, tipsScore, tipsCoin]) tips.Hide();
        animScore.SetActive(false);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_HUD_CHANGE, _RefreshTabIcon);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_TASK_CHANGE, _RefreshTabIcon);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_REWARD_CHANGE, _RefreshTabIcon);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE, Advance);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_JOIN_CHANGE, () =>
        {
            _CheckTabBtns();
            _RequestTaskData().Forget(); // the player may only now be in the boat
        });
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_SCORE_CHANGE, () => _RefreshScore().Forget());
        Listen(EventConfig.BAG_INFO_UPDATE, _RefreshCoin);
        _RefreshTitle();
        _CheckTabBtns();
        _RefreshScore().Forget();
        _RefreshCoin();
        _RefreshTabIcon();
        _RequestTaskData().Forget();
        // Asks for everything once a round exists and the player is in a guild. Outside the active
        // time it does so only if the cached stage is missing or out of date, which spares a
        // request when the results are already here.
        if (moduleGuildAct.GetActIndex() > 0 && moduleGuild.IsJoined()
                && (IsActive || moduleGuildAct.GetStageInfoWhenCache()?.IsCurrentStage() != true))
            moduleGuildAct.GuildGetAllActivityData().Forget();
    }

    public override void OnHide()
    {
        moduleGuild.CancelPush();
        _gain?.Kill();
        _currPage?.HidePage();
        _currPage = null;
        foreach (var page in _pages) page.OnViewHide();
        // Without this, _SwitchTab would find the old tab still current on the next opening and
        // show no page.
        _currentTab = Tab.Auto;
    }

    /// <summary>Shows the next round or stage, or closes the window when the contest is over.</summary>
    void Advance()
    {
        // Nothing is left to show once the contest has closed, so the refreshes below are skipped.
        if (moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.NotOpen)
        {
            Hide();
            return;
        }
        UpdatePerSecond();
        _RefreshTitle();
        _CheckTabBtns();
        _RequestTaskData().Forget();
    }

    static async Task _RequestTaskData()
    {
        // Task data is requested only for a player who takes part while the round is running; in
        // other cases this ends without a request.
        if (moduleGuildAct.GetJoinStatus() == ModuleGuildAct.JoinStatus.Joined && IsActive) await moduleGuildAct.RequestActTaskData();
    }

    // ---- tabs

    void _SetData(Tab tab, bool initShow)
    {
        // Pages hear of the opening once, matching OnViewHide in OnHide. Choosing a tab in a
        // window that is already open doesn't repeat it.
        if (initShow)
            foreach (var page in _pages) page.OnViewShow();
        _SwitchTab(tab == Tab.Auto ? _GetDefaultTab() : tab);
    }

    /// <summary>The race when it has results, or prizes that are still waiting; else the first tab that is open.</summary>
    Tab _GetDefaultTab() =>
        _tabEnable[(int)Tab.Match]
        && (moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Settle
            || moduleGuildAct.HasGroupReward() || moduleGuildAct.HasScoreReward())
            ? Tab.Match
            : (Tab)Array.IndexOf(_tabEnable, true);

    void _SwitchTab(Tab tab)
    {
        // Auto arrives here only when no tab is open, as IndexOf then gives -1, and so the window
        // closes.
        if (tab == Tab.Auto) Hide();
        else if (!_tabEnable[(int)tab])
        {
            // A tap on the closed race explains itself; a tap on a closed season tab does nothing.
            if (tab == Tab.Match) moduleView.ShowStaticTipsWithId("ui.guild.act.match.notjoin.tip");
        }
        else if (tab != _currentTab)
        {
            // Must be set before _RefreshTabBtns, which reads it to mark the selected tab.
            _currentTab = tab;
            _RefreshTabBtns();
            _currPage?.HidePage();
            _currPage = _pages[(int)tab];
            _currPage.ShowPage();
        }
    }

    void _CheckTabBtns()
    {
        var joined = moduleGuildAct.GetJoinStatus();
        bool hasTabs = joined != ModuleGuildAct.JoinStatus.NoGuild && moduleGuildAct.GetActIndex() > 0;
        // Without a guild or a round only the tasks are open. If the guild hasn't joined, tasks
        // and season are open but not the race; otherwise all three are.
        _tabEnable = [true, hasTabs && joined != ModuleGuildAct.JoinStatus.GuildNotJoin, hasTabs];
        panelTabs.SetActive(hasTabs);
        _RefreshTabBtns();
        // Leaves a page that has just been closed to the player. With the race shut,
        // _GetDefaultTab gives the tasks, the first entry that is true.
        if (!hasTabs) _SwitchTab(Tab.Task);
        else if (_currentTab == Tab.Match && !_tabEnable[(int)Tab.Match]) _SwitchTab(_GetDefaultTab());
    }

    void _RefreshTabBtns()
    {
        for (int i = 0; i < tabBtns.Length; i++)
            tabBtns[i].SetStatus(i == (int)_currentTab ? GuildActItemTab.Status.Selected
                : _tabEnable[i] ? GuildActItemTab.Status.Unselect
                : GuildActItemTab.Status.Grey);
    }

    /// <summary>Lets the icon of a tab beat when the player's task is done, or when the season has prizes.</summary>
    void _RefreshTabIcon()
    {
        // Beats once the count reaches the target, such as 20 of 20. Without a record or a
        // template row the beat stops.
        tabBtns[(int)Tab.Task].PlayIconAnim(moduleGuildAct.GetActDataForHUD() is { } record && record.GetTaskTpl() is { } task
            && record.curr >= task.targetNum);
        tabBtns[(int)Tab.Season].PlayIconAnim(moduleGuildAct.IsGetRewardTime() && moduleGuildAct.HasGlobalReward());
    }

    // ---- header

    void _RefreshTitle() => txtTitle.Value =
        moduleGuildAct.GetScheduleInfo() is null ? ""
        : !moduleGuild.IsJoined() ? moduleLang.FormatText("ui.guild.act.guide.join", moduleGuildAct.GetActName())
        : moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Truce ? moduleGuildAct.GetActName()
        : moduleLang.FormatText("ui.guild.act.title", moduleGuildAct.GetActName(), moduleGuildAct.GetActIndex(),
            moduleGuildAct.GetActTpl()?.times ?? 0);

    public override void UpdatePerSecond()
    {
        int left = moduleGuildAct.GetNextKeyTime() - Now;
        // Outside the active time the end text is shown even if a later key time is still ahead.
        txtTime.Value = IsActive && left > 0 ? TimeManager.FormatCountdown2(left) : UtilsFunc.I18n("ui.guild.act.task.end");
    }

    /// <summary>Shows the guild's score. What it has gained since the player last looked floats up once.</summary>
    async Task _RefreshScore()
    {
        if (moduleGuildAct.GetJoinStatus() is not (ModuleGuildAct.JoinStatus.SelfNotJoin or ModuleGuildAct.JoinStatus.Joined)
            || moduleGuildAct.GetActIndex() < 1)
        {
            txtScore.Value = "0";
            return;
        }
        int score = await Here(moduleGuildAct.GetGuildScore());
        // A negative stored score means none was shown yet, so before equals score and nothing
        // floats. With 300 stored and 340 now, the text starts at 300, "+40" rises, and 340
        // appears at the end.
        int before = moduleGuildAct.lastShowGuildScore < 0 ? score : moduleGuildAct.lastShowGuildScore;
        // Stored before the animation starts, so a refresh during it finds no new gain and doesn't
        // play it again.
        moduleGuildAct.lastShowGuildScore = score;
        if (before >= score)
        {
            // While a gain is still rising, its OnEnd writes the score; writing it here would give
            // the result away early.
            if (_gain is not { IsAlive: true }) txtScore.Value = UtilsFunc.Number(score);
            return;
        }
        _gain?.Kill();
        txtScore.Value = $"{before}";
        txtAdd.Value = $"+{score - before}";
        animScore.SetActive(true);
        var place = animScore.LocalPosition;
        // Measured from the resting place: a done of 0.5 puts the node 30 above it.
        _gain = Tweens.Progress(animScore, GAIN_TIME, done => animScore.LocalPosition = place with { Y = place.Y + GAIN_RISE * done })
            .OnEnd(() =>
            {
                // Puts the node back, so the next gain starts from the same place and not from
                // where this one ended.
                animScore.LocalPosition = place;
                animScore.SetActive(false);
                txtScore.Value = UtilsFunc.Number(score);
            });
    }

    void _RefreshCoin() => txtCoin.Value = $"{moduleGuildAct.GetActCoin()}/{moduleGuildAct.GetMaxCoin()}";
}
