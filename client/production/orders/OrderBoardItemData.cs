namespace Town;

/// <summary>One order: what it asks for, what it pays, and how long its place waits for the next.</summary>
public sealed class OrderBoardItemData(Player.OrderInfo _info)
{
    /// <summary>Its place on the board, or the row of an order on another map.</summary>
    public int OrderId => _info.OrderId;

    /// <summary>When the next order comes; 0 while one is there.</summary>
    public int end_time => _info.EndTime;

    public bool IsActivity() => _info.IsActivity;

    /// <summary>Whether a present comes on top of the pay.</summary>
    public bool IsItemReward() => _info.WithTools || _info.IsActivity;

    /// <summary>Whether the player has everything that it asks for.</summary>
    public bool IsFinish() =>
        _info.OrderLists.TrueForAll(static need => BagDataManager.Instance.GetItemCountById(need.ItemId) >= need.ItemNum);

    public int GetGoldReward() => Pay(static row => row.money, "money", QMConfig.RESEARCH_CENTER_LOGIC_ORDERBOARD_MONEY);

    public int GetExpReward() => Pay(static row => row.exp, "exp", QMConfig.RESEARCH_CENTER_LOGIC_ORDERBOARD_EXP);

    int Pay(Func<TplOrderItem, int> each, string trade, string logic)
    {
        var (plain, trades, extra) = OrderPay.Board(
            from need in _info.OrderLists
            let row = moduleTpl.GetOrderItemTpl(need.ItemId)
            where row is not null
            select (each(row), need.ItemNum, moduleIndustry.GetIndustryBuffByRes(trade, row.id, QMConfig.MAPITEM_TYPE_ITEM)),
            moduleResearchCenter.GetResearchCenterBuffVal(logic));
        return plain + trades + extra;
    }

    public bool HasResearchCenterBuffForGold() =>
        moduleResearchCenter.GetResearchCenterBuffVal(QMConfig.RESEARCH_CENTER_LOGIC_ORDERBOARD_MONEY) > 0;

    public bool HasResearchCenterBuffForExp() =>
        moduleResearchCenter.GetResearchCenterBuffVal(QMConfig.RESEARCH_CENTER_LOGIC_ORDERBOARD_EXP) > 0;

    public int GetNPCId() => _info.NpcId;

    public string[]? GetNPCIcon() => moduleTpl.GetNPCTpl(_info.NpcId)?.iconRound;

    public string GetNPCName() => UtilsFunc.I18n(moduleTpl.GetNPCTpl(_info.NpcId)?.nameId ?? "");

    public int GetRemainTime() => TimeManager.Instance.GetRemainTime(_info.EndTime);

    /// <summary>How many gems bring the next order now.</summary>
    public int GetSpeedupCostGem() =>
        moduleOrder.GetMapOrderData(OrderId) is { } order ? moduleTpl.GetOrderSpeedupCostGem(GetRemainTime(), order.initRefreshTime) : 0;

    public List<Player.StructIDNum> GetCostItemIdsNums() => _info.OrderLists;

    /// <summary>The first item of the present, for orders of other maps.</summary>
    public string GetRewardId() => _info.FirstToolId;
}
