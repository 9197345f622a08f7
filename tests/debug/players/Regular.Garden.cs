/*
 * Picks one garden deed at a time, from the state that the garden and reagent modules report.
 * TendGarden lets the player in from level 10 on if a garden stands, and hands Garden to Go.
 * Garden claims the weekly reward first, then asks Brew, Dig, Cross and Tend in turn; a null from
 * one passes on to the next. Tend looks after growing plants and ends in Exhibit or Plant, which
 * fill the beds. Swapping a plant takes two passes: one empties the bed, a later one finds it
 * free.
 */
using System.Collections;

namespace Town.Tests;

// The garden: regulars go there once in a visit, until nothing is left to do.
public sealed partial class Regular
{
    const int GARDEN = 9, GROWING_TEA = 2001, BRAMBLE_TEA = 2002;

    IEnumerator? TendGarden() => Level >= 10 && Buildings(BuildType.Garden).Any() ? Go("garden", GARDEN, Garden) : null;

    IEnumerator? Garden()
    {
        if (moduleGarden.CanClaimReward()) return Try("week", 3, moduleGarden.GetGardenWeeklyReward);
        // Beds in the fog are left out for all steps. Dig needs unfinished and overgrown beds too,
        // while Tend gets only the finished ones without brambles.
        BuildPlantCultivationGameObject[] beds = [.. Map.FindCultivationData().Where(static bed => !bed.m_data.IsInFog())];
        return Brew() ?? Dig(beds) ?? Cross() ?? Tend([.. beds.Where(static bed => bed.m_data.IsFinished && !bed.hasBramble())]);
    }

    // ---- reagents

    static IEnumerable<ReagentCultivationData> EmptyCups =>
        moduleReagent.GetReagentData().Where(static cup => cup.finishTime == 0 && cup.canisterIdx != ModuleReagent.LOCKED);

    IEnumerator? Brew()
    {
        var kettle = moduleReagent;
        int now = Now;
        // A finish time of 0 marks a cup with nothing in it, so it must be ruled out before
        // comparing with the clock.
        if (kettle.GetReagentData().Find(cup => cup.finishTime > 0 && cup.finishTime < now) is { } ready)
            return Try($"tea {ready.type} {ready.canisterIdx}", 2, () => kettle.GetReagentCultivationReward(ready.type, ready.canisterIdx));
        return EmptyCups.FirstOrDefault(static cup => Owns(cup.castItemId.Select(static item => item.ToInt())
                .Zip(cup.castItemNum))) is { } cup
            ? Try($"brew {cup.canisterIdx}", 3, () => kettle.StartReagentCultivation(cup.type, cup.canisterIdx, autoBuy: false))
            : null;
    }

    // ---- beds

    /// <summary>Builds new beds, and removes brambles from old ones.</summary>
    IEnumerator? Dig(BuildPlantCultivationGameObject[] beds)
    {
        // An empty cost list is passed over here, since Owns would accept it as paid.
        var site = Array.Find(beds, bed => bed.m_data.status > 0 && !_refused.Contains($"bed {bed.GetID()}")
            && CostOf(MapBuildingConfig.GetRow(bed.GetConfigID())!, bed.m_data.status) is { Count: > 0 } cost && Owns(cost));
        // Raise doesn't go through Try, so the bed is marked by hand, before the work begins. That
        // limits each bed to one attempt per visit.
        if (site is not null && _refused.Add($"bed {site.GetID()}")) return _hands.Raise(site.m_data);
        return Owned(BRAMBLE_TEA) > 0 && Array.Find(beds, static bed => bed.hasBramble()) is { } wild
            ? Try($"brambles {wild.GetID()}", 2, () => moduleGarden.ExterminateBramble($"{GARDEN}", $"{wild.GetID()}", 0)) : null;
    }

