/*
 * Answers from the local guild data what the player may do, without sending a request. Role
 * questions go to GuildRoles, while time questions return the moment from which something is
 * possible, which callers compare with Now. The Check methods join these answers into one Reason,
 * and the first rule that fails decides which one. ShowReason turns that Reason into a tip.
 */
namespace Town;

// What the player may do with guilds now, and why not.
public partial class ModuleGuild
{
    public enum GuildUnlock { LowLevel, BuildLock, Opened }

    /// <summary>Why something can't be done.</summary>
    public enum Reason
    {
        None, SelfGuildExist, SelfLowLevel, PoolMoney, Cooldown, GuildFull, EmptyName, Expired, Applied, Invited, Permission, UserLowLevel,
        GuildClosed, UserGuildExist, SameGuild, SelfNoGuild, NotFriend, TooMany, SelfGuildLocked, UserGuildLocked
    }

    /// <summary>
    /// A number that is no known role gives an empty text, not an error.
    /// </summary>
    public static string GetRoleDesc(int role) => role switch
    {
        QMConfig.GUILD_ROLE_MEMBER => UtilsFunc.I18n("ui.guild.member"),
        QMConfig.GUILD_ROLE_ELITE => UtilsFunc.I18n("ui.guild.elite"),
        QMConfig.GUILD_ROLE_VICE => UtilsFunc.I18n("ui.guild.vice"),
        QMConfig.GUILD_ROLE_LEADER => UtilsFunc.I18n("ui.guild.leader"),
        _ => ""
    };

    /// <summary>The text that says who may join a guild.</summary>
    public static string GetStatusDesc(int type) => type switch
    {
        QMConfig.GUILD_STATUS_CLOSE => UtilsFunc.I18n("ui.guild.type.close"),
        QMConfig.GUILD_STATUS_OPEN => UtilsFunc.I18n("ui.guild.type.open"),
        QMConfig.GUILD_STATUS_APPLY => UtilsFunc.I18n("ui.guild.type.apply"),
        _ => ""
    };

    // ---- by role

    public bool CanInvite() => GuildRoles.MayInvite(GetSelfRole());

    public bool CanEditApply() => GuildRoles.MayInvite(GetSelfRole());

    public bool CanEditGuild() => GuildRoles.MayManage(GetSelfRole());

    public bool CanSendNote() => GuildRoles.MayManage(GetSelfRole());

    public bool CanDeleteTask() => GuildRoles.MayManage(GetSelfRole());

    /// <summary>
    /// Compares role numbers directly, so a higher rank must have a higher number. With a
    /// retainRole of 2, roles 2 and 3 pass and 1 doesn't; without guild data the answer is false.
    /// </summary>
    public bool CanRetainTask() => _guildInfo is { } guild && GetSelfRole() >= guild.retainRole;

    /// <summary>
    /// Needs both roles, the player's own and the other member's, since the answer depends on how
    /// they relate.
    /// </summary>
    public bool CanChangeRole(string playerId) => GuildRoles.MayChange(GetSelfRole(), GetMemberRole(playerId));

    public bool CanSetRoleTo(string playerId, int role) => GuildRoles.MaySet(GetSelfRole(), GetMemberRole(playerId), role);

    public bool CanKickout(string playerId) => GuildRoles.MayRemove(GetSelfRole(), GetMemberRole(playerId));

    // ---- by level

    public static GuildUnlock GetUnlockStatus()
    {
        int level = moduleUser.GetLevel();
        // The player's level comes first, so LowLevel hides a building lock. Only the first entry
        // of unlockLevel counts; with no template or an empty list there is no building condition
        // and the result is Opened.
        return level < GuildMinLevel ? GuildUnlock.LowLevel
            : EntryBuildTpl is { unlockLevel: [var needed, ..] } && level < needed ? GuildUnlock.BuildLock
            : GuildUnlock.Opened;
    }

