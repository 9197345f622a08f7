namespace Town;

/// <summary>Something that may happen on the home map.</summary>
[Table("HomeEventTemplate")]
public sealed class TplHomeEvent : NamedParameters
{
    public string id = "", name = "";
    public string logic = ""; // what comes: "chest", "resource", "miniGame", "NPCTask" for somebody with a task, "sharedChest"
    public string resourceId = ""; // the row of what comes, in the table that resourceType says
    public int resourceType; // QMConfig.MAPITEM_TYPE_…
    public int resourceStatus; // -2: the guest asks first whether the player wants the task
    public string targetId = ""; // the task in TaskMainTemplate, or the chest in HomeEventSharedChestTemplate
    public int targetType; // free: nobody reads it

    public int times; // how often it can happen; 0: any number of times
    public string[] beforeEventIds = []; // with beforeEventTimes: events that must have happened so often before
    public int[] beforeEventTimes = [];
    public int waitTime, activeTime; // seconds before it comes and until it leaves; 0: it comes at once, or stays

    // Cells, such as "84;68". It comes to a free place near one of triggerCoordinates that the player doesn't see, else to forceCoordinate.
    public string[] triggerCoordinates = [];
    public string forceCoordinate = "";
    public int triggerSizeX, triggerSizeY; // how much room it needs
    public int triggerRadius; // how near
    public int triggerTargetOffsetX, triggerTargetOffsetY; // how far the place is from the cell; no row has them

    // Stories: for the time before it comes, for its arrival, for the end, and for the case that it finds no place.
    public string initStory = "", triggerStory = "", endStory = "", failStory = "";

    public string[] GetShuffledCoordinates(Random? dice = null)
    {
        string[] places = [.. triggerCoordinates];
        (dice ?? Random.Shared).Shuffle(places);
        return places;
    }
}

/// <summary>When events happen on the home map.</summary>
[Table("HomeEventTriggerTemplate")]
public sealed class TplHomeEventTrigger
{
    public string id = "";
    public int cooldown; // seconds from one event to the next
    public int triggerChance; // in percent
    public int maxConcurrentEvents;
    public string[] activationCondition = []; // only "level"; activationParam says from which one on
    public string[] activationParam = [];

    // Free: nobody reads them.
    public string[] deactivationCondition = [], deactivationParam = [];
    public string groupId = "", libId = "";
    public int repeatTrigger, weight;
}

/// <summary>A chest that is shared with the guild.</summary>
[Table("HomeEventSharedChestTemplate")]
public sealed class TplHomeEventSharedChest
{
    public string id = "", name = "", nameId = "", libId = "";
    public int rewardNum; // how many rewards are drawn; everybody takes one
    public int expireTime; // seconds from the moment in which it is shared
    public int isActivity; // 1: belongs to an activity; players can open a few of these and a few of the others a day
}

/// <summary>Something that a shared chest may hold.</summary>
[Table("HomeEventSharedChestLibTemplate")]
public sealed class TplHomeEventSharedChestLib
{
    public string id = "", libId = "", name = "", rewardId = "";
    public int weight, rewardNum;
    public int rewardType; // QMConfig.MAPITEM_TYPE_…
}
