namespace Town;

public partial class RespCommon
{
    /// <summary>The data of a chat item, which depends on its kind.</summary>
    public interface GuildChatData
    {
        /// <summary>Distinguishes two items of the same kind and second.</summary>
        string GetDataHash();
    }

    /// <summary>What a member has done.</summary>
    public abstract class GuildChatDataOfMember : GuildChatData
    {
        public string playerId = "", name = "", icon = "";
        /// <summary>QMConfig.GUILD_ROLE_*.</summary>
        public int role;

        public string GetDataHash() => playerId;
    }

    /// <summary>An event between a guild and the player.</summary>
    public abstract class GuildChatDataOfGuild : GuildChatData
    {
        public string guildId = "", badge = "", guildName = "";
        public int guildLevel;

        public string GetDataHash() => guildId;
    }

    /// <summary>An event between a guild and somebody in it.</summary>
    public abstract class GuildChatDataOfBoth : GuildChatData
    {
        public string playerId = "", name = "", guildId = "", badge = "", guildName = "";
        public int role, guildLevel;

        public string GetDataHash() => playerId;
    }

    public class GuildChatDataText : GuildChatDataOfMember
    {
        public string content = "";
    }

    public class GuildChatDataEmoj : GuildChatData
    {
        public string playerId = "", name = "";
        /// <summary>A row of GuildChatEmojTemplate.</summary>
        public string content = "";

        public string GetDataHash() => playerId;
    }

    public class GuildChatDataJoin : GuildChatDataOfMember
    {
        public GuildChatDataJoin From(GuildMemberInfo info)
        {
            playerId = info.accountId;
            name = info.name;
            icon = info.icon;
            role = info.role;
            return this;
        }
    }

    public class GuildChatDataLeave : GuildChatDataOfMember;

    /// <summary>A member asks for resources.</summary>
    public class GuildChatDataResReq : GuildResReqInfo, GuildChatData
    {
        public string GetDataHash() => playerId;

        [ForScripts] public GuildChatDataResReq From(GuildResReqInfo info) =>
            From(info.playerId, info.resRequestTime, info.resRequestId, info.resRequestNum);

        public GuildChatDataResReq From(GuildMemberInfo member) =>
            From(member.accountId, member.resRequestTime, member.resRequestId, member.resRequestNum);

        GuildChatDataResReq From(string player, int time, string id, int num)
        {
            playerId = player;
            resRequestTime = time;
            resRequestId = id;
            resRequestNum = num;
            return this;
        }
    }

    /// <summary>A member asks for help with orders.</summary>
    public class GuildChatDataOrderReq : GuildChatData
    {
        public enum ReqType { None, Ship, Train, Both }

        public string playerId = "";
        /// <summary>When they asked.</summary>
        public int reqTime;
        /// <summary>Until when they want help.</summary>
        public int shipExpireTime, trainExpireTime, expireTime;

        public string GetDataHash() => playerId;

        /// <summary>The ship's time comes from the freighter's help and the train's from the ship's:
        /// the two were named at different times.</summary>
        public GuildChatDataOrderReq From(GuildMemberInfo member)
        {
            playerId = member.accountId;
            reqTime = member.lastSetHelpTime;
            shipExpireTime = member.freighterHelp;
            trainExpireTime = member.shipHelp;
            expireTime = Math.Max(shipExpireTime, trainExpireTime);
            return this;
        }
    }

    /// <summary>Somebody wants to join.</summary>
    public class GuildChatDataApplyRecive : GuildApplyInfo, GuildChatData
    {
        /// <summary>The client's own mark: they no longer want to.</summary>
        public bool undo;

        public string GetDataHash() => accountId;

        public GuildChatDataApplyRecive From(GuildApplyInfo info)
        {
            accountId = info.accountId;
            name = info.name;
            level = info.level;
            icon = info.icon;
            helpSign = info.helpSign;
            isNew = info.isNew;
            helpTime = info.helpTime;
            freighterHelp = info.freighterHelp;
            shipHelp = info.shipHelp;
            lastSetHelpTime = info.lastSetHelpTime;
            applyTime = info.applyTime;
            return this;
        }
    }

