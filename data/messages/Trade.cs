namespace Town;

public sealed record ReqGetExchangeBoardData : Request<RespExchangeBoard.ExchangeBoardBaseData>;
public sealed record ReqGetExchangeBoardShowData(string buildId) : Request<RespExchangeBoard.ExchangeBoardShowData>;
/// <summary>Offers an item, in return for another.</summary>
public sealed record ReqSendExchangeBoard(string buildId, string itemId, int num, string exItemId, int exNum)
    : Request<RespExchangeBoard.SendOrder>;
/// <summary>Takes back an offer of the player's.</summary>
public sealed record ReqCancelExchangeBoard(string buildId, string gId) : Request<RespGetCommonReward>;
/// <summary>Shows an offer to the guild.</summary>
public sealed record ReqShareExchangeBoard(string buildId, string gId) : Request<RespExchangeBoard.ShareOrder>;
/// <summary>Fetches what an accepted offer has brought.</summary>
public sealed record ReqGetExchangeBoardExItem(string buildId, string gId) : Request<RespExchangeBoard.GetExItem>;
public sealed record ReqGetExchangeBoardReward(string buildId, string rewardId) : Request<RespGetCommonReward>;
/// <summary>Accepts an offer; the index is empty for one that was shared in the guild.</summary>
public sealed record ReqSubmitExchangeBoard(string buildId, string boardGId, string index) : Request<RespExchangeBoard.SubmitOrder>;
/// <summary>Refuses an offer. Another one comes after a while.</summary>
public sealed record ReqDeleteExchangeBoard(string buildId, string boardGId, int index) : Request<RespExchangeBoard.DeleteOrder>;
/// <summary>Buys a new offer for an empty place.</summary>
public sealed record ReqSpeedExchangeBoard(string buildId, int index) : Request<RespExchangeBoard.SpeedOrder>;
/// <summary>Exchanges all offers for others.</summary>
public sealed record ReqRefreshExchangeBoard(string buildId, bool autoBuy) : Request<RespExchangeBoard.RefreshOrder>;

public sealed record ReqGetFreighterData : Request<RespFreighterData>;

/// <summary>Buys a ship.</summary>
public sealed record ReqUnlockFreighter(string tplId) : Request;
public sealed record ReqSubmitFreighter(string tplId, int index, bool useTicket, bool autoBuy) : Request<RespSubmitFreighter>;
/// <summary>Reports that a ship is full.</summary>
public sealed record ReqDoneFreighter(string tplId) : Request;
/// <summary>Calls a ship back at once, for items or gems.</summary>
public sealed record ReqSpeedFreighter(string tplId, bool useItem) : Request;
public sealed record ReqGetFreighterReward(string tplId, int index) : Request<RespFreighterReward>;
/// <summary>Asks friends to fill a crate.</summary>
public sealed record ReqSetFreighterHelp(string tplId, int index) : Request;
/// <summary>Thanks a friend who has helped.</summary>
public sealed record ReqSendFreighterLetter(string tplId) : Request;
public sealed record ReqHelpPlayerFreighter(string accountId, string tplId, bool autoBuy) : Request<FriendApplyResult>;

public sealed record ReqGetMarketData : Request<RespMarketData>;
public sealed record ReqRefreshMarket : Request<RespRefreshMarketData>;
/// <summary>Buys one more stall.</summary>
public sealed record ReqUnlockSlot(int slotIndex) : Request;
public sealed record ReqBuyMarketGoods(int slotIndex, string goodsId, int price) : Request<RespBuyMarketGoods>;
/// <summary>Hires somebody who looks for goods.</summary>
public sealed record ReqHireMarketTrader(string hireId) : Request<RespHireMarketTraderData>;
/// <summary>Sends the hired trader to look for something.</summary>
public sealed record ReqSearchGoods(string marketItemId) : Request<RespSearchGoodsData>;
/// <summary>Buys what the trader has found.</summary>
public sealed record ReqBuyTraderGoods(int slotIndex) : Request<RespBuyTraderGoodsData>;

public class RespExchangeBoard : RespBase
{
    public class ExchangeBoardBaseData { public BaseData[] data; }

    /// <summary>What the player has on an exchange board.</summary>
    public class BaseData
    {
        /// <summary>The board, a row of MapBuildingTemplate.</summary>
        public string buildId;
        /// <summary>Swaps so far.</summary>
        public int score;
        /// <summary>The last reward taken for them, a row of ExchangeBoardRewardTemplate.</summary>
        public string rewardId;
        /// <summary>When the player can make an offer again.</summary>
        public int nextSendTime;
        /// <summary>When the player can share an offer again.</summary>
        public int nextShareTime;
        /// <summary>When the player can accept an offer again.</summary>
        public int nextSubmitTime;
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
        /// <summary>What the player wants for it.</summary>
        public string exItemId;
        public int startTime, status;
        /// <summary>Who has accepted it.</summary>
        public string playerId, icon, name;

        public bool IsFilled => status == FILLED;
    }

    /// <summary>An offer of the player that was accepted, and by whom.</summary>
    public class Log
    {
        public int logTime;
        public string playerId, icon, name, itemId;
        public int num;
        /// <summary>What the player got for it.</summary>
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

    public class ExchangeBoardShowData { public Show[] data; }

    /// <summary>An offer of somebody else.</summary>
    public class Show
    {
        /// <summary>Its place.</summary>
        public int index;
        /// <summary>If the player refused it, when another one comes.</summary>
        public int refreshTime;
        /// <summary>The offer, or QMConfig.ACCOUNT_NPC if no player made it.</summary>
        public string boardGId;
        public string playerId, icon, name, itemId;
        public int num;
        /// <summary>What they want for it.</summary>
        public string exItemId;
    }

