namespace Town;

// What a bomb of a given power takes with it, and the bang.
public partial class MapManager
{
    /// <summary>Seconds in which the player watches the bang and what flies out of it.</summary>
    const float BLAZE = 4;

    public bool isBombing;

    /// <summary>Whether no bomb is burning. If one is, says that nobody can leave yet.</summary>
    internal bool MayLeave()
    {
        if (isBombing) moduleView.ShowStaticTipsWithId("ui.guildmine.bomb.wait");
        return !isBombing;
    }

    /// <summary>Objects that bombs are about to hit: nobody else may work there.</summary>
    readonly List<int> _bombingResultList = [];

    /// <summary>Whether a bomb can hit an object: not in fog, nor if it is locked, growing back or already being cleared.
    /// In the guild mine it must be one that costs energy.</summary>
    public bool IsGameObjectCanBomb(BaseGameObjectData? data)
    {
        var tasks = TaskDataManager.Instance;
        if (data is not { type: OBJECT_TYPE.RESOURCE, LeftCost: not 0, target_item_ids: "", build_lock_item_ids: "" } || data.IsInFog())
            return false;
        if (!(data.check_lock_task_ids ?? []).All(HasBegun) || !(data.check_close_task_ids ?? []).All(IsOver)) return false;
        if (IsTargetMining(data) || data.cd_time > Now || !data.IsActive()) return false;
        return !moduleMap.IsGuildMineMap() || moduleTpl.GetMapResourceTpl(data.resource_id) is { costType: QMConfig.MAPITEM_TYPE_FINANCE };

        // Below 1 there is no task to wait for.
        bool HasBegun(int task) => task < 1 || tasks.IsHaveMainTask(task) || tasks.IsFinishMainTask(task);
        bool IsOver(int task) => task < 1 || (tasks.IsFinishMainTask(task) && !tasks.IsHaveMainTask(task));
    }

    /// <summary>All that is hit at exactly this distance, in the order in which the fire finds it.</summary>
    public Dictionary<int, int> GetBombIdsByDistance(Vector2i pos, int distance, Dictionary<int, int>? taken)
    {
        var ring = new Dictionary<int, int>();
        for (int y = pos.y - distance; y <= pos.y + distance; y++)
        {
            AddHit(pos.x - distance, y);
            AddHit(pos.x + distance, y);
        }
        for (int x = pos.x - distance + 1; x < pos.x + distance; x++)
        {
            AddHit(x, pos.y - distance);
            AddHit(x, pos.y + distance);
        }
        return ring;

        void AddHit(int x, int y)
        {
            if (IsPosInGrid(x, y) && GetGameObjectByPos(x, y) is { } data && taken?.ContainsKey(data.id) != true
                    && IsGameObjectCanBomb(data))
                ring.TryAdd(data.id, CalGuildMineRealCost(data));
        }
    }

    public int GetDictValuesSum(Dictionary<int, int> dict) => dict.Values.Sum();

    /// <summary>What is hit, with how much of each one's cost, from the middle outwards. The last one may be hit in part.</summary>
    public Dictionary<int, int> GetBombIds(Vector2i pos, int total_destroy)
    {
        var hit = new Dictionary<int, int>();
        var ring = GetBombIdsByDistance(pos, 0, null);
        for (int distance = 1; GetDictValuesSum(hit) + GetDictValuesSum(ring) < total_destroy; distance++)
        {
            foreach (var (id, cost) in ring) hit[id] = cost;
            if (distance > Math.Max(map_data.width, map_data.height)) return hit;
            ring = GetBombIdsByDistance(pos, distance, hit);
        }
        int left = total_destroy - GetDictValuesSum(hit);
        foreach (var (id, cost) in ring)
        {
            if (left < 1) break;
            hit[id] = Math.Min(cost, left);
            left -= cost;
        }
        return hit;
    }

    /// <summary>Gives what a bomb hits as three lists in JSON: the ids, how much of each cost it takes off, and how much is paid.</summary>
    [ForScripts]
    public void GetBombResult(Vector2i pos, int total_destroy, out string sz_ids, out string sz_powers, out string check_powers)
    {
        var hit = GetBombIds(pos, total_destroy);
        sz_ids = List(hit.Keys);
        sz_powers = List(hit.Select(UndiscountedCost));
        check_powers = List(hit.Values);

        static string List(IEnumerable<int> numbers) => Json.Write(new { Items = numbers });
    }

