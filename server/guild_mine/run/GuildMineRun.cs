namespace Town.Server;

/// <summary>One run through the Hill's dreams, from falling asleep to waking up.</summary>
public sealed class GuildMineRun
{
    public int layer = 1;

    /// <summary>The stage on which the player is now.</summary>
    public string stageId = "";

    /// <summary>The map on which each stage of the layer is dreamt.</summary>
    public Dictionary<string, string> maps = [];

    /// <summary>Stages that are behind the player, that have no dream, that can only be seen from nearby,
    /// and whose dream the mirror has changed.</summary>
    public List<string> finished = [], empty = [], hidden = [], seen = [];

    /// <summary>How restless the Hill is. Below 0 a blanket still muffles it.</summary>
    public int awakeValue;

    public int buySpiritualTimes;

    /// <summary>Stages entered, in all layers.</summary>
    public int stages;

    /// <summary>The map of the current dream.</summary>
    public string MapId => maps.GetValueOrDefault(stageId, "");
}
