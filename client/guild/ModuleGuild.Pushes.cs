/*
 * Keeps the guild's state up to date from server pushes, and switches those pushes on and off. A
 * window calls CheckPush, which loads the whole state and then registers for news; CancelPush
 * starts a timer, and StopPush ends the news unless it is needed again. The handlers each read one
 * message, change the shared collections and counts, and raise events for the windows. Most
 * messages about entries first remove the old entry, so the chat and the inbox don't collect
 * duplicates. The last methods drop invitations and applications that have run out.
 */
using static Town.RespCommon;

namespace Town;

// News of the guild, which the server sends only while some window shows it.
public partial class ModuleGuild
{
    const int _CHAT_CLOSE_DELAY_TIME = 10;

    /// <summary>
    /// _receivingPush says whether the server has been told to send news, _needPush whether it is
    /// wanted. They differ while a request or the closing delay is under way. A timer id of -1
    /// means that no timer is set.
    /// </summary>
    bool _receivingPush, _needPush;
    int _pushTimerId = -1;

    [ForScripts] public bool IsReceivingPush() => _receivingPush;

    /// <summary>Asks for the guild's news, until a window calls <see cref="CancelPush"/>. Returns whether it will come.</summary>
    public async Task<bool> CheckPush()
    {
        _needPush = true;
        // While news still comes, nothing is reloaded and a running timer may go on: StopPush
        // finds _needPush set and gives up. Otherwise the full state is loaded before registering,
        // because the pushes only change what is already there.
        return _receivingPush || (await _GuildGetInfo() && await _RegistPush());
    }

    async Task<bool> _RegistPush()
    {
        _needPush = true;
        Stop(ref _pushTimerId);
        if (_receivingPush) return true;
        if (!await _GuildStartUpdate()) return false;
        _receivingPush = true;
        // A CancelPush during the request returned early, since _receivingPush was still false. It
        // is repeated here, or the news would go on with nobody wanting it.
        if (!_needPush) CancelPush();
        return true;
    }

    /// <summary>Stops the news a little later, unless a window asks for it again.</summary>
    public void CancelPush()
    {
        _needPush = false;
        if (!_receivingPush) return;
        Stop(ref _pushTimerId);
        _pushTimerId = TimerManager.Instance.DelayCallFunc(_ => StopPush().Forget(), _CHAT_CLOSE_DELAY_TIME);
    }

    async Task StopPush()
    {
        _pushTimerId = -1;
        // An open news window counts as a need even if it never called CheckPush.
        _needPush |= Array.Exists(GUIManager.AllOf<IGuildNews>(), static type => moduleView.GetLayout(type) is { isShow: true });
        // If the server doesn't confirm, _receivingPush stays true, in line with news that may
        // still come.
        if (_needPush || !await _GuildCloseUpdate()) return;
        _receivingPush = false;
        DispatchEvent(EVENT_GUILD_PUSH_CANCEL);
        // While the closing request ran, CheckPush saw _receivingPush still true and returned at
        // once. Only this second call loads the state again and registers anew.
        if (_needPush) await CheckPush(); // a window has asked for it meanwhile
    }

    static async Task<bool> _GuildStartUpdate() => await moduleNet.SendAsync(new ReqGuildStartUpdate());

    static async Task<bool> _GuildCloseUpdate() => await moduleNet.SendAsync(new ReqGuildCloseUpdate());

    // ---- members

    void _OnGuildMemberInfoUpdate(JObject? body)
    {
        const string OP = "guildMemberInfoUpdate协议";
        if (body?.ContainsKey("data") != true) Log.Error(OP + "不包含data字段，客户端无法处理，直接忽略");
        else if (body["data"] is not JObject data) Log.Error(OP + "的data字段不是Object，客户端无法处理，直接忽略");
        else if (!data.ContainsKey("accountId")) Log.Error(OP + "的data字段不包含accountId，客户端无法处理，直接忽略");
        else StoreMember(data);
    }

