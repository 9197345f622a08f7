namespace Town;

/// <summary>What the player owns.</summary>
public sealed partial class ModuleItem : ModuleBase
{
    /// <summary>What one of an item costs; null when it isn't sold.</summary>
    public RespCommon.FinanceInfo? GetItemPriceByItemId(object? itemId) =>
        ZOZire.moduleTpl.GetGoodsTpl(ZOZire.moduleTpl.GetItemTpl(itemId)?.goodsId) is { itemNum: > 0 } goods
            ? new() { type = goods.financeType, value = goods.financeNum / goods.itemNum }
            : null;

    public int GetItemCount(object? id, int bagType = 0) => 0;

    /// <summary>How many of a building wait to be placed.</summary>
    public int GetStockCount(object? tplId) => 0;
}
