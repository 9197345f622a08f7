namespace Town;

// From the files of a map to a scene that waits for the server, and back to nothing.
public partial class MapManager
{
    /// <summary>Everything of the map stands below it; null while there is none.</summary>
    public Node? m_map_root_obj;
    Node? map_grid_object;
    SelectObjGridRenderer? select_obj_grid;
    MapBgObj? map_bg_com;
    byte[]? _temp_fog_data;

    /// <summary>The number of the latest load. Older ones stop at their next step.</summary>
    int _load;

    /// <summary>Makes the live objects, once the server has answered.</summary>
    Routine? _creating;

    public static string GetMapFilePath(int scene_id) => $"SavedMap/scene_map_{scene_id}";

    /// <summary>0 before the first map.</summary>
    public static int CurMapId => moduleMap.curMapId.ToInt();

    /// <summary>Starts loading a map and returns at once. The map that is already there is only loaded again by force.</summary>
    public void LoadMap(int scene_id, bool force)
    {
        MapAssetsDownload.StopDownload();
        Report(scene_id, "加载地图开始");
        if (CurMapId == scene_id && !force) GUIManager.Instance.HideLayout(LayoutType.SwitchSceneView);
        else LoadOrGiveUp(scene_id, ++_load).Forget();
    }

    /// <summary>Loads a map. Its files may be damaged:
    /// then the player returns to the title screen instead of waiting for a map for ever.</summary>
    async Task LoadOrGiveUp(int scene_id, int load)
    {
        try { await Load(scene_id, load); }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            if (IsOver(load)) return; // the player is on the way to another map, or gone
            Log.Error($"loading map {scene_id}", failure);
            await moduleView.ShowLoginView();
        }
    }

    async Task Load(int scene_id, int load)
    {
        await moduleMap.PreloadConfig(scene_id);
        if (IsOver(load)) return;
        Report(scene_id, "预加载地图配置文件完成");
        string text = moduleUpdate.ReadZipText(moduleMap.GetMapFilePath(scene_id));
        Report(scene_id, "读取地图文件zip完成");
        InitMap(Json.Read<MapSaveData>(text) ?? throw new InvalidDataException($"the layout of map {scene_id} is missing or damaged"));
        Report(scene_id, "初始化地图完成");
        foreach (var data in map_data.obj_json_data)
        {
            data.FillStaticDataFromTpl(isCreate: false);
            data.defaultStyle = data.style;
            m_dict_scene_obj_datas[data.id] = data;
        }
        EventManager.Instance.PostEvent(EventConfig.EVENT_MAIN_MENU_HIDE);
        GuideArrow.Hide();
        Report(scene_id, "开始进入地图"); // now the server is asked
        await RequestUpdateDatas(scene_id, load);
    }

    /// <summary>Asks the server for the state of the map. Without an answer the load ends here;
    /// reconnecting brings the player back.</summary>
    async Task RequestUpdateDatas(int map_id, int load)
    {
        ComposeDataManager.Instance.ClearListOnSwitchScene();
        MeltDataManager.Instance.ClearListOnSwitchScene();
        ComposeDataManager.Instance.ClearComposeList();
        MapTraderDataManager.Instance.ClearTraderInfo();
        PlayerDataManager.Instance.NextAirShipTime = 0;
        Report(map_id, "进地图前的清理完成");
        if (!await moduleMap.MapEnter($"{map_id}") || IsOver(load)) return;
        Report(map_id, "进入地图协议处理成功");
        SetLight(map_data); // a story may have changed it since the server last told
        _creating = StartRoutine(OnMapDataInitFinish());
    }

    bool IsOver(int load) => load != _load || !this.Exists();

    /// <summary>Stops a load whose end may greet nobody: the player is on the way to the title screen, or the line has broken.</summary>
    public void StopLoading()
    {
        _load++;
        _creating?.Stop();
        isCreateObjs = false;
    }

    static void Report(int scene_id, string phase) => ModuleUpdate.ReportLoadMapInfo(scene_id, phase);

    // ---- the scene of a map

    public void InitMap(MapSaveData data)
    {
        Report(data.scene_id, "初始化地图开始");
        ClearMap();
        Report(data.scene_id, "清理旧地图完成");
        SetLight(data);
        data.maxId = data.obj_json_data.Select(static one => one.id).Append(data.maxId).Max();
        obj_register = new BaseGameObjectData?[data.width * data.height];
        map_data = data;
        m_block_data = new(data.width, data.height);

        m_map_root_obj.DestroyNow();
        m_map_root_obj = new Node("MapRootObj");
        InitMapBg();
        Report(data.scene_id, "初始化地图BG完成");
        InitFog();
        Report(data.scene_id, "初始化地图迷雾完成");
        InitBlock();
        Report(data.scene_id, "初始化地图阻挡完成");
        AStar_Grid = new();
        AStar_Grid.Init(2 * data.width + 1, 2 * data.height + 1);
        InitGridMesh();
        Report(data.scene_id, "初始化网格完成");
        MapCameraController.instance.RefreshZDistance();
    }

    /// <summary>Sets the light of the map. What the server says about its brightness beats its file.</summary>
    void SetLight(MapSaveData data)
    {
        if (data.bg_brightness == 0) data.bg_brightness = 1;
        if (moduleMap.GetMapInfo(data.scene_id) is { bgBrightness: > 0 and var brightness }) data.bg_brightness = brightness;
        data.max_brightness = Math.Clamp(data.max_brightness, 1, 2);
        LightMask.instance?.SetBgBrightness(data.bg_brightness);
        LightMask.instance?.SetMaxBrightness(data.max_brightness);
        // A cleared picture without alpha would be black.
        SetBgCameraColor(UtilsFunc.ParseColor(data.bg_camera_color, DefaultBgColor) with { A = 1 });
    }

    public void InitMapBg()
    {
        map_bg_com = new Node("MapBgObject", m_map_root_obj).Add<MapBgObj>();
        map_bg_com.width = map_data.width;
        map_bg_com.height = map_data.height;
        map_bg_com.scene_id = map_data.scene_id;
        map_bg_com.Init();
    }

    public void InitFog()
    {
        FogManager.Instance.Init(map_data.width / Fog.BLOCK, map_data.height / Fog.BLOCK,
            ReadGround("fog_data", map_data.width / Fog.BLOCK * (map_data.height / Fog.BLOCK)));
        _temp_fog_data = null;
    }

    public void InitBlock() =>
        BlockManager.Instance.Init(map_data.width, map_data.height, ReadGround("block_data", map_data.width * map_data.height));

    /// <summary>Reads the map's fog or ground. The running map changes these bytes,
    /// so each visit gets its own. What is missing is open and free.</summary>
    byte[] ReadGround(string kind, int length)
    {
        byte[] bytes = moduleUpdate.ReadZipBytes($"SavedMap/{kind}_{map_data.scene_id}");
        if (bytes.Length >= length) return bytes;
        Log.Warning($"SavedMap/{kind}_{map_data.scene_id} has {bytes.Length} bytes instead of {length}");
        Array.Resize(ref bytes, length);
        return bytes;
    }

    public void InitGridMesh()
    {
        map_grid_object = new Node("MapGridRendererObject", m_map_root_obj);
        select_obj_grid = new Node("SelectObjGridRenderer", map_grid_object).Add<SelectObjGridRenderer>();
        select_obj_grid.Init();
    }

    [ForScripts] public Node? GetMapGridObject() => map_grid_object.OrNull();

    public SelectObjGridRenderer? GetSelectObjGridRenderer() => select_obj_grid.OrNull();

    [ForScripts] public void SetGridObjectShow(bool show) => map_grid_object.OrNull()?.SetActive(show);

    [ForScripts] public bool IsGridObjectShow() => map_grid_object.Exists() && map_grid_object.Active;

    /// <summary>Below it stands everything of the map.</summary>
    public Node? MapRoot => m_map_root_obj.OrNull();

    // ---- the end of a map

    public void ClearMap()
    {
        _creating?.Stop();
        moduleTask?.ClearNpcTaskActorData();
        ZOZire.Tell(static module => module.OnMapLeft());
        cached_delete_ids = [];
        foreach (int id in m_dict_scene_obj_datas.Keys.Reverse().ToArray()) DestroyGameObject(id, now: true);
        if (MapCameraController.instance.OrNull() is { InputStatus: not MapInputStatus.Normal } hand) hand.CancelBuilding();
        map_bg_com.OrNull()?.Clear();
        select_obj_grid.OrNull()?.Clear();
        map_bg_com = null;
        select_obj_grid = null;
        EndMining();
        isBombing = false; // a firework that was still falling has gone with its map
        _cur_mine_ing_gameobject.Clear();
        FogManager.Instance.Clear();
        BlockManager.Instance.Clear();
        if (GUIManager.Instance.HUDController is { } hud)
        {
            hud.Node.SetActive(true);
            hud.HideAllHUD();
        }
        ComposeDataManager.Instance.compose_index_cache.Clear();
        is_simple_show_model = false;
        ObjectPoolManager.Instance.RecycleNoUsedObjects();
    }

    /// <summary>Ends mining and bombing; the map stays.</summary>
    public void Clear()
    {
        _bombingResultList.Clear();
        EndMining();
        isBombing = false;
    }

    // ---- for developers: keeps a copy of the fog and puts it back

    [ForScripts] public void SaveTempFogDataForTest() => _temp_fog_data = (byte[]?)FogManager.Instance.GetFogData()?.Clone();

    [ForScripts] public void LoadTempFogDataForTest()
    {
        FogManager.Instance.Clear();
        if (_temp_fog_data is { } copy)
            FogManager.Instance.Init(map_data.width / Fog.BLOCK, map_data.height / Fog.BLOCK, (byte[])copy.Clone());
        else InitFog();
    }
}
