using System.Collections;

namespace Town.Tests;

// Journeys: for goods that can't be had at home, and into rifts.
public sealed partial class Regular
{
    const int WORTH_IT = 16, LOAD = 16;

    /// <summary>Mushrooms and iron ore, with the maps on which they are found.</summary>
    static readonly Dictionary<int, int> Abroad = new() { [1008] = 101, [1005] = 102 };

    static readonly (int Map, int First, int Count)[] Pages = [(101, 1701, 4), (102, 1705, 4), (103, 1709, 3)];

    /// <summary>Goes to a map and works there until nothing is left to do. Each purpose is pursued once in a visit.</summary>
    IEnumerator? Go(string purpose, int map, Func<IEnumerator?> next)
    {
        if (!_refused.Add(purpose)) return null;
        today.Count(purpose);
        return Trip();

        IEnumerator Trip()
        {
            yield return Shortcut.ToMap(map);
            yield return _hands.Listen();
            while ((OpenChest() ?? next()) is { } deed)
            {
                yield return deed;
                yield return _hands.Listen();
            }
            yield return Shortcut.ToMap(HOME);
        }
    }

    IEnumerator? Travel(List<int> missing)
    {
        int item = missing.Find(Abroad.ContainsKey);
        if (item == 0 || moduleUser.GetStamina() < WORTH_IT) return null;
        return Go($"trip to {Abroad[item]}", Abroad[item], () => Owned(item) >= LOAD ? null
            : Gather([item]) ?? ClearTowards(Map.GetObjectDataByOutputItem($"{item}", find_in_fog: true, find_fog_first: true)));
    }

    /// <summary>Looks for the pages of the story, which lie in chests, a few on each map.</summary>
    IEnumerator? LookForPages()
    {
        if (moduleUser.GetStamina() < 2 * WORTH_IT) return null;
        var (map, _, _) = Array.Find(Pages, static place => moduleMap.GetMapInfo(place.Map) is { status: QMConfig.MAP_STATUS_UNLOCK }
            && Enumerable.Range(place.First, place.Count).Any(static page => Owned(page) == 0));
        return map > 0 ? Go("pages", map, () => ClearTowards(Map.GetGameObjectDict().Values
            .FirstOrDefault(static data => data.type == OBJECT_TYPE.CHEST && data.IsInFog()))) : null;
    }

    IEnumerator? OpenChest()
    {
        var chest = Map.GetGameObjectDict().Values.FirstOrDefault(data =>
            data.type == OBJECT_TYPE.CHEST && !data.IsInFog() && data.IsActive() && !_refused.Contains($"chest {data.id}"));
        return chest is not null && _refused.Add($"chest {chest.id}") ? Newcomer.Touch(chest) : null;
    }

    /// <summary>Clears the way to something in the fog.</summary>
    IEnumerator? ClearTowards(BaseGameObjectData? hidden)
    {
        if (hidden is null) return null;
        var nearest = Map.GetGameObjectDict().Values
            .Where(static data => data is { type: OBJECT_TYPE.RESOURCE, LeftCost: > 0 } && !data.IsInFog()
                && data.cd_time <= Now
                && moduleTpl.GetMapResourceTpl(data.resource_id) is { unlockFog: > 0 } && CanClear(data))
            .MinBy(data => (data.logic_pos - hidden.logic_pos).sqrMagnitude);
        return nearest is not null ? Clear(nearest) : null;
    }

    // ---- rifts

    /// <summary>Opens a rift if there is a key for it, and clears the way there until the way home is built.
    /// Then the rift can be closed.</summary>
    IEnumerator? Yawn()
    {
        var yawns = moduleRift;
        if (!yawns.isEntryBuild) return null;
        if (yawns.mapId == "")
        {
            if (yawns.baseTpl.DueStation(yawns.GetFinishedMapCount(), yawns.rewardIdx) is { } due)
                return Try($"reward of yawn {due}", 3, () => yawns.GetRiftChapterReward(due));
            int bottle = yawns.GetRiftKeys().FindIndex(CanOpen);
            bool isRested = yawns.GetRiftMapInfo(yawns.GetFinishedMapCount()).status == ModuleRift.RiftMapStatus.ToOpen;
            return isRested && bottle >= 0 ? Try("yawn", 5, () => yawns.OpenMapByKey(bottle)) : null;
        }
        if (yawns.IsRewarded()) return Note("yawn closed", Try("close the yawn", 5, yawns.CloseMap));
        return moduleUser.GetStamina() >= WORTH_IT ? Go("into the yawn", yawns.mapId.ToInt(), FindWayHome) : null;
    }

    IEnumerator? FindWayHome()
    {
        var exit = Map.GetGameObjectDict().Values.FirstOrDefault(static data => data is { type: OBJECT_TYPE.BUILD, status: > 0 }
            && MapBuildingConfig.GetRow(data.resource_id)?.type == (int)BuildType.RiftExit);
        if (exit is null || exit.IsInFog()) return ClearTowards(exit);
        var cost = CostOf(MapBuildingConfig.GetRow(exit.resource_id)!, exit.status);
        if (!Owns(cost)) return Gather([.. cost.Select(static need => need.Item)]) ?? ClearTowards(exit);
        return _refused.Add("exit") ? _hands.Raise(exit) : null;
    }

    static bool CanOpen(RespCommon.RiftKeyInfo bottle) =>
        bottle.tplId != "" && bottle.refreshTime <= Now
        && moduleTpl.GetGoodsTpl(moduleTpl.GetRiftKeyTpl(bottle.tplId)?.goodsId) is { } price
        && price.financeNum <= moduleUser.GetFinance(price.financeType);
}