    /// <summary>Takes over news of a member. Of a known one only changes are sent, but always the garden and the wheel.</summary>
    void StoreMember(JObject data)
    {
        var old = GetMemberInfo((string)data["accountId"]!);
        if (old is not null)
        {
            // The message is laid over the known member, so fields it omits keep their values: a
            // message with only resRequestNum leaves resRequestTime alone. The three removed
            // fields are the exception, as an old value of theirs must not outlive the message.
            var whole = (JObject)Json.Token(old);
            foreach (string told in (string[])["gardenOpen", "gardenLevel", "lotteryTurntableOpen"]) whole.Remove(told);
            whole.Merge(data);
            data = whole;
        }
        var member = Json.Read<GuildMemberInfo>(data)!;
        // Reading made a new object, so old still holds the earlier values to compare with. For a
        // member who wasn't known there is nothing to compare, and no chat entry is made here.
        if (old is not null) FollowRequests(old, member);
        _dictMember[member.accountId] = member;
        DispatchEvent(EVENT_GUILD_MEMBER_UPDATE);
        DispatchEvent(EVENT_GUILD_GET_DETAIL);
    }

    /// <summary>Adds, changes or removes a member's requests in the chat.</summary>
    void FollowRequests(GuildMemberInfo old, GuildMemberInfo member)
    {
        bool IsResReq(GuildChatItem item) => item.IsResReq && item.resReq!.playerId == member.accountId;
        bool IsOrderReq(GuildChatItem item) => item.IsOrderReq && item.orderReq!.playerId == member.accountId;

        // A changed time means another request or none: from 500 to 900 the entry is replaced,
        // from 500 to 0 it is only removed. Just in the second case does the removal itself lower
        // the chat count and raise the event.
        if (member.resRequestTime != old.resRequestTime)
        {
            bool isOpen = member.resRequestTime > 0;
            _RemoveChat(IsResReq, changeChatNum: !isOpen, changeApplyNum: false, dispatchEvent: !isOpen);
            if (isOpen) AddChat(ResReqOf(member));
        }
        else if (member.resRequestNum != old.resRequestNum)
        {
            // Only the amount has changed, say from 2 to 3. A missing entry is added, an empty
            // request id removes it, and otherwise the entry is altered in place and keeps its
            // position in the chat.
            if (_chatList.Find(IsResReq) is not { } item) AddChat(ResReqOf(member));
            else if (member.resRequestId == "") RemoveChatMsg(item);
            else
            {
                item.resReq!.resRequestNum = member.resRequestNum;
                DispatchEvent(EVENT_GUILD_RESREQ_CHANGE, member.accountId, member.resRequestId);
            }
        }
        // A new help time with at least one help running replaces the order entry. With both at 0
        // the entry goes, whatever the time says. If the time is unchanged and one help is still
        // running, the entry stays.
        if (member.lastSetHelpTime != old.lastSetHelpTime && (member.shipHelp > 0 || member.freighterHelp > 0))
        {
            _RemoveChat(IsOrderReq, changeChatNum: true, changeApplyNum: false, dispatchEvent: false);
            AddChat(OrderReqOf(member));
        }
        else if (member is { shipHelp: 0, freighterHelp: 0 })
            _RemoveChat(IsOrderReq, changeChatNum: true, changeApplyNum: false, dispatchEvent: true);
    }

    void _OnGuildMemberRemove(JObject? body)
    {
        if (Json.Read<RespGuildMemberRemove>(body) is not { playerId: var playerId }) return;
        _RemoveChat(item => (item.IsOrderReq && item.orderReq!.playerId == playerId)
            || (item.IsResReq && item.resReq!.playerId == playerId),
            changeChatNum: true, changeApplyNum: false, dispatchEvent: true);
        Drop(playerId);
    }

    void Drop(string playerId)
    {
        // For an id that isn't in the dictionary no event is raised.
        if (!_dictMember.Remove(playerId)) return;
        DispatchEvent(EVENT_GUILD_MEMBER_UPDATE);
        DispatchEvent(EVENT_GUILD_GET_DETAIL);
    }

    // ---- the guild itself

