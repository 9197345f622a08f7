namespace Town;

public sealed record ReqGuildGetBaseInfo : Request<RespGuildGetBaseInfo>;
public sealed record ReqGuildGetInfo : Request<RespGuildGetInfo>;

public sealed record ReqGuildGetInfoByOther(string guildId) : Request<RespGuildGetInfoByOther>;
/// <summary>Looks for guilds by their id or a part of their name; an empty text finds any.</summary>
public sealed record ReqGuildSelect(string content) : Request<RespGuildSelect>;

/// <summary>From now on the server tells what happens in the guild.</summary>
public sealed record ReqGuildStartUpdate : Request;
public sealed record ReqGuildCloseUpdate : Request;

public sealed record ReqGuildCreate(string name, string desc, string badge, int status, int lang, int applyLevel, int retainRole) : Request;
public sealed record ReqGuildApply(string guildId) : Request<RespGuildApply>;
public sealed record ReqGuildApplyCancel(string guildId) : Request;
public sealed record ReqGuildInviteAgree(string guildId) : Request;
public sealed record ReqGuildInviteRefuse(string guildId) : Request;
public sealed record ReqGuildApplyAgree(string playerId) : Request;
public sealed record ReqGuildApplyRefuse(string playerId) : Request;
public sealed record ReqGuildInvite(string playerId, string inviteDesc) : Request;
public sealed record ReqGuildChangeRole(string playerId, int role) : Request;
public sealed record ReqGuildRemove(string playerId) : Request;
public sealed record ReqGuildGetNextLeader : Request<RespGuildGetNextLeader>;
/// <summary>Leaves the guild. A leader names the next one.</summary>
public sealed record ReqGuildQuit(string? playerId = null) : Request;
/// <summary>Changes what is different from before.</summary>
public sealed record ReqGuildBaseInfoChange(string? desc = null, string? badge = null, int? status = null, int? lang = null,
    int? applyLevel = null, int? retainRole = null) : Request;
/// <summary>Asks how far the guild is with parts for its badge.</summary>
public sealed record ReqGuildGetUnlockBadge : Request<RespCommonGetData<RespCommon.GuildBadgeProg>>;
/// <summary>Asks what others have given since the player last looked.</summary>
public sealed record ReqGuildGetResHelp : Request<RespGuildGetResHelp>;
/// <summary>Asks the other members for an item.</summary>
public sealed record ReqGuildSetResRequest(string resId) : Request;
public sealed record ReqGuildHelpResRequest(string playerId, string resId, bool autoBuy) : Request<RespGetCommonReward>;

public sealed record ReqGuildChat(int type, string @params) : Request;
/// <summary>Sends a letter to all members.</summary>
public sealed record ReqGuildMsg(string content) : Request;
/// <summary>Reports that the chat is open, so that new messages count as read.</summary>
public sealed record ReqGuildStartChat : Request;
public sealed record ReqGuildCloseChat : Request;
/// <summary>Reports that the letters are open, so that new ones count as read.</summary>
public sealed record ReqGuildStartMsg : Request;
public sealed record ReqGuildCloseMsg : Request;

public sealed record ReqGetUnionBuildBaseData : Request<RespCommonGetData<RespCommon.RespUnionBuildData>>;
/// <summary>Asks how far a building is, for a player who has no record of it yet.</summary>
public sealed record ReqGetUnionBuildInfo(string buildId) : Request<RespGetUnionBuildInfo>;
public sealed record ReqGetUnionBuildData(string buildId) : Request<RespCommonUpdate<RespCommon.RespUnionBuildData>>;
/// <summary>Gives items for a building that all players build together.</summary>
public sealed record ReqUpgradeUnionBuild(string buildId, RespCommon.ItemInfo[] costs) : Request<RespUpgradeUnionBuild>;
public sealed record ReqGetUnionBuildScoreReward(string buildId, int stage) : Request<RespGetUnionBuildScoreReward>;
public sealed record ReqGetUnionBuildRankReward(string buildId) : Request<RespGetUnionBuildRankReward>;
public sealed record ReqGetUnionBuildRankData(string buildId) : Request<RespCommonGetData<RespCommon.RespUnionBuildRank>>;
/// <summary>Asks for the names on a plaque, which is an item of the player's.</summary>
public sealed record ReqGetUnionBuildNameList(string buildId, string itemGid) : Request<RespGetUnionBuildNameList>;

