namespace Town;

public partial class ModuleTemplate
{
    string? _homeMapId, _gardenMapId;

    public TplChapter[] chapters => Sorted<TplChapter>();
    public TplMap[] maps => Sorted<TplMap>();

    public TplBomb? GetBombTpl(object? key) => Row<TplBomb>(key);
    public TplMap? GetMapTpl(object? key) => Row<TplMap>(key);
    public TplChapter? GetChapterTpl(object? key) => Row<TplChapter>(key);
    public TplMapResource? GetMapResourceTpl(object? key) => Row<TplMapResource>(key);
    public TplMapResourceType? GetMapResourceTypeTpl(object? key) => Row<TplMapResourceType>(key);
    public TplMapChestAppearance? GetMapChestAppearanceTpl(object? key) => Row<TplMapChestAppearance>(key);
    public TplFloatObject? GetFloatObjectTpl(object? key) => Row<TplFloatObject>(key);
    public TplTurnOverCardType? GetTurnOverCardTypeTpl(object? key) => Row<TplTurnOverCardType>(key);
    public TplSwitchSceneTips? GetSwitchSceneTipsTpl(object? key) => Row<TplSwitchSceneTips>(key);
    public TplMiniBomb? GetMiniBombTpl(object? key) => Row<TplMiniBomb>(key);
    public TplMapChestParam? GetMapChestParamTpl(object? key) => Row<TplMapChestParam>(key);

    public TplHuntingArea? GetHuntingAreaTpl(object? key) => Row<TplHuntingArea>(key);

    /// <summary>The row of a chest. Those that the server makes up are known to the gift module.</summary>
    public TplMapChest? GetMapChestTpl(object? key) => Row<TplMapChest>(key) ?? moduleGift.GetChestTpl(key);

    /// <summary>The maps of all chapters, in order.</summary>
    public string[] chapterMapIds => [.. chapters.SelectMany(static chapter => chapter.mapIds)];

    public string GetHomeMapId() => (_homeMapId ??= maps.FirstOrDefault(static map => map.type == QMConfig.MAP_TYPE_HOME)?.id) ?? "";

    public string GetGardenMapId() => (_gardenMapId ??= maps.FirstOrDefault(static map => map.type == QMConfig.MAP_TYPE_GARDEN)?.id) ?? "";

    /// <summary>The building on the home map that leads to the garden.</summary>
    public TplMapBuilding? GardenGate => Array.Find(mapBuildings, static row => row.logic == QMConfig.LOGIC_TYPE_GARDEN);

    /// <summary>The main map of a sub-map; for any other map, the map itself.</summary>
    public string GetMainMapId(string mapId) => MainMapOf(mapId)?.id ?? mapId;

    public bool IsSubMap(string mapId) => MainMapOf(mapId) is not null;

    TplMap? MainMapOf(string mapId) => Owner<TplMap>(mapId, static row => row.subMapIdList);

    public TplMapExclusiveItem? GetMapExclusiveItemTpl(string mapId, object? itemId) =>
        Part<TplMapExclusiveItem>(itemId, mapId.ToInt(), per: 1000);

    public TplMapItemActive? GetMapItemActiveTpl(int resourceType, string resourceId) =>
        Part<TplMapItemActive>(resourceId, resourceType, per: 100);

    public bool IsMiniBomb(string itemId) => Rows<TplMiniBomb>().Values.Any(bomb => bomb.costId == itemId);

    /// <summary>What these taps set off on a map. A row for this map is preferred to one for all maps.</summary>
    public TplInteractive? GetInteractionTpl(IEnumerable<TriggerItem> items, string mapId)
    {
        var interactions = Group<TplInteractive>(static row => Key(row.triggerParam, row.mapId));
        return (interactions[Key(items, mapId)] ?? interactions[Key(items, "")])?[^1];

        static string Key(IEnumerable<TriggerItem> taps, string map) => $"{string.Join('+', taps)}@{map}";
    }

    /// <summary>What the tables call something on a map or in a reward. For logs and reports, not for players.</summary>
    public string GetNoteName(int resourceType, string resourceId) => resourceType switch
    {
        QMConfig.MAPITEM_TYPE_RESOURCE => GetMapResourceTpl(resourceId)?.name,
        QMConfig.MAPITEM_TYPE_BUILD => GetMapBuildingTpl(resourceId)?.name,
        QMConfig.MAPITEM_TYPE_FOG => "迷雾",
        QMConfig.MAPITEM_TYPE_CHEST => GetMapChestAppearanceTpl(GetMapChestTpl(resourceId)?.appearanceId)?.name,
        QMConfig.MAPITEM_TYPE_ROLE => GetNPCTpl(resourceId)?.name,
        QMConfig.MAPITEM_TYPE_ITEM => GetItemTpl(resourceId)?.name,
        QMConfig.MAPITEM_TYPE_FINANCE => resourceId switch
        {
            QMConfig.PRICE_TYPE_MONEY => "金币",
            QMConfig.PRICE_TYPE_SUPERMONEY => "钻石",
            _ => null
        },
        QMConfig.MAPITEM_TYPE_STAMINA => "体力",
        QMConfig.MAPITEM_TYPE_EXP => "经验",
        _ => null
    } ?? "";
}
