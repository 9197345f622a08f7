namespace Town;

// The nearest of a kind, all of a kind, what lies under a finger. All walk the table in its order; the first of equals wins.
public partial class MapManager
{
    static int SquaredDistance(Vector2i a, Vector2i b) => (a - b).sqrMagnitude;

    /// <summary>The nearest to the main character.</summary>
    public BaseGameObjectData? Nearest(IEnumerable<BaseGameObjectData> candidates)
    {
        var from = CurPlayerGameobject?.GetLogicPosition() ?? Vector2i.zero;
        return candidates.MinBy(data => SquaredDistance(data.logic_pos, from));
    }

    /// <param name="find_fog_first">Whether only things that lie in fog are wanted.</param>
    /// <param name="need_no_cd">Whether things that still have to grow back are left out.</param>
    static bool IsWanted(BaseGameObjectData data, bool find_in_fog, bool find_fog_first = false, int sub_task_id = -1,
            bool need_no_cd = false) =>
        (data.IsInFog() ? find_in_fog : !find_fog_first) && (!need_no_cd || data.cd_time < moduleNet.sysTime)
        && (sub_task_id <= 0 || data.CheckMineSubTaskId(sub_task_id));

    static string LogicOf(BaseGameObjectData data) =>
        data.type == OBJECT_TYPE.BUILD ? moduleTpl.GetMapBuildingTpl(data.resource_id)?.logic ?? "" : "";

    IEnumerable<BaseGameObjectData> OfKind(int resource_id) => m_dict_scene_obj_datas.Values.Where(data => data.resource_id == resource_id);

    IEnumerable<BaseGameObjectData> Buildings => m_dict_scene_obj_datas.Values.Where(static data => data.type == OBJECT_TYPE.BUILD);

    public BaseGameObjectData? GetGameObjectDataByPos(int x, int y) =>
        m_dict_scene_obj_datas.Values.FirstOrDefault(data => data.logic_pos == new Vector2i(x, y));

    public BaseGameObjectData? GetObjectDataByGotoMapId(int map_id, bool find_in_fog) =>
        Nearest(Buildings.Where(data => IsWanted(data, find_in_fog)
            && moduleTpl.GetMapBuildingTpl(data.resource_id) is { logic: QMConfig.LOGIC_TYPE_MAPENTRY } row
            && row.gotoMapId == $"{map_id}"));

    /// <summary>The best object of a kind. A finished building beats an unfinished one,
    /// an idle or ripe field a growing one, an open object a locked one; then the nearest wins.</summary>
    public BaseGameObjectData? GetObjectDataByResourceID(int resource_id, bool find_in_fog = false, bool find_fog_first = false,
        int sub_task_id = -1, bool need_no_cd = false)
    {
        BaseGameObjectData[] all = [.. OfKind(resource_id)];
        bool anyFinished = all.Any(static data => data is { type: OBJECT_TYPE.BUILD, IsFinished: true });
        bool anyIdle = all.Any(static data => IsField(data) && !IsGrowing(data));
        bool anyOpen = all.Any(static data => data.build_lock_item_ids == "");
        return Nearest(all.Where(data =>
            IsWanted(data, find_in_fog, find_fog_first, sub_task_id, need_no_cd) &&
            !(anyFinished && data is { type: OBJECT_TYPE.BUILD, IsFinished: false }) &&
            !(anyIdle && IsField(data) && IsGrowing(data)) &&
            !(anyOpen && data.build_lock_item_ids != "")));

        static bool IsField(BaseGameObjectData data) => LogicOf(data) == QMConfig.LOGIC_TYPE_FIELD;
        static bool IsGrowing(BaseGameObjectData data) =>
            CropsDataManager.Instance.GetCropsData(data.id) is { } crop && crop.GetRemainTime() != 0;
    }

    public List<BaseGameObjectData> GetObjectDataListByResourceID(int resource_id, bool find_in_fog, bool find_fog_first,
            out BaseGameObjectData? nearestObj, int sub_task_id = -1, bool need_no_cd = false) =>
        List(OfKind(resource_id).Where(data => IsWanted(data, find_in_fog, find_fog_first, sub_task_id, need_no_cd)), out nearestObj);