public partial class RespCommon
{
    /// <summary>What concerns only the player; see <see cref="RespGuildGetBaseInfo"/>.</summary>
    public class GuildBaseInfo
    {
        public string guildId = "";
        public int enterCd, lastCDIdx, msgTime;
    }

    /// <summary>How a guild presents itself.</summary>
    [Pushed("guildBaseInfoToMember", InData = true)]
    public class GuildSetting
    {
        public string desc = "";
        /// <summary>Three rows of GuildBadgeTemplate and a colour, joined by "|".</summary>
        public string badge = "";
        /// <summary>Who may join: QMConfig.GUILD_STATUS_*.</summary>
        public int status;
        /// <summary>One of LanguageEnum.</summary>
        public int lang;
        /// <summary>The account's level that it takes to join.</summary>
        public int applyLevel;
        /// <summary>The role from which on members may reserve tasks of the contest.</summary>
        public int retainRole;
        /// <summary>The league: a row of GuildActivityLevelTemplate.</summary>
        public int level;
    }

    [Kept("Town.RespCommon+GuildInfo")]
    public class GuildInfo : GuildSetting
    {
        public string guildId = "", name = "";
        /// <summary>Parts of badges that were earned, rows of GuildBadgeTemplate.</summary>
        public string[] badgeList;
    }

    /// <summary>A guild that was found. The memberLevel is the average of its members.</summary>
    public class GuildSearchRet : GuildInfo { public int memberLevel, memberCount, guildLevel; }

    [Pushed("guildMemberInfoUpdate", InData = true)]
    public class GuildMemberInfo : FriendData
    {
        /// <summary>QMConfig.GUILD_ROLE_*.</summary>
        public int role;
        /// <summary>How often they gave others what they asked for.</summary>
        public int helpResTimes;
        /// <summary>What they last asked for themselves: see GuildResReqInfo.</summary>
        public int resRequestTime;
        public string resRequestId = "";
        public int resRequestNum;
        /// <summary>1 if they take part in the next contest.</summary>
        public int actSign;
        /// <summary>1 if they take part in the contest of now.</summary>
        public int currActSign;
    }

    /// <summary>Somebody who asks to join the guild.</summary>
    [Pushed("guildApplyUpdate", InData = true)]
    public class GuildApplyInfo : FriendData { public int applyTime; }

    /// <summary>Somebody whom a member has invited.</summary>
    public class GuildInviteInfo
    {
        /// <summary>Who is invited.</summary>
        public string playerId = "";
        /// <summary>By whom they are invited.</summary>
        public string invitePlayerId = "";
        public int inviteTime;
    }

    /// <summary>A guild that the player has asked to join.</summary>
    public class GuildSelfApplyInfo
    {
        public string guildId = "", name = "", badge = "";
        public int applyTime;
    }

    /// <summary>A guild that invites the player, and what it says.</summary>
    [Pushed("guildInviteToPlayer", InData = true)]
    public class GuildSelfInviteInfo
    {
        public string guildId = "", name = "", desc = "", badge = "";
        public int guildLevel;
        public string inviteDesc = "";
        public int inviteTime;
    }

    /// <summary>A member asks the others for an item.</summary>
    public class GuildResReqInfo
    {
        public string playerId = "";
        public int resRequestTime;
        /// <summary>The item, a row of GuildResRequestTemplate.</summary>
        public string resRequestId = "";
        /// <summary>How many the others have already given.</summary>
        public int resRequestNum;
    }

    /// <summary>Somebody gave the player what they had asked for.</summary>
    public class GuildResHelpInfo
    {
        public string playerId = "";
        public int level;
        public string icon = "", name = "", itemId = "";
        public int num;
    }

