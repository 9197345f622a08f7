namespace Town;

public sealed record ReqGetOrderShipData : Request<RespGetOrderShipData>;
/// <summary>Fills a place of the merchant ship, with goods or a ticket.</summary>
public sealed record ReqSubmitOrderShip(int index, bool useTicket, bool autoBuy) : Request;
/// <summary>Sends the merchant ship off.</summary>
public sealed record ReqDoneOrderShip : Request;
public sealed record ReqGetOrderShipReward : Request<RespGetCommonReward>;
/// <summary>Brings the merchant ship back at once, for items or gems.</summary>
public sealed record ReqOpenOrderShip(bool useItem) : Request;
/// <summary>Asks friends to fill a place.</summary>
public sealed record ReqSetOrderShipHelp(int index) : Request;
public sealed record ReqHelpPlayerOrderShip(string accountId, int index, bool autoBuy) : Request<FriendApplyResult>;

public sealed record ReqGetOrderBoardData : Request<RespGetOrderBoardData>;
public sealed record ReqSubmitOrderBoard(string orderIdx, bool autoBuy) : Request<RespGetCommonReward>;
public sealed record ReqDeleteOrderBoard(string orderIdx) : Request;
/// <summary>Brings the next order to an empty place at once, for gems.</summary>
public sealed record ReqRefreshOrderBoard(string orderIdx) : Request;

public sealed record ReqGetOrderMapData : Request<RespCommonGetData<RespCommon.OrderMapData>>;
public sealed record ReqSubmitOrderMap(string orderTplId, bool autoBuy) : Request<RespGetCommonReward>;

/// <summary>Gives somebody on the map what they ask for; an empty costId stands for all of it.</summary>
public sealed record ReqSubmitItemsToNpc(string mapId, int itemId, string costId) : Request<RespCommonItemDrop>;

/// <summary>Sells a trader one of the goods on their list.</summary>
public sealed record ReqSubmitOrderBusinessman(string mapId, string itemId, int index) : Request<RespGetCommonReward>;
/// <summary>Claims the reward of a trader who has got everything.</summary>
public sealed record ReqGetOrderBusinessmanReward(string mapId, string itemId) : Request<RespGetCommonReward>;

public partial class RespCommon
{
    /// <summary>A place on the order board.</summary>
    public class OrderData
    {
        /// <summary>The level from which on players can throw an order away.</summary>
        public const int DELETE_LEVEL = 9;

        /// <summary>Its number from 1.</summary>
        public string orderIdx = "";
        /// <summary>A row of OrderBoardTemplate.</summary>
        public string orderTplId = "";
        /// <summary>When the next order comes; 0: this one is open.</summary>
        public int refreshTime;
        public string npcId = "";
        /// <summary>What is wanted.</summary>
        public string[]? castItemId;
        public int[]? castItemNum;
        /// <summary>A row of OrderBoardRewardTemplate.</summary>
        public string extraRewardId = "";
        /// <summary>How many seconds there were until refreshTime, for the price of not waiting.</summary>
        public int initRefreshTime;
        /// <summary>The event that adds a reward; empty: none.</summary>
        public string scheduleId = "";
    }

    [Pushed("updateOrderMap", InData = true), Pushed("removeOrderMap", InData = true)]
    public class OrderMapData { public string orderTplId = ""; }

    public class OrderShipData
    {
        /// <summary>How many rows of crates the merchant ship has.</summary>
        public const int ROWS = 3;

        /// <summary>The values of <see cref="status"/>. After a full row, its gift lies on the dock when the merchant ship has
        /// left.</summary>
        public const int AWAY = QMConfig.ORDERSHIP_STATUS_CLOSE, DOCKED = QMConfig.ORDERSHIP_STATUS_OPEN,
            GIFT = QMConfig.ORDERSHIP_STATUS_FINISH;

        /// <summary>A row of OrderShipTemplate.</summary>
        public string orderTplId = "";
        /// <summary>AWAY, DOCKED or GIFT.</summary>
        public int status;
        /// <summary>For each of the three rows, the crates that are full, counted from 0.</summary>
        public int[][] progress;
        /// <summary>When it leaves, or comes again.</summary>
        public int refreshTime;
        /// <summary>For each row.</summary>
        public OrderShipExtend[] helps;
    }

    /// <summary>A crate for which the player asks friends, and who has filled it.</summary>
    public class OrderShipExtend
    {
        /// <summary>Its place; -1: none.</summary>
        public int idx = -1;
        public string accountId = "", name = "", icon = "";
        public int level;
        /// <summary>1: was thanked.</summary>
        public int isSend;
    }

    /// <summary>A trader on a map: see OrderBusinessmanTemplate.</summary>
    public class OrderBusinessmanInfo
    {
        /// <summary>The place in <see cref="saleInfo"/> of what he wants most: the last one, after the simple goods.</summary>
        public const int SPECIAL = 4;

        public string mapId = "", itemId = "";
        /// <summary>How many of each item he has got.</summary>
        public int[] saleInfo;
        /// <summary>Until when he wants the special one.</summary>
        public int endTime;
        /// <summary>QMConfig.ORDER_BUSINESSMAN_STATUS_*.</summary>
        public int status;
    }
}

public class RespGetOrderBoardData : RespBase { public RespCommon.OrderData[]? data; }

[Pushed("updateOrderBoard")]
public class RespUpdateOrderBoard : RespBase { public RespCommon.OrderData data; }

public class RespGetOrderShipData : RespBase
{
    /// <summary>Whether the player has built the ship's dock.</summary>
    public bool isOpen;
    public RespCommon.OrderShipData? data;
}

[Pushed("updateOrderShip")]
public class RespUpdateOrderShip : RespBase { public RespCommon.OrderShipData data; }

[Pushed("updateOrderBusinessman")]
public class RespOrderBusinessman : RespBase { public RespCommon.OrderBusinessmanInfo data; }
