using System.Numerics;
using Newtonsoft.Json;

namespace Town;

/// <summary>A part of a guild's badge.</summary>
[Table("GuildBadgeTemplate")]
public sealed class TplGuildBadge
{
    public string id = "";
    public int index; // which part: QMConfig.GUILD_BADGE_INDEX_*
    public string logic = ""; // what guilds must do for it: QMConfig.GUILD_BADGE_LOGIC_*; empty: everybody has it
    public int count; // how often, or the guild's level
    public string desc = ""; // the text that says so
    public string[] icon = [];
    [JsonConverter(typeof(ColorsConverter))] public List<Vector4> colors = []; // those that players can choose

    // For borders: richer pictures from the guild's level 2 on, in the same bundle, and the shape of the whole badge.
    public string[] levelIcon = [], mask = [];
}

/// <summary>A picture for the guild's chat.</summary>
[Table("GuildChatEmojTemplate")]
public sealed class TplGuildChatEmoj
{
    public string id = "";
    public string[] icon = [];
}

/// <summary>What members can ask each other for. Its key is the item; the reward is for each piece that somebody gives.</summary>
[Table("GuildResRequestTemplate")]
public sealed class TplGuildResRequest
{
    public string id = "";
    public int count; // pieces in one request
    public string[] rewardIds = [];
    public int[] rewardTypes = []; // QMConfig.MAPITEM_TYPE_*
    public float[] rewardNums = [];
}

/// <summary>A stage of the building that everybody builds together. It brings events nearer: those in the parameter
/// "achTplIds", by the seconds in "subTime", which include those of the stages before.</summary>
[Table("UnionBuildStageTemplate")]
public sealed class TplUnionBuildStage : NamedParameters
{
    public string id = "", buildId = "";
    public int stage;
    public int score; // points with which the stage begins
    public int[] intervalScores = []; // the same for its further steps
    public string[] stageImages = []; // its looks, step by step; those of the first stage begin with the bare ground
    public string normalPutAnim = "", onekeyPutAnim = ""; // models of the worker: for single gifts, and for everything at once
    public string[] rewardIds = [];
    public int[] rewardNums = [], rewardTypes = []; // the types are QMConfig.MAPITEM_TYPE_*
    public string logic = ""; // free: nothing reads it
}

/// <summary>What the places from <see cref="start"/> to <see cref="end"/> get; a negative end is open.</summary>
[Table("UnionBuildRankTemplate")]
public sealed class TplUnionBuildRank : WithRewards
{
    public string id = "", buildId = "";
    public int start, end;
    public string chestDesc = "";
    public string[] icon = [];
}
