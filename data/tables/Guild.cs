using System.Numerics;
using Newtonsoft.Json;

namespace Town;

/// <summary>A part of a guild's badge.</summary>
[Table("GuildBadgeTemplate")]
public sealed class TplGuildBadge
{
    public string id = "", logic = "", desc = "";
    public int index, count;
    public string[] icon = [], levelIcon = [], mask = [];
    [JsonConverter(typeof(ColorsConverter))] public List<Vector4> colors = [];
}

/// <summary>A picture for the guild's chat.</summary>
[Table("GuildChatEmojTemplate")]
public sealed class TplGuildChatEmoj
{
    public string id = "";
    public string[] icon = [];
}

/// <summary>What members can ask each other for.</summary>
[Table("GuildResRequestTemplate")]
public sealed class TplGuildResRequest
{
    public string id = "";
    public int count;
    public string[] rewardIds = [];
    public int[] rewardTypes = [];
    public float[] rewardNums = [];
}

/// <summary>A stage of the building that a guild builds together.</summary>
[Table("UnionBuildStageTemplate")]
public sealed class TplUnionBuildStage : NamedParameters
{
    public string id = "", buildId = "", logic = "", normalPutAnim = "", onekeyPutAnim = "";
    public int stage, score;
    public string[] stageImages = [], rewardIds = [];
    public int[] intervalScores = [], rewardNums = [], rewardTypes = [];
}

/// <summary>What the places from <see cref="start"/> to <see cref="end"/> get; a negative end is open.</summary>
[Table("UnionBuildRankTemplate")]
public sealed class TplUnionBuildRank : WithRewards
{
    public string id = "", buildId = "", chestDesc = "";
    public int start, end;
    public string[] icon = [];
}
