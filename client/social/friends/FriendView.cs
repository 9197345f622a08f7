/*
 * Shows the friends window, one page for each kind of person, and the rows on those pages. Opening
 * it leads from SetData, which loads the friends, to SetSelect, which picks a page, and on to
 * Refresh, which draws it. Refresh has to wait for lists and portraits, so _tab holds the chosen
 * page and is compared after both waits; a page that was left meanwhile isn't drawn. Events of the
 * friend and guild modules redraw the open page through RefreshOpen. A row picks its buttons by
 * its page and passes taps to ModuleFriend, whose events bring the changes back here.
 */
namespace Town;

/// <summary>Friends, those who want to be, those who could be, and those who need a hand. Each list has a page.</summary>
public sealed class FriendView : LayoutBase, IGuildNews
{
    public Node mask, btn_close, btn_help, btn_invite, obj_message_new, obj_nofriend, obj_recommend_remaintime, gifts, gifts2;
    public GridView[] gridviews_friend;
    public ToggleTag[] toggles;
    public Node[] objs_friend;
    public Text lbl_message_count1, lbl_message_count2, lbl_message_new, lbl_friend_desc, lbl_giving_count, lbl_accpet_count,
        lbl_giving_count2, lbl_accpet_count2, lbl_recommend_remaintime;
    public GuildItemBadge badge;

    /// <summary>
    /// Replaced as a whole by Refresh. The grid's callback reads this field and not a copy, so a
    /// row that is filled later takes its person from the newest list.
    /// </summary>
    List<FriendData> _friendDataList = [];
    /// <summary>
    /// The open page as a FRIEND_TYPE index, or -1 while none is chosen: from SetData until
    /// SetSelect, and after the window was hidden.
    /// </summary>
    int _tab = -1;

    public static void Show(int index) => Open<FriendView>(view => view.SetData(index).Forget());

    [Sample("friends")] static void ShowFriends() => Show(QMConfig.FRIEND_TYPE_FRIEND);

    [Sample("at-the-door")] static void ShowDoor() => Show(QMConfig.FRIEND_TYPE_WAIT);

    [Sample("new-faces")] static void ShowFaces() => Show(QMConfig.FRIEND_TYPE_RECOMMEND);