    /// <summary>All objects of these kinds, kind after kind.</summary>
    public List<BaseGameObjectData> GetObjectDataListByResourceIDs(IEnumerable<int> resource_ids, bool find_in_fog, bool find_fog_first,
            out BaseGameObjectData? nearestObj, int sub_task_id = -1, bool need_no_cd = false) =>
        List(resource_ids.SelectMany(id => GetObjectDataListByResourceID(id, find_in_fog, find_fog_first, out _, sub_task_id, need_no_cd)),
            out nearestObj);

    List<BaseGameObjectData> List(IEnumerable<BaseGameObjectData> candidates, out BaseGameObjectData? nearestObj)
    {
        List<BaseGameObjectData> list = [.. candidates];
        nearestObj = Nearest(list);
        return list;
    }

    // ---- by what they yield

    public BaseGameObjectData? GetObjectDataByOutputItem(string output_id, bool find_in_fog, bool find_fog_first,
            bool need_no_cd = false) =>
        Nearest(ThatYield(output_id, find_in_fog, find_fog_first, need_no_cd));

    public List<BaseGameObjectData> GetObjectDataListByOutputItem(string output_id, bool find_in_fog, bool find_fog_first,
            out BaseGameObjectData? nearestObj, bool need_no_cd = false) =>
        List(ThatYield(output_id, find_in_fog, find_fog_first, need_no_cd)
            .Where(static data => moduleTpl.GetMapResourceTpl(data.resource_id) is not null), out nearestObj);

    IEnumerable<BaseGameObjectData> ThatYield(string output_id, bool find_in_fog, bool find_fog_first, bool need_no_cd) =>
        m_dict_scene_obj_datas.Values.Where(data => data.type == OBJECT_TYPE.RESOURCE
            && IsWanted(data, find_in_fog, find_fog_first, need_no_cd: need_no_cd) && CanGoOutputIdByResource(data.id, output_id));

    /// <summary>Whether an object can still yield an item: what the server says about it counts, or else its table.</summary>
    public bool CanGoOutputIdByResource(int item_id, string output_id)
    {
        if (GetGameObjectData(item_id) is not { } data) return false;
        var item = moduleMap.GetMapItem($"{item_id}");
        if (item is { totalOutput.Count: > 0 } or { endOutput.Count: > 0 })
        {
            if (item.endOutput?.ContainsKey(output_id) == true) return true;
            return item.totalOutput?.TryGetValue(output_id, out int total) == true
                && (item.output?.TryGetValue(output_id, out int given) != true || given < total);
        }
        return moduleTpl.GetMapResourceTpl(data.resource_id) is { } row
            && (row.endOutputIds.Contains(output_id) || row.outputIds.Contains(output_id));
    }

    // ---- chests, building sites, people

    public BaseGameObjectData? GetChestObjDataByChestID(int chest_id, bool find_in_fog, bool find_fog_first) =>
        Nearest(OfKind(chest_id).Where(data => IsWanted(data, find_in_fog, find_fog_first)));

    public List<BaseGameObjectData> GetChestObjDataListByChestID(int chest_id, bool find_in_fog, bool find_fog_first,
            out BaseGameObjectData? nearestObj) =>
        List(OfKind(chest_id).Where(data => IsWanted(data, find_in_fog, find_fog_first)), out nearestObj);

    public BaseGameObjectData? GetUnfinishBuildObjDataByBuildingID(int build_id, bool find_in_fog, bool find_fog_first) =>
        Nearest(OfKind(build_id)
            .Where(data => data is { type: OBJECT_TYPE.BUILD, status: >= 1 } && IsWanted(data, find_in_fog, find_fog_first)));

    public BaseGameObjectData? GetActorObjDataByNpcID(int npc_id, bool find_in_fog) =>
        OfKind(npc_id).FirstOrDefault(data => data.type == OBJECT_TYPE.ACTOR && IsWanted(data, find_in_fog));

    /// <summary>The first character of a kind, who belongs to the map.
    /// Somebody who still stands in the fog may have a double in town, who came with a wish.</summary>
    public BaseGameObjectData? GetActorObjectData(int resource_id) =>
        OfKind(resource_id).Where(static data => data.type == OBJECT_TYPE.ACTOR).MinBy(static data => data.id);

