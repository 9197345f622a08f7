using static Town.RespCommon;

namespace Town;

/// <summary>The player's guild: whether there is one, which one it is, and who else is in it. Each topic has a file.</summary>
public sealed partial class ModuleGuild : ModuleBase
{
    public const string
        EVENT_GUILD_BASE_UPDATE = nameof(EVENT_GUILD_BASE_UPDATE),
        EVENT_GUILD_BADGE_CHANGE = nameof(EVENT_GUILD_BADGE_CHANGE),
        EVENT_GUILD_OPEN_CHANGE = nameof(EVENT_GUILD_OPEN_CHANGE),
        EVENT_GUILD_LEVEL_CHANGE = nameof(EVENT_GUILD_LEVEL_CHANGE),
        EVENT_GUILD_PUSH_CANCEL = nameof(EVENT_GUILD_PUSH_CANCEL), // no more news comes
        EVENT_GUILD_GET_DETAIL = nameof(EVENT_GUILD_GET_DETAIL),
        EVENT_GUILD_MEMBER_UPDATE = nameof(EVENT_GUILD_MEMBER_UPDATE),
        EVENT_GUILD_INBOX_UPDATE = nameof(EVENT_GUILD_INBOX_UPDATE),
        EVENT_GUILD_INBOX_UNREAD = nameof(EVENT_GUILD_INBOX_UNREAD),
        EVENT_GUILD_CHAT_UPDATE = nameof(EVENT_GUILD_CHAT_UPDATE),
        EVENT_GUILD_RESREQ_CHANGE = nameof(EVENT_GUILD_RESREQ_CHANGE), // id of the player, id of the goods asked for
        EVENT_GUILD_CHAT_SIGN = nameof(EVENT_GUILD_CHAT_SIGN), // the number of unread messages, letters or applications
        EVENT_GUILD_DISMISSED_FIND = nameof(EVENT_GUILD_DISMISSED_FIND);

    /// <summary>Null before the game has begun.</summary>
    RespGuildGetBaseInfo? _baseInfo;

    /// <summary>The details of the player's guild; null until a window has asked for them.</summary>
    GuildInfo? _guildInfo;

    readonly Dictionary<string, GuildMemberInfo> _dictMember = [];
    readonly Dictionary<string, int> _dictBadgeProg = [];
    readonly HashSet<string> _unlockedBadges = [], _dismissedGuilds = [];

    /// <summary>When the player applied to a guild, invited another player, and was invited by a guild, each by the other's id.</summary>
    readonly Dictionary<string, int> _dictApply = [], _dictInvite = [], _dictInviteMe = [];

    /// <summary>What members gave while the player was away.</summary>
    readonly List<GuildResHelpInfo> _offlineHelps = [];

    static void Tip(string key) => moduleView.ShowStaticTipsWithId(key);

    static void ShowNews(string key) => moduleView.ShowStaticTipsWithId(key, HUDController.NEWS);

    public override void Init()
    {
        Watch<GuildMemberInfo>(_OnGuildMemberInfoUpdate);
        Watch<RespGuildMemberRemove>(_OnGuildMemberRemove);
        Watch<RespGuildSignUpdate>(_OnGuildSignUpdate);
        Watch<GuildSetting>(_OnGuildBaseInfoToMember);
        Watch<GuildSelfInviteInfo>(_OnGuildInviteToPlayer);
        Watch<RespGuildToPlayer>(_OnGuildApplyAgreeToPlayer, "guildApplyAgreeToPlayer");
        Watch<RespGuildToPlayer>(_OnGuildApplyRemoveToPlayer, "guildApplyRemoveToPlayer");
        Watch<RespGuildToPlayer>(_OnGuildApplyRemoveToPlayer, "guildApplyRefuseToPlayer");
        Watch<RespGuildRemoveToPlayer>(_OnGuildRemoveToPlayer);
        Watch<RespGuildBadgeUnlock>(_OnGuildBadgeUnlock);
        Watch<GuildChatItem>(_OnGuildChatUpdate, "guildChatUpdate");
        Watch<GuildChatItem>(_OnGuildMsgUpdate, "guildMsgUpdate");
        Watch<GuildApplyInfo>(_OnGuildApplyUpdate);
        Watch<RespGuildApplyRemove>(_OnGuildApplyRemove);
        Watch<RespGuildInviteRemove>(_OnGuildInviteRemove);
        Watch<RespGuildToPlayer>(_OnGuildInviteRemoveToPlayer, "guildInviteRemoveToPlayer");
        Watch<RespExchangeBoard.GetShareOrder>(_OnShareExchangeBoardByPlayer);
        Watch<RespExchangeBoard.DeleteShareOrder>(_OnDeleteShareExchangeBoardByPlayer);
    }

    public override void ClearUserCache()
    {
        ForgetGuild();
        ForgetOthers();
        _dictApply.Clear();
        _dictInviteMe.Clear();
        _tempList.Clear();
        _baseInfo = null;
        _receivingPush = false;
        _needPush = false;
        Stop(ref _pushTimerId);
    }

