namespace Town;

// From the files of a map to a scene that waits for the server, and back to nothing.
public partial class MapManager
{
    public static string GetMapFilePath(int scene_id) => $"SavedMap/scene_map_{scene_id}";

    /// <summary>0 before the first map.</summary>
    public static int CurMapId => ZOZire.moduleMap.curMapId.ToInt();

    /// <summary>Starts the way to a map and returns at once.</summary>
    public void LoadMap(int scene_id, bool force) { }

    public void InitMap(MapSaveData data) => map_data = data;

    public void InitFog() { }

    public void InitBlock() { }

    public void InitMapBg() { }

    public void InitGridMesh() { }

    public void ClearMap() { }

    /// <summary>Ends mining and bombing; the map stays.</summary>
    public void Clear() { }

    public Node? GetMapGridObject() => map_grid_object.OrNull();

    public SelectObjGridRenderer? GetSelectObjGridRenderer() => select_obj_grid.OrNull();

    public void SetGridObjectShow(bool show) => map_grid_object.OrNull()?.SetActive(show);

    public bool IsGridObjectShow() => map_grid_object.Exists() && map_grid_object.Active;

    /// <summary>Below it stands everything of the map.</summary>
    public Node? MapRoot => m_map_root_obj.OrNull();

    // For developers: keeps a copy of the fog and puts it back.

    public void SaveTempFogDataForTest() { }

    public void LoadTempFogDataForTest() { }
}