    public class GuildChatDataApplyReject : GuildChatData
    {
        public string GetDataHash() => "";
    }

    public class GuildChatDataApplyExpired : GuildChatDataOfGuild;

    public class GuildChatDataApplyRefused : GuildChatDataOfGuild;

    /// <summary>A member got another role from somebody.</summary>
    public class GuildChatDataRole : GuildChatDataOfMember
    {
        public int oldRole;
        /// <summary>Who got it.</summary>
        public string memberId = "", memberName = "";
    }

    /// <summary>News that the client itself adds.</summary>
    public class GuildChatDataSystem : GuildChatData
    {
        /// <summary>QMConfig.GUILD_SYS_CHAT_TYPE_*.</summary>
        public int type;
        public string content = "";

        public string GetDataHash() => content;
    }

    /// <summary>A letter to all members.</summary>
    public class GuildChatDataNote : GuildChatDataOfBoth
    {
        public string content = "";
    }

    /// <summary>A guild invites the player.</summary>
    public class GuildChatDataInviteReceive : GuildSelfInviteInfo, GuildChatData
    {
        public string GetDataHash() => guildId;

        public GuildChatDataInviteReceive From(GuildSelfInviteInfo info)
        {
            guildId = info.guildId;
            name = info.name;
            desc = info.desc;
            badge = info.badge;
            guildLevel = info.guildLevel;
            inviteDesc = info.inviteDesc;
            inviteTime = info.inviteTime;
            return this;
        }
    }

    public class GuildChatDataInviteReject : GuildChatData
    {
        public string GetDataHash() => "";
    }

    public class GuildChatDataInviteExpired : GuildChatData
    {
        public string guildId = "", badge = "", guildName = "";

        public string GetDataHash() => guildId;
    }

    public class GuildChatDataInviteRefused : GuildChatData
    {
        public string guildId = "", badge = "", guildName = "";

        public string GetDataHash() => guildId;
    }

    /// <summary>Somebody has sent the player away.</summary>
    public class GuildChatDataKickoutSelf : GuildChatDataOfBoth;

    /// <summary>Somebody has sent another member away.</summary>
    public class GuildChatDataKickoutOther : GuildChatDataOfMember
    {
        public string memberId = "", memberName = "";
    }

    /// <summary>The player asked to join a guild.</summary>
    public class GuildChatDataApplySend : GuildChatDataOfGuild
    {
        public GuildChatDataApplySend From(GuildSelfApplyInfo info)
        {
            guildId = info.guildId;
            badge = info.badge;
            guildName = info.name;
            return this;
        }
    }

    /// <summary>A member shares an exchange.</summary>
    public class GuildChatDataExBoard : GuildChatDataOfMember
    {
        /// <summary>As in ExBoardGuildShare.</summary>
        public string buildId = "", boardGId = "";
        public string? itemId;
        public int num;
        public string? exItemId;

        public GuildChatDataExBoard From(ExBoardGuildShare info, GuildMemberInfo member)
        {
            playerId = member.accountId;
            name = member.name;
            icon = member.icon;
            role = member.role;
            buildId = info.buildId;
            boardGId = info.boardGId;
            itemId = info.itemId;
            num = info.num;
            exItemId = info.exItemId;
            return this;
        }
    }

    public class GuildChatDataTaskRetain : GuildChatDataOfBoth;

    public class GuildChatDataTaskStart : GuildChatDataOfBoth;

    /// <summary>A member shares a chest: see <see cref="RespHomeEvent.SharedChest"/>.</summary>
    public class GuildChatDataSharedChest : GuildChatData
    {
        public string playerId = "", chestId = "";

        public string GetDataHash() => chestId;
    }
}
