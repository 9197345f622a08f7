namespace Town;

/// <summary>A companion that follows the player's character.</summary>
[Table("MinionTemplate")]
public sealed class TplMinion
{
    public string id = "", name = "";
    public string behaviorTree = ""; // decides what it does; without one, as in all rows, "Minion" does

    // Cells between it and the player's character.
    public int followDistance, followDistanceMin, followDistanceMax;
    public int turnAroundDelayTime; // seconds after which it turns to the player's character

    // Remarks: unasked, on the way, and after a tap.
    public string gossipLibId = ""; // its rows of MinionGossipTemplate
    public int gossipRate, gossipFollowRate, gossipClickRate; // in percent
    public int gossipCDTime; // seconds between two remarks
    public int gossipDelayTime; // seconds by which an unasked one waits longer
    public int gossipClickCount, gossipClickResetInterval; // so many taps within so many seconds always bring a remark

    // Scenes: it goes to something on the map and talks about it.
    public string interactiveLibId = ""; // its rows of MinionInteractiveTemplate
    public int interactiveDistanceMax; // cells from the player's character to that thing
    public int interactiveCDTime; // seconds after which it looks for a scene again
    public int interactiveCheckInterval; // seconds for which a scene rests that chance has refused

    // The most urgent scene comes first: the number for its type, plus its own fixPriority, plus the second number for delays.
    // A scene without delay at the greatest distance has only the first number for delays.
    public int[] interactivePriorityForType = [], interactivePriorityForDelay = [];

    public int interactiveIntervalAfterStory; // free: nothing reads it
}

/// <summary>Something that a companion may say.</summary>
[Table("MinionGossipTemplate")]
public sealed class TplMinionGossip
{
    public string id = "", name = "", libId = "", desc = "";
    public int[] types = []; // when: QMConfig.MINION_GOSSIP_TYPE_*
    public int weight; // the greater, the likelier
    public int noRepeat; // 1: only once
    public string unlockLogic = "", unlockParam = ""; // "level" and the player's level; empty: from the beginning
    public string mapId = ""; // free: nothing reads it
}

/// <summary>Something that a companion may do with a map object.</summary>
[Table("MinionInteractiveTemplate")]
public sealed class TplMinionInteractive
{
    public string id = "", name = "", libId = "";
    public string resId = ""; // the row of that object, usually a building
    public string mapId = ""; // the only map where it happens; no row has one
    public int delayTime; // seconds since the object came out of the fog
    public int type, fixPriority; // how urgent it is: see TplMinion. Types are counted from 1
    public int rate; // in percent
    public int weight; // the greater, the likelier, if an object has several scenes
    public string unlockLogic = "", unlockParam = ""; // "level" and the player's level; empty: from the beginning
    public string[] content = []; // what is said: "25004,minion.scene.02.2,"; without the id in front, the companion says it
}
