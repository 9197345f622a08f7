namespace Town;

// What the server reports.
public partial class ModuleGarden
{
    void _updateGarden(RespGarden.Base news)
    {
        if (_baseData is null || news.data is not { } data) return;
        _baseData = data;
        if (moduleMap.IsGardenMap()) CheckLevelUpReward();
        DispatchEvent(EVENT_GARDEN_BASE_UPDATE);
    }

    void _updateGardenSeed(RespGarden.Seed news)
    {
        if (_seedDataList is not { } seeds || news.data is not { } seed) return;
        int index = seeds.FindIndex(known => known.gId == seed.gId);
        if (index < 0 || seeds[index].stack < seed.stack) SetNotice(seed.gId, 1, checkPrev: false);
        if (index < 0) seeds.Add(seed);
        else if (seed.stack == 0) seeds.RemoveAt(index);
        else seeds[index] = seed;
        DispatchEvent(EVENT_GARDEN_SEED_UPDATE, index < 0 ? [] : [seed.seedId]);
    }

    void _updateGardenPlant(RespGarden.Plant news)
    {
        if (_plantDataList is not { } plants || news.data is not { } plant || !Complete(plant)) return;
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
        bool isGrownNow = !plants[index].IsGrown && plant.IsGrown;
        plants[index] = plant;
        DispatchEvent(EVENT_GARDEN_PLANT_UPDATE, plant.gId, isGrownNow ? 1 : 0);
    }

    /// <summary>Adds a plant's experience from the tables. Returns false for one that they don't know, which is left out.</summary>
    static bool Complete(RespGarden.PlantData plant)
    {
        if (moduleTpl.GetGardenPlantTpl(plant.plantId) is not { } row) return false;
        plant.exp = row.exp;
        return true;
    }

    void _gardenCultivationFieldUpdate(RespGarden.CultivationField news)
    {
        if (_cultivationDataList is not { } beds || news.data is not { } bed) return;
        bool isKnown = Replace(beds, bed, other => other.itemId == bed.itemId);
        DispatchEvent(EVENT_GARDEN_C_FIELD_UPDATE, isKnown ? [] : [bed.itemId]);
    }

    void _updateGardenFairy(RespGarden.Fairy news)
    {
        if (_fairyDataList is not { } fairies || news.data is not { } fairy) return;
        // The fairy on the map holds this record, so it is changed, not replaced.
        if (fairies.Find(known => known.idx == fairy.idx) is { } present)
        {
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

    void _gardenPlantDelete(RespGarden.PlantDelete gone)
    {
        if (_plantDataList is not { } plants) return;
        if (plants.FindLastIndex(plant => plant.gId == gone.gId) is >= 0 and var index) plants.RemoveAt(index);
        DispatchEvent(EVENT_GARDEN_PLANT_UPDATE);
    }

    /// <summary>Takes over what waits in the garden. What a report leaves out doesn't wait any more.</summary>
    void _updateGardenStatus(RespGarden.Status news)
    {
        InitStatusData();
        foreach (var status in _statusDataList!) status.value = Array.Find(news.data ?? [], other => other.type == status.type)?.value ?? 0;
        DispatchEvent(EVENT_GARDEN_ENTRY_TIPS_UPDATE);
    }

    void _updateGardenPlantHandbook(RespGarden.HandbookPlantData entry)
    {
        if (_handbookPlantDataList is not { } known) return;
        Replace(known, entry, other => other.plantId == entry.plantId);
        DispatchEvent(EVENT_GARDEN_HANDBOOK_UPDATE);
    }

    void _updateGardenPlantType(RespGarden.HandbookTypeData entry)
    {
        if (_handbookTypeDataList is not { } known) return;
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
