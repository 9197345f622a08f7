/*
 * Sends the player's guild requests through moduleNet and brings the local guild data into line
 * with the answer. A method usually stops with false when no reply comes, and only after a reply
 * touches the dictionaries, lists and member data that the rules and the chat read. Requests that
 * change the player's own membership end by loading the base info again. The two Confirm methods
 * check the rules, ask the player, and check again before sending, because the guild can change
 * while the dialog is open.
 */
using static Town.RespCommon;

namespace Town;

// What the player does in and with guilds. A second tap does nothing while the first has no answer.
public partial class ModuleGuild
{
    /// <summary>
    /// The time from which the player can ask for goods again. GuildSetResRequest sets it; below 1
    /// it isn't known yet, and GetCanReqResTime then works it out from the player's own member
    /// data.
    /// </summary>
    int _nextResReqTime;

    // ---- into a guild

    public async Task<bool> GuildCreate(string name, string desc, string badge, int status, int lang, int applyLevel, int retainRole)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildCreate(name, desc, badge, status, lang, applyLevel, retainRole))) return false;
        SoundManager.Instance.PlayEffect("lamp_light");
        // The result is that of the reload, so false here doesn't prove that no guild was created.
        return await _GuildGetBaseInfo(null);
    }

    public async Task<bool> GuildApply(string guildId, string badge, string guildName)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildApply(guildId)) is not { } reply) return false;
        if (reply.guildId == guildId) return await _GuildGetBaseInfo(null); // the guild is open to everybody
        // The time of applying starts the wait that GetCanApplyTime reports. It is noted only on
        // this path, because a player who got in at once has no application pending.
        _dictApply[guildId] = Now;
        _RemoveExpiredDictApply();
        ShowNews("ui.guild.apply.send");
        // Goes to the front because the inbox has the newest first. The unread count stays as it
        // is, unlike in _OnGuildMsgUpdate: this entry records what the player did. LifeOf gives
        // null for its type, so it doesn't run out by itself.
        _inboxList.Insert(0, Item(QMConfig.GUILD_CHAT_TYPE_APPLY_SEND, Now,
            new GuildChatDataApplySend { guildId = guildId, badge = badge, guildName = guildName }));
        DispatchEvent(EVENT_GUILD_INBOX_UPDATE);
        return true;
    }

    public async Task<bool> GuildApplyCancel(string guildId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildApplyCancel(guildId))) return false;
        DropApplication(guildId);
        return true;
    }

    public async Task<bool> GuildInviteAgree(string guildId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildInviteAgree(guildId))) return false;
        // The invitation is used up as soon as the server agrees, so it goes before the reload and
        // stays away even if the reload fails.
        DropInvitation(guildId);
        return await _GuildGetBaseInfo(null);
    }

    public async Task<bool> GuildInviteRefuse(string guildId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildInviteRefuse(guildId))) return false;
        DropInvitation(guildId);
        return true;
    }

    // ---- who else comes in

    public Task<bool> GuildApplyAgree(string playerId) =>
        AnswerApplicant(new ReqGuildApplyAgree(playerId), "ui.guild.apply.accept", playerId, ShowNews);

    public Task<bool> GuildApplyRefuse(string playerId) =>
        AnswerApplicant(new ReqGuildApplyRefuse(playerId), "ui.guild.apply.refuse", playerId, Tip);

    /// <summary>
    /// Shared by accepting and refusing, which differ only in the request, the text and the way of
    /// showing it. The applicant is dropped only after a reply, so after a failure the application
    /// can still be answered.
    /// </summary>
    async Task<bool> AnswerApplicant(Request request, string text, string playerId, Action<string> tell)
    {
        if (!await moduleNet.SendOnceAsync(request)) return false;
        tell(text);
        DropApplicant(playerId);
        return true;
    }

    public async Task<bool> GuildInvite(string playerId, string inviteDesc)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildInvite(playerId, inviteDesc))) return false;
        ShowNews("ui.guild.invite.send");
        // Overwrites any earlier time for this player, so the wait in GetCanInviteTime starts anew
        // from this invitation.
        _dictInvite[playerId] = Now;
        _RemoveExpiredDictInvite();
        return true;
    }

    // ---- roles, and who leaves

    public async Task<bool> GuildChangeRole(string playerId, int role)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildChangeRole(playerId, role))) return false;
        // The server has already accepted the change, so a member unknown here still counts as
        // success; there is just nothing to update or announce.
        if (GetMemberInfo(playerId) is not { } member) return true;
        member.role = role;
        // Making someone else the leader hands the post over: if A leads and picks B, B becomes
        // leader and A a plain member. Both roles are set before the event, so listeners don't see
        // two leaders.
        if (role == QMConfig.GUILD_ROLE_LEADER) GetMemberInfo(moduleUser.userId)?.role = QMConfig.GUILD_ROLE_MEMBER;
        DispatchEvent(EVENT_GUILD_GET_DETAIL);
        return true;
    }

    /// <summary>Asks the player, and then removes a member. True when the member is out.</summary>
    public async Task<bool> ConfirmKickout(string playerId)
    {
        if (GetMemberInfo(playerId) is not { } member) return false;
        if (!CanKickout(playerId))
        {
            Tip("ui.guild.permission.denied");
            return false;
        }
        // The steps run from left to right and stop at the first false, so a "no" in the dialog
        // sends nothing.
        return await SimpleMsgView.ShowAsync(moduleLang.FormatText("ui.guild.kickout.confirm", member.name), "ui.guild.kickout", red: true)
            && CanKickout(playerId) // the member may have left before the player answers
            && await _GuildRemove(playerId);
    }

    async Task<bool> _GuildRemove(string playerId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildRemove(playerId))) return false;
        Drop(playerId);
        return true;
    }

    /// <summary>Says what leaving the guild means, asks, and then leaves it. True when the player is out.</summary>
    public async Task<bool> ConfirmQuit()
    {
        if (!IsJoined() || _baseInfo is not { } own) return false;
        string message = Say("ui.guild.exit.confirm", GetGuildName());
        // NextWait returns an index into the waits, not a wait, so the list must not be empty. The
        // sentence is added only for a wait of at least 1: with waits { 0, 3600 }, index 0 adds
        // nothing and index 1 announces 3600.
        if (GuildEnterCD is { Length: > 0 } waits
                && waits[GuildRoles.NextWait(waits, own.lastCDIdx, own.enterCd, GuildResetEnterCD, Now)] is >= 1 and var wait)
            message += Say("ui.guild.exit.cooldown", TimeManager.FormatCountdown(wait));
        if (moduleGuildMine.OpenDream is not null) message += UtilsFunc.I18n("ui.guild.exit.dream");
        if (moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Active
                && moduleGuildAct.GetJoinStatus() == ModuleGuildAct.JoinStatus.Joined)
            message += UtilsFunc.I18n("ui.guild.exit.boat");
        if (moduleHomeEvent.OwnChests.Any(static pot => pot.status == RespHomeEvent.SharedChest.CLOSED))
            message += UtilsFunc.I18n("ui.guild.exit.soup");
        // Stays null for anyone but a leader with other members in the guild, and _GuildQuit then
        // sends no successor.
        string? next = null;
        if (GetSelfRole() == QMConfig.GUILD_ROLE_LEADER && GetMemberCount() == 1) message += UtilsFunc.I18n("ui.guild.exit.last");
        else if (GetSelfRole() == QMConfig.GUILD_ROLE_LEADER)
        {
            // Asked before the dialog opens, because the warning names the successor. Without an
            // id the leader can't leave, and the method ends with no dialog.
            next = await _GuildGetNextLeader();
            if (string.IsNullOrEmpty(next)) return false;
            message += Say("ui.guild.exit.leader", GetMemberInfo(next)?.name ?? "");
        }
        // Membership is tested again because the player may have lost it while the dialog was
        // open.
        return await MessageView.ShowAsync("ui.attention", message, "ui.guild.exit", red: true, center: true)
            && IsJoined() && await _GuildQuit(next);

        static string Say(string key, string word) => moduleLang.FormatText(key, word);
    }

    static async Task<string?> _GuildGetNextLeader() => (await moduleNet.SendAsync(new ReqGuildGetNextLeader()))?.playerId;

    /// <param name="playerId">The next leader; null when none is needed.</param>
    async Task<bool> _GuildQuit(string? playerId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildQuit(playerId))) return false;
        SoundManager.Instance.PlayEffect("door");
        _HandleGuildLeave();
        // The player is already out at this point; false only says that the reload failed.
        return await _GuildGetBaseInfo(null);
    }

    // ---- its settings and its badge

    /// <summary>Sends those settings that have changed. The server then tells all members, this player included.</summary>
    public async Task<bool> GuildBaseInfoChange(string desc, string badge, int status, int lang, int applyLevel, int retainRole)
    {
        if (_guildInfo is not { } guild || _baseInfo is null) return false;
        // A null field means "unchanged". If only the status differs, say 1 before and 2 now, the
        // request carries status 2 and nulls for the rest.
        var request = new ReqGuildBaseInfoChange(
            desc != guild.desc ? desc : null, badge != guild.badge ? badge : null, status != guild.status ? status : null,
            lang != guild.lang ? lang : null, applyLevel != guild.applyLevel ? applyLevel : null,
            retainRole != guild.retainRole ? retainRole : null);
        // A request equal to an empty one has nothing to change and counts as success without
        // being sent. This needs a request type that compares by value. The local guild data isn't
        // touched here.
        return request == new ReqGuildBaseInfoChange() || await moduleNet.SendOnceAsync(request);
    }

    /// <summary>Loads how far the guild is with those parts of a badge that it has to earn.</summary>
    public async Task<bool> GuildGetUnlockBadge()
    {
        if (await moduleNet.SendAsync(new ReqGuildGetUnlockBadge()) is not { } reply) return false;
        // Cleared only once the reply is there, so a failed load keeps the progress known before.
        _dictBadgeProg.Clear();
        foreach (var part in reply.data ?? []) _dictBadgeProg[part.badgeId] = part.curr;
        return true;
    }

    // ---- goods for each other

    /// <summary>Returns what others have given since the player last looked; null when the server doesn't answer.</summary>
    public async Task<List<GuildResHelpInfo>?> GuildGetResHelp()
    {
        if (await moduleNet.SendAsync(new ReqGuildGetResHelp()) is not { } reply) return null;
        // Copies the helps gathered locally, then adds those of the reply. The copy must come
        // before the Clear, and without a reply the local ones stay for the next call.
        List<GuildResHelpInfo> helps = [.. _offlineHelps, .. reply.resRequestHelp ?? []];
        _offlineHelps.Clear();
        return helps;
    }

    public async Task<bool> GuildSetResRequest(string resId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildSetResRequest(resId))) return false;
        _nextResReqTime = Now + GuildResReqCD;
        return true;
    }

    /// <param name="autoBuy">Whether to buy the goods with gems, because the player has none to give.</param>
    public async Task<bool> GuildHelpResRequest(string playerId, string resId, bool autoBuy)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildHelpResRequest(playerId, resId, autoBuy)) is not { } reply) return false;
        // The bag is changed from the reply, not from the arguments, so the server decides what
        // was really exchanged.
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }
}
