namespace Town;

/// <summary>A companion that follows the player's character.</summary>
[Table("MinionTemplate")]
public sealed class TplMinion
{
    public string id = "", name = "", behaviorTree = "", gossipLibId = "", interactiveLibId = "";
    public int
        followDistanceMax, followDistanceMin, followDistance, turnAroundDelayTime, gossipCDTime, gossipDelayTime, gossipFollowRate,
        gossipClickRate, gossipClickCount, gossipClickResetInterval, interactiveCDTime, interactiveCheckInterval,
        interactiveIntervalAfterStory, interactiveDistanceMax;
    public int gossipRate; // in percent
    public int[] interactivePriorityForType = [], interactivePriorityForDelay = [];
}

/// <summary>Something that a companion may say.</summary>
[Table("MinionGossipTemplate")]
public sealed class TplMinionGossip
{
    public string id = "", name = "", libId = "", desc = "", mapId = "", unlockLogic = "", unlockParam = "";
    public int noRepeat, weight;
    public int[] types = [];
}

/// <summary>Something that a companion may do with a map object.</summary>
[Table("MinionInteractiveTemplate")]
public sealed class TplMinionInteractive
{
    public string id = "", name = "", libId = "", resId = "", mapId = "", unlockLogic = "", unlockParam = "";
    public int type, delayTime, fixPriority, rate, weight;
    public string[] content = [];
}
