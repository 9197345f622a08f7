namespace Town;

public class RespExchangeBoard : RespBase
{
    [Answers("getExchangeBoardData")]
    public class ExchangeBoardBaseData { public BaseData[] data; }

    public class BaseData
    {
        public string buildId;
        public int score;
        public string rewardId;
        public int nextSendTime, nextShareTime, nextSubmitTime;
        public Send[] sendList;
        public Log[] logList;
    }

    public class Send
    {
        public string gId, itemId;
        public int num;
        public string exItemId;
        public int startTime, status;
        public string playerId, icon, name;
    }

    public class Log
    {
        public int logTime;
        public string playerId, icon, name, itemId;
        public int num;
        public string exItemId;
        public int exNum;
    }

    /// <summary>A board as the player's own module keeps it, with lists that grow.</summary>
    public class BaseDataList
    {
        public string buildId;
        public int score;
        public string rewardId;
        public int nextSendTime, nextShareTime, nextSubmitTime;
        public List<Send> sendList = [];
        public List<Log> logList = [];
    }

    [Answers("getExchangeBoardShowData")]
    public class ExchangeBoardShowData { public Show[] data; }

    public class Show
    {
        public int index, refreshTime;
        public string boardGId, playerId, icon, name, itemId;
        public int num;
        public string exItemId;
    }

    /// <summary>What the others offer at a board, as the player's own module keeps it.</summary>
    public class ShowData
    {
        public string buildId;
        public List<Show> showList = [];
    }

    [Answers("sendExchangeBoard")]
    public class SendOrder
    {
        public string gId;
        public int startTime, nextSendTime;
    }

    [Answers("shareExchangeBoard")]
    public class ShareOrder { public int nextShareTime; }

    [Answers("submitExchangeBoard")]
    public class SubmitOrder
    {
        public int score, type, nextSubmitTime;
        public Show[] newBoard;
    }

    [Answers("getExchangeBoardExItem")]
    public class GetExItem
    {
        public int score;
        public Log logData;
    }

    [Answers("refreshExchangeBoard")]
    public class RefreshOrder { public Show[] newBoard; }

    [Answers("speedExchangeBoard")]
    public class SpeedOrder { public Show[] newBoard; }

    [Answers("deleteExchangeBoard")]
    public class DeleteOrder { public int refreshTime; }

    [Pushed("updateExchangeBoard")]
    public class UpdateOrder
    {
        public string buildId, gId;
        public int status;
        public string playerId, icon, name;
    }

    [Pushed("shareExchangeBoardByPlayer")]
    public class GetShareOrder
    {
        public string playerId, boardGId, buildId, itemId;
        public int num;
        public string exItemId;
        public int time;
    }

    [Pushed("deleteShareExchangeBoardByPlayer")]
    public class DeleteShareOrder { public string playerId; }
}

[Answers("getMarketData")]
[Pushed("marketCreate")]
public class RespMarketData { public MarketData data; }

public class MarketData
{
    public int slotNum, friendSlotNum, refreshCount, refreshTime;
    public MarketItemData[] traderSlots;
    public int traderCDEndTime, traderEndTime;
    public MarketGridData[] slotsList;
}

public class MarketGridData
{
    public string goodsId = "";
    public int slotIndex;
    public MarketItemData[] goodsInfo;
}

public class MarketItemData
{
    public string id = "";
    public int num, price;
}

/// <summary>Only what has changed: -1 stands for a number that was left out.</summary>
[Pushed("marketUpdate")]
public class RespUpdateMarketData
{
    public int slotNum = -1, friendSlotNum = -1, refreshCount = -1, refreshTime = -1;
    public MarketGridData[]? slotsList;
}

[Answers("refreshMarket")]
public class RespRefreshMarketData
{
    public int refreshCount;
    public MarketGridData[] slotsList;
}

[Answers("buyMarketGoods")]
public class RespBuyMarketGoods { public RespCommon.DropInfo[]? itemDrop; }

[Answers("searchGoods")]
public class RespSearchGoodsData { public MarketItemData[] traderSlots; }

[Answers("hireMarketTrader")]
[Pushed("marketTraderFromAd")]
public class RespHireMarketTraderData
{
    public int traderEndTime;
    public MarketItemData[] traderSlots;
    public int traderCDEndTime;
}

[Answers("buyTraderGoods")]
public class RespBuyTraderGoodsData
{
    public int traderCDEndTime;
    public MarketItemData[] traderSlots;
}

[Answers("getFreighterData")]
public class RespFreighterData { public FreighterData[] data; }

public class FreighterData
{
    public string tplId = "";
    public int status = -1;
    public ItemData[] order;
    public int[] progress = [];
    public int cdTime, totalTime;
    public string nameId = "";
    public ItemData[][] rewards;
    public RespCommon.OrderShipExtend? helpInfo;
}

[Pushed("updateFreighterData")]
public class UpdateFreighterData { public FreighterData? data; }

[Answers("submitFreighter")]
public class RespSubmitFreighter
{
    public int exp;
    public int[] progress;
}

[Answers("getFreighterReward")]
public class RespFreighterReward
{
    public RespCommon.RewardsInfo? rewards;
    public int[] progress;
}
