namespace Town;

/// <summary>A companion that follows the player's character.</summary>
[Table("MinionTemplate")]
public sealed class TplMinion
{
    public string id = "", name = "";
    /// <summary>Decides what it does; without one, as in all rows, "Minion" does.</summary>
    public string behaviorTree = "";

    /// <summary>Cells between it and the player's character.</summary>
    public int followDistance, followDistanceMin, followDistanceMax;
    /// <summary>Seconds after which it turns to the player's character.</summary>
    public int turnAroundDelayTime;

    // Remarks: unasked, on the way, and after a tap.
    /// <summary>Its rows of MinionGossipTemplate.</summary>
    public string gossipLibId = "";
    /// <summary>In percent.</summary>
    public int gossipRate, gossipFollowRate, gossipClickRate;
    /// <summary>Seconds between two remarks.</summary>
    public int gossipCDTime;
    /// <summary>Seconds by which an unasked remark waits longer.</summary>
    public int gossipDelayTime;
    /// <summary>So many taps within so many seconds always bring a remark.</summary>
    public int gossipClickCount, gossipClickResetInterval;

    // Scenes: it goes to something on the map and talks about it.
    /// <summary>Its rows of MinionInteractiveTemplate.</summary>
    public string interactiveLibId = "";
    /// <summary>Cells from the player's character to the thing on the map.</summary>
    public int interactiveDistanceMax;
    /// <summary>Seconds after which it looks for a scene again.</summary>
    public int interactiveCDTime;
    /// <summary>Seconds for which a scene rests that chance has refused.</summary>
    public int interactiveCheckInterval;

    /// <summary>The most urgent scene comes first: the number for its type, plus its own fixPriority, plus the second number for delays. A
    /// scene without delay at the greatest distance has only the first number for delays.</summary>
    public int[] interactivePriorityForType = [], interactivePriorityForDelay = [];

    /// <summary>Free: nothing reads it.</summary>
    public int interactiveIntervalAfterStory;
}

/// <summary>Something that a companion may say.</summary>
[Table("MinionGossipTemplate")]
public sealed class TplMinionGossip
{
    public string id = "", name = "", libId = "", desc = "";
    /// <summary>When: QMConfig.MINION_GOSSIP_TYPE_*.</summary>
    public int[] types = [];
    /// <summary>The greater, the likelier.</summary>
    public int weight;
    /// <summary>1: only once.</summary>
    public int noRepeat;
    /// <summary>"level"; empty: from the beginning.</summary>
    public string unlockLogic = "";
    /// <summary>The player's level.</summary>
    public string unlockParam = "";
    /// <summary>Free: nothing reads it.</summary>
    public string mapId = "";
}

/// <summary>Something that a companion may do with a map object.</summary>
[Table("MinionInteractiveTemplate")]
public sealed class TplMinionInteractive
{
    public string id = "", name = "", libId = "";
    /// <summary>The row of that object, usually a building.</summary>
    public string resId = "";
    /// <summary>The only map where it happens; no row has one.</summary>
    public string mapId = "";
    /// <summary>Seconds since the object came out of the fog.</summary>
    public int delayTime;
    /// <summary>How urgent it is: see TplMinion. Types are counted from 1.</summary>
    public int type, fixPriority;
    /// <summary>In percent.</summary>
    public int rate;
    /// <summary>The greater, the likelier, if an object has several scenes.</summary>
    public int weight;
    /// <summary>"level"; empty: from the beginning.</summary>
    public string unlockLogic = "";
    /// <summary>The player's level.</summary>
    public string unlockParam = "";
    /// <summary>What is said: "25004,minion.scene.02.2,"; without the id in front, the companion says it.</summary>
    public string[] content = [];
}
