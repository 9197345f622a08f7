/*
 * Draws the menu over a visited town or garden from the account held by moduleOtherUser, and
 * passes taps on to the modules. OnCreated wires the fixed buttons once; OnShow subscribes to
 * visit, friend and guild events, draws the badges and calls _Refresh, which later events repeat.
 * The invitation button has its own path through ShowInvitation, since it also depends on the
 * player's guild and on a timer. OnHide must stop that timer and the tip's alarm. AccountBadgeTips
 * is the bubble that a long press on a badge opens.
 */
namespace Town;

/// <summary>The main menu in somebody else's town: who lives here, what can be done for them, and the ways home.</summary>
public sealed class OtherMainMenuView : LayoutBase
{
    public Node layout_rect, btn_exp, obj_exp_tips, btn_back, btn_praise, obj_praise, btn_friend, btn_add, btn_delete, btn_train,
        btn_freighter, btn_garden_lvl, btn_back_garden, btn_invite;
    public Slider bar_exp, bar_garden_exp;
    public Text lbl_level, lbl_exp_tips, lbl_name, lbl_praise_count, lbl_garden_lvl;
    public Image head_icon;
    public GridView gvBadge;
    public AccountBadgeTips objTips;
    public GuildItemBadge badge;

    const int TIP_TIME = 3;

    readonly Alarm _levelRead = new();
    /// <summary>
    /// -1 means that no timer is pending; StopTimer takes 0 and above as live ids.
    /// </summary>
    int _timerId = -1;

    public override bool IsStaticDepth => true;

    protected override void OnCreated()
    {
        // Going back to the town reopens the window or runs the callback stored when the visit
        // began. The garden button below drops both.
        btn_back.OnTap(static () => moduleOtherUser.BackToSelfMap(isGarden: false));
        btn_back_garden.OnTap(static () => moduleOtherUser.BackToSelfMap(isGarden: true));
        // The count doesn't change on the tap. It changes when the setLiked message arrives and
        // raises EVENT_OTHER_INFO_UPDATE, which runs _Refresh.
        btn_praise.OnTap(static () => moduleOtherUser.PraiseFriend(moduleOtherUser.account?.gId ?? ""));
        obj_praise.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.visit.liked"));
        btn_friend.OnTap(static () => FriendView.Show(QMConfig.FRIEND_TYPE_FRIEND));
        btn_delete.OnTap(static () =>
        {
            // The host is captured here, so the confirmation deletes the friend it names even if
            // the account changes while the dialog is open.
            if (moduleOtherUser.account is { } host)
                DeleteFriendView.PartWith(host.name, () => moduleFriend.DeleteFriend(host.gId, isViewing: true).Forget());
        });
        btn_train.OnTap(moduleOtherUser.GoOtherTrain);
        btn_freighter.OnTap(moduleOtherUser.GoOtherFreighter);
        btn_exp.OnTap(ShowLevel);
        btn_garden_lvl.OnTap(ShowLevel);
        btn_invite.OnTap(Invite);
    }