    /// <summary>How much of its full cost a hit takes off an object.
    /// What is taken whole leaves nothing, however the discount was rounded.</summary>
    int UndiscountedCost(KeyValuePair<int, int> hit)
    {
        var data = m_dict_scene_obj_datas[hit.Key];
        return hit.Value >= CalGuildMineRealCost(data)
            ? data.LeftCost
            : Math.Min(data.LeftCost, (int)MathF.Ceiling(hit.Value / moduleGuildMine.GetResRealCost(data)));
    }

    /// <param name="bomb_id">Its row in the table.</param>
    /// <param name="map_item_id">The bomb that stands on the map; 0: it comes out of the bag.</param>
    /// <param name="callback">Called whatever the server says; not when there is no map to bomb.</param>
    /// <param name="aimed">What the bomb has held so far.</param>
    public async Task RequestBomb(int bomb_id, Vector2i pos, int map_item_id, int map_resource_id, Action? callback, bool is_ad,
        bool is_mini, Blast? aimed = null)
    {
        aimed?.Release();
        if (moduleView.isReconnect || !moduleMap.hasEntered || isCreateObjs) return;
        int power = is_mini ? moduleTpl.GetMiniBombTpl(bomb_id)?.power ?? 0 : moduleTpl.GetBombTpl(bomb_id)?.power ?? 0;
        var hit = GetBombIds(pos, power);
        int[] costs = [.. hit.Select(UndiscountedCost)];
        var found = new TriggerParams();
        var burning = new Blast(hit);
        burning.Hold();
        foreach (var (id, cost) in hit.Keys.Zip(costs))
            found.triggered_step += $"{OpenFogAround(m_dict_scene_obj_datas[id], cost, found)}_{id}|";
        string? fog = found.fog_changed ? Convert.ToBase64String(FogManager.Instance.GetFogData()!) : null;

        UIItemAnimationManager.Instance.cache_world_position = new(Logic2WorldPos(pos), 0);
        EndMineStory(map_resource_id);
        GUIManager.Instance.KeepViewFree(BLAZE);
        bool isDone = await moduleMap.MapBomb(bomb_id, [.. hit.Keys.Select(static id => $"{id}")], costs, found, [.. hit.Values],
            fog, map_item_id == 0 ? null : $"{map_item_id}", is_ad, is_mini);
        burning.Release();
        if (isDone)
        {
            FogManager.Instance.UpdateFogEdgeEffect();
            TellFound(found);
        }
        else FogManager.Instance.Close(found);
        callback?.Invoke();
    }

    /// <summary>Opens the fog around what was hit, but only if that is gone for good. Returns how far this went, for the request.</summary>
    static string OpenFogAround(BaseGameObjectData data, int cost, TriggerParams found)
    {
        if (cost < data.LeftCost) return "checkCost";
        if (moduleTpl.GetMapResourceTpl(data.resource_id) is not { unlockFog: >= 1 }) return "checkRes";
        FogManager.Instance.CheckUnlockFog(data, found);
        return "checkedUnlock";
    }

    public void SetBombingResultList(List<int>? ids)
    {
        _bombingResultList.Clear();
        if (ids is not null) _bombingResultList.AddRange(ids);
    }

    // ---- the balloon

    public BuildAirShipBomb? GetAirShipBomb() =>
        m_dict_scene_obj_datas.Values.FirstOrDefault(static data => data.resource_id == AirShipBuildingID
            && data.mBaseGameObject is not null)?.mBaseGameObject as BuildAirShipBomb;

    /// <summary>Where it aims: at the nearest thing that can be cleared.</summary>
    public Vector2i GetAirshipBombPosition() =>
        Nearest(m_dict_scene_obj_datas.Values.Where(static data => data.type == OBJECT_TYPE.RESOURCE && !data.IsInFog()
            && moduleTpl.GetMapResourceTpl(data.resource_id) is { mineType: not 0 }))?.logic_pos
        ?? Vector2i.zero;

    [ForScripts] public BaseGameObjectData? GetResLeftCostByBlockDict(Dictionary<int, BaseGameObjectData>? dict) =>
        dict?.Values.FirstOrDefault(static data => data.resource_id > RES_BEGIN);
}