    void _OnGuildSignUpdate(JObject? body)
    {
        if (_baseInfo is null || Json.Read<RespGuildSignUpdate>(body) is not { } news) return;
        // A count that the message leaves out is null and keeps its value: news with only chatNum
        // 4 changes neither msgNum nor applyNum.
        _baseInfo.chatNum = news.chatNum ?? _baseInfo.chatNum;
        _baseInfo.msgNum = news.msgNum ?? _baseInfo.msgNum;
        _baseInfo.applyNum = news.applyNum ?? _baseInfo.applyNum;
        DispatchEvent(EVENT_GUILD_CHAT_SIGN);
    }

    void _OnGuildBaseInfoToMember(JObject? body)
    {
        if (Json.Read<GuildSetting>(body?["data"]) is not { } sign) return;
        if (_baseInfo is { } own)
        {
            // The old values are kept before they are overwritten, so the badge and level events
            // come only when something really differs.
            string badge = own.badge;
            int level = own.level;
            own.applyLevel = sign.applyLevel;
            own.badge = sign.badge;
            own.level = sign.level;
            if (badge != sign.badge) DispatchEvent(EVENT_GUILD_BADGE_CHANGE);
            if (level != sign.level) DispatchEvent(EVENT_GUILD_LEVEL_CHANGE);
        }
        // The base info and the details each hold their own badge, level and applyLevel, so both
        // must be written. Either can be missing, and the other is still updated.
        if (_guildInfo is not { } guild) return;
        guild.desc = sign.desc;
        guild.badge = sign.badge;
        guild.lang = sign.lang;
        guild.level = sign.level;
        guild.status = sign.status;
        guild.applyLevel = sign.applyLevel;
        guild.retainRole = sign.retainRole;
        DispatchEvent(EVENT_GUILD_GET_DETAIL);
    }

    void _OnGuildBadgeUnlock(JObject? body)
    {
        if (Json.Read<RespGuildBadgeUnlock>(body) is { } news) _unlockedBadges.Add(news.badgeId);
    }

    /// <summary>The player was removed from the guild.</summary>
    void _OnGuildRemoveToPlayer(JObject? body)
    {
        // The old guild is forgotten before the server is asked for the new state, so the answer
        // isn't wiped afterwards.
        _HandleGuildLeave();
        _GuildGetBaseInfo(_baseInfo).Forget();
    }

    // ---- who comes in

    static bool IsInvitation(GuildChatItem item, string guildId) => item.IsInviteReceive && item.inviteReceive!.guildId == guildId;

    void _OnGuildInviteToPlayer(JObject? body)
    {
        if (Json.Read<GuildSelfInviteInfo>(body?["data"]) is not { } invitation) return;
        _dictInviteMe[invitation.guildId] = Now;
        var item = InvitationOf(invitation);
        // The inbox count tells whether this guild had invited the player before: if 5 entries
        // become 4 by the removal, it is a repeat. The count must therefore be taken before
        // _RemoveInbox and compared before the new item goes in. Both removals are silent, as the
        // events follow once the lists are complete.
        int before = _inboxList.Count;
        _RemoveChat(old => IsInvitation(old, invitation.guildId), changeChatNum: false, changeApplyNum: false, dispatchEvent: false);
        _RemoveInbox(old => IsInvitation(old, invitation.guildId), changeMsgNum: false, dispatchEvent: false);
        bool isAgain = _inboxList.Count < before;
        Insert(item);
        _inboxList.Insert(0, item);
        DispatchEvent(EVENT_GUILD_CHAT_UPDATE);
        DispatchEvent(EVENT_GUILD_INBOX_UPDATE);
        // A repeated invitation replaces the first one. It only counts as new if that had been read.
        if (!isAgain || GetMsgNum() == 0) ChangeMsgNum(1);
        // The same rule for the chat: a repeat with 2 unread leaves 2, and a repeat with 0 unread
        // gives 1.
        if (!isAgain || GetChatNum() == 0) ChangeChatNum(1);
    }

