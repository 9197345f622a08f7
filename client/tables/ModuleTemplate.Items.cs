/*
 * Answers questions about items and the collections they belong to by passing each one on to the
 * shared table look-ups. A row is found by its key, a whole table comes as a sorted array, and the
 * way back from an item to its collection goes through Owner, which compares the item with the id
 * list that each collection row carries. A look-up that finds nothing gives null, so callers must
 * be ready for it.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplCollection[] collections => Sorted<TplCollection>();
    public TplSpecialCollection[] specialCollections => Sorted<TplSpecialCollection>();
    public TplItem[] items => Sorted<TplItem>();

    public TplItem? GetItemTpl(object? key) => Row<TplItem>(key);
    public TplFinance? GetFinanceTpl(object? key) => Row<TplFinance>(key);
    public TplGoods? GetGoodsTpl(object? key) => Row<TplGoods>(key);
    public TplStaminaPot? GetStaminaPotTpl(object? key) => Row<TplStaminaPot>(key);
    public TplRewardLib? GetRewardLib(object? key) => Row<TplRewardLib>(key);
    public TplNumber? GetNumberTpl(object? key) => Row<TplNumber>(key);
    public TplCollection? GetCollectionTpl(object? key) => Row<TplCollection>(key);
    public TplSpecialCollection? GetSpecialCollectionTpl(object? key) => Row<TplSpecialCollection>(key);
    public TplSpecialCollectionItem? GetSpecialItemTpl(object? key) => Row<TplSpecialCollectionItem>(key);

    /// <summary>
    /// The id is turned into text first, so 5 and "5" ask for the same entry. Null when no row has
    /// this key, which keeps a missing row apart from a value of 0.
    /// </summary>
    public int? GetNumberValue(object? key, object? id) => GetNumberTpl(key)?.GetValue($"{id}");
    public int? GetNumberValueInRange(object? key, object? id) => GetNumberTpl(key)?.GetValueInRange($"{id}");

    /// <inheritdoc cref="Tokens.TurnsInto"/>
    public Tokens.Thing? TurnsInto(string itemId, int count) => _tables.TurnsInto(itemId, count, moduleMap.HasBuildingByBuildingId);

    /// <inheritdoc cref="Hunts.LuckyItem"/>
    public string GetLuckyItem(string mapId) =>
        Hunts.LuckyItem(_tables, mapId, static item => BagDataManager.Instance.GetItemCountById(item.ToInt(), 0));

    /// <summary>The collection that an item belongs to.</summary>
    public string? GetCollectionsTplByItemId(object? itemId) => Owner<TplCollection>(itemId, static row => row.castItemIds)?.id;

    /// <summary>
    /// Only the special collections are searched; GetCollectionsTplByItemId does the same for the
    /// ordinary ones.
    /// </summary>
    public string? GetSpecialCollectionTplIdByItemId(object? itemId) =>
        Owner<TplSpecialCollection>(itemId, static row => row.castItemIds)?.id;
}
