namespace Town;

/// <summary>Something that may happen on the home map.</summary>
[Table("HomeEventTemplate")]
public sealed class TplHomeEvent : NamedParameters
{
    public string
        id = "", name = "", resourceId = "", targetId = "", logic = "", forceCoordinate = "", initStory = "", triggerStory = "",
        endStory = "", failStory = "";
    public int
        times, resourceType, resourceStatus, targetType, activeTime, triggerSizeX, triggerSizeY, triggerTargetOffsetX,
        triggerTargetOffsetY, triggerRadius, waitTime;
    public string[] beforeEventIds = [];
    public string[] triggerCoordinates = []; // where it may happen
    public int[] beforeEventTimes = [];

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
    public string id = "", groupId = "", libId = "";
    public int cooldown, triggerChance, maxConcurrentEvents, repeatTrigger, weight;
    public string[] activationCondition = [], activationParam = [], deactivationCondition = [], deactivationParam = [];
}

/// <summary>A chest that is shared with guild and friends.</summary>
[Table("HomeEventSharedChestTemplate")]
public sealed class TplHomeEventSharedChest
{
    public string id = "", name = "", nameId = "", libId = "";
    public int rewardNum, expireTime, isActivity;
}

/// <summary>Something that a shared chest may hold.</summary>
[Table("HomeEventSharedChestLibTemplate")]
public sealed class TplHomeEventSharedChestLib
{
    public string id = "", libId = "", name = "", rewardId = "";
    public int weight, rewardType, rewardNum;
}
