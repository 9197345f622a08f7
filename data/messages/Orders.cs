namespace Town;

public partial class RespCommon
{
    /// <summary>A place on the order board.</summary>
    public class OrderData
    {
        public string orderIdx = "", orderTplId = ""; // its number from 1, and a row of OrderBoardTemplate
        public int refreshTime; // when the next order comes; 0: this one is open
        public string npcId = "";
        public string[]? castItemId; // what is wanted
        public int[]? castItemNum;
        public string extraRewardId = ""; // a row of OrderBoardRewardTemplate
        public int initRefreshTime; // how many seconds there were until then, for the price of not waiting
        public string scheduleId = ""; // the event that adds a reward; empty: none
    }

    public class OrderMapData { public string orderTplId = ""; }

    public class OrderShipData
    {
        public string orderTplId = ""; // a row of OrderShipTemplate
        public int status; // QMConfig.ORDERSHIP_STATUS_*
        public int[][] progress; // for each of the three rows, the crates that are full, counted from 0
        public int refreshTime; // when it leaves, or comes again
        public OrderShipExtend[] helps; // for each row
    }

    /// <summary>A crate for which the player asks friends, and who has filled it.</summary>
    public class OrderShipExtend
    {
        public int idx = -1; // its place; -1: none
        public string accountId = "", name = "", icon = "";
        public int level, isSend; // isSend 1: was thanked
    }

    /// <summary>A trader on a map: see OrderBusinessmanTemplate.</summary>
    public class OrderBusinessmanInfo
    {
        /// <summary>The place in <see cref="saleInfo"/> of what he wants most: the last one, after the simple goods.</summary>
        public const int SPECIAL = 4;

        public string mapId = "", itemId = "";
        public int[] saleInfo; // how many of each item he has got
        public int endTime, status; // until when he wants the special one; QMConfig.ORDER_BUSINESSMAN_STATUS_*
    }
}

[Answers("getOrderBoardData")]
public class RespGetOrderBoardData : RespBase { public RespCommon.OrderData[]? data; }

[Pushed("updateOrderBoard")]
public class RespUpdateOrderBoard : RespBase { public RespCommon.OrderData data; }

[Answers("getOrderShipData")]
public class RespGetOrderShipData : RespBase
{
    public bool isOpen; // whether the player has built the ship's dock
    public RespCommon.OrderShipData? data;
}

[Pushed("updateOrderShip")]
public class RespUpdateOrderShip : RespBase { public RespCommon.OrderShipData data; }

[Pushed("updateOrderBusinessman")]
public class RespOrderBusinessman : RespBase { public RespCommon.OrderBusinessmanInfo data; }
