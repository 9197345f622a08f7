namespace Town;

// The nearest of a kind, all of a kind, what lies under a finger. All walk the table in its order and share one idea of "near".
public partial class MapManager
{
    public BaseGameObjectData? GetGameObjectDataByPos(int x, int y) => null;

    public BaseGameObjectData? GetObjectDataByGotoMapId(int map_id, bool find_in_fog) => null;

    public BaseGameObjectData? GetObjectDataByResourceID(int resource_id, bool find_in_fog = false, bool find_fog_first = false, int sub_task_id = -1, bool need_no_cd = false) => null;

    public List<BaseGameObjectData> GetObjectDataListByResourceID(int resource_id, bool find_in_fog, bool find_fog_first, out BaseGameObjectData? nearestObj, int sub_task_id = -1, bool need_no_cd = false)
    {
        nearestObj = null;
        return [];
    }

    public List<BaseGameObjectData> GetObjectDataListByResourceIDs(IEnumerable<int> resource_ids, bool find_in_fog, bool find_fog_first, out BaseGameObjectData? nearestObj, int sub_task_id = -1, bool need_no_cd = false)
    {
        nearestObj = null;
        return [];
    }

    public BaseGameObjectData? GetObjectDataByOutputItem(string output_id, bool find_in_fog, bool find_fog_first, bool need_no_cd = false) => null;

    public List<BaseGameObjectData> GetObjectDataListByOutputItem(string output_id, bool find_in_fog, bool find_fog_first, out BaseGameObjectData? nearestObj, bool need_no_cd = false)
    {
        nearestObj = null;
        return [];
    }

    public BaseGameObjectData? GetChestObjDataByChestID(int chest_id, bool find_in_fog, bool find_fog_first) => null;

    public List<BaseGameObjectData> GetChestObjDataListByChestID(int chest_id, bool find_in_fog, bool find_fog_first, out BaseGameObjectData? nearestObj)
    {
        nearestObj = null;
        return [];
    }

    public BaseGameObjectData? GetUnfinishBuildObjDataByBuildingID(int build_id, bool find_in_fog, bool find_fog_first) => null;

    public BaseGameObjectData? GetActorObjDataByNpcID(int npc_id, bool find_in_fog) => null;

    public BaseGameObjectData? GetActorObjectData(int resource_id) => null;

    public BaseGameObjectData? GetSubmitNPCObjDataByBuildingID(int actorId, bool find_in_fog) => null;

    /// <summary>Moves the camera there.</summary>
    public BaseGameObjectData? GotoBuildingById(int build_id, bool find_in_fog) => null;

    public int GetBuildingCountByResourceId(int building_id) => 0;

    public int GetBuildingFinishCountByResourceId(int building_id) => 0;

    /// <param name="threshold">A squared distance in cells; nothing that lies further away counts.</param>
    public BaseGameObjectData? GetNearestObj(IEnumerable<BaseGameObjectData> list, Vector2i logic_pos, int threshold) => null;

    public Vector2i GetGroupCenterPos(IReadOnlyList<BaseGameObjectData> objs) => Vector2i.zero;

    /// <summary>Whether an object can still yield an item.</summary>
    public bool CanGoOutputIdByResource(int item_id, string output_id) => false;

    /// <summary>The object under a pixel that a tap there means.</summary>
    public BaseGameObject? GetObjectByScreenPos(Vector3 screen_pos) => null;

    /// <summary>The front-most piece of the background under a pixel.</summary>
    public Shape? GetMapBgObjByScreenPos(Vector3 screen_pos) => null;
}
