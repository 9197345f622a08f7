namespace Town;

/// <summary>Something that may happen on the home map.</summary>
[Table("HomeEventTemplate")]
public sealed class TplHomeEvent : NamedParameters
{
    public string id = "", name = "";
    /// <summary>What comes: "chest", "resource", "miniGame", "NPCTask" for somebody with a task, "sharedChest".</summary>
    public string logic = "";
    /// <summary>The row of what comes, in the table that resourceType says.</summary>
    public string resourceId = "";
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int resourceType;
    /// <summary>-2: the guest asks first whether the player wants the task.</summary>
    public int resourceStatus;
    /// <summary>The task in TaskMainTemplate, or the chest in HomeEventSharedChestTemplate.</summary>
    public string targetId = "";
    /// <summary>Free: nobody reads it.</summary>
    public int targetType;

    /// <summary>How often it can happen; 0: any number of times.</summary>
    public int times;
    /// <summary>With beforeEventTimes: events that must have happened so often before.</summary>
    public string[] beforeEventIds = [];
    public int[] beforeEventTimes = [];
    /// <summary>Seconds before it comes; 0: it comes at once.</summary>
    public int waitTime;
    /// <summary>Seconds until it leaves; 0: it stays.</summary>
    public int activeTime;

    /// <summary>Cells, such as "84;68". It comes to a free place near one of them that the player doesn't see, else to
    /// forceCoordinate.</summary>
    public string[] triggerCoordinates = [];
    /// <summary>The cell to which it comes if there is no such place near triggerCoordinates.</summary>
    public string forceCoordinate = "";
    /// <summary>How much room it needs.</summary>
    public int triggerSizeX, triggerSizeY;
    /// <summary>How near to one of triggerCoordinates.</summary>
    public int triggerRadius;
    /// <summary>How far the place is from the cell; no row has them.</summary>
    public int triggerTargetOffsetX, triggerTargetOffsetY;

    /// <summary>A story for the time before it comes.</summary>
    public string initStory = "";
    /// <summary>A story for its arrival.</summary>
    public string triggerStory = "";
    /// <summary>A story for the end.</summary>
    public string endStory = "";
    /// <summary>A story for the case that it finds no place.</summary>
    public string failStory = "";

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
    /// <summary>Seconds from one event to the next.</summary>
    public int cooldown;
    /// <summary>In percent.</summary>
    public int triggerChance;
    public int maxConcurrentEvents;
    /// <summary>Only "level"; activationParam says from which one on.</summary>
    public string[] activationCondition = [];
    public string[] activationParam = [];

    /// <summary>Free: nobody reads them.</summary>
    public string[] deactivationCondition = [], deactivationParam = [];
    /// <summary>Free: nobody reads them.</summary>
    public string groupId = "", libId = "";
    /// <summary>Free: nobody reads them.</summary>
    public int repeatTrigger, weight;
}

/// <summary>A chest that is shared with the guild.</summary>
[Table("HomeEventSharedChestTemplate")]
public sealed class TplHomeEventSharedChest
{
    public string id = "", name = "", nameId = "", libId = "";
    /// <summary>How many rewards are drawn; everybody takes one.</summary>
    public int rewardNum;
    /// <summary>Seconds from the moment in which it is shared.</summary>
    public int expireTime;
    /// <summary>1: belongs to an activity; players can open a few of these and a few of the others a day.</summary>
    public int isActivity;
}

/// <summary>Something that a shared chest may hold.</summary>
[Table("HomeEventSharedChestLibTemplate")]
public sealed class TplHomeEventSharedChestLib
{
    public string id = "", libId = "", name = "", rewardId = "";
    public int weight, rewardNum;
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int rewardType;
}
