using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Town;

public partial class RespCommon
{
    /// <summary>One event in the chat or the inbox of a guild; its kind says what it tells.</summary>
    [JsonConverter(typeof(ChatItemConverter))]
    [Pushed("guildChatUpdate", "guildMsgUpdate", In = In.Data)]
    public sealed class GuildChatItem
    {
        public int time, type;

        /// <summary>Missing for a kind that this version does not know.</summary>
        public GuildChatData? data;

        public string GetItemHash() => $"{time}_{type}_{data?.GetDataHash()}";

        public bool IsText => type == QMConfig.GUILD_CHAT_TYPE_TEXT;
        public bool IsEmoj => type == QMConfig.GUILD_CHAT_TYPE_EMOJ;
        public bool IsJoin => type == QMConfig.GUILD_CHAT_TYPE_JOIN;
        public bool IsLeave => type == QMConfig.GUILD_CHAT_TYPE_LEAVE;
        public bool IsResReq => type == QMConfig.GUILD_CHAT_TYPE_RESREQ;
        public bool IsOrderReq => type == QMConfig.GUILD_CHAT_TYPE_ORDEREQ;
        public bool IsApplyReceive => type == QMConfig.GUILD_CHAT_TYPE_APPLY_RECEIVE;
        public bool IsApplyReject => type == QMConfig.GUILD_CHAT_TYPE_APPLY_REJECT;
        public bool IsApplyExpired => type == QMConfig.GUILD_CHAT_TYPE_APPLY_EXPIRED;
        public bool IsApplyRefused => type == QMConfig.GUILD_CHAT_TYPE_APPLY_REFUSED;
        public bool IsRole => type == QMConfig.GUILD_CHAT_TYPE_ROLE;
        public bool IsSystem => type == QMConfig.GUILD_CHAT_TYPE_SYSTEM;
        public bool IsNote => type == QMConfig.GUILD_CHAT_TYPE_NOTE;
        public bool IsInviteReceive => type == QMConfig.GUILD_CHAT_TYPE_INVITE_RECEIVE;
        public bool IsInviteReject => type == QMConfig.GUILD_CHAT_TYPE_INVITE_REJECT;
        public bool IsInviteExpired => type == QMConfig.GUILD_CHAT_TYPE_INVITE_EXPIRED;
        public bool IsInviteRefused => type == QMConfig.GUILD_CHAT_TYPE_INVITE_REFUSED;
        public bool IsKickoutSelf => type == QMConfig.GUILD_CHAT_TYPE_KICKOUT_SELF;
        public bool IsKickoutOther => type == QMConfig.GUILD_CHAT_TYPE_KICKOUT_OTHER;
        public bool IsApplySend => type == QMConfig.GUILD_CHAT_TYPE_APPLY_SEND;
        public bool IsExBoard => type == QMConfig.GUILD_CHAT_TYPE_EXBOARD;
        public bool IsTaskRetain => type == QMConfig.GUILD_CHAT_TYPE_TASK_RETAIN;
        public bool IsTaskStart => type == QMConfig.GUILD_CHAT_TYPE_TASK_START;
        public bool IsSharedChest => type == QMConfig.GUILD_CHAT_TYPE_SHARED_CHEST;

        // Who reads the data of another kind than the item has gets an error: ask for the kind first.
        public GuildChatDataText? text => (GuildChatDataText?)data;
        public GuildChatDataEmoj? emoj => (GuildChatDataEmoj?)data;
        public GuildChatDataJoin? join => (GuildChatDataJoin?)data;
        public GuildChatDataLeave? leave => (GuildChatDataLeave?)data;
        public GuildChatDataResReq? resReq => (GuildChatDataResReq?)data;
        public GuildChatDataOrderReq? orderReq => (GuildChatDataOrderReq?)data;
        public GuildChatDataApplyRecive? applyReceive => (GuildChatDataApplyRecive?)data;
        public GuildChatDataApplyReject? applyReject => (GuildChatDataApplyReject?)data;
        public GuildChatDataApplyExpired? applyExpired => (GuildChatDataApplyExpired?)data;
        public GuildChatDataApplyRefused? applyRefused => (GuildChatDataApplyRefused?)data;
        public GuildChatDataRole? role => (GuildChatDataRole?)data;
        public GuildChatDataSystem? system => (GuildChatDataSystem?)data;
        public GuildChatDataNote? note => (GuildChatDataNote?)data;
        public GuildChatDataInviteReceive? inviteReceive => (GuildChatDataInviteReceive?)data;
        public GuildChatDataInviteReject? inviteReject => (GuildChatDataInviteReject?)data;
        public GuildChatDataInviteExpired? inviteExpired => (GuildChatDataInviteExpired?)data;
        public GuildChatDataInviteRefused? inviteRefused => (GuildChatDataInviteRefused?)data;
        public GuildChatDataKickoutSelf? kickoutSelf => (GuildChatDataKickoutSelf?)data;
        public GuildChatDataKickoutOther? kickoutOther => (GuildChatDataKickoutOther?)data;
        public GuildChatDataApplySend? applySend => (GuildChatDataApplySend?)data;
        public GuildChatDataExBoard? exBoard => (GuildChatDataExBoard?)data;
        public GuildChatDataTaskRetain? taskRetain => (GuildChatDataTaskRetain?)data;
        public GuildChatDataTaskStart? taskStart => (GuildChatDataTaskStart?)data;
        public GuildChatDataSharedChest? sharedChest => (GuildChatDataSharedChest?)data;
    }

