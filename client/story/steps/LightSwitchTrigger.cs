/*
 * Three independent story steps that change how the map looks: its lights, its brightness and its
 * balloon. Each does its work on entering or in a routine started there, and ends through
 * OnEndTrigger, at once if there is nothing to do. Lights change on the screen first and the step
 * then waits for the server, the brightness is stored without waiting, and the balloon step waits
 * for the arrival.
 */
using System.Collections;

namespace Town;

/// <summary>Lights lamps and windows, or puts them out. They stay so.</summary>
public sealed class LightSwitchTrigger : StoryTrigger
{
    [Serializable]
    public sealed class LightTriggerData
    {
        /// <summary>One object of the map; if that is below 1, the nearest of a kind, or all of them.</summary>
        public int item_id, resource_id;
        public bool apply_all;

        /// <summary>The light of its model to switch on; empty for none.</summary>
        public string light_name = "";
    }

    /// <summary>
    /// The single default entry has both ids at 0, so it finds nothing and the step ends at once.
    /// </summary>
    public LightTriggerData[] controls = [new()];

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        // Keyed by object, so overlapping entries give one change each: if the first entry sets
        // all lamps of a kind to "a" and the second sets one of them to "b", that lamp only gets
        // "b".
        var lights = new OrderedDictionary<BaseGameObjectData, string>();
        foreach (var control in controls)
            foreach (var thing in Find(control)) lights[thing] = control.light_name; // the last one counts
        // ToArray is needed: the filter reads light_name, which the loop below overwrites, so a
        // lazy query would find nothing left to send in Keep.
        var changed = lights.Where(static light => light.Key.light_name != light.Value).ToArray();
        if (changed.Length == 0)
        {
            OnEndTrigger();
            return;
        }
        foreach (var (thing, light) in changed)
        {
            // The data takes the new name even if the thing has no live object to redraw.
            thing.light_name = light;
            thing.mBaseGameObject.OrNull()?.ChangeLight(light);
        }
        // Both lists come from the same array in the same order, so an id and its light share an
        // index.
        StartRoutine(Keep([.. changed.Select(static light => $"{light.Key.id}")], [.. changed.Select(static light => light.Value)]));
    }

    /// <summary>
    /// An item_id of 1 or more wins over resource_id and apply_all.
    /// </summary>
    static List<BaseGameObjectData> Find(LightTriggerData control)
    {
        var map = MapManager.Instance;
        if (control.item_id < 1 && control.resource_id < 1) return [];
        if (control.item_id < 1 && control.apply_all)
            return map.GetObjectDataListByResourceID(control.resource_id, find_in_fog: true, find_fog_first: false, out _);
        var one = control.item_id >= 1
            ? map.GetGameObjectData(control.item_id)
            : map.GetObjectDataByResourceID(control.resource_id, find_in_fog: true);
        return one is null ? [] : [one];
    }

    IEnumerator Keep(string[] itemIdList, string[] lightNameList)
    {
        yield return WaitFor(moduleNet.SendAsync(new ReqSetLightNames(moduleMap.curMapId, itemIdList, lightNameList)),
            "the server's answer");
        OnEndTrigger();
    }
}

/// <summary>Makes the map darker or lighter.</summary>
public sealed class MapBrightnessTrigger : StoryTrigger
{
    public float targetBrightness = 0.5f, duration = 0.5f;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (LightMask.instance is { } darkness) StartRoutine(Fade(darkness));
        else OnEndTrigger();
    }

    IEnumerator Fade(LightMask darkness)
    {
        float from = darkness.bgBrightness;
        // The share stays below 1 here, so the exact target is set after the loop. From 1 to 0.5
        // in 0.5 seconds, the brightness is 0.75 after 0.25. A duration of 0 skips the loop and
        // with it the division.
        for (float elapsed = 0; elapsed < duration; elapsed += Clock.Delta)
        {
            darkness.SetBgBrightness(float.Lerp(from, targetBrightness, elapsed / duration));
            yield return null;
        }
        darkness.SetBgBrightness(targetBrightness);
        moduleMap.SetMapBgBrightness(moduleMap.curMapId, targetBrightness).Forget();
        OnEndTrigger();
    }
}

/// <summary>Brings the balloon to a cell of this map.</summary>
public sealed class AirshipTrigger : StoryTrigger
{
    public Vector2i position;

    /// <summary>Seconds to watch it.</summary>
    public int end_delay_time;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        StartRoutine(Arrive());
    }

    IEnumerator Arrive()
    {
        var map = MapManager.Instance;
        var player = PlayerDataManager.Instance;
        // A balloon already on the map, even under fog, or a NextAirShipTime other than -1 ends
        // the step without calling another.
        if (map.GetObjectDataByResourceID(MapManager.AirShipBuildingID, find_in_fog: true) is null && player.NextAirShipTime == -1)
        {
            player.CurrentAirshipBombTimes = 0;
            if (IsWorthwhile(map))
            {
                var arrival = moduleMap.MapAirShipInit(map.Pos2Index(position));
                yield return WaitFor(arrival, "the balloon");
                if (arrival.Result && end_delay_time > 0) yield return Wait.Seconds(end_delay_time);
            }
        }
        OnEndTrigger();
    }

    /// <summary>
    /// Only the first id of the list is tried; without a row for it, or with nothing in its reach
    /// from the cell, no balloon is called.
    /// </summary>
    bool IsWorthwhile(MapManager map)
    {
        if (map.Pos2Index(position) < 0)
        {
            Log.Error("飞艇设置的位置不正确，直接结束Trigger"); // this place is outside the map
            return false;
        }
        string firework = Settings.AirshipBombIdList.FirstOrDefault("");
        if (moduleTpl.GetBombTpl(firework) is { } row && map.GetBombIds(position, row.power).Count > 0) return true;
        Log.Info("<color=red>没有可炸的地方了</color>"); // nothing to hit there
        return false;
    }
}