    /// <summary>How far the guild is with earning a part for its badge, a row of GuildBadgeTemplate.</summary>
    public class GuildBadgeProg
    {
        public string badgeId = "";
        public int curr;
    }

    /// <summary>The small card that the chat shows above a message.</summary>
    public class GuildUserShow
    {
        public string gId = "", name = "", icon = "";
        public int role;

        public GuildUserShow() { }

        public GuildUserShow(string gId, string name, string icon, int role)
        {
            this.gId = gId;
            this.name = name;
            this.icon = icon;
            this.role = role;
        }

        public bool IsComplete() => !string.IsNullOrEmpty(gId) && !string.IsNullOrEmpty(name);

        public static GuildUserShow From(GuildMemberInfo data) => new(data.accountId, data.name, data.icon, data.role);
        public static GuildUserShow From(FriendData data) => new(data.accountId, data.name, data.icon, 0);
        public static GuildUserShow From(OtherAccount data) => new(data.gId, data.name, data.icon, 0);
    }

    /// <summary>An offer on an exchange board that a member has shown to the guild.</summary>
    public class ExBoardGuildShare
    {
        /// <summary>Whose offer it is.</summary>
        public string playerId = "";
        /// <summary>The building of the board.</summary>
        public string buildId = "";
        /// <summary>The offer.</summary>
        public string boardGId = "";
        public string? itemId;
        public int num;
        /// <summary>What the member wants for it.</summary>
        public string? exItemId;
        public int time;
    }

    /// <summary>Something that all players build together.</summary>
    public class RespUnionBuildData
    {
        public string buildId = "";
        /// <summary>The player's own points.</summary>
        public int score;
        /// <summary>The stages whose rewards were taken, from UnionBuildStageTemplate.</summary>
        public int[] rewardList;
        /// <summary>The player's place.</summary>
        public int rank;
        /// <summary>QMConfig.UNION_BUILD_STATUS_*.</summary>
        public int status;
        /// <summary>The points of all.</summary>
        public int totalScore;
    }

    public class RespUnionBuildRank
    {
        public string gId = "", name = "", icon = "";
        public int rank, score;
        public string guildId = "";

        public static implicit operator UserRankData?(RespUnionBuildRank? row) => row is null ? null : new()
        {
            gId = row.gId, name = row.name, icon = row.icon, rank = row.rank, score = row.score, guildId = row.guildId
        };
    }
}

public class RespGuildGetBaseInfo : RespBase
{
    /// <summary>1: the player may join a guild.</summary>
    public int guildOpen;
    public string guildId = "";
    /// <summary>Until when they can't join another one.</summary>
    public int enterCd;
    /// <summary>The step of that wait in the growing list of waits.</summary>
    public int lastCDIdx;
    /// <summary>When they last sent a letter to all members.</summary>
    public int msgTime;
    public string name = "", badge = "";
    public int applyLevel;
    /// <summary>The number of unread lines in the chat.</summary>
    public int chatNum;
    /// <summary>The number of unread letters.</summary>
    public int msgNum;
    /// <summary>The number of people who want to join.</summary>
    public int applyNum;
    /// <summary>What others have given since the player last looked.</summary>
    public RespCommon.GuildResHelpInfo[] resRequestHelp;
    public RespCommon.GuildInviteInfo[] inviteList;
    /// <summary>As in GuildMemberInfo and GuildSetting.</summary>
    public int actSign, level;

    /// <summary>Takes over the data of the guild's full view. Without a guild the name becomes empty.</summary>
    public void Reload(RespCommon.GuildBaseInfo baseInfo, RespCommon.GuildInfo? guildInfo)
    {
        guildId = baseInfo.guildId;
        enterCd = baseInfo.enterCd;
        lastCDIdx = baseInfo.lastCDIdx;
        msgTime = baseInfo.msgTime;
        name = guildInfo?.name ?? "";
        badge = guildInfo?.badge ?? "";
        applyLevel = guildInfo?.applyLevel ?? 0;
    }
}

