namespace Town;

public partial class RespCommon
{
    public class OrderData
    {
        public string orderIdx = "", orderTplId = "";
        public int refreshTime;
        public string npcId = "";
        public string[]? castItemId;
        public int[]? castItemNum;
        public string extraRewardId = "";
        public int initRefreshTime;
        public string scheduleId = "";
    }

    public class OrderMapData { public string orderTplId = ""; }

    public class OrderShipData
    {
        public string orderTplId = "";
        public int status;
        public int[][] progress;
        public int refreshTime;
        public OrderShipExtend[] helps;
    }

    /// <summary>A friend who helps with an order.</summary>
    public class OrderShipExtend
    {
        public int idx = -1;
        public string accountId = "", name = "", icon = "";
        public int level, isSend;
    }

    public class OrderBusinessmanInfo
    {
        public string mapId = "", itemId = "";
        public int[] saleInfo;
        public int endTime, status;
    }
}

[Answers("getOrderBoardData")]
public class RespGetOrderBoardData : RespBase { public RespCommon.OrderData[]? data; }

[Pushed("updateOrderBoard")]
public class RespUpdateOrderBoard : RespBase { public RespCommon.OrderData data; }

[Answers("getOrderShipData")]
public class RespGetOrderShipData : RespBase
{
    public bool isOpen;
    public RespCommon.OrderShipData? data;
}

[Pushed("updateOrderShip")]
public class RespUpdateOrderShip : RespBase { public RespCommon.OrderShipData data; }

[Pushed("updateOrderBusinessman")]
public class RespOrderBusinessman : RespBase { public RespCommon.OrderBusinessmanInfo data; }