    /// <summary>What the others offer at a board, as the player's own module keeps it.</summary>
    public class ShowData
    {
        public string buildId;
        public List<Show> showList = [];
    }

    public class SendOrder
    {
        /// <summary>The new offer.</summary>
        public string gId;
        /// <summary>As in Send.</summary>
        public int startTime;
        /// <summary>As in BaseData.</summary>
        public int nextSendTime;
    }

    public class ShareOrder
    {
        /// <summary>As in BaseData.</summary>
        public int nextShareTime;
    }

    public class SubmitOrder : RespGetCommonReward
    {
        public int score;
        /// <summary>0: it worked; otherwise somebody was faster.</summary>
        public int type;
        public int nextSubmitTime;
        /// <summary>What takes its place.</summary>
        public Show[] newBoard;
    }

    public class GetExItem : RespGetCommonReward
    {
        public int score;
        public Log logData;
    }

    public class RefreshOrder { public Show[] newBoard; }

    public class SpeedOrder { public Show[] newBoard; }

    public class DeleteOrder { public int refreshTime; }

    /// <summary>Somebody has accepted an offer of the player: see <see cref="Send"/>.</summary>
    [Pushed("updateExchangeBoard")]
    public class UpdateOrder
    {
        public string buildId, gId;
        public int status;
        public string playerId, icon, name;
    }

    /// <summary>A member shows an offer to the guild.</summary>
    [Pushed("shareExchangeBoardByPlayer")]
    public class GetShareOrder : RespCommon.ExBoardGuildShare;

    /// <summary>The offer that this member has shown to the guild is gone.</summary>
    [Pushed("deleteShareExchangeBoardByPlayer")]
    public class DeleteShareOrder { public string playerId; }
}

[Pushed("marketCreate")]
public class RespMarketData { public MarketData data; }

public class MarketData
{
    /// <summary>Stalls bought with gems.</summary>
    public int slotNum;
    /// <summary>Stalls won by having friends.</summary>
    public int friendSlotNum;
    /// <summary>How often the player has paid for other goods.</summary>
    public int refreshCount;
    /// <summary>When the goods change by themselves.</summary>
    public int refreshTime;
    /// <summary>What the hired trader has found.</summary>
    public MarketItemData[] traderSlots;
    /// <summary>Until when he rests after a sale.</summary>
    public int traderCDEndTime;
    /// <summary>Until when he is hired.</summary>
    public int traderEndTime;
    public MarketGridData[] slotsList;
}

/// <summary>A stall of the market.</summary>
public class MarketGridData
{
    /// <summary>A row of MarketGoodsTemplate; empty: sold out.</summary>
    public string goodsId = "";
    public int slotIndex;
    public MarketItemData[] goodsInfo;
}

public class MarketItemData
{
    /// <summary>A row of MarketItemTemplate.</summary>
    public string id = "";
    public int num;
    /// <summary>The price of one.</summary>
    public int price;
}

/// <summary>Only what has changed: -1 stands for a number that was left out.</summary>
[Pushed("marketUpdate")]
public class RespUpdateMarketData
{
    public int slotNum = -1, friendSlotNum = -1, refreshCount = -1, refreshTime = -1;
    public MarketGridData[]? slotsList;
}

public class RespRefreshMarketData
{
    /// <summary>As in MarketData, and so is what the next replies bring.</summary>
    public int refreshCount;
    public MarketGridData[] slotsList;
}

public class RespBuyMarketGoods { public RespCommon.DropInfo[]? itemDrop; }

public class RespSearchGoodsData { public MarketItemData[] traderSlots; }

[Pushed("marketTraderFromAd")]
public class RespHireMarketTraderData
{
    public int traderEndTime;
    public MarketItemData[] traderSlots;
    public int traderCDEndTime;
}

public class RespBuyTraderGoodsData
{
    public int traderCDEndTime;
    public MarketItemData[] traderSlots;
}

public class RespFreighterData { public FreighterData[] data; }

/// <summary>A trade ship.</summary>
public class FreighterData
{
    /// <summary>The values of <see cref="status"/>. What a ship that has returned brings must be unloaded.</summary>
    public const int LOADING = QMConfig.FREIGHTER_STATUS_SUBMIT, AWAY = QMConfig.FREIGHTER_STATUS_OUT,
        RETURNED = QMConfig.FREIGHTER_STATUS_REWARD;

    public string tplId = "";
    /// <summary>LOADING, AWAY or RETURNED.</summary>
    public int status = -1;
    /// <summary>The crates that the ship wants.</summary>
    public ItemData[] order;
    /// <summary>The crates that are full, counted from 0; once it is back, those that were unloaded.</summary>
    public int[] progress = [];
    /// <summary>When it is back.</summary>
    public int cdTime;
    /// <summary>The seconds of the whole journey.</summary>
    public int totalTime;
    /// <summary>Where it goes, a text key.</summary>
    public string nameId = "";
    /// <summary>What it brings, crate by crate.</summary>
    public ItemData[][] rewards;
    public RespCommon.OrderShipExtend? helpInfo;
}

[Pushed("updateFreighterData")]
public class UpdateFreighterData { public FreighterData? data; }

public class RespSubmitFreighter
{
    /// <summary>What the crate has brought.</summary>
    public int exp;
    /// <summary>As in FreighterData.</summary>
    public int[] progress;
}

public class RespFreighterReward
{
    public RespCommon.RewardsInfo? rewards;
    /// <summary>As in FreighterData.</summary>
    public int[] progress;
}
