/*
 * Chooses deeds on maps away from home: gathering what is missing, tending the garden, and
 * opening, crossing and closing yawns. Each chooser returns a coroutine for a single deed, or null
 * when it has nothing to do, so choosers can be chained with "??". Go wraps a chooser in a trip,
 * and asks it again after each deed until it returns null. The set _refused holds what was already
 * begun, and keeps trips, chests and building sites from being chosen twice.
 */
using System.Collections;

namespace Town;

// Where he goes: for what doesn't grow at home, into his garden, and into yawns.
public sealed partial class Regular
{
    /// <summary>
    /// GARDEN is a map, and the teas are items: one pays for the stages of plants, the other has to
    /// be there before brambles are cleared. With less stamina than WORTH_IT, no trip for goods or
    /// into a yawn begins.
    /// </summary>
    const int GARDEN = 9, GROWING_TEA = 2001, BRAMBLE_TEA = 2002, WORTH_IT = 16;

    /// <summary>Mushrooms and iron ore.</summary>
    static readonly Dictionary<int, int> Abroad = new() { [1008] = 101, [1005] = 102 };

    /// <summary>Once in a visit.</summary>
    IEnumerator? Go(string purpose, int map, Func<IEnumerator?> next)
    {
        // Go itself isn't an iterator, so the purpose is marked and counted at once, not when the
        // coroutine first runs. A second call with the same purpose gets null, and the caller can
        // go on to something else.
        if (!_refused.Add(purpose)) return null;
        today.Count(purpose);
        return Trip();

        IEnumerator Trip()
        {
            yield return Shortcut.ToMap(map);
            yield return _hands.Listen();
            // Both choosers look at the map afresh after each deed, chests first. The way home
            // comes only when both return null, so a chooser that never runs out would keep him
            // away.
            while ((OpenChest() ?? next()) is { } deed)
            {
                yield return deed;
                yield return _hands.Listen();
            }
            yield return Shortcut.ToMap(HOME);
        }
    }

    /// <summary>
    /// Find returns 0 when nothing in the list grows abroad. Otherwise the first match decides the
    /// map: with 1308 and 1005 missing, he goes to 102 for 1005. There he gathers it, or clears a
    /// way to a hidden source.
    /// </summary>
    IEnumerator? Travel(List<int> missing) => missing.Find(Abroad.ContainsKey) is not 0 and var item && ZOZire.moduleUser.GetStamina() >= WORTH_IT
        ? Go($"trip to {Abroad[item]}", Abroad[item], () => Gather([item]) ?? (Map.GetObjectDataByOutputItem($"{item}", true, true) is { } hidden ? ClearTowards(hidden) : null))
        : null;

    /// <summary>
    /// Marking the chest is the last condition, so only one that is really chosen is marked, and
    /// the next call finds another.
    /// </summary>
    IEnumerator? OpenChest() => Map.GetGameObjectDict().Values.FirstOrDefault(data => data.type == OBJECT_TYPE.CHEST && !data.IsInFog() && data.IsActive() && !_refused.Contains($"chest {data.id}")) is { } chest && _refused.Add($"chest {chest.id}")
        ? Newcomer.Touch(chest) : null;

    /// <summary>What has to go before it comes out of the fog.</summary>
    IEnumerator? ClearTowards(BaseGameObjectData hidden) =>
        Map.GetGameObjectDict().Values.Where(static data => data is { type: OBJECT_TYPE.RESOURCE, LeftCost: > 0 } && !data.IsInFog() && data.cd_time <= ZOZire.moduleNet.sysTime && ZOZire.moduleTpl.GetMapResourceTpl(data.resource_id) is { unlockFog: > 0 })
            .MinBy(data => (data.logic_pos - hidden.logic_pos).sqrMagnitude) is { } thing && CanClear(thing) ? Clear(thing) : null;

    // ---- the garden

    static IEnumerable<ReagentCultivationData> EmptyCups => ZOZire.moduleReagent.GetReagentData().Where(static cup => cup.finishTime == 0 && cup.canisterIdx != ModuleReagent.LOCKED);

    IEnumerator? TendGarden() => Level >= 10 && Buildings(BuildType.Garden).Any() ? Go("garden", GARDEN, Garden) : null;

