namespace Town;

/// <summary>One object of the map on the screen: what it is, where it stands, in which state, and the live object that shows it.</summary>
public sealed class BaseGameObjectData : MapObject
{
    [NonSerialized] public int defaultStyle, active_time;

    int sorting_order;
    bool is_simple;
    BaseGameObject? _base_game_object;
    readonly HashSet<BaseGameObjectData> register_objs = [];

    public BaseGameObjectData() { }

    public BaseGameObjectData(Player.MapItem server_data)
    {
        id = server_data.ItemId;
        UpdateDatasFromServer(server_data);
    }

    /// <summary>What is left of the cost of clearing it, or of its strength.</summary>
    public int LeftCost { get; set; }

    /// <summary>The live object; not owned, and absent under a destroyed one.</summary>
    public BaseGameObject? mBaseGameObject { get => _base_game_object.OrNull(); set => _base_game_object = value; }

    public bool isPartition => MapManager.IsPartition(id);

    /// <summary>The building to which a part belongs; anything else is itself.</summary>
    public int buildId => MapManager.GetItemId(id);

    public string partitionId => MapManager.GetPartitionId(id);

    public int[]? check_lock_task_ids => Numbers(lock_task_id);

    public int[]? check_close_task_ids => Numbers(need_close_task_id);

    public void UpdateDatasFromServer(Player.MapItem server_data)
    {
        (resource_id, type, status, style) = (server_data.ResourceId, (OBJECT_TYPE)server_data.ResourceType, server_data.Status, server_data.Style);
        logic_pos = MapManager.Instance.Index2Pos(server_data.PosId);
    }

    public void UpdateDataFromOtherObjectData(BaseGameObjectData other) { }

    /// <param name="isCreate">A new object, not one of the layout.</param>
    public void FillStaticDataFromTpl(bool isCreate) { }

    public Vector2i GetSize() => Vector2i.one;

    /// <summary>Where labels hang when the model has no place for them. Not the middle.</summary>
    public Vector2 GetCenterPos() => logic_pos + new Vector2(GetSize().x + 0.5f, 0);

    public bool IsInRegion(Vector2i pos, Vector2i size) =>
        pos.x <= logic_pos.x && logic_pos.x < pos.x + size.x && pos.y <= logic_pos.y && logic_pos.y < pos.y + size.y;

    public bool IsInFog() => FogManager.Instance.IsFog(logic_pos.x / Fog.BLOCK, logic_pos.y / Fog.BLOCK);

    public FogGridType GetFogGridType() => (FogGridType)FogManager.Instance.GetFogGridType(logic_pos.x / Fog.BLOCK, logic_pos.y / Fog.BLOCK);

    public bool IsActive() => active_time - TimeManager.Instance.GetServerTime() < 1;

    public int GetActiveTime() => active_time;

    public void SetActiveTime(int time) => active_time = time;

    public bool CheckMineSubTaskId(int sub_task_id) => mine_sub_task_id.Split(',').Contains($"{sub_task_id}");

    public void SetSortingOrder(int order)
    {
        if (order == sorting_order) return;
        sorting_order = order;
        mBaseGameObject?.SetRenderSortingOrder(order);
    }

    public int GetSortingOrder() => sorting_order;

    public bool IsWalkable() => type == OBJECT_TYPE.BUILD && MapBuildingConfig.GetRow(resource_id) is { walkable: not 0 };

    public bool CanRotate() => type == OBJECT_TYPE.BUILD && status == 0 && MapBuildingConfig.GetRow(resource_id) is { style_count: > 1 };

    public void SetStyle(int style) => this.style = style;

    public void SetSimpleShow(bool simple) => is_simple = simple;

    public bool IsSimpleShow() => is_simple;

    /// <summary>The name of the model that shows it now.</summary>
    public string GetResName() => "";

    /// <param name="now">False: it leaves in its own way.</param>
    public void DestoryGameObject(bool now) { }

    // Objects that stand on cells of this one.

    public void RegisterObj(BaseGameObjectData data) => register_objs.Add(data);

    public void UnregisterObj(BaseGameObjectData data) => register_objs.Remove(data);

    public void ClearAllRegister() => register_objs.Clear();

    public HashSet<BaseGameObjectData> GetAllRegister() => register_objs;

    static int[]? Numbers(string list) => list == "" ? null : [.. list.Split(',').Select(static id => id.ToInt())];
}
