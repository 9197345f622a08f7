namespace Town;

public class RespHomeEvent : RespBase
{
    [Answers("triggerHomeEvent", "waitHomeEvent")]
    [Pushed("eventTriggerFail", "homeEventExpired", "homeEventFinished", "updateTriggerHomeEventEndTime", "initHomeEvent")]
    public class Event
    {
        public string triggerId, eventId;
        public int waitTime;
        public string itemId;
        public int status, endTime;
    }

    [Answers("getSharedChestData", "getAllSharedChestData", "getSharedChestDataByGuild", "getSharedChestDataByOther")]
    [Pushed("addSharedChest", "deleteSharedChest", "sharedChestStatusUpdate")]
    public class SharedChest
    {
        public string gId, owner, itemId, tplId;
        public int expireTime, status;
        public SharedChestReward[] rewardList;
        public List<SharedChestReward> rewardInfoList;
    }

    [Pushed("updateSharedChestReward")]
    public class SharedChestReward
    {
        public int idx;
        public string rewardId, playerId, icon, name;
    }
}
