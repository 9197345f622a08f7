/*
 * Asks moduleMap for a map and converts the answer to Player.MapInfo; null there stays null here.
 */
namespace Town;

/// <summary>Which maps are open.</summary>
public sealed partial class MapChapterDataManager
{
    public static MapChapterDataManager Instance { get; } = new();

    public void UpdateDatasFromServer(Player.MapInfoList info) { }

    public Player.MapInfo? GetMapInfo(int mapId) => ZOZire.moduleMap.GetMapInfo(mapId)?.AsPlayerMapInfo();
}
