namespace Town.Server;

/// <summary>One run through the guild mine, from the entrance until the player leaves it.</summary>
public sealed class GuildMineRun
{
    public int layer = 1;

    /// <summary>The stage on which the player is now.</summary>
    public string stageId = "";

    /// <summary>The map of each stage of the layer.</summary>
    public Dictionary<string, string> maps = [];

    /// <summary>Stages that are behind the player, that have no map,
    /// that can only be seen from nearby, and whose map the mirror has changed.</summary>
    public List<string> finished = [], empty = [], hidden = [], seen = [];

    /// <summary>How restless the Hill is, which decides the danger level. Below 0, a shield still absorbs what would raise it.</summary>
    public int awakeValue;

    public int buySpiritualTimes;

    /// <summary>Stages entered, in all layers.</summary>
    public int stages;

    /// <summary>The map of the current stage.</summary>
    public string MapId => maps.GetValueOrDefault(stageId, "");
}
