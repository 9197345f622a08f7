/*
 * Keeps the trades of event maps, keyed by map and building, and answers questions about their
 * levels, limits and costs. StoreMaps fills them at the start of the game and again when a map is
 * announced. An upgrade goes to the server first, then raises the stored level and sends the event
 * that open views listen for. The improvements in _mapIndustryBuff are stored separately and
 * replaced by server state, so raising a level here doesn't change them.
 */
namespace Town;

// Buildings on event maps have a trade each, which counts on that map only.
public partial class ModuleIndustry
{
    readonly Dictionary<string, MapIndustryData> _dictMapIndustry = [];
    MapIndustryBuff? _mapIndustryBuff;

    void StoreMaps(RespMapIndustryData? events)
    {
        // No answer keeps the old trades, whereas an answer without a list empties them.
        if (events is null) return;
        _dictMapIndustry.Clear();
        foreach (var trade in events.list ?? []) _dictMapIndustry[ObjectKey.Of(trade.mapId, trade.buildingId)] = trade;
        _mapIndustryBuff = events.buffs;
    }

    /// <summary>
    /// Even a read stores a new entry for an unknown building. Raise relies on getting the stored
    /// object, since it changes that object in place.
    /// </summary>
    public MapIndustryData GetMapIndustryDataById(string mapId, string buildingId) =>
        _dictMapIndustry.GetOrAdd(ObjectKey.Of(mapId, buildingId), _ => new() { mapId = mapId, buildingId = buildingId });

    /// <param name="autoBuy">Whether gems pay for what is missing.</param>
    public async Task<bool> UpgradeActivityMapIndustry(string mapId, string buildingId, string type, bool autoBuy)
    {
        // If this fails, neither the level nor the views change.
        if (!await moduleNet.SendOnceAsync(new ReqUpgradeActivityMapIndustry(mapId, buildingId, type, autoBuy))) return false;
        AddMapIndustryLevel(mapId, buildingId, type);
        return true;
    }

    public void AddMapIndustryLevel(string mapId, string buildingId, string buffType)
    {
        IndustryRules.Raise(GetMapIndustryDataById(mapId, buildingId), buffType);
        // Sent after the raise, because listeners read the new level at once. Town trades use the
        // same event.
        DispatchEvent(EVENT_INDUSTRY_LEVELUP);
    }

    public int GetMapIndustryBuffLevel(string mapId, string buildingId, string buffType) =>
        IndustryRules.LevelOf(GetMapIndustryDataById(mapId, buildingId), buffType);

    public string GetMapIndustryBuffValString(string mapId, string buildingId, int buffIndex, bool isNext) =>
        moduleTpl.GetMapIndustryTpl(buildingId) is { } row
            ? ValueOf(row.buffList, row.buffVal, buffIndex, GetMapIndustryDataById(mapId, buildingId), isNext)
            : "";

    /// <summary>
    /// An unknown building counts as not at its maximum. The index isn't checked here, so it must
    /// lie within buffList.
    /// </summary>
    public bool IsMapBuffMax(string mapId, string buildingId, int buffIndex) =>
        moduleTpl.GetMapIndustryTpl(buildingId) is { } row
        && GetMapIndustryBuffLevel(mapId, buildingId, row.buffList[buffIndex]) >= row.buffMaxLevel[buffIndex];

    /// <summary>
    /// A type that the trade lacks gives index -1 and so false, before IsMapBuffMax could use it.
    /// </summary>
    public bool IsMapBuffMaxByType(string mapId, string buildingId, string buffType) =>
        Array.IndexOf(moduleTpl.GetMapIndustryTpl(buildingId)?.buffList ?? [], buffType) is >= 0 and var index
        && IsMapBuffMax(mapId, buildingId, index);

    /// <summary>The level that the whole trade needs before this buff can be raised again.</summary>
    public int GetMapReqLevelByBuffType(string mapId, string buildingId, int index) =>
        moduleTpl.GetMapIndustryTpl(buildingId) is { } row && index >= 0 && index < row.buffRequireDictId.Length
            ? moduleTpl.GetNumberValueInRange(row.buffRequireDictId[index],
                GetMapIndustryBuffLevel(mapId, buildingId, row.buffList[index]) + 1) ?? 0
            : 0;

    /// <summary>The next level of a building if an item comes with that, otherwise the current one.</summary>
    public int GetComposeBuffLevelByItemId(string buildingId, string itemId)
    {
        // The level comes from the improvements of the current map, not from the stored trade. The
        // next level's row is read as row + 1, so the ids of a building's levels must be
        // consecutive.
        int level = GetIndustryBuffByBuilding("compose", buildingId), row = TplMapIndustryCompose.IdOf(buildingId, level);
        string[]? known = moduleTpl.GetMapIndustryComposeTpl(row)?.composeItemIds
            ?? moduleTpl.GetMapBuildingTpl(buildingId)?.composeItemIds;
        // At level 1, an item missing from the known list but present in the next row gives 2. An
        // item already known, or in neither list, gives 1.
        return known is null || known.Contains(itemId)
            || moduleTpl.GetMapIndustryComposeTpl(row + 1)?.composeItemIds.Contains(itemId) != true ? level : level + 1;
    }

    /// <summary>Whether the trade of a building on this map can be raised now, and the player can pay for it.</summary>
    public bool CanUpGrade(string resource_id)
    {
        if (moduleTpl.GetMapIndustryTpl(resource_id) is not { } row) return false;
        string map = moduleMap.curMapId;
        int total = GetMapIndustryDataById(map, resource_id).totalLevel;
        int[] buffs = [.. Enumerable.Range(0, row.buffList.Length)];
        // This also rejects a trade without buffs, because All is true for an empty list.
        if (buffs.All(buff => IsMapBuffMax(map, resource_id, buff))) return false;
        if (!buffs.Any(buff => GetMapReqLevelByBuffType(map, resource_id, buff) <= total)) return false;
        // Zip pairs each item with the number at the same position, and owning exactly that number
        // is enough.
        return moduleTpl.GetIndustryLevelTpl(row.costDictId, total + 1) is not { } cost || cost.costItemIds.Zip(cost.costNums)
            .All(static item => BagDataManager.Instance.GetItemCountById(item.First.ToInt(), 0) >= item.Second);
    }
}
