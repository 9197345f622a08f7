/*
 * Keeps the guild chat and the inbox, with their unread counts and time limits. Messages pushed by
 * the server come in through the _On methods, are put in their list, and are announced by events.
 * The unread counts live in _baseInfo and change through Count, which signals only real changes.
 * Each list has one timer, set for the next message to run out; reading a list or removing from it
 * also clears out what has expired and sets the timer again. Messages from the game itself stay
 * apart and are merged in only when the chat is read.
 */
using static Town.RespCommon;

namespace Town;

// What is said in the guild, and the player's letters from guilds.
public partial class ModuleGuild
{
    /// <summary>The newest first. In the chat, applications to join come before everything else.</summary>
    readonly List<GuildChatItem> _chatList = [], _inboxList = [];

    /// <summary>Messages from the game itself, kept until the chat closes.</summary>
    readonly List<GuildChatItem> _tempList = [];

    /// <summary>
    /// The shares as they came, beside the chat messages made from them, so adding or deleting a
    /// share has to deal with both.
    /// </summary>
    [ForScripts] readonly List<ExBoardGuildShare> _shareList = [];

    /// <summary>When the player sent the last messages, the oldest first.</summary>
    readonly List<int> _lastChatTimes = [];

    /// <summary>
    /// One timer per list; -1 means that none is waiting.
    /// </summary>
    int _chatTimerId = -1, _inboxTimerId = -1;

    // ---- what is unread

    public int GetChatNum() => _baseInfo?.chatNum ?? 0;

    public int GetMsgNum() => _baseInfo?.msgNum ?? 0;

    public int GetApplyNum() => _baseInfo?.applyNum ?? 0;

    public int GetSysMsgNum() => _tempList.Count;

    public void ChangeChatNum(int delta) => Count(chat: delta);

    public void ChangeMsgNum(int delta) => Count(msg: delta);

    public void ChangeApplyNum(int delta) => Count(apply: delta);

    public void ClearChatApplyNum() => Count(chat: -GetChatNum(), apply: -GetApplyNum());

    public void ClearMsgNum() => Count(msg: -GetMsgNum());

    /// <summary>
    /// Takes changes, not totals. Each count stops at 0, and one event covers all three: with 2
    /// unread, -5 gives 0 and an event, and another -5 changes nothing and stays silent. Without
    /// base info there is nothing to count.
    /// </summary>
    void Count(int chat = 0, int msg = 0, int apply = 0)
    {
        if (_baseInfo is not { } own) return;
        var before = (own.chatNum, own.msgNum, own.applyNum);
        own.chatNum = Math.Max(0, own.chatNum + chat);
        own.msgNum = Math.Max(0, own.msgNum + msg);
        own.applyNum = Math.Max(0, own.applyNum + apply);
        if (before != (own.chatNum, own.msgNum, own.applyNum)) DispatchEvent(EVENT_GUILD_CHAT_SIGN);
    }

    // ---- the lists

    public List<GuildChatItem> GetChatMsgs()
    {
        _CheckChatExpired();
        // Without game messages this is the module's own list, otherwise a fresh copy. Callers
        // should only read it, since a change would reach the chat in one case and be lost in the
        // other.
        if (_tempList.Count == 0) return _chatList;
        List<GuildChatItem> all = [.. _chatList, .. _tempList];
        _SortChatRecords(all);
        return all;
    }

    public List<GuildChatItem> GetInboxMsgs()
    {
        _CheckInboxExpired();
        return _inboxList;
    }

    void _SortChatRecords(List<GuildChatItem>? list) => (list ?? _chatList).Sort(Order);

    /// <summary>
    /// Comparing b with a puts true before false and later before earlier. An application from 100
    /// thus stands above a text from 900, which stands above one from 500.
    /// </summary>
    static int Order(GuildChatItem a, GuildChatItem b) =>
        a.IsApplyReceive != b.IsApplyReceive ? b.IsApplyReceive.CompareTo(a.IsApplyReceive) : b.time.CompareTo(a.time);

    /// <summary>Puts a message where it belongs in the chat, which is in order already.</summary>
    void Insert(GuildChatItem item) =>
        _chatList.Insert(_chatList.FindIndex(other => Order(item, other) <= 0) is >= 0 and var index ? index : _chatList.Count, item);

    void AddChat(GuildChatItem item)
    {
        // Insert looks for the first message that doesn't belong before the new one. Among texts
        // from 900, 700 and 500, a new one from 700 goes to index 1, ahead of its equal.
        Insert(item);
        DispatchEvent(EVENT_GUILD_CHAT_UPDATE);
        ChangeChatNum(1);
    }

    public void RemoveChatMsg(GuildChatItem item)
    {
        // A message that has already gone must not lower the unread count a second time.
        if (!_chatList.Remove(item)) return;
        DispatchEvent(EVENT_GUILD_CHAT_UPDATE);
        ChangeChatNum(-1);
        _CheckChatExpired();
    }

