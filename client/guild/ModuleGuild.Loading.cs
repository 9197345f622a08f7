/*
 * Loads the state of the player's guild and rebuilds the collections of ModuleGuild from it.
 * _GuildGetBaseInfo fetches the base info and goes on to _GuildGetInfo only while pushes are being
 * received. _GuildGetInfo fetches the details, empties the collections, lets the Store methods
 * refill them, drops what has expired, sorts, and raises the events last. The small factory
 * methods turn server records into chat items, and some of the push handlers use them too.
 */
using static Town.RespCommon;

namespace Town;

// Takes over what the server says about the player's guild as a whole.
public partial class ModuleGuild
{
    static GuildChatItem Item(int type, int time, GuildChatData data) => new() { type = type, time = time, data = data };

    static GuildChatItem ResReqOf(GuildMemberInfo member) =>
        Item(QMConfig.GUILD_CHAT_TYPE_RESREQ, member.resRequestTime, new GuildChatDataResReq().From(member));

    static GuildChatItem OrderReqOf(GuildMemberInfo member) =>
        Item(QMConfig.GUILD_CHAT_TYPE_ORDEREQ, member.lastSetHelpTime, new GuildChatDataOrderReq().From(member));

    static GuildChatItem ApplicationOf(GuildApplyInfo info) =>
        Item(QMConfig.GUILD_CHAT_TYPE_APPLY_RECEIVE, info.applyTime, new GuildChatDataApplyRecive().From(info));

    static GuildChatItem InvitationOf(GuildSelfInviteInfo info) =>
        Item(QMConfig.GUILD_CHAT_TYPE_INVITE_RECEIVE, info.inviteTime, new GuildChatDataInviteReceive().From(info));

    static GuildChatItem SwapOf(ExBoardGuildShare share, GuildMemberInfo member) =>
        Item(QMConfig.GUILD_CHAT_TYPE_EXBOARD, share.time, new GuildChatDataExBoard().From(share, member));

    /// <param name="oldInfo">What was known before, to keep its number of unread letters; null to take the server's.</param>
    async Task<bool> _GuildGetBaseInfo(RespGuildGetBaseInfo? oldInfo)
    {
        // No answer gives false. An unreadable one gives true and leaves _baseInfo as it was.
        if (await moduleNet.SendAsync<JObject>(new ReqGuildGetBaseInfo()) is not { } answer) return false;
        if (Json.Read<RespGuildGetBaseInfo>(answer) is not { } reply) return true; // whoever can't read it plays without a Circle
        _baseInfo = reply;
        if (oldInfo is not null) reply.msgNum = oldInfo.msgNum;
        _offlineHelps.AddRange(reply.resRequestHelp ?? []);
        StoreInvitations(reply.inviteList);
        moduleGuildMine.GetBaseDataWhenGuildChange().Forget();
        foreach (string news in (string[])[EVENT_GUILD_BADGE_CHANGE, EVENT_GUILD_BASE_UPDATE, EVENT_GUILD_OPEN_CHANGE,
                EVENT_GUILD_CHAT_SIGN])
            DispatchEvent(news);
        ModuleSDK.SetTagsToJPush();
        // Awaited, unlike the mine data above, so this call has finished before _GuildGetInfo lets
        // StoreChat ask for hidden chests.
        await moduleHomeEvent.GetSharedChestDataByGuild();
        // Without running pushes the details aren't loaded here; CheckPush loads them when a
        // window asks.
        return !_receivingPush || await _GuildGetInfo();
    }

    /// <summary>
    /// Keeps only invitations that this player sent, by the id of the invited player. Null empties
    /// the dictionary, and of two for the same player the later one in the array counts.
    /// </summary>
    void StoreInvitations(GuildInviteInfo[]? invitations)
    {
        _dictInvite.Clear();
        foreach (var invitation in invitations ?? [])
            if (invitation.invitePlayerId == moduleUser.userId) _dictInvite[invitation.playerId] = invitation.inviteTime;
    }

