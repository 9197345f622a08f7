namespace Town;

// What the server says about the map's objects, and the live objects that show them.
public partial class MapManager
{
    /// <summary>Numbers of objects that the server took off this map. They are never used again.</summary>
    List<int> cached_delete_ids = [];

    // ---- while the map is being entered: records only

    public void UpdateOnEnter(Player.MapData map_data)
    {
        foreach (var item in map_data.mapItems) StoreItem(item, out _);
        SetFog(map_data.FogData);
    }

    /// <param name="fogData">Base64; empty when nothing has changed.</param>
    public void SetFog(string fogData)
    {
        byte[] fog = new byte[fogData.Length];
        if (Convert.TryFromBase64String(fogData, fog, out int length)) FogManager.Instance.UpdateFogFromServer(fog[..length]);
        else Log.Warning("the fog from the server can't be read");
    }

    public void UpdateOnEnter(IReadOnlyList<int> delete_ids)
    {
        cached_delete_ids = [.. delete_ids];
        foreach (int id in delete_ids)
            if (m_dict_scene_obj_datas.TryGetValue(id, out var data))
            {
                UnRegisterObject(data);
                RemoveGameObject(id);
            }
    }

    /// <summary>Changes the record of an object or makes one, and puts it on its cells.</summary>
    BaseGameObjectData StoreItem(Player.MapItem item, out bool isNew)
    {
        isNew = !m_dict_scene_obj_datas.TryGetValue(item.ItemId, out var data);
        if (data is null) m_dict_scene_obj_datas[item.ItemId] = data = new(item);
        else
        {
            UnRegisterObject(data);
            data.UpdateDatasFromServer(item);
        }
        RegisterObject(data);
        return data;
    }

    // ---- afterwards: with their live objects

    public void UpdateMapFromServerData(IReadOnlyList<Player.MapItem> map_data)
    {
        foreach (var item in map_data)
        {
            var data = StoreItem(item, out bool isNew);
            if (isNew) CreateGameObject(data, WelcomeNewObject);
            if (item.ResourceId == QMConfig.BUILDING_ID_POULTRYYARD)
            {
                AnimalDataManager.Instance.RefreshPoultryYardList();
                PoultryYardBuildGameObject.Instance.OrNull()?.UpdateEggsInfo();
            }
            if (data.mBaseGameObject is BuildBaseIceFloesGameObject floe && floe.CheckPass(isChange: true, checkStatus: true))
                moduleMap.CheckIceFloes($"{CurMapId}").Forget();
            ResWaitListClear(item.ItemId);
        }
        UpdateAllVisibleObject();
        FogManager.Instance.UpdateFogEdgeEffect();
        UpdateAllUnitSortingOrder();
        EventManager.Instance.PostEvent(EventConfig.MAP_INFO_UPDATE);
    }

    void WelcomeNewObject(BaseGameObject live)
    {
        var data = live.m_data;
        if (live is BuildAirShipBomb airship && data.resource_id == AirShipBuildingID)
        {
            if (StoryDataManager.Instance.GetCurrentStoryConfig() is { } story
                    && story.id.ToInt() != ModuleStory.STORY_ID_GUIDE_AIRSHIP_BOMB)
                airship.isWaiting = true;
            else airship.Appear(data.logic_pos);
            return;
        }
        live.SetLogicPosition(data.logic_pos);
        (live as LivestockBuildGameObject)?.ForceMoveAI();
    }

    public void UpdateMapFromServerData(IReadOnlyList<int> delete_ids)
    {
        foreach (int id in delete_ids)
        {
            DestroyGameObject(id);
            if (!cached_delete_ids.Contains(id)) cached_delete_ids.Add(id);
            ResWaitListClear(id);
        }
        UpdateAllVisibleObject();
        EventManager.Instance.PostEvent(EventConfig.MAP_INFO_UPDATE);
    }

    // ---- live objects

    /// <summary>Makes the live object of a record. For when the callback comes, see <see cref="BaseGameObject.SetModelName"/>.</summary>
    public void CreateGameObject(BaseGameObjectData data, Action<BaseGameObject>? call_back)
    {
        if (!m_map_root_obj.Exists()) return;
        m_dict_scene_obj_datas.TryAdd(data.id, data);
        if (ClassOf(data) is not { } kind)
        {
            Log.Warning($"object {data.id} can't be placed on a map: kind {data.type}, template {data.resource_id}");
            return;
        }
        var live = (BaseGameObject)new Node($"{data.id}", m_map_root_obj).Add(kind);
        live.Init(data);
        data.mBaseGameObject = live;
        if (data.isPartition) (live as BuildGameObject)?.HandlePartitions();
        moduleMap.AddUnfinishBuildingData(data);
        live.SetModelName(data.GetResName(), call_back);
    }

    /// <summary>Null where a table lacks the object's row.</summary>
    static Type? ClassOf(BaseGameObjectData data) => data.type switch
    {
        OBJECT_TYPE.RESOURCE when moduleTpl.GetMapResourceTpl(data.resource_id) is not null => typeof(ResourceGameObject),
        OBJECT_TYPE.BUILD when MapBuildingConfig.GetRow(data.resource_id) is { } row => ForBuildingsAttribute.ClassOf((BuildType)row.type),
        OBJECT_TYPE.CHEST when moduleTpl.GetMapChestTpl(data.resource_id) is not null => typeof(ChestGameObject),
        OBJECT_TYPE.ACTOR => typeof(ActorGameObject),
        _ => null
    };

    /// <summary>Puts a record that the client made into the table, and shows it.</summary>
    public void CreateMapGameObject(BaseGameObjectData data, Action<BaseGameObject>? call_back)
    {
        m_dict_scene_obj_datas[data.id] = data;
        CreateGameObject(data, call_back);
    }

    /// <param name="now">Whether it goes at once. If not, it leaves in its own way.</param>
    /// <param name="isBomb">Whether it is a bomb. Its record stays until its result is there.</param>
    public void DestroyGameObject(int id, bool now = false, bool isBomb = false)
    {
        if (!m_dict_scene_obj_datas.TryGetValue(id, out var data)) return;
        if (now || data.mBaseGameObject is null) UnRegisterObject(data);
        data.DestoryGameObject(now);
        if (!isBomb) RemoveGameObject(id);
    }

    public void DeleteMapGameObject(int id, bool now = false, bool isBomb = false) => DestroyGameObject(id, now, isBomb);

    public void RemoveGameObject(int id) => m_dict_scene_obj_datas.Remove(id);

    /// <summary>Notes that the server has answered for this object.</summary>
    public void ResWaitListClear(int id) => wait_server_gameobject_list.Remove(id);
}
