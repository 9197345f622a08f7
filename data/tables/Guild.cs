using System.Numerics;
using Newtonsoft.Json;

namespace Town;

/// <summary>A part of a guild's badge.</summary>
[Table("GuildBadgeTemplate")]
public sealed class TplGuildBadge
{
    public string id = "";
    /// <summary>Which part: QMConfig.GUILD_BADGE_INDEX_*.</summary>
    public int index;
    /// <summary>What guilds must do for it: QMConfig.GUILD_BADGE_LOGIC_*; empty: everybody has it.</summary>
    public string logic = "";
    /// <summary>How often, or the guild's level.</summary>
    public int count;
    /// <summary>The text that says what guilds must do for it.</summary>
    public string desc = "";
    public string[] icon = [];
    /// <summary>The colours that players can choose.</summary>
    [JsonConverter(typeof(ColorsConverter))] public List<Vector4> colors = [];

    /// <summary>For borders: richer pictures from the guild's level 2 on, in the same bundle.</summary>
    public string[] levelIcon = [];
    /// <summary>For borders: the shape of the whole badge.</summary>
    public string[] mask = [];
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
    /// <summary>Pieces in one request.</summary>
    public int count;
    public string[] rewardIds = [];
    /// <summary>QMConfig.MAPITEM_TYPE_*.</summary>
    public int[] rewardTypes = [];
    public float[] rewardNums = [];
}

/// <summary>A stage of the building that everybody builds together. It brings events nearer.</summary>
[Table("UnionBuildStageTemplate")]
public sealed class TplUnionBuildStage : NamedParameters
{
    public string id = "", buildId = "";
    public int stage;
    /// <summary>Points with which the stage begins.</summary>
    public int score;
    /// <summary>The points with which its further steps begin.</summary>
    public int[] intervalScores = [];
    /// <summary>Its looks, step by step; those of the first stage begin with the bare ground.</summary>
    public string[] stageImages = [];
    /// <summary>The model of the worker for single gifts.</summary>
    public string normalPutAnim = "";
    /// <summary>The model of the worker for everything at once.</summary>
    public string onekeyPutAnim = "";
    public string[] rewardIds = [];
    public int[] rewardNums = [];
    /// <summary>The types are QMConfig.MAPITEM_TYPE_*.</summary>
    public int[] rewardTypes = [];
    /// <summary>Free: nothing reads it.</summary>
    public string logic = "";

    /// <summary>The events that it brings nearer, from ActTemplate.</summary>
    public string[] achTplIds => Texts() ?? [];
    /// <summary>By how many seconds, with those of the stages before.</summary>
    public int subTime => Number() ?? 0;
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
