namespace Town;

public class RespHomeEvent : RespBase
{
    /// <summary>Something that happens on the home map. It begins with "initHomeEvent", and the client finds a place for it.</summary>
    [Answers("triggerHomeEvent", "waitHomeEvent")]
    [Pushed("eventTriggerFail", "homeEventExpired", "homeEventFinished", "updateTriggerHomeEventEndTime", "initHomeEvent")]
    public class Event
    {
        public string triggerId, eventId; // rows of HomeEventTriggerTemplate and HomeEventTemplate
        public int waitTime; // from when on it may happen
        public string itemId; // what it has brought to the map
        public int status, endTime; // QMConfig.HOMEEVENT_STATUS_*; endTime 0: no end
    }

    /// <summary>A chest whose parts the player can give to others in the guild.</summary>
    [Answers("getSharedChestData", "getAllSharedChestData", "getSharedChestDataByGuild", "getSharedChestDataByOther")]
    [Pushed("addSharedChest", "deleteSharedChest", "sharedChestStatusUpdate")]
    public class SharedChest
    {
        public string gId, owner, itemId, tplId; // the owner's account, the chest on their map, and its row of HomeEventSharedChestTemplate
        public int expireTime, status; // QMConfig.SHAREDCHEST_STATUS_*
        public SharedChestReward[] rewardList;
        public List<SharedChestReward> rewardInfoList; // the client's own copy of the same
    }

    /// <summary>A part of a shared chest.</summary>
    [Pushed("updateSharedChestReward")]
    public class SharedChestReward
    {
        public int idx; // from 1
        public string rewardId, playerId, icon, name; // a row of HomeEventSharedChestLibTemplate, and who has taken it; empty: nobody
    }
}