    public override void OnShow()
    {
        // A change in one list can be seen on all pages.
        Listen(moduleFriend, ModuleFriend.EVENT_FRIENDINFO_UPDATE, (_, param) => { if (param is [int] && _tab >= 0) RefreshOpen(_tab); });
        Listen(moduleFriend, ModuleFriend.EVENT_REFRESH_NEWTAG, ShowNewCount);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_MEMBER_UPDATE, () => RefreshOpen(QMConfig.FRIEND_TYPE_GUILD));
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BADGE_CHANGE, ShowBadge);
        btn_help.OnTap(static () => HelpItemView.Show("ui.friend.help"));
        btn_invite.OnTap(static () =>
        {
            // A full list of friends gives the reason at once, instead of letting the player type
            // a code in vain.
            if (moduleFriend.IsFull) moduleFriend.ShowFriendApplyResult(QMConfig.FRIEND_APPLY_RESULT_MAX);
            else InviteFriendView.Show();
        });
        foreach (var counters in (ReadOnlySpan<Node>)[gifts, gifts2])
            counters.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.gift.how"));
        for (int i = 0; i < toggles.Length; i++)
        {
            // The handler needs its own copy. All handlers would share i, which equals
            // toggles.Length once the loop has ended.
            int tab = i;
            toggles[i].obj.OnTap(() => SetSelect(tab));
        }
        obj_message_new.OnTap(() => SetSelect(QMConfig.FRIEND_TYPE_WAIT));
        // The FRIEND_TYPE numbers index toggles, objs_friend and gridviews_friend alike, so the
        // three arrays must keep the same order.
        toggles[QMConfig.FRIEND_TYPE_GUILD].obj.SetActive(moduleGuild.IsJoined());
        badge.Node.SetActive(moduleGuild.IsJoined());
        if (!moduleGuild.IsJoined()) return;
        ShowBadge();
        moduleGuild.CheckPush().Forget();
    }

    public override void OnHide()
    {
        // A Refresh that is still waiting finds that its page is no longer chosen and stops before
        // it draws.
        _tab = -1;
        // Rows shown as new were only noted while the window was open; now the server is told that
        // they have been seen.
        moduleFriend.SendFriendRemoveNewTag().Forget();
        moduleGuild.CancelPush();
    }

    public async Task SetData(int index)
    {
        // With no page chosen, change events redraw nothing while the friends are being loaded.
        _tab = -1;
        foreach (var page in objs_friend) page.SetActive(false);
        ShowEmpty("ui.friend.getting");
        PointTo(index);
        ShowNewCount();
        await Here(moduleFriend.GetFriendData());
        // The player may have tapped a toggle during the loading. Then _tab is 0 or more, and that
        // choice stands instead of the page asked for at first.
        if (_tab < 0) SetSelect(index);
    }

    void ShowEmpty(string text)
    {
        obj_nofriend.SetActive(true);
        lbl_friend_desc.Value = UtilsFunc.I18n(text);
    }

    /// <summary>Turns the signpost to a page, and shows the way to new friends that belongs there.</summary>
    void PointTo(int index)
    {
        for (int i = 0; i < toggles.Length; i++) toggles[i].Show(i == index);
        btn_invite.SetActive(index is not (QMConfig.FRIEND_TYPE_RECOMMEND or QMConfig.FRIEND_TYPE_GUILD));
        // With no time left the countdown stays hidden, since Refresh is about to load new faces;
        // it shows the countdown again when they are there.
        obj_recommend_remaintime.SetActive(index == QMConfig.FRIEND_TYPE_RECOMMEND && moduleFriend.GetRecommendRemainTime() > 0);
        ShowTimeLeft();
    }

    public void SetSelect(int index)
    {
        // Must be set before Refresh starts, which compares its page with this field after
        // waiting.
        _tab = index;
        PointTo(index);
        // Clears the marks of those whom an earlier look has shown, before the rows are drawn.
        // Somebody seen as new on the waiting page has no mark when the player comes back to it.
        moduleFriend.RemoveNewTag();
        Refresh(index).Forget();
    }

    /// <summary>Shows what has changed in a list, unless it is that of the new faces and they are still on their way.</summary>
    void RefreshOpen(int index)
    {
        // While new faces are loading their page is hidden, and the Refresh that loads them will
        // draw it anyway. A redraw from here doesn't load any, which keeps an event from setting
        // off another request.
        if (index == _tab && (index != QMConfig.FRIEND_TYPE_RECOMMEND || objs_friend[QMConfig.FRIEND_TYPE_RECOMMEND].Active))
            Refresh(index, mayAsk: false).Forget();
    }

    /// <param name="mayAsk">Whether new faces may be loaded: once for each look at them, or an empty answer would repeat for ever.</param>
    public async Task Refresh(int index, bool mayAsk = true)
    {
        // New faces are loaded only when the countdown of the present ones has run out; with 1
        // second or more left the known list is drawn again.
        if (index == QMConfig.FRIEND_TYPE_RECOMMEND && mayAsk && moduleFriend.GetRecommendRemainTime() < 1)
        {
            for (int i = 0; i < objs_friend.Length; i++) objs_friend[i].SetActive(false);
            ShowEmpty("ui.friend.getting");
            await Here(moduleFriend.GetRecommendList());
            // Another page was chosen during the loading and has its own Refresh, which this one
            // must not overwrite.
            if (_tab != index) return;
        }
        await Here(RawImageExtension.FetchFaces(moduleFriend.GetFriendDateByType(index)?.Select(static person => person.icon) ?? []));
        if (_tab != index) return;
        // Read again rather than kept from before the portraits were fetched, because people can
        // have come or gone during that wait.
        _friendDataList = moduleFriend.GetFriendDateByType(index) ?? [];
        bool isEmpty = _friendDataList.Count == 0;
        obj_nofriend.SetActive(isEmpty);
        if (isEmpty) ShowEmpty(QMConfig.FRIEND_TYPE_LANGUAGE_LIST[index]);
        // An empty page stays hidden too, so that the text set by ShowEmpty stands alone.
        for (int i = 0; i < objs_friend.Length; i++) objs_friend[i].SetActive(i == index && !isEmpty);
        obj_recommend_remaintime.SetActive(index == QMConfig.FRIEND_TYPE_RECOMMEND);
        ShowTimeLeft();
        // More presents given than the limit allows would make the rest negative; it is shown as
        // 0. The other counter reads, for 3 accepted of 20, "3/20".
        string left = $"{Math.Max(0, moduleFriend.GetGivingRemainTimes())}",
            got = $"{moduleFriend.GetAcceptGiftCount()}/{Settings.FriendGiftAccept}";
        lbl_giving_count.Value = lbl_giving_count2.Value = left;
        lbl_accpet_count.Value = lbl_accpet_count2.Value = got;
        if (!isEmpty)
            QuickTaps.KeepAim<FriendItem>(static row => row.Id, () => gridviews_friend[index]
                .Show<FriendItem>(_friendDataList.Count, (row, i) => row.SetData(_friendDataList[i], i, index)));
        ShowNewCount();
        // Only the look changes here. The tap handler checks the limit itself and explains it.
        btn_invite.Grey(moduleFriend.IsFull);
    }

    void ShowNewCount()
    {
        // The count comes as text. "3" is shown as it is, while "0" becomes an empty label.
        lbl_message_count1.Value = lbl_message_count2.Value = moduleFriend.GetWaitFriendCount() is not "0" and var waiting ? waiting : "";
        lbl_message_new.Value = moduleFriend.GetNewApplyCount(out int count);
        obj_message_new.SetActive(count > 0);
    }

    void ShowBadge()
    {
        // The badge stands in the window and also in the rows of the guild page, so that page is
        // redrawn when it is open.
        badge.SetData(moduleGuild.GetGuildBadgeOrDefault(), moduleGuild.GetGuildLevel());
        RefreshOpen(QMConfig.FRIEND_TYPE_GUILD);
    }

    /// <summary>
    /// Only the text counts down. When the time is up the faces stay until the player chooses their
    /// page again.
    /// </summary>
    public override void UpdatePerSecond() => ShowTimeLeft();

    void ShowTimeLeft()
    {
        if (obj_recommend_remaintime.Active)
            lbl_recommend_remaintime.Value = UtilsFunc.formatH2M2S2Timer(moduleFriend.GetRecommendRemainTime());
    }
}

