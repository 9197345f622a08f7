namespace Town;

/// <summary>Which chapter and which maps the player has reached, by numbers.</summary>
public sealed partial class MapChapterDataManager
{
    [ForScripts] readonly Dictionary<int, Player.MapInfo> _list_opening_map = [];
    [ForScripts] int cur_normal_map_id, cur_limited_map_id, cur_activity_map_id;

    public static MapChapterDataManager Instance { get; } = new();

    public void UpdateDatasFromServer(Player.MapInfoList info)
    {
        _list_opening_map.Clear();
        cur_normal_map_id = 0;
        cur_limited_map_id = 0;
        cur_activity_map_id = 0;
        _list_opening_map[1] = new() { MapId = 1, MapState = Player.MapStatus.UnLocked };
        foreach (var map in info.MapInfoes)
        {
            _list_opening_map[map.MapId] = map;
            switch (moduleTpl.GetMapTpl(map.MapId)?.type)
            {
                case QMConfig.MAP_TYPE_NORMAL when map is { Timestamp: 0, MapState: Player.MapStatus.UnLocked }
                        && (map.IsEnter || cur_normal_map_id == 0):
                    cur_normal_map_id = map.MapId;
                    break;
                case QMConfig.MAP_TYPE_LIMIT: cur_limited_map_id = map.MapId; break;
                case QMConfig.MAP_TYPE_EVENT: cur_activity_map_id = map.MapId; break;
            }
        }
    }

    public List<int> GetChapterNormalIDs() =>
        [.. moduleTpl.chapters.Where(static chapter => chapter is { type: QMConfig.CHAPTER_TYPE_NORMAL, isOpen: 1 })
            .Select(static chapter => chapter.id.ToInt()).Order()];

    public Player.MapInfo? GetMapInfo(int mapId) => moduleMap.GetMapInfo(mapId)?.AsPlayerMapInfo();

    /// <summary>A chapter map behind the player is done, even when the server has forgotten it.</summary>
    public int GetMapStatusByID(int mapId) =>
        GetMapInfo(mapId) is { } map ? (int)map.MapState
        : moduleTpl.GetMapTpl(mapId) is { type: QMConfig.MAP_TYPE_NORMAL } && mapId < GetCurMainMapID() ? QMConfig.MAP_STATUS_DONE
        : QMConfig.MAP_STATUS_LOCKED;

    public int GetCurMainMapID() => moduleMap.curNormalMapId is { Length: > 0 } id ? id.ToInt() : 101;

    public int GetCurChapterID() =>
        Array.Find(moduleTpl.chapters, chapter => chapter.mapIds.Contains($"{GetCurMainMapID()}"))?.id.ToInt() ?? 1;

    /// <summary>0 when there is none.</summary>
    public int GetCurLimitedMapId() => moduleMap.curLimitMapId.ToInt();

    /// <summary>The event map on which the player is, or to which their sub-map belongs; otherwise 0.</summary>
    public int GetCurActivityMapId()
    {
        string here = moduleMap.curMapId;
        return Math.Max(0, moduleMap.curEventMapId.Find(id => id == here || id == moduleTpl.GetMainMapId(here))?.ToInt() ?? 0);
    }

    /// <summary>Whether the server has closed a map that was only open for some days. A window that was open meanwhile still shows it.
    /// The map's record alone doesn't say so: it counts as done a moment earlier, when its time is over.</summary>
    public static bool HasClosed(int mapId) =>
        moduleTpl.GetMapTpl(mapId) is { type: QMConfig.MAP_TYPE_LIMIT }
        && moduleMap.GetMapInfo(mapId) is { status: QMConfig.MAP_STATUS_DONE } && moduleMap.curLimitMapId != $"{mapId}";

    /// <summary>Goes to another map. It doesn't ask for one that the server would refuse, as that would end at the title screen,
    /// nor for one that has closed: nothing can be done there.</summary>
    public void RequestSwitchMap(int mapId)
    {
        if (ModuleMap.IsAwaited($"{mapId}")) moduleView.ShowStaticTipsWithId(CommonTexts.NO_SUCH_MAP, CommonTexts.NO_SUCH_MAP);
        else if (HasClosed(mapId)) moduleView.ShowStaticTips(UtilsFunc.I18n("ui.mapclose"), "ui.mapclose");
        else if (mapId != MapManager.CurMapId) moduleMap.SwitchMap($"{mapId}", force: false);
    }
}
