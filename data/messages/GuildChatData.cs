namespace Town;

public partial class RespCommon
{
    /// <summary>What a chat item tells, by its kind.</summary>
    public interface GuildChatData
    {
        /// <summary>Tells two items of one kind and second apart.</summary>
        string GetDataHash();
    }

    public class GuildChatDataText : GuildChatData
    {
        public string playerId = "", name = "", icon = "";
        public int role;
        public string content = "";

        public string GetDataHash() => playerId;
    }

    public class GuildChatDataEmoj : GuildChatData
    {
        public string playerId = "", name = "", content = "";

        public string GetDataHash() => playerId;
    }

    public class GuildChatDataJoin : GuildChatData
    {
        public string playerId = "", name = "", icon = "";
        public int role;

        public string GetDataHash() => playerId;

        public GuildChatDataJoin From(GuildMemberInfo info)
        {
            (playerId, name, icon, role) = (info.accountId, info.name, info.icon, info.role);
            return this;
        }
    }

    public class GuildChatDataLeave : GuildChatData
    {
        public string playerId = "", name = "", icon = "";
        public int role;

        public string GetDataHash() => playerId;
    }

    /// <summary>A member asks for resources.</summary>
    public class GuildChatDataResReq : GuildResReqInfo, GuildChatData
    {
        public string GetDataHash() => playerId;

        public GuildChatDataResReq From(GuildResReqInfo info) => From(info.playerId, info.resRequestTime, info.resRequestId, info.resRequestNum);

        public GuildChatDataResReq From(GuildMemberInfo member) => From(member.accountId, member.resRequestTime, member.resRequestId, member.resRequestNum);

        GuildChatDataResReq From(string player, int time, string id, int num)
        {
            (playerId, resRequestTime, resRequestId, resRequestNum) = (player, time, id, num);
            return this;
        }
    }

    /// <summary>A member asks for help with orders.</summary>
    public class GuildChatDataOrderReq : GuildChatData
    {
        public enum ReqType { None, Ship, Train, Both }

        public string playerId = "";
        public int reqTime, shipExpireTime, trainExpireTime, expireTime;

        public string GetDataHash() => playerId;

        /// <summary>The ship's time comes from the freighter's help and the train's from the ship's: the two were named at different times.</summary>
        public GuildChatDataOrderReq From(GuildMemberInfo member)
        {
            (playerId, reqTime) = (member.accountId, member.lastSetHelpTime);
            (shipExpireTime, trainExpireTime) = (member.freighterHelp, member.shipHelp);
            expireTime = Math.Max(shipExpireTime, trainExpireTime);
            return this;
        }
    }

    /// <summary>Somebody wants to join.</summary>
    public class GuildChatDataApplyRecive : GuildApplyInfo, GuildChatData
    {
        public bool undo;

        public string GetDataHash() => accountId;

        public GuildChatDataApplyRecive From(GuildApplyInfo info)
        {
            (accountId, name, level, icon) = (info.accountId, info.name, info.level, info.icon);
            (helpSign, isNew, helpTime) = (info.helpSign, info.isNew, info.helpTime);
            (freighterHelp, shipHelp, lastSetHelpTime) = (info.freighterHelp, info.shipHelp, info.lastSetHelpTime);
            applyTime = info.applyTime;
            return this;
        }
    }

    public class GuildChatDataApplyReject : GuildChatData
    {
        public string GetDataHash() => "";
    }

    public class GuildChatDataApplyExpired : GuildChatData
    {
        public string guildId = "", badge = "";
        public int guildLevel;
        public string guildName = "";

        public string GetDataHash() => guildId;
    }

    public class GuildChatDataApplyRefused : GuildChatData
    {
        public string guildId = "", badge = "";
        public int guildLevel;
        public string guildName = "";

        public string GetDataHash() => guildId;
    }

    /// <summary>A member got another role.</summary>
    public class GuildChatDataRole : GuildChatData
    {
        public string playerId = "", name = "", icon = "";
        public int role, oldRole;
        public string memberId = "", memberName = "";

        public string GetDataHash() => playerId;
    }

    public class GuildChatDataSystem : GuildChatData
    {
        public int type;
        public string content = "";

        public string GetDataHash() => content;
    }

    public class GuildChatDataNote : GuildChatData
    {
        public string playerId = "", name = "";
        public int role;
        public string guildId = "", badge = "";
        public int guildLevel;
        public string guildName = "", content = "";

        public string GetDataHash() => playerId;
    }

    /// <summary>A guild invites the player.</summary>
    public class GuildChatDataInviteReceive : GuildSelfInviteInfo, GuildChatData
    {
        public string GetDataHash() => guildId;

        public GuildChatDataInviteReceive From(GuildSelfInviteInfo info)
        {
            (guildId, name, desc, badge, guildLevel) = (info.guildId, info.name, info.desc, info.badge, info.guildLevel);
            (inviteDesc, inviteTime) = (info.inviteDesc, info.inviteTime);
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

    public class GuildChatDataKickoutSelf : GuildChatData
    {
        public string playerId = "", name = "";
        public int role;
        public string guildId = "", badge = "";
        public int guildLevel;
        public string guildName = "";

        public string GetDataHash() => playerId;
    }

    public class GuildChatDataKickoutOther : GuildChatData
    {
        public string playerId = "", name = "", icon = "";
        public int role;
        public string memberId = "", memberName = "";

        public string GetDataHash() => playerId;
    }

    /// <summary>The player asked to join a guild.</summary>
    public class GuildChatDataApplySend : GuildChatData
    {
        public string guildId = "", badge = "";
        public int guildLevel;
        public string guildName = "";

        public string GetDataHash() => guildId;

        public GuildChatDataApplySend From(GuildSelfApplyInfo info)
        {
            (guildId, badge, guildName) = (info.guildId, info.badge, info.name);
            return this;
        }
    }

    /// <summary>A member shares an exchange.</summary>
    public class GuildChatDataExBoard : GuildChatData
    {
        public string playerId = "", name = "", icon = "";
        public int role;
        public string buildId = "", boardGId = "";
        public string? itemId;
        public int num;
        public string? exItemId;

        public string GetDataHash() => playerId;

        public GuildChatDataExBoard From(ExBoardGuildShare info, GuildMemberInfo member)
        {
            (playerId, name, icon, role) = (member.accountId, member.name, member.icon, member.role);
            (buildId, boardGId, itemId, num, exItemId) = (info.buildId, info.boardGId, info.itemId, info.num, info.exItemId);
            return this;
        }
    }

    public class GuildChatDataTaskRetain : GuildChatData
    {
        public string playerId = "", name = "";
        public int role;
        public string guildId = "", badge = "", guildName = "";
        public int guildLevel;

        public string GetDataHash() => playerId;
    }

    public class GuildChatDataTaskStart : GuildChatData
    {
        public string playerId = "", name = "";
        public int role;
        public string guildId = "", badge = "", guildName = "";
        public int guildLevel;

        public string GetDataHash() => playerId;
    }

    public class GuildChatDataSharedChest : GuildChatData
    {
        public string playerId = "", chestId = "";

        public string GetDataHash() => chestId;
    }
}