    IEnumerator? Cross()
    {
        // Takes the last formula in the table's order whose pollen is all there.
        return moduleTpl.Sorted<TplGardenHybridizationFormula>().LastOrDefault(CanCross) is { } formula
            ? Try($"cross {formula.id}", 3, () => moduleGarden.GetHybridSeed(formula.id)) : null;

        // Parents with the same pollen are added up first, because Owns checks each entry by
        // itself: two parents of one kind need 2 of it, not 1 twice.
        static bool CanCross(TplGardenHybridizationFormula formula) =>
            Owns(formula.parentPlantIds.Select(static plant => moduleTpl.GetGardenPlantTpl(plant)?.pollenId.ToInt() ?? 0)
                .CountBy(static pollen => pollen).Select(static one => (one.Key, one.Value)));
    }

    IEnumerator? Tend(BuildPlantCultivationGameObject[] beds)
    {
        int now = Now;
        // Empty beds have no plant data and drop out at OfType; plants whose time isn't over yet
        // are left alone.
        foreach (var plant in beds.Select(static bed => bed.plant_data).OfType<RespGarden.PlantData>().Where(plant => plant.endTime <= now))
        {
            // The status in the label gives each stage its own refusal, as the remaining pollen
            // does below.
            if (!plant.IsGrown && Gardening.StageCost(moduleTpl.GetGardenPlantTpl(plant.plantId), plant.status) <= Owned(GROWING_TEA))
                return Try($"water {plant.gId} {plant.status}", 2, () => moduleGarden.CultivatePlant(plant.gId));
            if (plant is { IsGrown: true, leftCost: > 0 } && moduleGarden.GetAvailableFairyIndex() is > 0 and var moth)
                return Try($"pollen {plant.gId} {plant.leftCost}", 5, () => moduleGarden.CollectPollen(plant.gId, $"{moth}"));
        }
        // When a higher garden level is within reach, beds go to the best plants instead of new
        // seeds.
        return moduleGarden.GetMaxAvailableLevel() > moduleGarden.GetGardenMaxLevel() ? Exhibit(beds) : Plant(beds);
    }

    IEnumerator? Plant(BuildPlantCultivationGameObject[] beds)
    {
        if (moduleGarden.GetSeedGIdsByType(ModuleGarden.ALL, isTrading: false) is not [var first, ..]
                || moduleGarden.GetSeedData(first) is not { } seed)
            return null;
        if (Array.Find(beds, static bed => !bed.hasPlant) is { } free)
            return Try($"plant {free.GetID()}", 3,
                () => moduleGarden.UseSeed($"{GARDEN}", $"{free.GetID()}", seed.seedId, seed.parentTplId));
        // No bed is free: a grown plant without pollen left makes room for the seed. Without a
        // seed this isn't reached, and the plant stays.
        return Array.Find(beds, static bed => bed.plant_data is { IsGrown: true, leftCost: 0 })?.plant_data is { } done
            ? Try($"store {done.gId}", 2, () => moduleGarden.PackUpPlant(done.gId)) : null;
    }

    /// <summary>Puts the best plants into the beds, once they are enough for the next level: it counts only what stands there.</summary>
    IEnumerator? Exhibit(BuildPlantCultivationGameObject[] beds)
    {
        if (moduleGarden.GetPlantGIdsByType(ModuleGarden.ALL, isTrading: false) is not [var best, ..]
                || moduleGarden.GetPlantData(best) is not { } plant)
            return null;
        if (Array.Find(beds, static bed => !bed.hasPlant) is { } free)
            return Try($"show {best} {free.GetID()}", 2, () => moduleGarden.PutPlant(best, $"{GARDEN}", $"{free.GetID()}", 0));
        // Only a strictly weaker plant gives way: with 40 against 55 the worst is stored, with 55
        // against 55 nothing happens, so equal plants aren't swapped forever. Without a grown
        // plant the comparison with null is false.
        var worst = beds.Select(static bed => bed.plant_data).OfType<RespGarden.PlantData>()
            .Where(static shown => shown.IsGrown).MinBy(static shown => shown.exp);
        return worst?.exp < plant.exp ? Try($"store {worst.gId}", 2, () => moduleGarden.PackUpPlant(worst.gId)) : null;
    }
}