    /// <summary>Reads and writes a chat item: its data travels under "params" and is of the kind that "type" names.</summary>
    public sealed class ChatItemConverter : JsonConverter<GuildChatItem>
    {
        static readonly Dictionary<int, Type> Kinds = new()
        {
            [QMConfig.GUILD_CHAT_TYPE_TEXT] = typeof(GuildChatDataText),
            [QMConfig.GUILD_CHAT_TYPE_EMOJ] = typeof(GuildChatDataEmoj),
            [QMConfig.GUILD_CHAT_TYPE_JOIN] = typeof(GuildChatDataJoin),
            [QMConfig.GUILD_CHAT_TYPE_LEAVE] = typeof(GuildChatDataLeave),
            [QMConfig.GUILD_CHAT_TYPE_RESREQ] = typeof(GuildChatDataResReq),
            [QMConfig.GUILD_CHAT_TYPE_ORDEREQ] = typeof(GuildChatDataOrderReq),
            [QMConfig.GUILD_CHAT_TYPE_APPLY_RECEIVE] = typeof(GuildChatDataApplyRecive),
            [QMConfig.GUILD_CHAT_TYPE_APPLY_REJECT] = typeof(GuildChatDataApplyReject),
            [QMConfig.GUILD_CHAT_TYPE_APPLY_EXPIRED] = typeof(GuildChatDataApplyExpired),
            [QMConfig.GUILD_CHAT_TYPE_APPLY_REFUSED] = typeof(GuildChatDataApplyRefused),
            [QMConfig.GUILD_CHAT_TYPE_ROLE] = typeof(GuildChatDataRole),
            [QMConfig.GUILD_CHAT_TYPE_SYSTEM] = typeof(GuildChatDataSystem),
            [QMConfig.GUILD_CHAT_TYPE_NOTE] = typeof(GuildChatDataNote),
            [QMConfig.GUILD_CHAT_TYPE_INVITE_RECEIVE] = typeof(GuildChatDataInviteReceive),
            [QMConfig.GUILD_CHAT_TYPE_INVITE_REJECT] = typeof(GuildChatDataInviteReject),
            [QMConfig.GUILD_CHAT_TYPE_INVITE_EXPIRED] = typeof(GuildChatDataInviteExpired),
            [QMConfig.GUILD_CHAT_TYPE_INVITE_REFUSED] = typeof(GuildChatDataInviteRefused),
            [QMConfig.GUILD_CHAT_TYPE_KICKOUT_SELF] = typeof(GuildChatDataKickoutSelf),
            [QMConfig.GUILD_CHAT_TYPE_KICKOUT_OTHER] = typeof(GuildChatDataKickoutOther),
            [QMConfig.GUILD_CHAT_TYPE_APPLY_SEND] = typeof(GuildChatDataApplySend),
            [QMConfig.GUILD_CHAT_TYPE_EXBOARD] = typeof(GuildChatDataExBoard),
            [QMConfig.GUILD_CHAT_TYPE_TASK_RETAIN] = typeof(GuildChatDataTaskRetain),
            [QMConfig.GUILD_CHAT_TYPE_TASK_START] = typeof(GuildChatDataTaskStart),
            [QMConfig.GUILD_CHAT_TYPE_SHARED_CHEST] = typeof(GuildChatDataSharedChest)
        };

        public override GuildChatItem ReadJson(JsonReader reader, Type objectType, GuildChatItem? existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var json = JObject.Load(reader);
            var item = new GuildChatItem { time = (int)Member("time"), type = (int)Member("type") };
            if (Kinds.TryGetValue(item.type, out var kind)) item.data = (GuildChatData?)Member("params").ToObject(kind, serializer);
            return item;

            JToken Member(string name) => json[name] ?? throw new JsonSerializationException($"a chat item without \"{name}\"");
        }

        public override void WriteJson(JsonWriter writer, GuildChatItem? item, JsonSerializer serializer) =>
            serializer.Serialize(writer, item is null ? null : new { item.time, item.type, @params = item.data });
    }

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