    /// <summary>
    /// Returns the first deed that is possible now, and is called again after it. The order
    /// matters: brambles go before beds are used, and ripe plants are tended before new seeds are
    /// planted.
    /// </summary>
    IEnumerator? Garden()
    {
        var garden = ZOZire.moduleGarden;
        int now = TimeManager.Instance.GetServerTime();
        if (garden.CanClaimReward()) return Try("week", 3, garden.GetGardenWeeklyReward);
        if (ZOZire.moduleReagent.GetReagentData().Find(cup => cup.finishTime > 0 && cup.finishTime < now) is { } ready)
            return Try($"tea {ready.type} {ready.canisterIdx}", 2, () => ZOZire.moduleReagent.GetReagentCultivationReward(ready.type, ready.canisterIdx));
        // Ids and amounts are parallel lists: the first amount belongs to the first id. A cup
        // without costs passes.
        if (EmptyCups.FirstOrDefault(static cup => cup.castItemId.Zip(cup.castItemNum).All(static cost => Owned(cost.First.ToInt()) >= cost.Second)) is { } cup)
            return Try($"brew {cup.canisterIdx}", 3, () => ZOZire.moduleReagent.StartReagentCultivation(cup.type, cup.canisterIdx, false));

        BuildPlantCultivationGameObject[] beds = [.. Map.FindCultivationData().Where(static bed => !bed.m_data.IsInFog())];
        // A site without costs is left out on purpose, because TrueForAll would hold for an empty
        // list. The bed is marked only once it can be paid.
        if (Array.Find(beds, static bed => bed.m_data.status > 0 && CostOf(MapBuildingConfig.GetRow(bed.GetConfigID())!, bed.m_data.status) is { Count: > 0 } cost && cost.TrueForAll(static need => Owned(need.Item) >= need.Count)) is { } site && _refused.Add($"bed {site.GetID()}"))
            return _hands.Raise(site.m_data);
        if (Owned(BRAMBLE_TEA) > 0 && Array.Find(beds, static bed => bed.hasBramble()) is { } wild) return Try($"brambles {wild.GetID()}", 2, () => garden.ExterminateBramble($"{GARDEN}", $"{wild.GetID()}", 0));
        if (ZOZire.moduleTpl.Sorted<TplGardenHybridizationFormula>().LastOrDefault(CanCross) is { } formula) return Try($"cross {formula.id}", 3, () => garden.GetHybridSeed(formula.id));
        beds = [.. beds.Where(static bed => bed.m_data.status == Construction.FINISHED && !bed.hasBramble())];
        foreach (var bed in beds)
            if (bed.plant_data is { } plant && plant.endTime <= now)
            {
                // The status is part of the key, so each stage of a plant has a key of its own, as
                // has each amount of pollen left below.
                if (plant.status != Gardening.GROWN && Gardening.StageCost(ZOZire.moduleTpl.GetGardenPlantTpl(plant.plantId), plant.status) <= Owned(GROWING_TEA)) return Try($"water {plant.gId} {plant.status}", 2, () => garden.CultivatePlant(plant.gId));
                if (plant is { status: Gardening.GROWN, leftCost: > 0 } && garden.GetAvailableFairyIndex() is > 0 and var moth) return Try($"pollen {plant.gId} {plant.leftCost}", 5, () => garden.CollectPollen(plant.gId, $"{moth}"));
            }
        // While a higher level is available, this returns even a null from Exhibit, so no seed
        // takes a bed that a plant on show may need.
        if (garden.GetMaxAvailableLevel() > garden.GetGardenMaxLevel()) return Exhibit(beds);
        // Without a seed it ends here, and grown plants keep their beds. With one, a grown plant
        // without pollen left is stored only if no bed is free; the next call then plants the
        // seed.
        if (garden.GetSeedGIdsByType(ModuleGarden.ALL, false) is not [var first, ..] || garden.GetSeedData(first) is not { } seed) return null;
        if (Array.Find(beds, static bed => !bed.hasPlant) is { } free) return Try($"plant {free.GetID()}", 3, () => garden.UseSeed($"{GARDEN}", $"{free.GetID()}", seed.seedId, seed.parentTplId));
        return Array.Find(beds, static bed => bed.plant_data is { status: Gardening.GROWN, leftCost: 0 })?.plant_data is { } done ? Try($"store {done.gId}", 2, () => garden.PackUpPlant(done.gId)) : null;
    }