    /// <summary>The last character of a kind who waits for something to be handed in.</summary>
    public BaseGameObjectData? GetSubmitNPCObjDataByBuildingID(int actorId, bool find_in_fog) =>
        OfKind(actorId).LastOrDefault(data => data is { type: OBJECT_TYPE.ACTOR, status: >= 1 } && IsWanted(data, find_in_fog));

    /// <summary>Finds the last building of a kind and moves the camera over it.</summary>
    public BaseGameObjectData? GotoBuildingById(int build_id, bool find_in_fog)
    {
        var found = OfKind(build_id).LastOrDefault(data => data.type == OBJECT_TYPE.BUILD && IsWanted(data, find_in_fog));
        if (found?.mBaseGameObject is { } live)
            MapCameraController.instance.TweenCameraPos(MapCameraController.instance.GetCameraPositionByWorldPos(live.GetBaseWorldPos()),
                null, ZoomType.Stay);
        return found;
    }

    public int GetBuildingCountByResourceId(int building_id) => OfKind(building_id).Count();

    public int GetBuildingFinishCountByResourceId(int building_id) => OfKind(building_id).Count(static data => data.IsFinished);

    // ---- among given ones

    /// <summary>The object nearest to a cell; of equally near ones the one with the lower cell.</summary>
    /// <param name="threshold">A squared distance in cells: what lies further away doesn't count.</param>
    public BaseGameObjectData? GetNearestObj(IEnumerable<BaseGameObjectData> list, Vector2i logic_pos, int threshold) =>
        list.Where(data => SquaredDistance(data.logic_pos, logic_pos) <= threshold)
            .MinBy(data => (SquaredDistance(data.logic_pos, logic_pos), Pos2Index(data.logic_pos)));

    /// <summary>The middle of a group; (0, 0) for one that doesn't leave the map's first row or column.</summary>
    public Vector2i GetGroupCenterPos(IReadOnlyList<BaseGameObjectData> objs)
    {
        if (objs.Count == 0) return Vector2i.zero;
        int left = objs.Min(static data => data.logic_pos.x);
        int right = objs.Max(static data => data.logic_pos.x);
        var (low, high) = (objs.Min(static data => data.logic_pos.y), objs.Max(static data => data.logic_pos.y));
        return right > 0 && high > 0 ? new((left + right) / 2, (low + high) / 2) : Vector2i.zero;
    }

    // ---- under a pixel

    /// <summary>What a tap there means: the front-most object whose model has something there.</summary>
    public BaseGameObject? GetObjectByScreenPos(Vector3 screen_pos)
    {
        BaseGameObject? top = null;
        int highest = 0;
        bool isHunting = moduleMap.IsWhackingMole(); // then nobody stands in the way of a mole
        var shapes = ShapesUnder(screen_pos, 1 << Layers.MapUnit);
        bool isWork = shapes.Exists(static shape => shape.Node.GetAbove<BaseGameObject>() is ResourceGameObject { m_data.LeftCost: > 0 });
        foreach (var shape in shapes)
        {
            if (shape.Node.GetAbove<BaseGameObject>() is not { } owner || owner.IsHideModel() || owner.render_order < highest) continue;
            if (owner is LivestockBuildGameObject && owner.render_order == highest) continue; // it is behind a house
            // Somebody who is digging stands in front of the next thing to dig, and so do those who come along.
            if (owner is ActorGameObject somebody && (isHunting || somebody.IsMining || (isWork && IsOfPlayer(somebody)))) continue;
            top = owner.GetSelectableObj();
            highest = owner.render_order;
        }
        return top;
    }

    /// <summary>Whether a thing lies under a pixel, perhaps behind something else.</summary>
    public static bool IsUnder(BaseGameObject thing, Vector3 screen_pos) =>
        ShapesUnder(screen_pos, 1 << Layers.MapUnit).Exists(shape => shape.Node.GetAbove<BaseGameObject>() == thing);

    /// <summary>The front-most thing of any kind.</summary>
    public Shape? GetMapBgObjByScreenPos(Vector3 screen_pos) =>
        ShapesUnder(screen_pos, Layers.Everything).MaxBy(static shape => shape.Get<Renderer>()?.Order ?? 0);

    static List<Shape> ShapesUnder(Vector3 screen_pos, int layers) =>
        Camera.Main.OrNull() is { } camera ? Shapes.At(camera.ToGround(screen_pos.xy()).xy(), layers) : [];
}
