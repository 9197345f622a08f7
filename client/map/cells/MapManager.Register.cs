namespace Town;

// What stands where, and numbers of objects. Code that moves an object takes it off its cells before and puts it on the new ones after.
public partial class MapManager
{
    /// <summary>For each cell the object that came there first.</summary>
    BaseGameObjectData?[] obj_register = [];

    public Dictionary<int, BaseGameObjectData> GetGameObjectDict() => m_dict_scene_obj_datas;

    public BaseGameObjectData? GetGameObjectData(int id) => m_dict_scene_obj_datas.GetValueOrDefault(id);

    /// <summary>Makes an object the owner of those of its cells that are free. On the others it is noted with their owner.</summary>
    public void RegisterObject(BaseGameObjectData data)
    {
        if (data.isPartition) return;
        var size = IsPenAnimal(data) ? Vector2i.one : data.GetSize();
        for (int x = data.logic_pos.x; x < data.logic_pos.x + size.x; x++)
            for (int y = data.logic_pos.y; y < data.logic_pos.y + size.y; y++)
                if (GetRegistObj(x, y) is not { } owner) SetRegistObj(Pos2Index(x, y), data);
                else if (owner != data) owner.RegisterObj(data);
        FogManager.Instance.GetFogGridData(data.logic_pos.x, data.logic_pos.y)?.RegisterObject(data);
    }

    public void UnRegisterObject(BaseGameObjectData data)
    {
        if (data.isPartition) return;
        var bombBelow = IsBomb(data) && data.GetAllRegister() is { Count: 1 } others ? others.FirstOrDefault(IsBomb) : null;
        data.ClearAllRegister();
        var size = data.GetSize();
        for (int x = data.logic_pos.x; x < data.logic_pos.x + size.x; x++)
            for (int y = data.logic_pos.y; y < data.logic_pos.y + size.y; y++)
                if (GetRegistObj(x, y) == data)
                    SetRegistObj(Pos2Index(x, y), bombBelow is not null && Covers(bombBelow, x, y) ? bombBelow : null);
                else GetRegistObj(x, y)?.UnregisterObj(data);
        FogManager.Instance.GetFogGridData(data.logic_pos.x, data.logic_pos.y)?.UnRegisterObject(data);
    }

    /// <summary>Registers all objects again, in the order of the table.</summary>
    public void UpdateAllRegisterObject()
    {
        obj_register = new BaseGameObjectData?[map_data.width * map_data.height];
        foreach (var data in m_dict_scene_obj_datas.Values) data.ClearAllRegister();
        foreach (var data in m_dict_scene_obj_datas.Values) RegisterObject(data);
    }

    public BaseGameObjectData? GetRegistObj(int index) => index < 0 || index >= obj_register.Length ? null : obj_register[index];

    public BaseGameObjectData? GetRegistObj(int x, int y) => GetRegistObj(Pos2Index(x, y));

    public void SetRegistObj(int index, BaseGameObjectData? data)
    {
        if (index >= 0 && index < obj_register.Length) obj_register[index] = data;
    }

    public BaseGameObjectData? GetGameObjectByPos(Vector2i pos) => GetRegistObj(pos.x, pos.y);

    public BaseGameObjectData? GetGameObjectByPos(int x, int y) => GetRegistObj(x, y);

    [ForScripts] public BaseGameObject? GetGameObject() => null;

    /// <summary>The number of the object that stands in people's way, or -1.
    /// A building that lets people pass has a cross of free cells through its middle.</summary>
    public int GetRegistObjNotPlayer(int x, int y)
    {
        if (GetRegistObj(x, y) is not { type: not OBJECT_TYPE.ACTOR } data) return -1;
        if (data.type != OBJECT_TYPE.BUILD || !data.IsFinished || MapBuildingConfig.GetRow(data.resource_id) is not { walkable: not 0 } row)
            return data.id;
        float middleX = data.logic_pos.x + row.size_x * 0.5f, middleY = data.logic_pos.y + row.size_y * 0.5f;
        bool isLengthways = data.logic_pos.y <= y && y <= data.logic_pos.y + row.size_y && middleX - 0.5f <= x && x <= middleX + 0.5f,
            isAcross = data.logic_pos.x <= x && x <= data.logic_pos.x + row.size_x && middleY - 0.5f <= y && y <= middleY + 0.5f;
        return isLengthways || isAcross ? -1 : data.id;
    }

    static bool IsBomb(BaseGameObjectData data) => data.resource_id == BagDataManager.BOMB_BUILD_ID;

    static bool Covers(BaseGameObjectData data, int x, int y)
    {
        var from = data.logic_pos;
        var size = data.GetSize();
        return x >= from.x && y >= from.y && x < from.x + size.x && y < from.y + size.y;
    }

    /// <summary>Whether it is an animal that walks about: it holds no more than the cell on which it began.</summary>
    static bool IsPenAnimal(BaseGameObjectData data) =>
        data.type == OBJECT_TYPE.BUILD
        && moduleTpl.GetMapBuildingTpl(data.resource_id)?.logic is QMConfig.LOGIC_TYPE_POULTRY or QMConfig.LOGIC_TYPE_LIVESTOCK
            or QMConfig.LOGIC_TYPE_FAIRY;

    // ---- numbers

    /// <summary>A new number, one above the highest that this client has given out. Gaps stay free.</summary>
    public int GetUniqueID()
    {
        int highest = ClientSetUniqueIDStart - 1;
        foreach (int id in m_dict_scene_obj_datas.Keys.Concat(cached_delete_ids))
            if (id is >= ClientSetUniqueIDStart and <= ClientSetUniqueIDEnd && id > highest) highest = id;
        return highest + 1;
    }

    /// <summary>The number of a part of a building. It is always below zero.</summary>
    [ForScripts] public static int GetGlobalId(int itemId, string partitionId) => Partition.GlobalId(itemId, partitionId);

    public static bool IsPartition(int globalId) => globalId < 0;

    [ForScripts] public static bool IsPartition(string globalId) => int.TryParse(globalId, out int id) && IsPartition(id);

    /// <summary>The building to which a part belongs; anything else is itself.</summary>
    public static int GetItemId(int globalId) => Partition.ItemId(globalId);

    public static string GetPartitionId(int globalId) => Partition.PartitionId(globalId);
}