    /// <summary>Forgets everything that is known only to members of a guild.</summary>
    void ForgetGuild()
    {
        _guildInfo = null;
        _dictMember.Clear();
        _dictBadgeProg.Clear();
        _unlockedBadges.Clear();
        _dictInvite.Clear();
        _offlineHelps.Clear();
        _lastChatTimes.Clear();
        _inboxList.Clear();
        _chatList.Clear();
        _nextResReqTime = 0;
        Stop(ref _chatTimerId);
        Stop(ref _inboxTimerId);
    }

    static void Stop(ref int timer)
    {
        if (timer >= 0) TimerManager.Instance.DestroyTimer(timer);
        timer = -1;
    }

    public override Task<bool> OnGameInit() => _GuildGetBaseInfo(null);

    // ---- who the player is

    public bool IsJoined() => GetGuildId() != "";

    /// <summary>"" without a guild.</summary>
    public string GetGuildId() => _baseInfo?.guildId ?? "";

    public string GetGuildName() => _baseInfo?.name ?? "";

    public string GetGuildBadge() => _baseInfo?.badge ?? "";

    public string GetGuildBadgeOrDefault() => _baseInfo?.badge ?? DefaultBadge;

    /// <summary>0 without a guild.</summary>
    public int GetGuildLevel() => _baseInfo?.level ?? 0;

    /// <summary>Sets the guild's level, which rises after a contest.</summary>
    public void SetGuildLevel(int level)
    {
        if (_baseInfo is null || _baseInfo.level == level) return;
        _baseInfo.level = level;
        _guildInfo?.level = level;
        DispatchEvent(EVENT_GUILD_LEVEL_CHANGE);
    }

    /// <summary>Whether the player takes part in the guild's contests.</summary>
    public int GetActSign() => _baseInfo?.actSign ?? 0;

    public void SetActSign(int actSign) => _baseInfo?.actSign = actSign;

    /// <summary>Whether guilds are open to the player, which is so once the guild house stands.</summary>
    public bool IsOpened() => _baseInfo?.guildOpen == QMConfig.COMMON_FUNC_STATUS_UNLOCK;

    public void SetGuildOpen()
    {
        _baseInfo?.guildOpen = QMConfig.COMMON_FUNC_STATUS_UNLOCK;
        DispatchEvent(EVENT_GUILD_OPEN_CHANGE);
    }

    /// <summary>The details of the player's guild; null until some window has shown it.</summary>
    public GuildInfo? GetGuildInfo() => _guildInfo;

    // ---- members

    public int GetMemberCount() => _dictMember.Count;

    /// <summary>Null for anybody who isn't in the player's guild.</summary>
    public GuildMemberInfo? GetMemberInfo(string playerId) => _dictMember.GetValueOrDefault(playerId);

    /// <summary>0 for anybody who isn't in the player's guild.</summary>
    public int GetMemberRole(string playerId) => GetMemberInfo(playerId)?.role ?? QMConfig.GUILD_ROLE_NONE;

    public int GetSelfRole() => GetMemberRole(moduleUser.userId);

    /// <param name="sort">Whether to sort them by level, then by role, the highest first.</param>
    public GuildMemberInfo[] GetMembers(bool sort, bool includeSelf)
    {
        var members = _dictMember.Values.Where(member => includeSelf || member.accountId != moduleUser.userId);
        return [.. sort ? Sorted(members) : members];
    }

    public static IEnumerable<GuildMemberInfo> Sorted(IEnumerable<GuildMemberInfo> members) =>
        members.OrderByDescending(static member => member.level).ThenByDescending(static member => member.role)
            .ThenBy(static member => member.accountId, StringComparer.Ordinal);

    // ---- badges

    /// <summary>What every guild begins with: the first free figure, ground and border, in the first colour.</summary>
    public static string DefaultBadge => ValueWhenUse.Get(FirstBadge);

    static string FirstBadge() =>
        string.Join('|', Enumerable.Range(QMConfig.GUILD_BADGE_INDEX_CT, 3)
            .Select(static index => moduleTpl.guildBadges.FirstOrDefault(part => part.logic == "" && part.index == index)?.id)
            .Append("0"));

    public int GetBadageProg(string badgeId) => _dictBadgeProg.GetValueOrDefault(badgeId);

    public bool IsBadgeUnlocked(string badgeId) => _unlockedBadges.Contains(badgeId) || moduleTpl.GetGuildBadgeTpl(badgeId)?.logic == "";

    /// <summary>Whether the server has said that this guild is gone.</summary>
    public bool IsDismissed(string guildId) => _dismissedGuilds.Contains(guildId);

    /// <summary>Shows what others gave while the player was away; false when it was nothing.</summary>
    public bool CheckOfflineHelps()
    {
        if (_offlineHelps.Count == 0) return false;
        GuildRecvView.Show([.. _offlineHelps]);
        _offlineHelps.Clear();
        return true;
    }
}
