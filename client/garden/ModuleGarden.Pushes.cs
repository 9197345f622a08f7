/*
 * Applies the server's reports to the garden's records and then raises an event for whoever shows
 * them. A handler reads its body, and drops it if it holds no usable data or if the record or list
 * it belongs to hasn't been loaded. Loading therefore has to come first: until GetGardenBaseData,
 * GetGardenData and GetPlantHandbookData have done their part, such reports are ignored. The
 * status report is the exception, as it calls InitStatusData instead of giving up.
 */
namespace Town;

// What the server reports.
public partial class ModuleGarden
{
    void _updateGarden(JObject? body)
    {
        if (_baseData is null || Json.Read<RespGarden.Base>(body) is not { data: { } data }) return;
        _baseData = data;
        // Comes after the new record is in place, as CheckLevelUpReward compares its
        // maxRewardLevel with its maxLevel.
        if (moduleMap.IsGardenMap()) CheckLevelUpReward();
        DispatchEvent(EVENT_GARDEN_BASE_UPDATE);
    }

    void _updateGardenSeed(JObject? body)
    {
        if (_seedDataList is not { } seeds || Json.Read<RespGarden.Seed>(body) is not { data: { } seed }) return;
        int index = seeds.FindIndex(known => known.gId == seed.gId);
        // A rise counts as new, a fall doesn't: from 3 to 5 marks the seed, from 5 to 3 leaves the
        // mark alone, and from 3 to 0 takes the seed off the list.
        if (index < 0 || seeds[index].stack < seed.stack) SetNotice(seed.gId, 1, checkPrev: false);
        if (index < 0) seeds.Add(seed);
        else if (seed.stack == 0) seeds.RemoveAt(index);
        else seeds[index] = seed;
        DispatchEvent(EVENT_GARDEN_SEED_UPDATE, index < 0 ? [] : [seed.seedId]);
    }

    void _updateGardenPlant(JObject? body)
    {
        if (_plantDataList is not { } plants || Json.Read<RespGarden.Plant>(body) is not { data: { } plant } || !Complete(plant)) return;
        // A hurried plant stops waiting when its stage differs from the one noted by
        // SpeedUpPlantCultivation: noted at 1, a report with 1 keeps it waiting, one with 2 ends
        // it.
        if (_dictCultivatingPlants?.TryGetValue(plant.gId, out int stage) == true && stage != plant.status)
            _dictCultivatingPlants.Remove(plant.gId);
        int index = plants.FindIndex(known => known.gId == plant.gId);
        if (index < 0)
        {
            plants.Add(plant);
            SetNotice(plant.gId, 1, checkPrev: true);
            DispatchEvent(EVENT_GARDEN_PLANT_UPDATE);
            return;
        }
        // Must be read before the next line overwrites the old record. True only at the step from
        // growing to grown.
        bool isGrownNow = !plants[index].IsGrown && plant.IsGrown;
        plants[index] = plant;
        DispatchEvent(EVENT_GARDEN_PLANT_UPDATE, plant.gId, isGrownNow ? 1 : 0);
    }

    /// <summary>Adds a plant's experience from the tables. Returns false for one that they don't know, which is left out.</summary>
    static bool Complete(RespGarden.PlantData plant)
    {
        if (moduleTpl.GetGardenPlantTpl(plant.plantId) is not { } row) return false;
        // GetPlantGIdsByType sorts by this and GetMaxAvailableLevel adds it up, so a plant needs
        // it before it enters the list.
        plant.exp = row.exp;
        return true;
    }

    void _gardenCultivationFieldUpdate(JObject? body)
    {
        if (_cultivationDataList is not { } beds || Json.Read<RespGarden.CultivationField>(body) is not { data: { } bed }) return;
        bool isKnown = Replace(beds, bed, other => other.itemId == bed.itemId);
        DispatchEvent(EVENT_GARDEN_C_FIELD_UPDATE, isKnown ? [] : [bed.itemId]);
    }

    void _updateGardenFairy(JObject? body)
    {
        if (_fairyDataList is not { } fairies || Json.Read<RespGarden.Fairy>(body) is not { data: { } fairy }) return;
        // The fairy on the map holds this record, so it is changed, not replaced.
        if (fairies.Find(known => known.idx == fairy.idx) is { } present)
        {
            // isWorking stays as it is, so a report doesn't end an errand.
            present.endTime = fairy.endTime;
            present.leftCost = fairy.leftCost;
        }
        else
        {
            fairy.isWorking = false;
            fairies.Add(fairy);
        }
        DispatchEvent(EVENT_GARDEN_FAIRY_UPDATE);
    }

    void _gardenPlantDelete(JObject? body)
    {
        if (_plantDataList is not { } plants || Json.Read<RespGarden.PlantDelete>(body) is not { } gone) return;
        if (plants.FindLastIndex(plant => plant.gId == gone.gId) is >= 0 and var index) plants.RemoveAt(index);
        DispatchEvent(EVENT_GARDEN_PLANT_UPDATE);
    }

    /// <summary>Takes over what waits in the garden. What a report leaves out doesn't wait any more.</summary>
    void _updateGardenStatus(JObject? body)
    {
        if (body is null) return;
        var news = Json.Read<RespGarden.Status>(body)?.data ?? [];
        InitStatusData();
        // A type that the report lacks falls to 0, and one that the list lacks is passed over. A
        // report without data sets all of them to 0.
        foreach (var status in _statusDataList!) status.value = Array.Find(news, other => other.type == status.type)?.value ?? 0;
        DispatchEvent(EVENT_GARDEN_ENTRY_TIPS_UPDATE);
    }

    void _updateGardenPlantHandbook(JObject? body)
    {
        if (_handbookPlantDataList is not { } known || Json.Read<RespGarden.HandbookPlantData>(body?["data"]) is not { } entry) return;
        Replace(known, entry, other => other.plantId == entry.plantId);
        DispatchEvent(EVENT_GARDEN_HANDBOOK_UPDATE);
    }

    void _updateGardenPlantType(JObject? body)
    {
        if (_handbookTypeDataList is not { } known || Json.Read<RespGarden.HandbookTypeData>(body?["data"]) is not { } entry) return;
        Replace(known, entry, other => other.type == entry.type);
        DispatchEvent(EVENT_GARDEN_HANDBOOK_UPDATE);
    }

    /// <summary>Replaces the entry that is the same. Returns false if there was none: then the new one comes last.</summary>
    static bool Replace<T>(List<T> all, T entry, Predicate<T> isSame)
    {
        bool isKnown = all.Exists(isSame);
        for (int i = 0; i < all.Count; i++)
            if (isSame(all[i])) all[i] = entry;
        if (!isKnown) all.Add(entry);
        return isKnown;
    }
}
