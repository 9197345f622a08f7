/*
 * Builds the records for the order board, the merchant ship and the traders. Orders and ships are
 * joined with the game's tables through orderTplId, because the goods and rewards are mostly
 * described there; a trader is copied across without a lookup. Ids of orders, goods and traders go
 * through int.Parse, so text that is not a number throws.
 */
namespace Town;

/// <summary>Turns orders into the records that the order windows read.</summary>
public static class OrderReplies
{
    /// <summary>Slots of the ship that can be filled, in three rows of three. Further slots of a longer row are never done.</summary>
    const int SHIP_SLOTS = 3 * RespCommon.OrderShipData.ROWS;

    [ForScripts] public static Player.OrderBoardInfo AsPlayerOrderBoardInfo(this RespGetOrderBoardData reply) =>
        new() { OrderBoardItems = [.. (reply.data ?? []).Select(AsPlayerOrderInfo)] };

    /// <summary>The goods that an order asks for are in the tables or, for orders that the server makes up, in the order itself.</summary>
    public static Player.OrderInfo AsPlayerOrderInfo(this RespCommon.OrderData order)
    {
        var info = new Player.OrderInfo
        {
            OrderId = int.Parse(order.orderIdx), EndTime = order.refreshTime, IsActivity = !string.IsNullOrEmpty(order.scheduleId)
        };
        // The table wins: an order's own goods are read only when no row matches. With neither,
        // OrderLists stays empty and NpcId stays 0.
        if (moduleTpl.GetOrderBoardTpl(order.orderTplId) is { } tpl) Ask(tpl.npcId, tpl.extraRewardId, tpl.castItemId, tpl.castItemNum);
        else if (order is { castItemId.Length: > 0, castItemNum: not null })
            Ask(order.npcId, order.extraRewardId, order.castItemId, order.castItemNum);
        return info;

        void Ask(string npcId, string extraRewardId, string[] ids, int[] nums)
        {
            info.NpcId = npcId.ToInt();
            info.WithTools = !string.IsNullOrEmpty(extraRewardId);
            // Goods and amounts are paired by position, so nums must be at least as long as ids,
            // or the index throws.
            info.OrderLists.AddRange(ids.Select((id, i) => new Player.StructIDNum { ItemId = int.Parse(id), ItemNum = nums[i] }));
        }
    }

    public static Player.OrderShipInfo AsPlayerOrderShipInfo(this RespCommon.OrderShipData ship)
    {
        var info = new Player.OrderShipInfo();
        if (moduleTpl.GetOrderShipTpl(ship.orderTplId) is not { } tpl) return info;
        // While the ship is docked, refreshTime marks the end of its stay, so the whole open time
        // is subtracted to get the start: 5000 with 1200 seconds open gives 3800.
        info.StartTime = ship.refreshTime - (ship.status == RespCommon.OrderShipData.DOCKED ? moduleOrder.orderShipOpenTotalTime : 0);

        int width = tpl.castItemId.Length;
        // Numbers the slots across all rows, counting from 0: with a width of 3, slot 2 of row 1
        // becomes 3 * 1 + 2 = 5. The loop below looks up the same numbers.
        var done = (ship.progress ?? []).SelectMany((row, i) => row.Select(slot => width * i + slot))
            .Where(static slot => slot < SHIP_SLOTS).ToHashSet();
        for (int row = 0; row < RespCommon.OrderShipData.ROWS; row++)
            for (int k = 0; k < width; k++)
                info.OrderLists.Add(
                    new() { ItemId = int.Parse(tpl.castItemId[k]), ItemNum = done.Contains(width * row + k) ? 0 : tpl.castItemNum[k] });

        foreach (string id in (string[])[tpl.extraRewardId1, tpl.extraRewardId2, tpl.extraRewardId3])
            if (moduleTpl.GetOrderShipRewardTpl(id) is { } reward)
                info.RewardIds.AddRange(reward.rewardIds.Select((rewardId, i) => new Player.StructIDNum
                {
                    ItemId = QMConvert.ConvertRewardStrToConfigItemId(reward.rewardTypes[i], rewardId), ItemNum = reward.rewardNums[i]
                }));
        // Both lists then share the same StructIDNum objects, so a changed amount in one shows in
        // the other.
        if (ship.status == RespCommon.OrderShipData.GIFT) info.LastRewardIds.AddRange(info.RewardIds);
        return info;
    }

    public static Player.BusinessmanInfo AsPlayerBusinessmanInfo(this RespCommon.OrderBusinessmanInfo trader) => new()
    {
        BusinessmanId = int.Parse(trader.itemId),
        SaleInfoes = trader.saleInfo,
        EndTime = trader.endTime,
        Status = (Player.RewardStatus)trader.status
    };
}