    public static void ShowUnlockDesc(GuildUnlock value)
    {
        if (value == GuildUnlock.BuildLock) Tip("ui.guild.locked");
        else if (value == GuildUnlock.LowLevel) moduleView.ShowStaticTips(moduleLang.FormatText("ui.guild.open.lowlevel", GuildMinLevel));
    }

    // ---- by time: from when on something can be done again; 0: now

    public int GetCanJoinTime() => _baseInfo?.enterCd ?? 0;

    /// <summary>
    /// A msgTime of 0 means that no letter was sent, and 0 is passed on as "now". Otherwise a
    /// letter at 5000 with a GuildMsgCD of 600 gives 5600.
    /// </summary>
    public int GetCanNoteTime() => _baseInfo is { msgTime: not 0 } own ? own.msgTime + GuildMsgCD : 0;

    public int GetCanReqResTime()
    {
        // Fills the field from the member data once. While it is 1 or more, that data is no longer
        // read here, and GuildSetResRequest moves the time on.
        if (_nextResReqTime < 1 && GetMemberInfo(moduleUser.userId) is { resRequestTime: >= 1 } self)
            _nextResReqTime = self.resRequestTime + GuildResReqCD;
        return _nextResReqTime;
    }

    /// <summary>
    /// The result may lie in the past when an old entry is still in the dictionary, so compare it
    /// with Now and don't just test for 0.
    /// </summary>
    public int GetCanApplyTime(string guildId) => _dictApply.TryGetValue(guildId, out int time) ? time + GuildApplyCD : 0;

    /// <summary>
    /// Counts by time, not by the size of the dictionary, which may still hold old entries. With
    /// Now 1000 and a GuildApplyCD of 600, an application from 500 counts and one from 300 doesn't.
    /// </summary>
    public int GetAppliedCount() => _dictApply.Values.Count(static time => Now < time + GuildApplyCD);

    public int GetCanInviteTime(string playerId) => _dictInvite.TryGetValue(playerId, out int time) ? time + GuildInviteCD : 0;

    /// <summary>
    /// GuildInviteCD has two uses: how long an invitation to the player stays valid, and how long
    /// the player waits before inviting the same person again.
    /// </summary>
    public bool IsInviteMe(string guildId) => _dictInviteMe.TryGetValue(guildId, out int time) && Now < time + GuildInviteCD;

    /// <summary>
    /// Returns when the invitation came, not when it ends. The 0 for a missing or expired one fits
    /// CheckJoinGuild, which then treats the player as applying.
    /// </summary>
    public int GetInviteMeTime(string guildId) => IsInviteMe(guildId) ? _dictInviteMe[guildId] : 0;

    /// <summary>Whether the player can write to all members again. If not, a tip says how long it still takes.</summary>
    public bool CheckNoteCd() => IsOver(GetCanNoteTime());

    /// <summary>
    /// Shared by letters and chat. The wait is over at the very second itself: for a time of 1060,
    /// Now 1000 shows a countdown of 60 and Now 1060 returns true. A time of 0 passes without a
    /// tip.
    /// </summary>
    static bool IsOver(int time)
    {
        int left = time - Now;
        if (left < 1) return true;
        moduleView.ShowStaticTips(moduleLang.FormatText("ui.guild.input.cooldown", TimeManager.FormatCountdown(left)));
        return false;
    }

    // ---- all together