    void _RemoveChat(Predicate<GuildChatItem> match, bool changeChatNum, bool changeApplyNum, bool dispatchEvent)
    {
        int removed = _chatList.RemoveAll(match);
        if (removed == 0) return;
        // Runs before the event so that listeners find no expired messages, and resets the timer,
        // which may have been set for a message just removed. The counts below fall only by the
        // matches, not by what expired here.
        _CheckChatExpired();
        if (dispatchEvent) DispatchEvent(EVENT_GUILD_CHAT_UPDATE);
        if (changeChatNum) ChangeChatNum(-removed);
        if (changeApplyNum) ChangeApplyNum(-removed);
    }

    void _RemoveInbox(Predicate<GuildChatItem> match, bool changeMsgNum, bool dispatchEvent)
    {
        int removed = _inboxList.RemoveAll(match);
        if (removed == 0) return;
        _CheckInboxExpired();
        if (dispatchEvent) DispatchEvent(EVENT_GUILD_INBOX_UPDATE);
        if (changeMsgNum) ChangeMsgNum(-removed);
    }

    // ---- what has run out goes by itself

    int _CheckChatExpired() => Expire(_chatList, ref _chatTimerId, () =>
    {
        // This timer has fired, so its id is forgotten before the check, which would otherwise try
        // to stop it.
        _chatTimerId = -1;
        if (_CheckChatExpired() > 0) DispatchEvent(EVENT_GUILD_CHAT_UPDATE);
    });

    int _CheckInboxExpired() => Expire(_inboxList, ref _inboxTimerId, () =>
    {
        _inboxTimerId = -1;
        if (_CheckInboxExpired() > 0) DispatchEvent(EVENT_GUILD_INBOX_UPDATE);
    });

    /// <summary>
    /// Stops the old timer before setting a new one, so a list doesn't gather several. A lambda
    /// can't capture a ref parameter, which is why the callers' callbacks reset the field
    /// themselves.
    /// </summary>
    static int Expire(List<GuildChatItem> list, ref int timer, Action again)
    {
        Stop(ref timer);
        int delay = _RemoveExpiredRecords(list, out int count);
        if (delay > 0) timer = TimerManager.Instance.DelayCallFunc(_ => again(), delay);
        return count;
    }

    /// <returns>Seconds until the next one runs out; 0 if none ever will.</returns>
    static int _RemoveExpiredRecords(List<GuildChatItem> list, out int count)
    {
        // Min skips nulls and gives null for an empty list. Lives of 0, 30, 90 and null give a
        // delay of 30.
        int? delay = list.Min(static item => LifeOf(item) is >= 1 and var left ? left : (int?)null);
        // A null life compared with 1 is false, so messages without a limit stay.
        count = list.RemoveAll(static item => LifeOf(item) < 1);
        return delay ?? 0;
    }

    /// <summary>Seconds until a message runs out; null for one that stays.</summary>
    static int? LifeOf(GuildChatItem item)
    {
        int now = Now;
        // The data must match the type, or the access fails. An application from 1000 with a
        // GuildApplyCD of 600 has 200 left at 1400. A request for goods that is no longer open
        // gets 0 and goes at the next check.
        return item.type switch
        {
            QMConfig.GUILD_CHAT_TYPE_RESREQ => item.resReq!.IsOpen() ? item.resReq!.resRequestTime + GuildResReqTime - now : 0,
            QMConfig.GUILD_CHAT_TYPE_ORDEREQ => item.orderReq!.expireTime - now,
            QMConfig.GUILD_CHAT_TYPE_APPLY_RECEIVE => item.applyReceive!.applyTime + GuildApplyCD - now,
            QMConfig.GUILD_CHAT_TYPE_INVITE_RECEIVE => item.inviteReceive!.inviteTime + GuildInviteCD - now,
            QMConfig.GUILD_CHAT_TYPE_SHARED_CHEST => LifeOf(item.sharedChest!, now),
            _ => null
        };
    }

    static int? LifeOf(GuildChatDataSharedChest shared, int now)
    {
        bool isOwn = shared.playerId == moduleUser.userId;
        if (shared.playerId == "" || (!isOwn && moduleHomeEvent.IsSharedChestClaimed(shared.chestId))) return 0;
        if (moduleHomeEvent.FindSharedChest(shared) is { } chest) return chest.expireTime - now;
        // Another player's chest whose data is still on its way is kept for now. Null sets no
        // timer, so a later check decides; a chest neither known nor awaited goes.
        return !isOwn && moduleHomeEvent.IsWaitingForChestData(shared.playerId, shared.chestId) ? null : 0;
    }

    // ---- what the game says