/// <summary>Those numbers in <see cref="RespGuildGetBaseInfo"/> that have changed.</summary>
[Pushed("guildSignUpdate")]
public class RespGuildSignUpdate { public int? chatNum, msgNum, applyNum; }

/// <summary>A guild has answered the player's application, or an application or invitation is gone.</summary>
[Pushed("guildApplyAgreeToPlayer"), Pushed("guildApplyRefuseToPlayer"), Pushed("guildApplyRemoveToPlayer")]
[Pushed("guildInviteRemoveToPlayer")]
public class RespGuildToPlayer { public string guildId = ""; }

/// <summary>The player no longer belongs to the guild.</summary>
[Pushed("guildRemoveToPlayer")]
public class RespGuildRemoveToPlayer;

[Pushed("guildMemberRemove")]
public class RespGuildMemberRemove { public string playerId = ""; }

[Pushed("guildInviteRemove")]
public class RespGuildInviteRemove { public string playerId = ""; }

[Pushed("guildApplyRemove")]
public class RespGuildApplyRemove
{
    public string playerId = "";
    /// <summary>Why: QMConfig.GUILD_APPLY_REMOVE_*.</summary>
    public int type;
}

/// <summary>The guild has earned a part for its badge, a row of GuildBadgeTemplate.</summary>
[Pushed("guildBadgeUnlock")]
public class RespGuildBadgeUnlock { public string badgeId = ""; }

public class RespGuildGetInfo : RespBase
{
    public RespCommon.GuildBaseInfo baseInfo;
    public RespCommon.GuildInfo? guildInfo;
    public RespCommon.GuildMemberInfo[] memberList;
    public RespCommon.GuildApplyInfo[] applyList;
    public RespCommon.GuildInviteInfo[] inviteList;
    public RespCommon.GuildSelfApplyInfo[] selfApplyList;
    public RespCommon.GuildSelfInviteInfo[] selfInviteList;
    public RespCommon.GuildChatItem[] chatList;
    /// <summary>The player's letters.</summary>
    public RespCommon.GuildChatItem[] msgList;
    public RespCommon.ExBoardGuildShare[] exchangeBoardShares;
}

public class RespGuildGetInfoByOther : RespBase
{
    public RespCommon.GuildInfo guildInfo;
    public RespCommon.GuildMemberInfo[] memberList;
}

public class RespGuildSelect : RespBase { public RespCommon.GuildSearchRet[]? guildList; }

public class RespGuildApply : RespBase
{
    /// <summary>The guild, if it is open to everybody: then the player is a member now.</summary>
    public string? guildId;
}

public class RespGuildGetNextLeader : RespBase
{
    /// <summary>Empty: there is nobody else.</summary>
    public string? playerId;
}

public class RespGuildGetResHelp : RespBase { public RespCommon.GuildResHelpInfo[]? resRequestHelp; }

public class RespGetUnionBuildInfo : RespBase
{
    /// <summary>As in RespUnionBuildData.</summary>
    public int totalScore;
}

[Pushed("updateUnionBuildData")]
public class RespUpdateUnionBuildData
{
    /// <summary>As in RespUnionBuildData.</summary>
    public string buildId = "";
    public int totalScore;
}

public class RespUpgradeUnionBuild : RespBase
{
    /// <summary>As in RespUnionBuildData.</summary>
    public int score, totalScore;
}

/// <summary>What the plaque of a finished building says.</summary>
public class RespGetUnionBuildNameList : RespBase
{
    /// <summary>Who gave most.</summary>
    public string[] nameList;
    /// <summary>How many gave something.</summary>
    public int totalNum;
    /// <summary>The player's place among them.</summary>
    public int rank;
    public int finishTime;
}

public class RespGetUnionBuildRankReward : RespBase
{
    /// <summary>As in RespUnionBuildData.</summary>
    public int status;
    public RespCommon.RewardsInfo? rewards;
}

public class RespGetUnionBuildScoreReward : RespBase
{
    /// <summary>As in RespUnionBuildData.</summary>
    public int[] rewardList;
    public RespCommon.RewardsInfo? rewards;
}
