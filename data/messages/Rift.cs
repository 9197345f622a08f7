namespace Town;

public partial class RespCommon
{
    public class MapRiftData
    {
        public string mapId = "";
        public int status, time;
        public string keyId = "";
        public Dictionary<string, Dictionary<string, int>> resourceRandom;
        public Dictionary<string, int> resourceRandom0;
        public int resetCache;
        public EventInfo[] eventList;
        public int[] specialMapList;
        public int rewardIdx = -1;
        public MapInfo[] finishMapList;
        public int finishChapterNum, finishChapterTime;

        public class EventInfo
        {
            public string eventId = "";
            public string[] itemIds;
        }

        public class MapInfo
        {
            public string mapId = "";
            public int time;
        }
    }

    public class RiftKeyInfo
    {
        public int idx;
        public string tplId = "";
        public int refreshTime;
    }

    [Answers("getMapRiftEventTypeData")]
    public class RespRiftChainEventRewardStatus { public string eventType = ""; }

    [Answers("getMapRiftEventHistory")]
    public class RespRiftEventHistroy
    {
        public string eventId = "";
        public int times;
    }

    public class RespRiftReport { public int startTime, endTime, openChestNum, finishEventNum, getGoldNum; }

    [Answers("getMapRiftEventRewardData")]
    public class RespRiftEventRewardData
    {
        public int globalFinish;
        public bool needConvert = true;
        public int chapterReward;
        public RespRiftTopFinishSelfData[] topFinishList;
    }

    public class RespRiftTopFinishSelfData { public int chapter, finishTime, status; }

    public class RespRiftTopFinishPlayerData
    {
        public string playerId = "", name = "", icon = "";
        public int time;
    }

    [Answers("getMapRiftFriendChapter")]
    public class RespRiftFriendChapter
    {
        public string playerId = "", name = "", icon = "";
        public int chapter;
    }
}

[Answers("getMapRiftData")]
public class RespGetMapRiftData : RespBase { public RespCommon.MapRiftData data; }

[Pushed("updateMapRiftData")]
public class RespUpdateMapRiftData : RespBase { public RespCommon.MapRiftData data; }

[Answers("getMapRiftKeyData")]
public class RespGetMapRiftKeyData : RespBase { public RespCommon.RiftKeyInfo[] data; }

[Pushed("updateMapRiftKeyData")]
public class RespUpdateMapRiftKeyData : RespBase { public RespCommon.RiftKeyInfo data; }

[Answers("getRiftShopData")]
public class RespRiftShopData : RespBase
{
    public int shopRefreshTime, shopCost, adTimes, adNextTime, adStatus;
    public GoodsInfo[] list;

    [Pushed("updateRiftShopData")]
    public class GoodsInfo
    {
        public string goodsId = "";
        public int times;
    }
}