    public Reason CheckCreateGuild(string name) =>
        string.IsNullOrEmpty(name) ? Reason.EmptyName
        : IsJoined() ? Reason.SelfGuildExist
        : moduleUser.GetLevel() < GuildMinLevel ? Reason.SelfLowLevel
        : !IsOpened() ? Reason.SelfGuildLocked
        : moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY) < GuildCreateCost ? Reason.PoolMoney
        : Reason.None;

    /// <param name="inviteTime">When the guild invited the player; below 1 if it didn't, and the player applies.</param>
    public Reason CheckJoinGuild(RespGuildGetInfoByOther info, int inviteTime)
    {
        // An invitation replaces the tests in CheckApply, so neither the join cooldown nor the
        // guild's level requirement applies to it. It only has to be fresh: one from 1000 with a
        // GuildInviteCD of 600 is expired from 1600 on.
        var reason = inviteTime < 1 ? CheckApply(info.guildInfo) : Now >= inviteTime + GuildInviteCD ? Reason.Expired : Reason.None;
        // These rules hold for invited players too, so even an invitation doesn't open a closed or
        // full guild. A missing member list counts as empty.
        return reason != Reason.None ? reason
            : IsJoined() ? Reason.SelfGuildExist
            : !IsOpened() ? Reason.SelfGuildLocked
            : (info.memberList?.Length ?? 0) >= GuildMaxPlayerTotal ? Reason.GuildFull
            : info.guildInfo.status == QMConfig.GUILD_STATUS_CLOSE ? Reason.GuildClosed
            : Reason.None;
    }

    Reason CheckApply(RespCommon.GuildInfo guild) =>
        Now < GetCanJoinTime() ? Reason.Cooldown
        : Now < GetCanApplyTime(guild.guildId) ? Reason.Applied
        : GetAppliedCount() > GuildApplyLimit ? Reason.TooMany
        : moduleUser.GetLevel() < guild.applyLevel ? Reason.SelfLowLevel
        : Reason.None;

    /// <summary>
    /// The order decides which reason the player sees. The same guild must be tested before "has a
    /// guild", or a fellow member would be reported as belonging to another one. Only an empty
    /// guildId means no guild.
    /// </summary>
    public Reason CheckInvitePlayer(RespCommon.OtherAccount info) =>
        !IsJoined() ? Reason.SelfNoGuild
        : info.guildId == GetGuildId() ? Reason.SameGuild
        : info.guildId != "" ? Reason.UserGuildExist
        : !moduleFriend.GethasFriendById(info.gId) ? Reason.NotFriend
        : info.guildOpen != QMConfig.COMMON_FUNC_STATUS_UNLOCK ? Reason.UserGuildLocked
        : !CanInvite() ? Reason.Permission
        : GetMemberCount() >= GuildMaxPlayerTotal ? Reason.GuildFull
        : Now < GetCanInviteTime(info.gId) ? Reason.Invited
        : Reason.None;

    public void ShowReason(Reason reason)
    {
        string key = reason switch
        {
            Reason.SelfGuildExist => "ui.guild.join.exists",
            Reason.SelfLowLevel => "ui.guild.join.lowlevel",
            Reason.PoolMoney => "ui.guild.join.poolmoney",
            Reason.Cooldown => "ui.guild.exit.cooldown",
            Reason.GuildFull => "ui.guild.join.memberfull",
            Reason.EmptyName => "ui.guild.create.noname",
            Reason.Expired => "ui.guild.invite.expired",
            Reason.Applied => "ui.guild.apply.already",
            Reason.Invited => "ui.guild.invite.already",
            Reason.Permission => "ui.guild.invite.denied",
            Reason.UserLowLevel => "ui.guild.invite.lowlevel",
            Reason.GuildClosed => "ui.guild.invite.closed",
            Reason.UserGuildExist => "ui.guild.invite.exists",
            Reason.SameGuild => "ui.guild.invite.sameguild",
            Reason.SelfNoGuild => "ui.guild.invite.noguild",
            Reason.NotFriend => "ui.guild.invite.notfirend",
            Reason.TooMany => "ui.guild.apply.toomany",
            Reason.SelfGuildLocked => "ui.guild.locked",
            Reason.UserGuildLocked => "ui.guild.invite.locked",
            _ => ""
        };
        // Reason.None, or a reason without a text, shows nothing.
        if (key == "") return;
        // Only two texts take a value. The countdown is worked out when shown: a join time of 5000
        // at Now 4400 gives 600.
        moduleView.ShowStaticTips(reason switch
        {
            Reason.Cooldown => moduleLang.FormatText(key, TimeManager.FormatCountdown(GetCanJoinTime() - Now)),
            Reason.TooMany => moduleLang.FormatText(key, GuildApplyLimit),
            _ => UtilsFunc.I18n(key)
        });
    }
}