    public override void OnShow()
    {
        layout_rect.Rect.OffsetMin = Vector2.Zero;
        layout_rect.Rect.OffsetMax = Vector2.Zero;
        GUIManager.Instance.HUDController?.HideOldRefusals();
        Listen(moduleOtherUser, ModuleOtherUser.EVENT_OTHER_INFO_UPDATE, _OnRefresh);
        Listen(moduleFriend, ModuleFriend.EVENT_FRIENDINFO_UPDATE, _OnRefresh);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BASE_UPDATE, ShowInvitation);
        objTips.Node.SetActive(false);
        obj_exp_tips.SetActive(false);
        // Badges are drawn once per showing, outside _Refresh, so a new like or friend request
        // doesn't rebuild the grid.
        ShowBadges();
        _Refresh();
        if (moduleGuild.IsJoined()) LearnRole().Forget();
    }

    /// <summary>Loads the player's guild, without which it isn't known whether they may invite the host.</summary>
    async Task LearnRole()
    {
        if (await Here(moduleGuild.CheckPush())) ShowInvitation();
    }

    public override void OnHide()
    {
        // A timer left running would call ShowInvitation on the hidden window and could start
        // itself again.
        StopTimer();
        _levelRead.Stop();
        moduleGuild.CancelPush();
    }

    void ShowLevel()
    {
        HUDController.ShowNote(obj_exp_tips);
        _levelRead.Set(TIP_TIME, () => obj_exp_tips.SetActive(false));
    }

    void _OnRefresh() => _Refresh();

    /// <summary>Shows the host's badges. A long press explains one.</summary>
    void ShowBadges()
    {
        int places = Settings.OtherBadgeMaxCount;
        var badges = moduleOtherUser.GetOtherBadgeList();
        var times = moduleOtherUser.GetOtherBadgeUnlockTimes();
        gvBadge.Show<AccountBadgeShowItem>(places, (cell, index) =>
        {
            // The grid has a cell for each place, even without a badge. With 5 places and 2
            // badges, cells 2 to 4 get an empty id and a default time.
            string id = badges.ElementAtOrDefault(index) ?? "";
            cell.SetData(id, index, isOther: true, times.ElementAtOrDefault(index));
            gvBadge.IndexToRowCol(index, out _, out int column);
            EventListener.Get(cell.Node).onLongPress = (_, isDown) =>
            {
                if (isDown) objTips.SetData(id, cell.Node.Position, column > places);
                else objTips.Node.SetActive(false);
            };
        });
    }

    void _Refresh()
    {
        // EndVisit clears the account before it hides this window, so a refresh can find no host.
        // The texts are blanked then, and the buttons keep their state.
        if (moduleOtherUser.account is not { } host)
        {
            lbl_name.Value = lbl_level.Value = lbl_exp_tips.Value = lbl_praise_count.Value = lbl_garden_lvl.Value = "";
            bar_garden_exp.Value = 0;
            return;
        }
        bool isHome = moduleMap.IsHomeMap(), isGarden = moduleMap.IsGardenMap() || moduleMap.IsNPCGardenMap(),
            isLiked = moduleOtherUser.GetPraisedFriendById(host.gId);
        btn_exp.SetActive(isHome);
        btn_garden_lvl.SetActive(isGarden);
        bar_garden_exp.Node.SetActive(isGarden);
        // The way to the player's own garden is offered only from a garden, and only when the
        // player has garden data.
        btn_back_garden.SetActive(isGarden && moduleGarden.GetBaseData() is not null);
        btn_train.SetActive(isHome && moduleOtherUser.GetOtherTrainIsOpen());
        btn_freighter.SetActive(isHome && moduleOtherUser.GetOtherFreighterIsOpen());
        ShowFriendship(host);
        // In the town exactly one of the two like buttons shows; in a garden neither does.
        btn_praise.SetActive(!isGarden && !isLiked);
        obj_praise.SetActive(!isGarden && isLiked);
        lbl_praise_count.Node.SetActive(!isGarden);
        if (isGarden) ShowGarden();
        lbl_name.Value = host.name;
        lbl_level.Value = $"{host.level}";
        lbl_praise_count.Value = UtilsFunc.GetNumText(host.liked);
        lbl_exp_tips.Value = UtilsFunc.I18n(isGarden ? "ui.visit.gardenlevel" : "ui.visit.level", host.name,
            isGarden ? moduleOtherUser.GetOtherBaseData()?.level ?? 0 : host.level);
        head_icon.SetFace(host.icon);
        ShowInvitation();
    }

    void ShowFriendship(RespCommon.OtherAccount host)
    {
        // The tap handler is set anew on each refresh because it captures this host and hasAsked.
        // A greyed button still answers, with a tip instead of a second request.
        bool isFriend = moduleFriend.GethasFriendById(host.gId), hasAsked = moduleFriend.GetSendApplyById(host.gId);
        btn_delete.SetActive(isFriend);
        btn_add.SetActive(!isFriend && host.gId != QMConfig.ACCOUNT_NPC);
        btn_add.Grey(hasAsked);
        btn_add.OnTap(() =>
        {
            if (hasAsked) moduleView.ShowStaticTipsWithId("ui.friend.applied");
            else moduleFriend.ApplyFriend(host.gId, isFull: true).Forget();
        });
    }

    /// <summary>Shows the level of the host's garden. At the last level the bar is full.</summary>
    void ShowGarden()
    {
        if (moduleOtherUser.GetOtherBaseData() is not { } garden) return;
        int from = moduleGarden.GetLevelUpExp(garden.level), to = moduleGarden.GetLevelUpExp(garden.level + 1);
        lbl_garden_lvl.Value = $"{garden.level}";
        // The bar shows progress within the level: with 100 for this level, 300 for the next and
        // 150 earned, (150 - 100) / 200 gives 0.25. The first case also prevents a division by
        // zero, and the cast prevents an integer division.
        bar_garden_exp.Value = to <= from ? 1 : (garden.effectiveExp - from) / (float)(to - from);
    }

    // ---- a chair in the player's guild

    void ShowInvitation()
    {
        // Each redraw drops the pending timer first, so at most one runs however many events
        // arrive.
        StopTimer();
        // The pattern also rules out a null account, which the later uses of account! rely on.
        bool isPossible = moduleGuild.IsJoined() && moduleOtherUser.account is { gId: not QMConfig.ACCOUNT_NPC };
        btn_invite.SetActive(isPossible);
        if (!isPossible) return;
        var reason = moduleGuild.CheckInvitePlayer(moduleOtherUser.account!);
        badge.SetData(moduleGuild.GetGuildBadgeOrDefault(), moduleGuild.GetGuildLevel());
        btn_invite.Grey(reason != ModuleGuild.Reason.None);
        // Only this reason runs out with time, so only it needs a timer to redraw the button.
        if (reason != ModuleGuild.Reason.Invited) return;
        int left = moduleGuild.GetCanInviteTime(moduleOtherUser.account!.gId) - Now;
        // With the end at 1000 and Now at 940 the delay is 60. An end already past, such as 5 ago,
        // gives 1 rather than a negative delay.
        _timerId = TimerManager.Instance.DelayCallFunc(_ =>
        {
            // This timer has fired, so its id is cleared before ShowInvitation calls StopTimer,
            // which would otherwise destroy it again.
            _timerId = -1;
            ShowInvitation();
        }, Math.Max(1, left));
    }

    void StopTimer()
    {
        if (_timerId >= 0) TimerManager.Instance.DestroyTimer(_timerId);
        _timerId = -1;
    }

    async Task Invite()
    {
        if (moduleOtherUser.account is not { } host) return;
        await Here(moduleOtherUser.AskForGuild(host));
        // AskForGuild updates the same host object, so a different reference means that the visit
        // ended or changed during the wait.
        if (moduleOtherUser.account != host) return;
        ShowInvitation();
        // The check runs on the guild data just loaded. The callback tests isShow because the
        // invitation window may finish after this menu is hidden, when a new timer would have
        // nobody to stop it.
        if (moduleGuild.CheckInvitePlayer(host) is not ModuleGuild.Reason.None and var reason) moduleGuild.ShowReason(reason);
        else GuildInviteView.Show(host.gId, host.name, () => { if (isShow) ShowInvitation(); });
    }
}

