namespace Town;

public partial class RespCommon
{
    public class GuildBaseInfo
    {
        public string guildId = "";
        public int enterCd, lastCDIdx, msgTime;
    }

    [Pushed("guildBaseInfoToMember")]
    public class GuildSetting
    {
        public string desc = "", badge = "";
        public int status, lang, applyLevel, retainRole, level;
    }

    [Kept("Town.RespCommon+GuildInfo")]
    public class GuildInfo : GuildSetting
    {
        public string guildId = "", name = "";
        public string[] badgeList;
    }

    public class GuildSearchRet : GuildInfo { public int memberLevel, memberCount, guildLevel; }

    [Pushed("guildMemberInfoUpdate")]
    public class GuildMemberInfo : FriendData
    {
        public int role, helpResTimes, resRequestTime;
        public string resRequestId = "";
        public int resRequestNum, actSign, currActSign;
    }

    [Pushed("guildApplyUpdate")]
    public class GuildApplyInfo : FriendData { public int applyTime; }

    public class GuildInviteInfo
    {
        public string playerId = "", invitePlayerId = "";
        public int inviteTime;
    }

    public class GuildSelfApplyInfo
    {
        public string guildId = "", name = "", badge = "";
        public int applyTime;
    }

    [Pushed("guildInviteToPlayer")]
    public class GuildSelfInviteInfo
    {
        public string guildId = "", name = "", desc = "", badge = "";
        public int guildLevel;
        public string inviteDesc = "";
        public int inviteTime;
    }

    public class GuildResReqInfo
    {
        public string playerId = "";
        public int resRequestTime;
        public string resRequestId = "";
        public int resRequestNum;
    }

    public class GuildResHelpInfo
    {
        public string playerId = "";
        public int level;
        public string icon = "", name = "", itemId = "";
        public int num;
    }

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

    public class ExBoardGuildShare
    {
        public string playerId = "", buildId = "", boardGId = "";
        public string? itemId;
        public int num;
        public string? exItemId;
        public int time;
    }

    [Answers("getUnionBuildBaseData", "getUnionBuildData")]
    [Pushed("updateUnionBuildData")]
    public class RespUnionBuildData
    {
        public string buildId = "";
        public int score;
        public int[] rewardList;
        public int rank, status, totalScore;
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
    public int guildOpen;
    public string guildId = "";
    public int enterCd, lastCDIdx, msgTime;
    public string name = "", badge = "";
    public int applyLevel, chatNum, msgNum, applyNum;
    public RespCommon.GuildResHelpInfo[] resRequestHelp;
    public RespCommon.GuildInviteInfo[] inviteList;
    public int actSign, level;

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
    public RespCommon.GuildChatItem[] chatList, msgList;
    public RespCommon.ExBoardGuildShare[] exchangeBoardShares;
}

[Answers("guildGetInfoByOther")]
public class RespGuildGetInfoByOther : RespBase
{
    public RespCommon.GuildInfo guildInfo;
    public RespCommon.GuildMemberInfo[] memberList;
}

[Answers("getUnionBuildNameList")]
public class RespGetUnionBuildNameList : RespBase
{
    public string[] nameList;
    public int totalNum, rank, finishTime;
}

[Answers("getUnionBuildRankReward")]
public class RespGetUnionBuildRankReward : RespBase
{
    public int status;
    public RespCommon.RewardsInfo? rewards;
}

[Answers("getUnionBuildScoreReward")]
public class RespGetUnionBuildScoreReward : RespBase
{
    public int[] rewardList;
    public RespCommon.RewardsInfo? rewards;
}
