namespace Town;

public sealed record ReqGetHomeEventData : Request<RespCommonUpdate<RespHomeEvent.Events>>;

public sealed record ReqGetAllSharedChestData : Request<RespCommonGetData<RespHomeEvent.SharedChest>>;
public sealed record ReqDeleteSharedChestManual(string itemId) : Request;
/// <summary>Takes the owner's part out of a chest, which then opens for others.</summary>
public sealed record ReqShareSharedChest(string gId, int idx) : Request<RespShareSharedChest>;
public sealed record ReqGetSharedChestData(string gId) : Request<RespCommonUpdate<RespHomeEvent.SharedChest>>;
public sealed record ReqGetSharedChestDataByOther(string playerId) : Request<RespCommonGetData<RespHomeEvent.SharedChest>>;
public sealed record ReqGetSharedChestDataByGuild : Request<RespCommonGetData<RespHomeEvent.SharedChest>>;
public sealed record ReqGetSharedChestReward(string gId, int idx) : Request<RespGetCommonReward>;

/// <summary>Reports that the time for which an event waits begins.</summary>
public sealed record ReqWaitHomeEvent(string triggerId, string eventId) : Request<RespHomeEvent.Event>;
/// <summary>Reports that an event has found a place and begins.</summary>
public sealed record ReqTriggerHomeEvent(string triggerId, string eventId, int posId) : Request<RespHomeEvent.Event>;
/// <summary>Removes an event that is finished.</summary>
public sealed record ReqHomeEventEnd(string triggerId, string eventId) : Request;

public class RespHomeEvent : RespBase
{
    /// <summary>Something that happens on the home map. It begins with "initHomeEvent", and the client finds a place for it.</summary>
    [Pushed("eventTriggerFail"), Pushed("homeEventExpired"), Pushed("homeEventFinished"), Pushed("updateTriggerHomeEventEndTime")]
    [Pushed("initHomeEvent", InData = true)]
    public class Event
    {
        /// <summary>The values of <see cref="status"/>: whether it still goes on, has been brought to its end, or was cut short.</summary>
        public const int RUNNING = QMConfig.HOMEEVENT_STATUS_UNFINISHED, FINISHED = QMConfig.HOMEEVENT_STATUS_FINISHED,
            ENDED = QMConfig.HOMEEVENT_STATUS_UNEXPECTED;

        /// <summary>A row of HomeEventTriggerTemplate.</summary>
        public string triggerId;
        /// <summary>A row of HomeEventTemplate.</summary>
        public string eventId;
        /// <summary>From when on it may happen.</summary>
        public int waitTime;
        /// <summary>What it has brought to the map.</summary>
        public string itemId;
        /// <summary>RUNNING, FINISHED or ENDED.</summary>
        public int status;
        /// <summary>0: no end.</summary>
        public int endTime;
    }

    /// <summary>Events that have not begun, that wait for their time, and that are there.</summary>
    public class Events { public List<Event>? initEvents, waitEvents, triggerEvents; }

    /// <summary>A chest whose parts the player can give to others in the guild.</summary>
    [Pushed("addSharedChest"), Pushed("deleteSharedChest"), Pushed("sharedChestStatusUpdate")]
    public class SharedChest
    {
        /// <summary>The values of <see cref="status"/>: nobody has lifted the lid, others can take parts, or nothing is left.</summary>
        public const int CLOSED = QMConfig.SHAREDCHEST_STATUS_NOTSHARED, OPEN = QMConfig.SHAREDCHEST_STATUS_SHARED,
            EMPTY = QMConfig.SHAREDCHEST_STATUS_DONE;

        public string gId;
        /// <summary>The owner's account.</summary>
        public string owner;
        /// <summary>The chest on the owner's map.</summary>
        public string itemId;
        /// <summary>Its row of HomeEventSharedChestTemplate.</summary>
        public string tplId;
        public int expireTime;
        /// <summary>CLOSED, OPEN or EMPTY.</summary>
        public int status;
        public SharedChestReward[] rewardList;
        /// <summary>The client's own copy of the same.</summary>
        public List<SharedChestReward> rewardInfoList;
    }

    /// <summary>A part of a shared chest.</summary>
    public class SharedChestReward
    {
        /// <summary>From 1.</summary>
        public int idx;
        /// <summary>A row of HomeEventSharedChestLibTemplate.</summary>
        public string rewardId;
        /// <summary>Who has taken it; empty: nobody.</summary>
        public string playerId, icon, name;
    }
}

/// <summary>Somebody has taken a part of a shared chest.</summary>
[Pushed("updateSharedChestReward")]
public class RespUpdateSharedChestReward
{
    /// <summary>The chest.</summary>
    public string gId = "";
    /// <summary>As in SharedChestReward.</summary>
    public string rewardId = "", playerId = "", icon = "", name = "";
}

public class RespShareSharedChest : RespGetCommonReward
{
    /// <summary>As in SharedChest.</summary>
    public int expireTime, status;
}