/// <summary>Says beside a badge what it was given for.</summary>
public sealed class AccountBadgeTips : Component
{
    public Node mask, trans_Bg, trans_InfoNode;
    public Text lblName, lblDesc;

    /// <summary>
    /// Keeps the last badge explained, even after the bubble is hidden.
    /// </summary>
    public string curBadgeId { get; private set; } = "";

    protected override void OnCreated() => mask.Closes(Node);

    /// <param name="target">Where the badge is.</param>
    /// <param name="bRight">Whether there is more room on the left of the badge.</param>
    public void SetData(string badgeId, Vector3 target, bool bRight)
    {
        // An id without a table row, as an empty place may have, leaves the bubble as it was.
        if (moduleTpl.GetAccountBadgeTpl(badgeId) is not { } row) return;
        curBadgeId = badgeId;
        Node.SetActive(true);
        lblName.Value = UtilsFunc.I18n(row.nameId);
        lblDesc.Value = UtilsFunc.I18n(row.unlockDescId);
        trans_Bg.Position = target;
        // Both nodes get the same sign, so bRight gives (-1, 1, 1) and mirrors them across the x
        // axis. It is set on each call, which undoes the mirroring of an earlier badge.
        trans_Bg.LocalScale = trans_InfoNode.LocalScale = new(bRight ? -1 : 1, 1, 1);
    }
}