    void _OnGuildInviteRemoveToPlayer(JObject? body)
    {
        if (Json.Read<RespGuildToPlayer>(body) is { } news) DropInvitation(news.guildId);
    }

    void DropInvitation(string guildId)
    {
        _dictInviteMe.Remove(guildId);
        _RemoveExpiredDictInviteMe();
        // Unlike the silent replacement of a repeated invitation, this one is gone for good, so
        // the counts and the windows must follow.
        _RemoveChat(item => IsInvitation(item, guildId), changeChatNum: true, changeApplyNum: false, dispatchEvent: true);
        _RemoveInbox(item => IsInvitation(item, guildId), changeMsgNum: true, dispatchEvent: true);
    }

    void _OnGuildInviteRemove(JObject? body)
    {
        if (Json.Read<RespGuildInviteRemove>(body) is { } news) _dictInvite.Remove(news.playerId);
    }

    void _OnGuildApplyAgreeToPlayer(JObject? body)
    {
        _OnGuildApplyRemoveToPlayer(body);
        // Null takes over the server's unread count instead of keeping the known one, unlike after
        // a removal from the guild.
        _GuildGetBaseInfo(null).Forget();
    }

    void _OnGuildApplyRemoveToPlayer(JObject? body)
    {
        if (Json.Read<RespGuildToPlayer>(body) is { } news) DropApplication(news.guildId);
    }

    void DropApplication(string guildId)
    {
        _dictApply.Remove(guildId);
        // The player's own application leaves the inbox without changing its unread count.
        _RemoveInbox(item => item.IsApplySend && item.applySend!.guildId == guildId, changeMsgNum: false, dispatchEvent: true);
    }

    static bool IsApplication(GuildChatItem item, string playerId) => item.IsApplyReceive && item.applyReceive!.accountId == playerId;

    void _OnGuildApplyUpdate(JObject? body)
    {
        if (!CanEditApply() || Json.Read<GuildApplyInfo>(body?["data"]) is not { } applicant) return;
        // An older entry of the same applicant goes silently, so the chat holds one for each and
        // the windows redraw once, after the insertion.
        _RemoveChat(item => IsApplication(item, applicant.accountId), changeChatNum: false, changeApplyNum: false, dispatchEvent: false);
        Insert(ApplicationOf(applicant));
        DispatchEvent(EVENT_GUILD_CHAT_UPDATE);
        ChangeApplyNum(1);
    }

    /// <summary>An application has gone. If it was withdrawn while the player reads the chat, it stays there and is marked so.</summary>
    void _OnGuildApplyRemove(JObject? body)
    {
        if (Json.Read<RespGuildApplyRemove>(body) is not { } news) return;
        string playerId = news.playerId;
        // An application that ended in any other way, or while the chat is closed, is taken out
        // and the count of applications follows.
        if (news.type != QMConfig.GUILD_APPLY_REMOVE_UNDO
                || moduleView.GetLayout(LayoutType.GuildChatView) is not { isShow: true })
            DropApplicant(playerId);
        else
            foreach (var item in _chatList.Where(item => IsApplication(item, playerId))) item.applyReceive!.undo = true;
    }

    void DropApplicant(string playerId) =>
        _RemoveChat(item => IsApplication(item, playerId), changeChatNum: false, changeApplyNum: true, dispatchEvent: true);

    // ---- what has run out

    void _RemoveExpiredDictInvite() => RemoveExpired(_dictInvite, GuildInviteCD);

    void _RemoveExpiredDictInviteMe() => RemoveExpired(_dictInviteMe, GuildInviteCD);

    void _RemoveExpiredDictApply() => RemoveExpired(_dictApply, GuildApplyCD);

    static void RemoveExpired(Dictionary<string, int> times, int valid)
    {
        // An entry ends exactly when its time is up: stored at 1000 with 60 valid, it stays at
        // 1059 and goes at 1060. The ids are copied to an array first, so nothing is removed while
        // the query still reads the dictionary.
        foreach (string id in times.Where(entry => entry.Value + valid <= Now).Select(static entry => entry.Key).ToArray()) times.Remove(id);
    }
}
