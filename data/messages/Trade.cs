namespace Town;

public class RespExchangeBoard : RespBase
{
    [Answers("getExchangeBoardData")]
    public class ExchangeBoardBaseData { public BaseData[] data; }

    /// <summary>What the player has on an exchange board.</summary>
    public class BaseData
    {
        public string buildId; // the board, a row of MapBuildingTemplate
        public int score; // swaps so far
        public string rewardId; // the last reward taken for them, a row of ExchangeBoardRewardTemplate
        public int nextSendTime, nextShareTime, nextSubmitTime; // when the player can make, share and accept an offer again
        public Send[] sendList;
        public Log[] logList;
    }

    /// <summary>An offer of the player.</summary>
    public class Send
    {
        /// <summary>The <see cref="status"/> once somebody has accepted it. Before, it is 0.</summary>
        public const int FILLED = 1;

        public string gId, itemId;
        public int num;
        public string exItemId; // what the player wants for it
        public int startTime, status;
        public string playerId, icon, name; // who has accepted it

        public bool IsFilled => status == FILLED;
    }

    /// <summary>An offer of the player that was accepted, and by whom.</summary>
    public class Log
    {
        public int logTime;
        public string playerId, icon, name, itemId;
        public int num;
        public string exItemId; // what the player got for it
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

    /// <summary>An offer of somebody else.</summary>
    public class Show
    {
        public int index, refreshTime; // its place; and if the player refused it, when another one comes
        public string boardGId, playerId, icon, name, itemId; // boardGId: the offer, or QMConfig.ACCOUNT_NPC if no player made it
        public int num;
        public string exItemId; // what they want for it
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
        public string gId; // the new offer
        public int startTime, nextSendTime; // as in Send and BaseData
    }

    [Answers("shareExchangeBoard")]
    public class ShareOrder { public int nextShareTime; } // as in BaseData

    [Answers("submitExchangeBoard")]
    public class SubmitOrder : RespGetCommonReward
    {
        public int score, type, nextSubmitTime; // type 0: it worked; otherwise somebody was faster
        public Show[] newBoard; // what takes its place
    }

    [Answers("getExchangeBoardExItem")]
    public class GetExItem : RespGetCommonReward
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

    /// <summary>Somebody has accepted an offer of the player: see <see cref="Send"/>.</summary>
    [Pushed("updateExchangeBoard")]
    public class UpdateOrder
    {
        public string buildId, gId;
        public int status;
        public string playerId, icon, name;
    }

    /// <summary>A member shows an offer to the guild: see <see cref="RespCommon.ExBoardGuildShare"/>.</summary>
    [Pushed("shareExchangeBoardByPlayer")]
    public class GetShareOrder
    {
        public string playerId, boardGId, buildId, itemId;
        public int num;
        public string exItemId;
        public int time;
    }

    /// <summary>The offer that this member has shown to the guild is gone.</summary>
    [Pushed("deleteShareExchangeBoardByPlayer")]
    public class DeleteShareOrder { public string playerId; }
}

[Answers("getMarketData")]
[Pushed("marketCreate")]
public class RespMarketData { public MarketData data; }

public class MarketData
{
    public int slotNum, friendSlotNum; // stalls bought with gems, and won by having friends
    public int refreshCount, refreshTime; // how often the player has paid for other goods, and when they change by themselves
    public MarketItemData[] traderSlots; // what the hired trader has found
    public int traderCDEndTime, traderEndTime; // until when he rests after a sale, and until when he is hired
    public MarketGridData[] slotsList;
}

/// <summary>A stall of the market.</summary>
public class MarketGridData
{
    public string goodsId = ""; // a row of MarketGoodsTemplate; empty: sold out
    public int slotIndex;
    public MarketItemData[] goodsInfo;
}

public class MarketItemData
{
    public string id = ""; // a row of MarketItemTemplate
    public int num, price; // the price of one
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
    public int refreshCount; // this, and what the next replies bring, is as in MarketData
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

/// <summary>A trade ship.</summary>
public class FreighterData
{
    public string tplId = "";
    public int status = -1; // QMConfig.FREIGHTER_STATUS_*
    public ItemData[] order; // the crates that it wants
    public int[] progress = []; // those that are full, counted from 0; once it is back, those that were unloaded
    public int cdTime, totalTime; // when it is back, and the seconds of the whole journey
    public string nameId = ""; // where it goes, a text key
    public ItemData[][] rewards; // what it brings, crate by crate
    public RespCommon.OrderShipExtend? helpInfo;
}

[Pushed("updateFreighterData")]
public class UpdateFreighterData { public FreighterData? data; }

[Answers("submitFreighter")]
public class RespSubmitFreighter
{
    public int exp; // what the crate has brought
    public int[] progress; // as in FreighterData
}

[Answers("getFreighterReward")]
public class RespFreighterReward
{
    public RespCommon.RewardsInfo? rewards;
    public int[] progress; // as in FreighterData
}
