namespace Town;

// What comes to light when the fog opens.
public partial class FogManager
{
    /// <summary>How many blocks must open to count as a whole quarter of the town, and how many seconds the player looks at it.</summary>
    const int A_QUARTER = 6;
    const float LOOKED_AT = 3;

    /// <summary>Whether clouds that haven't set off yet open a whole quarter.</summary>
    bool _isWorthALook;

    /// <summary>Where the lamp stands, or whatever else has opened the fog last: the clouds roll away from there.</summary>
    public Vector2? OpensFrom { get; private set; }

    /// <summary>
    /// Opens the fog from where something was removed, or from a cell of the map. Returns whether it opened further than the first block;
    /// <see cref="MapManager.TriggerParams.fog_changed"/> says whether anything opened at all, which the server must hear of.
    /// </summary>
    public bool CheckUnlockFog(BaseGameObjectData? delete_obj, MapManager.TriggerParams trigger_params, int pos_x = -1, int pos_y = -1)
    {
        if (delete_obj is { isPartition: true }) return false;
        var from = delete_obj?.logic_pos ?? new(pos_x, pos_y);
        if (fog_grid_data is not { } fog || GetFogGridData(from.x, from.y) is not { } start) return false;
        if (delete_obj is not null)
        {
            start.UnRegisterObject(delete_obj);
            trigger_params.Cleared.Add(delete_obj);
        }

        OpensFrom = MapManager.Logic2WorldPos(from);
        var opened = Fog.Open(fog, width_, height_, new(start.GetGridX(), start.GetGridY()), LetsThrough, out bool spread);
        _isWorthALook |= opened.Count >= A_QUARTER;
        foreach (var place in opened)
        {
            SetFog(place.x, place.y, setting: false, needFade: true);
            var block = all_fog_data[XY2Index(place.x, place.y)];
            trigger_params.Opened.Add(block);
            foreach (var data in block.GetObjsInFog().ToArray()) Reveal(data, trigger_params);
        }
        trigger_params.fog_changed |= opened.Count > 0;
        return spread;
    }

    /// <summary>Closes the fog again because the server has refused: what was to go still stands there, and keeps it shut.</summary>
    public void Close(MapManager.TriggerParams found)
    {
        foreach (var thing in found.Cleared.Where(static thing => MapManager.Instance.GetGameObjectData(thing.id) == thing))
            MapManager.Instance.RegisterObject(thing);
        foreach (var block in found.Opened.Where(all_fog_data.ContainsValue)) // else another map is there by now
            SetFog(block.GetGridX(), block.GetGridY(), setting: true, needFade: false);
        UpdateFogEdgeEffect();
    }

    bool LetsThrough(Vector2i place)
    {
        var block = all_fog_data[XY2Index(place.x, place.y)];
        return block.IsGridEmpty() && !block.IsHaveBlock(exceptSoftBlock: true, includeLockFog: true, exceptLockWalk: true);
    }

    static void Reveal(BaseGameObjectData data, MapManager.TriggerParams found)
    {
        if (data.task_id > 0)
        {
            Note("创建任务");
            found.triggered_task_id = data.task_id;
            if (!found.triggered_task_item_data.Contains(Unlocked(data))) found.triggered_task_item_data.Add(Unlocked(data));
        }
        if (data.is_for_interactive)
        {
            Note("NPC交互");
            if (!found.triggered_interactive_target_ids.Contains(data.id))
            {
                found.triggered_interactive_target_ids.Add(data.id);
                moduleMinion.FindInteractiveTarget(moduleMap.curMapId, data.id);
            }
        }
        if (data is { trader_id: > 0, status: QMConfig.NPC_STATUS_NORMAL })
        {
            Note("神秘商人");
            found.triggered_trader_id_list.Add(data.id);
        }
        if (data.story_id > 0 && !StoryDataManager.Instance.IsStoryFinish(data.story_id))
        {
            Note("剧情");
            found.triggered_story_id = data.story_id;
        }
        if (moduleRift.IsRiftMap(moduleMap.curMapId) && moduleRift.HasEventId(data.id))
        {
            found.triggered_rift_event_list.Add(data.id);
            found.triggered_task_item_data.Add(Unlocked(data));
        }
        if (!data.IsActive() && moduleTpl.GetMapItemActiveTpl((int)data.type, $"{data.resource_id}") is { defaultShow: 1 })
            data.mBaseGameObject?.RefreshActiveTimeHud();
        EventManager.Instance.PostEvent(EventConfig.EVENT_FOG_UNLOCK, data.id);

        void Note(string what) => Log.Info($"<color=magenta> 迷雾触发{what}， 物体id： </color>{data.id}"); // what the fog has set off
    }

    static ReqCommon.UnlockItemData Unlocked(BaseGameObjectData data) => new()
    {
        mapId = moduleMap.curMapId, itemId = $"{data.id}", resourceType = (int)data.type, resourceId = $"{data.resource_id}"
    };
}