    async Task<bool> _GuildGetInfo()
    {
        if (await moduleNet.SendAsync(new ReqGuildGetInfo()) is not { } reply) return false;
        (_baseInfo ??= new()).Reload(reply.baseInfo, reply.guildInfo);
        _guildInfo = reply.guildInfo;
        _unlockedBadges.Clear();
        _unlockedBadges.UnionWith(_guildInfo?.badgeList ?? []);
        // The Store methods only append to these lists. If they weren't emptied first, each reload
        // would double the entries.
        _shareList.Clear();
        _chatList.Clear();
        _inboxList.Clear();
        _dictMember.Clear();
        if (IsJoined()) StoreMembers(reply);
        if (CanEditApply()) _chatList.AddRange((reply.applyList ?? []).Select(ApplicationOf));
        StoreInvitations(IsJoined() ? reply.inviteList : null);
        StoreOwn(reply);
        StoreChat(reply.chatList ?? []);
        _inboxList.AddRange(reply.msgList ?? []);
        _RemoveExpiredDictInvite();
        _RemoveExpiredDictInviteMe();
        _RemoveExpiredDictApply();
        _CheckChatExpired();
        _SortChatRecords(null);
        _CheckInboxExpired();
        // Newest first: the times 100, 300, 200 become 300, 200, 100. _OnGuildInviteToPlayer keeps
        // to this order by inserting at index 0.
        _inboxList.Sort(static (a, b) => b.time.CompareTo(a.time));
        foreach (string news in (string[])[EVENT_GUILD_BADGE_CHANGE, EVENT_GUILD_INBOX_UNREAD, EVENT_GUILD_INBOX_UPDATE,
                EVENT_GUILD_CHAT_UPDATE, EVENT_GUILD_MEMBER_UPDATE, EVENT_GUILD_GET_DETAIL])
            DispatchEvent(news);
        return true;
    }

    /// <summary>
    /// A member can bring an order request, a request for goods and several swaps into the chat.
    /// Shares of players who aren't in the member list are left out.
    /// </summary>
    void StoreMembers(RespGuildGetInfo reply)
    {
        int now = Now;
        foreach (var member in reply.memberList ?? [])
        {
            _dictMember[member.accountId] = member;
            // The help values are end times: with Now at 1000, 1001 is still open and 1000 is
            // over. Two open ones still give a single entry.
            if (now < member.freighterHelp || now < member.shipHelp) _chatList.Add(OrderReqOf(member));
            if (member is { resRequestTime: > 0, resRequestId: not "" }) _chatList.Add(ResReqOf(member));
            foreach (var share in reply.exchangeBoardShares ?? [])
            {
                if (share.playerId != member.accountId) continue;
                _chatList.Add(SwapOf(share, member));
                _shareList.Add(share);
            }
        }
    }

    /// <summary>Takes over the player's applications to other guilds, and invitations from them.</summary>
    void StoreOwn(RespGuildGetInfo reply)
    {
        _dictApply.Clear();
        foreach (var application in IsJoined() ? [] : reply.selfApplyList ?? [])
        {
            _dictApply[application.guildId] = application.applyTime;
            _inboxList.Add(Item(QMConfig.GUILD_CHAT_TYPE_APPLY_SEND, application.applyTime,
                new GuildChatDataApplySend().From(application)));
        }
        _dictInviteMe.Clear();
        // Invitations always go to the inbox, but into the chat only for a player without a guild.
        // Both lists then hold the same object, so a change to it shows in both.
        foreach (var invitation in reply.selfInviteList ?? [])
        {
            _dictInviteMe[invitation.guildId] = invitation.inviteTime;
            var item = InvitationOf(invitation);
            _inboxList.Add(item);
            if (!IsJoined()) _chatList.Add(item);
        }
    }

    void StoreChat(GuildChatItem[] said)
    {
        string self = moduleUser.userId;
        var chests = new List<string>();
        _lastChatTimes.Clear();
        foreach (var item in said)
        {
            _chatList.Add(item);
            if (item.IsSharedChest) chests.Add(item.sharedChest!.chestId);
            // Other kinds of item have no sender here, so they never count among the player's own
            // chat times.
            string? sender = item.IsText ? item.text!.playerId
                : item.IsEmoj ? item.emoj!.playerId
                : item.IsSharedChest ? item.sharedChest!.playerId
                : null;
            if (sender == self) _lastChatTimes.Add(item.time);
        }
        // The ids collected above tell moduleHomeEvent which chests the chat already holds. The
        // ones it returns get an entry stamped with the current time.
        foreach (var chest in moduleHomeEvent.GetHiddenSharedChestList(chests))
            _chatList.Add(Item(QMConfig.GUILD_CHAT_TYPE_SHARED_CHEST, Now,
                new GuildChatDataSharedChest { chestId = chest.gId, playerId = chest.owner }));
        _lastChatTimes.Sort();
        _RemoveExpiredLastChat();
    }

    void _HandleGuildLeave()
    {
        ForgetGuild();
        GUIManager.Instance.Hide(GUIManager.AllOf<IForMembers>());
        moduleHomeEvent.DeleteAllSharedChest().Forget();
    }
}
