/*
 * Serves the rift: its keys, events, shop and global rewards. Single rows come by key, and the
 * shop goods, events and chapters of a parent row are gathered with Group and put in order of
 * their sort field. The look-ups that give lists of ids answer an unknown parent with an empty
 * list, but GetRiftShopGoodsByLib answers with null. Filling a map layout with the rift's
 * resources is left to the tables object.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplRiftShopLib[] riftShopLibs => Sorted<TplRiftShopLib>();

    public TplRiftKey? GetRiftKeyTpl(object? key) => Row<TplRiftKey>(key);
    public TplRiftBase? GetRiftBaseTpl(object? key) => Row<TplRiftBase>(key);
    public TplRiftEvent? GetRiftEventTpl(object? key) => Row<TplRiftEvent>(key);
    public TplRiftExclusiveItem? GetRiftExclusiveItemTpl(object? key) => Row<TplRiftExclusiveItem>(key);
    public TplRiftShopLib? GetRiftShopLibTpl(object? key) => Row<TplRiftShopLib>(key);
    public TplRiftShopGoods? GetRiftShopGoodsTpl(object? key) => Row<TplRiftShopGoods>(key);
    public TplRiftEventType? GetRiftEventTypeTpl(object? key) => Row<TplRiftEventType>(key);
    public TplRiftEventChapter? GetRiftEventChapterTpl(object? key) => Row<TplRiftEventChapter>(key);
    public TplRiftReport? GetRiftReportTpl(object? key) => Row<TplRiftReport>(key);
    public TplRiftGlobalReward? GetRiftGlobalRewardTpl(object? key) => Row<TplRiftGlobalReward>(key);

    /// <inheritdoc cref="RiftLayout.SetRiftResources"/>
    public void SetRiftResources(MapSaveData layout, RespCommon.MapRiftData rift) => _tables.SetRiftResources(layout, rift);

    /// <summary>
    /// In order of sort. Null for an unknown library, so a caller can't loop over the result
    /// unchecked.
    /// </summary>
    public TplRiftShopGoods[]? GetRiftShopGoodsByLib(string libId) =>
        Group<TplRiftShopGoods>(static row => row.libId, static row => row.sort)[libId];

    /// <param name="type">1 for single events, 2 for chains.</param>
    public List<string> GetRiftEventTypeIdsByType(int type) =>
        [.. Rows<TplRiftEventType>().Values.Where(row => row.type == type).Select(static row => row.id)];

    /// <summary>
    /// Group gives null for a type without events; that becomes an empty array here, so the caller
    /// gets a list in either case.
    /// </summary>
    public List<string> GetRiftEventIdsByTypeId(string typeId) =>
        [.. (Group<TplRiftEvent>(static row => row.typeId, static row => row.sort)[typeId] ?? []).Select(static row => row.id)];

    /// <summary>The chapters of a chain.</summary>
    public List<string> GetRiftEventChaptersByTypeId(string typeId) =>
        [.. (Group<TplRiftEventChapter>(static row => row.chainId, static row => row.sort)[typeId] ?? []).Select(static row => row.id)];

    /// <summary>
    /// A new list for each call, so a caller may add or remove entries without changing the table.
    /// The rows come in the order of the dictionary, not sorted.
    /// </summary>
    public List<TplRiftGlobalReward> GetRiftGlobalRewardTpls() => [.. Rows<TplRiftGlobalReward>().Values];

    /// <summary>
    /// The length of the list from GetRiftGlobalRewardTpls, without building it.
    /// </summary>
    public int GetRiftGlobalRewardNum() => Rows<TplRiftGlobalReward>().Count;
}
