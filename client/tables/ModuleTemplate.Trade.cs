/*
 * Covers ships, the market and the exchange board. Rows come by key or by library, and ships can
 * also be addressed by their place in the sorted list, so that place is only good for as long as
 * the list stays the same.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplFreighter[] freighterList => Sorted<TplFreighter>();
    public TplMarketItem[] marketItem => Sorted<TplMarketItem>();
    public TplMarketHire[] marketHire => Sorted<TplMarketHire>();

    public TplFreighter? GetFreighterTpl(object? key) => Row<TplFreighter>(key);
    public TplMarketGoods? GetMarketGoodsTpl(object? key) => Row<TplMarketGoods>(key);
    public TplMarketItem? GetMarketItemTpl(object? key) => Row<TplMarketItem>(key);
    public TplMarketHire? GetMarketHireTpl(object? key) => Row<TplMarketHire>(key);
    public TplExchangeBoard? GetExchangeBoardTpl(object? key) => Row<TplExchangeBoard>(key);

    /// <summary>The place of a ship in the list of all, from 0; -1 if it isn't there.</summary>
    public int GetFreighterIndex(string tplId) => Array.FindIndex(freighterList, ship => ship.id == tplId);

    /// <summary>
    /// The reverse of GetFreighterIndex. An index outside the list gives null, and so does the -1
    /// that stands for an unknown ship.
    /// </summary>
    public string? GetFreighterIdByIndex(int index) => freighterList.ElementAtOrDefault(index)?.id;

    /// <summary>
    /// An unknown market item gives an empty string instead of null, unlike most look-ups here.
    /// </summary>
    public string GetItemIdByMarketItemId(object? marketItemId) => GetMarketItemTpl(marketItemId)?.itemId ?? "";

    /// <summary>
    /// All rows with this libId, or null if there are none.
    /// </summary>
    public TplExchangeBoardLib[]? GetExchangeBoardLibByLibId(string libId) => Group<TplExchangeBoardLib>(static row => row.libId)[libId];

    public TplExchangeBoardReward[]? GetExchangeBoardRewardByLibId(string libId) =>
        Group<TplExchangeBoardReward>(static row => row.libId)[libId];
}
