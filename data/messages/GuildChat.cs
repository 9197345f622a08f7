/*
 * Models one event from a guild's chat or inbox and converts it to and from JSON. On reading,
 * ChatItemConverter takes the item's type number, looks up the matching data class and fills it
 * from "params"; on writing it puts the same three members back. Code that uses an item first asks
 * one of the Is properties about its kind, then takes the data through the accessor of the same
 * name, which casts the shared data field. The type number, the lookup table, the Is property and
 * the accessor must therefore agree for each kind.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Town;

public partial class RespCommon
{
    /// <summary>An event in the chat or the inbox of a guild. Its type decides which data it has.</summary>
    [JsonConverter(typeof(ChatItemConverter))]
    [Pushed("guildChatUpdate", InData = true), Pushed("guildMsgUpdate", InData = true)]
    public sealed class GuildChatItem
    {
        /// <summary>
        /// Counted in seconds. It must be present in the JSON, or ReadJson throws.
        /// </summary>
        public int time;
        /// <summary>QMConfig.GUILD_CHAT_TYPE_*.</summary>
        public int type;

        /// <summary>Missing if this version doesn't know the type.</summary>
        public GuildChatData? data;

        /// <summary>
        /// Joins time, type and the data's own key: time 100, type 3 and player "p1" give
        /// "100_3_p1". Without data the last part is empty, giving "100_3_", so items of unknown
        /// kinds still get a key.
        /// </summary>
        public string GetItemHash() => $"{time}_{type}_{data?.GetDataHash()}";

        /// <summary>
        /// The Is properties look at type alone, so a true answer doesn't promise that data is set.
        /// Code that builds an item by hand must set type and data to match, as ReadJson does
        /// through Kinds.
        /// </summary>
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

        // Each of these throws if the item is of another kind: ask for the kind first.
        public GuildChatDataText? text => (GuildChatDataText?)data;
        /// <summary>
        /// Casting null succeeds, so an item without data gives null here whatever its type; only
        /// data of another class raises InvalidCastException.
        /// </summary>
        public GuildChatDataEmoj? emoj => (GuildChatDataEmoj?)data;
        public GuildChatDataJoin? join => (GuildChatDataJoin?)data;
        public GuildChatDataLeave? leave => (GuildChatDataLeave?)data;
        /// <summary>
        /// This data class extends GuildResReqInfo, so the result can be used wherever such a
        /// request is expected.
        /// </summary>
        public GuildChatDataResReq? resReq => (GuildChatDataResReq?)data;
        public GuildChatDataOrderReq? orderReq => (GuildChatDataOrderReq?)data;
        public GuildChatDataApplyRecive? applyReceive => (GuildChatDataApplyRecive?)data;
        /// <summary>
        /// This kind has no fields and an empty data key, so GetItemHash tells two such items apart
        /// only by their time.
        /// </summary>
        public GuildChatDataApplyReject? applyReject => (GuildChatDataApplyReject?)data;
        public GuildChatDataApplyExpired? applyExpired => (GuildChatDataApplyExpired?)data;
        public GuildChatDataApplyRefused? applyRefused => (GuildChatDataApplyRefused?)data;
        public GuildChatDataRole? role => (GuildChatDataRole?)data;
        /// <summary>
        /// The data has a type field of its own, with other constants; the item's type says only
        /// that this is a system item.
        /// </summary>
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
        /// <summary>
        /// Maps each type number to the class that its "params" are read into. A new kind needs an
        /// entry here, or its items arrive without data. The class must be the one that the
        /// matching accessor casts to. Entries are set through the indexer, so a repeated number
        /// would replace the earlier class without an error.
        /// </summary>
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

        /// <summary>
        /// Builds a new item each time and ignores existingValue.
        /// </summary>
        public override GuildChatItem ReadJson(JsonReader reader, Type objectType, GuildChatItem? existingValue, bool hasExistingValue,
            JsonSerializer serializer)
        {
            // Loads the whole object first, because "params" can't be read before "type" is known
            // and JSON members may come in either order. This also leaves the reader at the end of
            // the object, where the caller expects it.
            var json = JObject.Load(reader);
            var item = new GuildChatItem { time = (int)Member("time"), type = (int)Member("type") };
            // An unknown type leaves data null and never asks for "params", so a new kind of event
            // doesn't stop the rest from being read. For a known type "params" must be there,
            // though an explicit null is accepted and gives null data.
            if (Kinds.TryGetValue(item.type, out var kind)) item.data = (GuildChatData?)Member("params").ToObject(kind, serializer);
            return item;

            // Throws only when the member is missing. An explicit JSON null comes back as a token,
            // not as a C# null, and passes through to the caller.
            JToken Member(string name) => json[name] ?? throw new JsonSerializationException($"a chat item has no \"{name}\"");
        }

        /// <summary>
        /// Serializes an anonymous object rather than the item itself, which would call this
        /// converter again without end. The data is written by its actual class, so the fields of
        /// each kind are kept. An item of an unknown type has no data, so what its "params" held
        /// isn't written back.
        /// </summary>
        public override void WriteJson(JsonWriter writer, GuildChatItem? item, JsonSerializer serializer) =>
            serializer.Serialize(writer, item is null ? null : new { item.time, item.type, @params = item.data });
    }
}