    public void AddTempSysMsg(int type)
    {
        // One message per type is enough until the chat closes and empties the list.
        if (_tempList.Exists(item => item.IsSystem && item.system!.type == type)) return;
        _tempList.Add(Item(QMConfig.GUILD_CHAT_TYPE_SYSTEM, Now, new GuildChatDataSystem { type = type }));
        DispatchEvent(EVENT_GUILD_CHAT_SIGN);
        DispatchEvent(EVENT_GUILD_CHAT_UPDATE);
    }

    // ---- saying something

    void _RemoveExpiredLastChat()
    {
        if (_lastChatTimes.Count > GuildChatNumLimit) _lastChatTimes.RemoveRange(0, _lastChatTimes.Count - GuildChatNumLimit);
    }

    /// <summary>
    /// A sliding window: the player may send again a minute after the message that is
    /// GuildChatNumLimit places from the end. With a limit of 3 and times 100, 110 and 130, that is
    /// 100 + MINUTE. The limit must be at least 1.
    /// </summary>
    public int GetCanChatTime() => _lastChatTimes.Count < GuildChatNumLimit ? 0 : _lastChatTimes[^GuildChatNumLimit] + MINUTE;

    public bool CheckChatCd() => IsOver(GetCanChatTime());

    /// <param name="type">0 for a text, 1 for a picture, which is sent by its id.</param>
    public async Task<bool> GuildChat(int type, string @params)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildChat(type, @params))) return false;
        // Only an answered message uses up part of the limit. It isn't added to the chat here;
        // _OnGuildChatUpdate adds what the server pushes.
        _lastChatTimes.Add(Now);
        _RemoveExpiredLastChat();
        return true;
    }

    /// <summary>Sends a letter to all members.</summary>
    public async Task<bool> GuildMsg(string content)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildMsg(content))) return false;
        SoundManager.Instance.PlayEffect("mail");
        // Starts the wait that GetCanNoteTime reports.
        _baseInfo?.msgTime = Now;
        return true;
    }

    /// <summary>Tells the server that the chat is open, so that new messages count as read.</summary>
    public async Task<bool> GuildStartChat() => await moduleNet.SendAsync(new ReqGuildStartChat());

    public async Task<bool> GuildCloseChat()
    {
        // Done before sending, so the game's messages go even if the server doesn't answer.
        _tempList.Clear();
        DispatchEvent(EVENT_GUILD_CHAT_SIGN);
        return await moduleNet.SendAsync(new ReqGuildCloseChat());
    }

    public async Task<bool> GuildStartMsg() => await moduleNet.SendAsync(new ReqGuildStartMsg());

    public async Task<bool> GuildCloseMsg() => await moduleNet.SendAsync(new ReqGuildCloseMsg());

    // ---- what comes

    void _OnGuildChatUpdate(JObject? body)
    {
        if (Json.Read<GuildChatItem>(body?["data"]) is not { } item) return;
        // Loading starts before the message is added, because a check of the chat drops another
        // player's chest that is neither known nor awaited. The load itself isn't waited for.
        if (item.IsSharedChest && item.sharedChest!.playerId != moduleUser.userId)
            moduleHomeEvent.TryCacheGuildMemberSharedChest(item.sharedChest.playerId, item.sharedChest.chestId).Forget();
        AddChat(item);
    }

    void _OnGuildMsgUpdate(JObject? body)
    {
        if (Json.Read<GuildChatItem>(body?["data"]) is not { } item) return;
        // Put in front without sorting, so the order relies on letters arriving in the order of
        // their times.
        _inboxList.Insert(0, item);
        DispatchEvent(EVENT_GUILD_INBOX_UPDATE);
        ChangeMsgNum(1);
        if (item.data is GuildChatDataKickoutSelf kick)
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.guild.kickout.desc", kick.guildName, kick.name));
    }

    void _OnShareExchangeBoardByPlayer(JObject? body)
    {
        if (Json.Read<ExBoardGuildShare>(body) is not { } share || GetMemberInfo(share.playerId) is not { } member) return;
        _shareList.Add(share);
        // Takes the player's earlier share out of the chat, silently because one event follows
        // below. Shares don't touch the unread count, neither here nor when removed.
        RemoveShare(share.playerId, dispatchEvent: false);
        Insert(SwapOf(share, member));
        DispatchEvent(EVENT_GUILD_CHAT_UPDATE);
    }

    void RemoveShare(string playerId, bool dispatchEvent) =>
        _RemoveChat(item => item.IsExBoard && item.exBoard!.playerId == playerId, changeChatNum: false,
            changeApplyNum: false, dispatchEvent);

    void _OnDeleteShareExchangeBoardByPlayer(JObject? body)
    {
        if (Json.Read<RespExchangeBoard.DeleteShareOrder>(body) is not { playerId: var playerId }) return;
        // Searches from the end, so the player's latest share goes. The chat is cleaned even if
        // none is found here.
        if (_shareList.FindLastIndex(share => share.playerId == playerId) is >= 0 and var index) _shareList.RemoveAt(index);
        RemoveShare(playerId, dispatchEvent: true);
    }
}
