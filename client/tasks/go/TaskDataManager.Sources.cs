namespace Town;

// What makes or yields each item. Worked out when it is first needed.
public partial class TaskDataManager
{
    ModuleTemplate? _sourcesOf;
    Dictionary<int, List<int>> _output_source_resource = [];
    Dictionary<int, List<MapBuildingConfig>> _output_source_building = [], _exchange_source_building = [];

    /// <summary>The kinds of things that yield an item; null for none.</summary>
    [ForScripts] public List<int>? GetMapResourceIDsByOutput(int output_id)
    {
        FindSources();
        return _output_source_resource.GetValueOrDefault(output_id);
    }

    /// <summary>The buildings that make an item. One that makes it in two ways is in the list twice.</summary>
    public List<MapBuildingConfig> GetOutputBuilding(int output_id)
    {
        FindSources();
        return _output_source_building.GetValueOrDefault(output_id) ?? [];
    }

    /// <summary>Kinds of buildings where an item is made. If there are none, those where it can be swapped for others,
    /// but only finished ones: building an exchange board may take the very item that the player lacks.</summary>
    /// <param name="isBuilded">True for those that stand in sight, false for all others.</param>
    public List<int> GetBuildingIDByOutput(int output_id, bool isBuilded)
    {
        return !IsOnlySwapped(output_id) ? Kinds(GetOutputBuilding(output_id), here => (here is not null) == isBuilded)
            : isBuilded ? Kinds(_exchange_source_building[output_id], static here => here is { IsFinished: true })
            : [];

        static List<int> Kinds(List<MapBuildingConfig> rows, Predicate<BaseGameObjectData?> fits) =>
            [.. rows.Select(static row => row.id).Where(id => fits(MapManager.Instance.GetObjectDataByResourceID(id)))];
    }

    bool IsOnlySwapped(int output_id) => GetOutputBuilding(output_id).Count == 0 && _exchange_source_building.ContainsKey(output_id);

    void ForgetSources()
    {
        _sourcesOf = null;
        _output_source_resource = [];
        _output_source_building = [];
        _exchange_source_building = [];
    }

    void FindSources()
    {
        if (_sourcesOf == moduleTpl) return;
        _sourcesOf = moduleTpl;
        _output_source_resource = Group(
            from row in _sourcesOf.Sorted<TplMapResource>()
            from item in row.endOutputIds.Concat(row.outputIds).Distinct()
            select (item.ToInt(), row.id.ToInt()));
        _output_source_building = Group(
            from row in _sourcesOf.mapBuildings
            from item in row.composeItemTypes.Zip(row.composeItemIds, QMConvert.ConvertRewardStrToConfigItemId).SelectMany(WithSuccessor)
            select (item, row.AsMapBuildingConfig()));
        _exchange_source_building = Group(
            from row in _sourcesOf.mapBuildings
            where row.logic == QMConfig.LOGIC_TYPE_EXCHANGE_BOARD
            from offer in moduleExchangeBoard.GetExLib(row.id) ?? []
            select (offer.itemId.ToInt(), row.AsMapBuildingConfig()));

        // Some goods give way to others after a number of pieces.
        static int[] WithSuccessor(int item) =>
            moduleTpl.GetComposeTplByOutput(item) is { composeChangeId: > 0 and var next } ? [item, next] : [item];

        static Dictionary<int, List<T>> Group<T>(IEnumerable<(int Item, T Source)> pairs) =>
            pairs.GroupBy(static pair => pair.Item, static pair => pair.Source)
                .ToDictionary(static group => group.Key, static group => group.ToList());
    }
}
