namespace Town;

public partial class RespCommon
{
    /// <summary>What concerns only the player; see <see cref="RespGuildGetBaseInfo"/>.</summary>
    public class GuildBaseInfo
    {
        public string guildId = "";
        public int enterCd, lastCDIdx, msgTime;
    }

    /// <summary>How a guild presents itself.</summary>
    [Pushed("guildBaseInfoToMember")]
    public class GuildSetting
    {
        public string desc = "", badge = ""; // the badge is three rows of GuildBadgeTemplate and a colour, joined by "|"
        public int status; // who may join: QMConfig.GUILD_STATUS_*
        public int lang; // one of LanguageEnum
        public int applyLevel; // the account's level that it takes to join
        public int retainRole; // the role from which on members may reserve tasks of the contest
        public int level; // the league: a row of GuildActivityLevelTemplate
    }

    [Kept("Town.RespCommon+GuildInfo")]
    public class GuildInfo : GuildSetting
    {
        public string guildId = "", name = "";
        public string[] badgeList; // parts of badges that were earned, rows of GuildBadgeTemplate
    }

    /// <summary>A guild that was found. The memberLevel is the average of its members.</summary>
    public class GuildSearchRet : GuildInfo { public int memberLevel, memberCount, guildLevel; }

    [Pushed("guildMemberInfoUpdate")]
    public class GuildMemberInfo : FriendData
    {
        public int role, helpResTimes; // QMConfig.GUILD_ROLE_*, and how often they gave others what they asked for
        public int resRequestTime; // what they last asked for themselves: see GuildResReqInfo
        public string resRequestId = "";
        public int resRequestNum, actSign, currActSign; // the signs are 1 if they take part in the next contest, and in the one of now
    }

    /// <summary>Somebody who asks to join the guild.</summary>
    [Pushed("guildApplyUpdate")]
    public class GuildApplyInfo : FriendData { public int applyTime; }

    /// <summary>Somebody whom a member has invited.</summary>
    public class GuildInviteInfo
    {
        public string playerId = "", invitePlayerId = ""; // who is invited, and by whom
        public int inviteTime;
    }

    /// <summary>A guild that the player has asked to join.</summary>
    public class GuildSelfApplyInfo
    {
        public string guildId = "", name = "", badge = "";
        public int applyTime;
    }

    /// <summary>A guild that invites the player, and what it says.</summary>
    [Pushed("guildInviteToPlayer")]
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
        public string resRequestId = ""; // the item, a row of GuildResRequestTemplate
        public int resRequestNum; // how many the others have already given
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
        public string playerId = "", buildId = "", boardGId = ""; // whose offer it is, the building of the board, and the offer
        public string? itemId;
        public int num;
        public string? exItemId; // what the member wants for it
        public int time;
    }

    /// <summary>Something that all players build together.</summary>
    [Answers("getUnionBuildBaseData", "getUnionBuildData")]
    [Pushed("updateUnionBuildData")]
    public class RespUnionBuildData
    {
        public string buildId = "";
        public int score; // the player's own points
        public int[] rewardList; // the stages whose rewards were taken, from UnionBuildStageTemplate
        public int rank, status, totalScore; // the player's place, QMConfig.UNION_BUILD_STATUS_*, and the points of all
    }

    [Answers("getUnionBuildRankData")]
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

[Answers("guildGetBaseInfo")]
public class RespGuildGetBaseInfo : RespBase
{
    public int guildOpen; // 1: the player may join a guild
    public string guildId = "";
    public int enterCd, lastCDIdx; // until when they can't join another one, and the step of that wait in the growing list of waits
    public int msgTime; // when they last sent a letter to all members
    public string name = "", badge = "";
    public int applyLevel, chatNum, msgNum, applyNum; // the numbers of unread lines in the chat, letters, and people who want to join
    public RespCommon.GuildResHelpInfo[] resRequestHelp; // what others have given since the player last looked
    public RespCommon.GuildInviteInfo[] inviteList;
    public int actSign, level; // as in GuildMemberInfo and GuildSetting

    /// <summary>Takes over the data of the guild's full view. Without a guild the name becomes empty.</summary>
    public void Reload(RespCommon.GuildBaseInfo baseInfo, RespCommon.GuildInfo? guildInfo)
    {
        guildId = baseInfo.guildId;
        enterCd = baseInfo.enterCd;
        lastCDIdx = baseInfo.lastCDIdx;
        msgTime = baseInfo.msgTime;
        (name, badge, applyLevel) = (guildInfo?.name ?? "", guildInfo?.badge ?? "", guildInfo?.applyLevel ?? 0);
    }
}

[Answers("guildGetInfo")]
public class RespGuildGetInfo : RespBase
{
    public RespCommon.GuildBaseInfo baseInfo;
    public RespCommon.GuildInfo? guildInfo;
    public RespCommon.GuildMemberInfo[] memberList;
    public RespCommon.GuildApplyInfo[] applyList;
    public RespCommon.GuildInviteInfo[] inviteList;
    public RespCommon.GuildSelfApplyInfo[] selfApplyList;
    public RespCommon.GuildSelfInviteInfo[] selfInviteList;
    public RespCommon.GuildChatItem[] chatList, msgList; // msgList: the player's letters
    public RespCommon.ExBoardGuildShare[] exchangeBoardShares;
}

[Answers("guildGetInfoByOther")]
public class RespGuildGetInfoByOther : RespBase
{
    public RespCommon.GuildInfo guildInfo;
    public RespCommon.GuildMemberInfo[] memberList;
}

/// <summary>What the plaque of a finished building says.</summary>
[Answers("getUnionBuildNameList")]
public class RespGetUnionBuildNameList : RespBase
{
    public string[] nameList; // who gave most
    public int totalNum, rank, finishTime; // how many gave something, and the player's place among them
}

[Answers("getUnionBuildRankReward")]
public class RespGetUnionBuildRankReward : RespBase
{
    public int status; // as in RespUnionBuildData
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getUnionBuildScoreReward")]
public class RespGetUnionBuildScoreReward : RespBase
{
    public int[] rewardList; // as in RespUnionBuildData
    public RespCommon.RewardsInfo? rewards;
}