/// <summary>Somebody in one of the lists, with what can be done there.</summary>
public sealed class FriendItem : Component
{
    public Image image_portrait, iamge_gift;
    public Node btn_close, obj_need_help, obj_new_tag, btn_send_gift, btn_accpet, btn_invite, obj_sended, btn_visit_home,
        obj_npc_new_home, obj_turntable;
    public Text lbl_account_name, lbl_level, lbl_wait;
    public GuildItemBadge badge;

    public string Id { get; private set; } = "";

    public void SetData(FriendData data, int index, int type)
    {
        // Handlers of the row read Id when they are tapped, so it has to match the person shown.
        Id = data.accountId;
        Node[] options =
            [btn_send_gift, btn_accpet, btn_invite, obj_sended, lbl_wait.Node, btn_close, obj_new_tag, badge.Node, obj_npc_new_home];
        // The branches below only turn on what they need. Without this, a row filled a second time
        // would keep the buttons of the person before.
        foreach (var option in options) option.SetActive(false);
        image_portrait.SetFace(data.icon);
        lbl_account_name.Value = data.name;
        lbl_level.Value = $"{data.level}";
        obj_turntable.SetActive(data.lotteryTurntableOpen == QMConfig.COMMON_FUNC_STATUS_UNLOCK);
        obj_need_help.SetActive(ModuleFriend.NeedsHelp(data));
        switch (type)
        {
            // The waiting list begins with those at the door, followed by those whom the player
            // has asked. With an agree count of 2, rows 0 and 1 can be accepted, and row 2 onwards
            // waits for a reply.
            case QMConfig.FRIEND_TYPE_WAIT when index < moduleFriend.GetDictAgreeCount(): ShowAtDoor(data); break;
            case QMConfig.FRIEND_TYPE_WAIT: ShowAsked(data); break;
            case QMConfig.FRIEND_TYPE_FRIEND: ShowFriend(data); break;
            case QMConfig.FRIEND_TYPE_RECOMMEND: ShowNewFace(data); break;
            case QMConfig.FRIEND_TYPE_GUILD:
                badge.Node.SetActive(true);
                badge.SetData(moduleGuild.GetGuildBadgeOrDefault(), moduleGuild.GetGuildLevel());
                ShowPresent(data);
                break;
        }
        btn_visit_home.OnTap(Visit);
        obj_turntable.OnTap(Visit);
        if (Id == QMConfig.ACCOUNT_NPC) Node.OnTap((Action?)null); // Granny Lull has no card
        else Node.OnTap(() => AccountOtherInfoView.Show(Id));
    }

