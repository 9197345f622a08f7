namespace Town;

/// <summary>One object of the map on the screen: what it is, where it stands, in which state, and the live object that shows it.</summary>
public sealed partial class BaseGameObjectData : MapObject
{
    /// <summary>The style that it has in the map's layout.</summary>
    [NonSerialized] public int defaultStyle;

    /// <summary>The server's time from which it can be used.</summary>
    [NonSerialized] public int active_time;

    /// <summary>Whether the player is still placing it and hasn't bought it yet. It then looks as it will when finished.</summary>
    [NonSerialized] public bool isOffered;

    int sorting_order;
    bool is_simple;
    (OBJECT_TYPE, int) _sizedFor;
    Vector2i cache_size;
    BaseGameObject? _base_game_object;
    readonly HashSet<BaseGameObjectData> register_objs = [];

    public BaseGameObjectData() { }

    public BaseGameObjectData(Player.MapItem server_data)
    {
        id = server_data.ItemId;
        CopyFrom(server_data);
    }

    /// <summary>What is left of the cost of clearing it, or of its strength.</summary>
    public int LeftCost { get; set; }

    /// <summary>The live object, while there is one. It isn't owned.</summary>
    public BaseGameObject? mBaseGameObject { get => _base_game_object.OrNull(); set => _base_game_object = value; }

    public bool isPartition => MapManager.IsPartition(id);

    /// <summary>The id of the building to which a part belongs; for anything else, its own id.</summary>
    public int buildId => MapManager.GetItemId(id);

    public string partitionId => MapManager.GetPartitionId(id);

    /// <summary>Main tasks that must be taken or finished before it answers to taps; null when there are none.</summary>
    public int[]? check_lock_task_ids => Numbers(lock_task_id);

    /// <summary>Main tasks that must be finished before it answers to taps.</summary>
    public int[]? check_close_task_ids => Numbers(need_close_task_id);

    static int[]? Numbers(string list) => list == "" ? null : [.. list.Split(',').Select(static id => id.ToInt())];

    public bool CheckMineSubTaskId(int sub_task_id) => mine_sub_task_id.Split(',').Contains($"{sub_task_id}");

    // ---- its place

    /// <summary>Its footprint as it is turned now.</summary>
    public Vector2i GetSize()
    {
        if (_sizedFor != (type, resource_id))
        {
            _sizedFor = (type, resource_id);
            cache_size = SizeInTables();
        }
        return style == 1 ? cache_size.perp : cache_size;
    }

    Vector2i SizeInTables() => type switch
    {
        OBJECT_TYPE.RESOURCE when moduleTpl.GetMapResourceTpl(resource_id) is { } row => new(row.sizeX, row.sizeY),
        OBJECT_TYPE.BUILD when MapBuildingConfig.GetRow(resource_id) is { } row => new(row.size_x, row.size_y),
        OBJECT_TYPE.CHEST when Appearance is { } look => new(look.sizeX, look.sizeY),
        OBJECT_TYPE.ACTOR => Vector2i.one,
        _ => Vector2i.zero
    };

    TplMapChestAppearance? Appearance => moduleTpl.GetMapChestAppearanceTpl(moduleTpl.GetMapChestTpl(resource_id)?.appearanceId);

    /// <summary>Where labels hang when the model has no place for them. Despite its name, this is not the middle.</summary>
    public Vector2 GetCenterPos()
    {
        var size = GetSize();
        if (isPartition && mBaseGameObject is { } part) return MapManager.World2LogicPos(part.GetCenterWorldPos()).vector2;
        if (resource_id == QMConfig.BUILDING_ID_TRAIN_STATION)
            return new Vector2i(logic_pos.x + size.x / 2, logic_pos.y + size.y / 2).vector2;
        return logic_pos + new Vector2(size.x + 0.5f, 0);
    }

    /// <summary>Whether its first cell lies in the region. The rest of its footprint doesn't count.</summary>
    public bool IsInRegion(Vector2i pos, Vector2i size) =>
        pos.x <= logic_pos.x && logic_pos.x < pos.x + size.x && pos.y <= logic_pos.y && logic_pos.y < pos.y + size.y;

    public bool IsInFog() => FogManager.Instance.IsFog(logic_pos.x / Fog.BLOCK, logic_pos.y / Fog.BLOCK);

    /// <summary>Whether its fog has opened, but the clouds are still thinning out, or waiting for the player to look there.</summary>
    public bool IsUnderClouds() => FogManager.Instance.GetFogGridData(logic_pos.x, logic_pos.y) is { IsOpening: true };

    public FogGridType GetFogGridType() =>
        (FogGridType)FogManager.Instance.GetFogGridType(logic_pos.x / Fog.BLOCK, logic_pos.y / Fog.BLOCK);

    // Objects that stand on cells of this one.

    public void RegisterObj(BaseGameObjectData data) => register_objs.Add(data);

    public void UnregisterObj(BaseGameObjectData data) => register_objs.Remove(data);

    public void ClearAllRegister() => register_objs.Clear();

    public HashSet<BaseGameObjectData> GetAllRegister() => register_objs;

    // ---- what can be done with it

    public bool IsActive() => active_time - Now < 1;

    public int GetActiveTime() => active_time;

    [ForScripts] public void SetActiveTime(int time) => active_time = time;

    public bool IsWalkable() => type == OBJECT_TYPE.BUILD && MapBuildingConfig.GetRow(resource_id) is { walkable: not 0 };

    public bool CanRotate() => type == OBJECT_TYPE.BUILD && IsFinished && MapBuildingConfig.GetRow(resource_id) is { style_count: > 1 };

    /// <summary>Only records the style. To turn the live object, call its own SetStyle.</summary>
    [ForScripts] public void SetStyle(int style) => this.style = style;

    public void SetSortingOrder(int order)
    {
        if (order == sorting_order) return;
        sorting_order = order;
        mBaseGameObject?.SetRenderSortingOrder(order);
    }

    public int GetSortingOrder() => sorting_order;

    /// <summary>Takes its live object off the map; the record stays.</summary>
    /// <param name="now">Whether it goes at once, without the animation that some kinds play.</param>
    public void DestoryGameObject(bool now)
    {
        if (mBaseGameObject is not { } live) return;
        if (!now && live.SafeStartCoroutine(live.DestoryGameObjectCo()) is not null) return;
        MapManager.Instance.UnRegisterObject(this);
        live.Clear();
        live.Node.Destroy();
    }
}