    /// <summary>A level counts what stands in the beds: as soon as his best plants are enough for the next, they go there.</summary>
    IEnumerator? Exhibit(BuildPlantCultivationGameObject[] beds)
    {
        var garden = ZOZire.moduleGarden;
        if (garden.GetPlantGIdsByType(ModuleGarden.ALL, false) is not [var best, ..] || garden.GetPlantData(best) is not { } plant) return null;
        if (Array.Find(beds, static bed => !bed.hasPlant) is { } free) return Try($"show {best} {free.GetID()}", 2, () => garden.PutPlant(best, $"{GARDEN}", $"{free.GetID()}", 0));
        var worst = beds.Select(static bed => bed.plant_data).OfType<RespGarden.PlantData>().Where(static shown => shown.status == Gardening.GROWN).MinBy(static shown => shown.exp);
        // If plants worth 40 and 70 are shown and the best in store is worth 55, the 40 is stored,
        // and the next call puts the 55 into the empty bed. Equal worth changes nothing, which
        // keeps plants from being swapped forever.
        return worst?.exp < plant.exp ? Try($"store {worst.gId}", 2, () => garden.PackUpPlant(worst.gId)) : null;
    }

    /// <summary>
    /// Parents may share a pollen, so needs are counted per kind: two parents with pollen 7 need
    /// two of it, while 7 and 8 need one each.
    /// </summary>
    static bool CanCross(TplGardenHybridizationFormula formula) =>
        formula.parentPlantIds.Select(static plant => ZOZire.moduleTpl.GetGardenPlantTpl(plant)?.pollenId.ToInt() ?? 0).CountBy(static pollen => pollen).All(static pollen => Owned(pollen.Key) >= pollen.Value);

    // ---- yawns

    /// <summary>Opens one when a bottle is there, and clears his way until the way home stands. Then it can close.</summary>
    IEnumerator? Yawn()
    {
        var yawns = ZOZire.moduleRift;
        if (!yawns.isEntryBuild) return null;
        // An empty mapId means that no yawn is open. Only then are rewards for finished ones
        // fetched, and they come before a new one is opened.
        if (yawns.mapId == "" && yawns.baseTpl.DueStation(yawns.GetFinishedMapCount(), yawns.rewardIdx) is { } due) return Try($"reward of yawn {due}", 3, () => yawns.GetRiftChapterReward(due));
        if (yawns.mapId == "")
            return yawns.GetRiftMapInfo(yawns.GetFinishedMapCount()).status == ModuleRift.RiftMapStatus.ToOpen && yawns.GetRiftKeys().FindIndex(CanOpen) is >= 0 and var bottle
                ? Try("yawn", 5, () => yawns.OpenMapByKey(bottle)) : null;
        if (yawns.IsRewarded()) return Note("yawn closed", Try("close the yawn", 5, yawns.CloseMap));
        return ZOZire.moduleUser.GetStamina() < WORTH_IT ? null : Go("into the yawn", yawns.mapId.ToInt(), () =>
        {
            // Ends the trip once the yawn is rewarded, the exit stands, or the map has no exit to
            // build.
            if (yawns.IsRewarded() || Buildings(BuildType.RiftExit).Any() || Map.GetGameObjectDict().Values.FirstOrDefault(static data => data.type == OBJECT_TYPE.BUILD && MapBuildingConfig.GetRow(data.resource_id)?.type == (int)BuildType.RiftExit) is not { } exit) return null;
            var cost = CostOf(MapBuildingConfig.GetRow(exit.resource_id)!, exit.status);
            // An exit in the fog is cleared free first. One in sight is raised if he can pay for
            // it, and otherwise he gathers what it costs.
            return !exit.IsInFog() && cost.TrueForAll(static need => Owned(need.Item) >= need.Count) && _refused.Add("exit") ? _hands.Raise(exit)
                : exit.IsInFog() ? ClearTowards(exit) : Gather([.. cost.Select(static need => need.Item)]) ?? ClearTowards(exit);
        });
    }

    /// <summary>
    /// The empty id is ruled out before any template is looked up. A bottle without a known price
    /// can't be opened.
    /// </summary>
    static bool CanOpen(RespCommon.RiftKeyInfo bottle) =>
        bottle.tplId != "" && bottle.refreshTime <= TimeManager.Instance.GetServerTime() && ZOZire.moduleTpl.GetGoodsTpl(ZOZire.moduleTpl.GetRiftKeyTpl(bottle.tplId)?.goodsId) is { } price
        && price.financeNum <= ZOZire.moduleUser.GetFinance(price.financeType);
}