    void Wait(string text)
    {
        lbl_wait.Node.SetActive(true);
        lbl_wait.Value = UtilsFunc.I18n(text);
    }

    /// <summary>
    /// One button with a meaning for each kind of row: it refuses somebody at the door, withdraws a
    /// request or parts with a friend.
    /// </summary>
    void ShowCross(Action onTap)
    {
        btn_close.SetActive(true);
        btn_close.OnTap(onTap);
    }

    /// <summary>Shows somebody who wants to be a friend.</summary>
    void ShowAtDoor(FriendData data)
    {
        btn_accpet.SetActive(true);
        btn_accpet.Grey(moduleFriend.IsFull);
        btn_accpet.OnTap(() =>
        {
            // Checked again at the tap, since the list of friends may have filled up after the row
            // was drawn.
            if (moduleFriend.IsFull) moduleFriend.ShowFriendApplyResult(QMConfig.FRIEND_APPLY_RESULT_MAX);
            else moduleFriend.AgreeFriend(data.accountId, data.name).Forget();
        });
        ShowCross(() => moduleFriend.RefuseFriend(data.accountId).Forget());
        if (!moduleFriend.GetNewApply(data.accountId)) return;
        obj_new_tag.SetActive(true);
        // The mark for new people takes precedence over the sign for help, which SetData has set
        // before.
        obj_need_help.SetActive(false);
        // Only noted, so the mark outlasts redraws of the open page. It goes when a page is chosen
        // or the window closes.
        moduleFriend.AddNeedRemoveNewSign(data.accountId);
    }

    /// <summary>Shows somebody whom the player has asked to be a friend.</summary>
    void ShowAsked(FriendData data)
    {
        Wait("ui.friend.waitreply");
        ShowCross(() => DeleteFriendView.Show(UtilsFunc.I18n("ui.title.friend.cancel"), UtilsFunc.I18n("ui.certain.cancel"),
            () => moduleFriend.CancelFriend(data.accountId).Forget()));
    }

    void ShowFriend(FriendData data)
    {
        // Granny can't be removed or given a present, so her row ends with the sign for a changed
        // home.
        if (data.accountId == QMConfig.ACCOUNT_NPC)
        {
            obj_npc_new_home.SetActive(moduleFriend.GetNewNPCHomeMapVersion());
            return;
        }
        ShowCross(() => DeleteFriendView.PartWith(data.name, () => moduleFriend.DeleteFriend(data.accountId, isViewing: false).Forget()));
        ShowPresent(data);
    }

    void ShowPresent(FriendData data)
    {
        // The sign for a given present and the button to give one exclude each other.
        bool hasOne = moduleFriend.GetSendedGift(data.accountId);
        obj_sended.SetActive(hasOne);
        obj_sended.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.gift.arrived"));
        btn_send_gift.SetActive(!hasOne);
        btn_send_gift.Grey(moduleFriend.GetGivingRemainTimes() < 1);
        btn_send_gift.OnTap(() =>
        {
            if (moduleFriend.GetGivingRemainTimes() < 1) moduleView.ShowStaticTipsWithId("ui.gift.sended");
            else moduleFriend.SendGiftToFriend(data.accountId).Forget();
        });
    }

    void ShowNewFace(FriendData data)
    {
        // An open request is checked first, then friendship; the button to invite is left for
        // those with neither.
        if (moduleFriend.GetSendApplyById(data.accountId)) Wait("ui.friend.sended");
        else if (moduleFriend.GethasFriendById(data.accountId)) Wait("ui.friend.added");
        else
        {
            btn_invite.SetActive(true);
            btn_invite.Grey(moduleFriend.IsFull);
            // Here isFull means that the id is complete, not that the list is full. ApplyFriend
            // checks the limit and shows the reason.
            btn_invite.OnTap(() => moduleFriend.ApplyFriend(data.accountId, isFull: true).Forget());
        }
    }

    /// <summary>Visits this person, unless their town is on the screen already.</summary>
    void Visit()
    {
        GUIManager.Instance.HideLayout(LayoutType.FriendView);
        // Somebody whose home is already on the screen needs no loading, so only the window
        // closes. From a garden the visit still goes ahead and leads to the home.
        if (moduleOtherUser.account?.gId != Id || moduleMap.IsGardenMap() || moduleMap.IsNPCGardenMap())
            moduleOtherUser.ViewHomeMap(Id, null, isGarden: false);
    }
}
