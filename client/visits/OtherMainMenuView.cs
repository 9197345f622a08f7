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
    int _timerId = -1;

    static ModuleOtherUser OtherUser => ZOZire.moduleOtherUser;

    static ModuleFriend Friends => ZOZire.moduleFriend;

    static ModuleGuild Guild => ZOZire.moduleGuild;

    public override bool IsStaticDepth => true;

    protected override void OnCreated()
    {
        btn_back.OnTap(static () => OtherUser.BackToSelfMap(isGarden: false));
        btn_back_garden.OnTap(static () => OtherUser.BackToSelfMap(isGarden: true));
        btn_praise.OnTap(static () => OtherUser.PraiseFriend(OtherUser.account?.gId ?? ""));
        obj_praise.OnTap(static () => ZOZire.moduleView.ShowStaticTipsWithId("ui.visit.liked"));
        btn_friend.OnTap(static () => FriendView.Show(QMConfig.FRIEND_TYPE_FRIEND));
        btn_delete.OnTap(static () =>
        {
            if (OtherUser.account is { } host)
                DeleteFriendView.PartWith(host.name, () => Friends.DeleteFriend(host.gId, isViewing: true).Forget());
        });
        btn_train.OnTap(OtherUser.GoOtherTrain);
        btn_freighter.OnTap(OtherUser.GoOtherFreighter);
        btn_exp.OnTap(ShowLevel);
        btn_garden_lvl.OnTap(ShowLevel);
        btn_invite.OnTap(Invite);
    }

    public override void OnShow()
    {
        layout_rect.Rect.OffsetMin = Vector2.Zero;
        layout_rect.Rect.OffsetMax = Vector2.Zero;
        GUIManager.Instance.HUDController?.HideOldRefusals();
        Listen(OtherUser, ModuleOtherUser.EVENT_OTHER_INFO_UPDATE, _OnRefresh);
        Listen(Friends, ModuleFriend.EVENT_FRIENDINFO_UPDATE, _OnRefresh);
        Listen(Guild, ModuleGuild.EVENT_GUILD_BASE_UPDATE, ShowInvitation);
        objTips.Node.SetActive(false);
        obj_exp_tips.SetActive(false);
        ShowBadges();
        _Refresh();
        if (Guild.IsJoined()) LearnRole().Forget();
    }

    /// <summary>Loads the player's guild, without which it isn't known whether they may invite the host.</summary>
    async Task LearnRole()
    {
        if (await Here(Guild.CheckPush())) ShowInvitation();
    }

    public override void OnHide()
    {
        StopTimer();
        _levelRead.Stop();
        Guild.CancelPush();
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
        int places = ZOZire.Settings.OtherBadgeMaxCount;
        var badges = OtherUser.GetOtherBadgeList();
        var times = OtherUser.GetOtherBadgeUnlockTimes();
        gvBadge.Show<AccountBadgeShowItem>(places, (cell, index) =>
        {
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
        if (OtherUser.account is not { } host)
        {
            lbl_name.Value = lbl_level.Value = lbl_exp_tips.Value = lbl_praise_count.Value = lbl_garden_lvl.Value = "";
            bar_garden_exp.Value = 0;
            return;
        }
        var map = ZOZire.moduleMap;
        bool isHome = map.IsHomeMap(), isGarden = map.IsGardenMap() || map.IsNPCGardenMap(),
            isLiked = OtherUser.GetPraisedFriendById(host.gId);
        btn_exp.SetActive(isHome);
        btn_garden_lvl.SetActive(isGarden);
        bar_garden_exp.Node.SetActive(isGarden);
        btn_back_garden.SetActive(isGarden && ZOZire.moduleGarden.GetBaseData() is not null);
        btn_train.SetActive(isHome && OtherUser.GetOtherTrainIsOpen());
        btn_freighter.SetActive(isHome && OtherUser.GetOtherFreighterIsOpen());
        ShowFriendship(host);
        btn_praise.SetActive(!isGarden && !isLiked);
        obj_praise.SetActive(!isGarden && isLiked);
        lbl_praise_count.Node.SetActive(!isGarden);
        if (isGarden) ShowGarden();
        lbl_name.Value = host.name;
        lbl_level.Value = $"{host.level}";
        lbl_praise_count.Value = UtilsFunc.GetNumText(host.liked);
        lbl_exp_tips.Value = UtilsFunc.I18n(isGarden ? "ui.visit.gardenlevel" : "ui.visit.level", host.name,
            isGarden ? OtherUser.GetOtherBaseData()?.level ?? 0 : host.level);
        head_icon.SetFace(host.icon);
        ShowInvitation();
    }

    void ShowFriendship(RespCommon.OtherAccount host)
    {
        bool isFriend = Friends.GethasFriendById(host.gId), hasAsked = Friends.GetSendApplyById(host.gId);
        btn_delete.SetActive(isFriend);
        btn_add.SetActive(!isFriend && host.gId != QMConfig.ACCOUNT_NPC);
        btn_add.Grey(hasAsked);
        btn_add.OnTap(() =>
        {
            if (hasAsked) ZOZire.moduleView.ShowStaticTipsWithId("ui.friend.applied");
            else Friends.ApplyFriend(host.gId, isFull: true).Forget();
        });
    }

    /// <summary>Shows the level of the host's garden. At the last level the bar is full.</summary>
    void ShowGarden()
    {
        if (OtherUser.GetOtherBaseData() is not { } garden) return;
        int from = ZOZire.moduleGarden.GetLevelUpExp(garden.level), to = ZOZire.moduleGarden.GetLevelUpExp(garden.level + 1);
        lbl_garden_lvl.Value = $"{garden.level}";
        bar_garden_exp.Value = to <= from ? 1 : (garden.effectiveExp - from) / (float)(to - from);
    }

    // ---- a chair in the player's guild

    void ShowInvitation()
    {
        StopTimer();
        bool isPossible = Guild.IsJoined() && OtherUser.account is { gId: not QMConfig.ACCOUNT_NPC };
        btn_invite.SetActive(isPossible);
        if (!isPossible) return;
        var reason = Guild.CheckInvitePlayer(OtherUser.account!);
        badge.SetData(Guild.GetGuildBadgeOrDefault(), Guild.GetGuildLevel());
        btn_invite.Grey(reason != ModuleGuild.Reason.None);
        if (reason != ModuleGuild.Reason.Invited) return;
        int left = Guild.GetCanInviteTime(OtherUser.account!.gId) - (int)ZOZire.moduleNet.sysTime;
        _timerId = TimerManager.Instance.DelayCallFunc(_ =>
        {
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
        if (OtherUser.account is not { } host) return;
        await Here(OtherUser.AskForGuild(host));
        if (OtherUser.account != host) return;
        ShowInvitation();
        if (Guild.CheckInvitePlayer(host) is not ModuleGuild.Reason.None and var reason) Guild.ShowReason(reason);
        else GuildInviteView.Show(host.gId, host.name, () => { if (isShow) ShowInvitation(); });
    }
}

/// <summary>Says beside a badge what it was given for.</summary>
public sealed class AccountBadgeTips : Component
{
    public Node mask, trans_Bg, trans_InfoNode;
    public Text lblName, lblDesc;

    public string curBadgeId { get; private set; } = "";

    protected override void OnCreated() => mask.Closes(Node);

    /// <param name="target">Where the badge is.</param>
    /// <param name="bRight">Whether there is more room on the left of the badge.</param>
    public void SetData(string badgeId, Vector3 target, bool bRight)
    {
        if (ZOZire.moduleTpl.GetAccountBadgeTpl(badgeId) is not { } row) return;
        curBadgeId = badgeId;
        Node.SetActive(true);
        lblName.Value = UtilsFunc.I18n(row.nameId);
        lblDesc.Value = UtilsFunc.I18n(row.unlockDescId);
        trans_Bg.Position = target;
        trans_Bg.LocalScale = trans_InfoNode.LocalScale = new(bRight ? -1 : 1, 1, 1);
    }
}
