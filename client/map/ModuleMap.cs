namespace Town;

/// <summary>The maps, and everything that can be done on them.</summary>
public sealed partial class ModuleMap : ModuleBase
{
    /// <summary>Empty before the first map is entered.</summary>
    public string curMapId => "";

    /// <summary>What the last update said of single objects: by map, then by object.</summary>
    public readonly Dictionary<string, Dictionary<string, RespCommon.ItemTagInfo>> _dictTag = [];

    public RespCommon.MapItemInfo? GetMapItem(string itemId) => null;

    public bool CheckOrderBoardGuideArrow() => false;

    /// <summary>How far the player is on a map; null where the player never was.</summary>
    public RespCommon.MapInfo? GetMapInfo(object? mapId) => null;

    /// <summary>Whether a finished building of this kind stands on a map. None is always there.</summary>
    public bool CheckBuildingByMapId(string mapId, string buildingId) => buildingId == "";
}
