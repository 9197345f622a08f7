namespace Town;

// Questions about seeds, plants and beds. Those about single plants and beds are about the garden on the screen, even another player's.
public partial class ModuleGarden
{
    /// <summary>Stands for every family.</summary>
    public const string ALL = "all";

    // ---- levels

    public int GetGardenMaxLevel() => _baseData?.maxLevel ?? 0;

    /// <summary>The experience at which a level begins; 0 if there is no such level.</summary>
    public int GetLevelUpExp(int level) => moduleTpl.GetGardenPrestigeLevelTpl(level)?.levelUpExp ?? 0;

    /// <summary>The level that the garden would have with the player's best plants in all finished beds.</summary>
    public int GetMaxAvailableLevel()
    {
        int beds = MapManager.Instance.FindCultivationData().Count(static bed => bed.m_data.IsFinished);
        return moduleTpl.GetGardenLevelByExp((_plantDataList ?? []).Where(static plant => plant.IsGrown)
            .Select(static plant => plant.exp).OrderDescending().Take(beds).Sum());
    }

    /// <summary>Claims what higher levels have brought, once the player is there to see it.</summary>
    public void CheckLevelUpReward()
    {
        if (moduleOtherUser.Viewing || !moduleMap.IsGardenMap() || _baseData is not { } garden || garden.maxRewardLevel >= garden.maxLevel)
            return;
        GetGardenLevelUpReward(garden.maxRewardLevel, garden.maxLevel).Forget();
    }

    /// <summary>Whether the chest of the week can be claimed.</summary>
    public bool CanClaimReward() => _baseData is { rewardStatus: Gardening.HAMPER_WAITS };

    // ---- lists for the storage

    /// <summary>Seeds of a family: those that grow wild first, then by their formula. Null until the garden has been loaded.</summary>
    /// <param name="isTrading">Whether to return only those that may be sold to others.</param>
    public List<string>? GetSeedGIdsByType(string type, bool isTrading)
    {
        if (_seedDataList is null) return null;
        _seedDataList =
            [.. _seedDataList.OrderBy(static seed => seed.sort).ThenByDescending(static seed => seed.gId, StringComparer.Ordinal)];
        return [.. _seedDataList.Where(seed => moduleTpl.GetGardenSeedTpl(seed.seedId) is { } row
                && Fits(row.type, row.canTrading, type, isTrading))
            .Select(static seed => seed.gId)];
    }

    /// <summary>Plants of a family that aren't in any bed, those with the most experience first.</summary>
    public List<string>? GetPlantGIdsByType(string type, bool isTrading)
    {
        if (_plantDataList is null) return null;
        _plantDataList = [.. _plantDataList.OrderByDescending(static plant => plant.exp).ThenByDescending(static plant => plant.leftCost)
            .ThenByDescending(static plant => plant.plantId, StringComparer.Ordinal)];
        return [.. _plantDataList.Where(plant => InStorage(plant.gId) && moduleTpl.GetGardenPlantTpl(plant.plantId) is { } row
                && Fits(row.type, row.canTrading, type, isTrading))
            .Select(static plant => plant.gId)];
    }

    static bool Fits(string family, int canTrading, string type, bool isTrading) =>
        (type == ALL || type == family) && (!isTrading || canTrading != 0);

    public List<string> GetReagentIds() => ItemsOf(QMConfig.ITEM_CATEGORY_REAGENT);

    public List<string> GetPollenIdsByType(string type) =>
        ItemsOf(QMConfig.ITEM_CATEGORY_POLLEN).FindAll(id => type == ALL || moduleTpl.GetPollenTpl(id)?.type == type);

    /// <summary>The items of a category in the bag, each kind once.</summary>
    static List<string> ItemsOf(string category) =>
        [.. (moduleItem.GetGidsByCategory(category) ?? [])
            .Select(static gid => moduleItem.GetItemByGid(gid)?.tplId).OfType<string>().Distinct()];

    // ---- the first tab that has something

    public int GetFirstSeedTglIndex(bool isTrading)
    {
        if (FirstTab(type => GetSeedGIdsByType(type, isTrading)) is >= 0 and var tab) return tab;
        return !isTrading && GetSeedGIdsByType(Gardening.STRAYS, isTrading: false) is { Count: > 0 }
            ? moduleTpl.GetGardenPlantTypeCount() : 0;
    }

    public int GetFirstPlantTglIndex(bool isTrading) => Math.Max(FirstTab(type => GetPlantGIdsByType(type, isTrading)), 0);

    public int GetFirstPollenTglIndex() => Math.Max(FirstTab(GetPollenIdsByType), 0);

    static int FirstTab(Func<string, List<string>?> listOf)
    {
        for (int tab = 0; tab < moduleTpl.GetGardenPlantTypeCount(); tab++)
            if (listOf(moduleTpl.GetGardenPlantTypeBySortId(tab + 1)) is { Count: > 0 }) return tab;
        return -1;
    }

    /// <summary>The first page of the handbook on which a reward waits.</summary>
    public int GetFirstHandbookNoticeTglIndex() =>
        Math.Max(moduleTpl.GetGardenFamilies().FindIndex(type => GetHandbookNoticeCountByType(type) > 0), 0);

    // ---- what waits in the garden

    public bool HasBramble() =>
        _baseData is not null && _statusDataList?.LastOrDefault(static status => status.type == "bramble") is { value: not 0 };

    public bool CanCollectPollen() =>
        _plantDataList?.Exists(static plant => plant.IsGrown && plant.endTime != 0 && plant.endTime <= Now) == true;

    [ForScripts] public bool CanUseSeed() =>
        _seedDataList is { Count: > 0 } && _cultivationDataList?.Exists(static bed => string.IsNullOrEmpty(bed.plantGid)) == true;

    [ForScripts] public bool CanCultivate() =>
        _plantDataList?.Exists(static plant => !plant.IsGrown && plant.endTime != 0 && plant.endTime <= Now) == true;

    // ---- single ones

    static bool Viewing => moduleOtherUser.Viewing;

    public RespGarden.PlantData? GetPlantData(string gId)
    {
        IEnumerable<RespGarden.PlantData>? plants = Viewing ? moduleOtherUser.GetOtherPlantData() : _plantDataList;
        return plants?.FirstOrDefault(plant => plant.gId == gId);
    }

    public RespGarden.SeedData? GetSeedData(string gId) => _seedDataList?.Find(seed => seed.gId == gId);

    public RespGarden.CultivationFieldData? GetCultivationFieldData(string itemId)
    {
        IEnumerable<RespGarden.CultivationFieldData>? beds = Viewing ? moduleOtherUser.GetOtherFieldData() : _cultivationDataList;
        return beds?.FirstOrDefault(bed => bed.itemId == itemId);
    }

    /// <param name="fieldId">The number of the bed on the map.</param>
    public RespGarden.PlantData? GetPlantDataByField(string fieldId) =>
        GetCultivationFieldData(fieldId) is { plantGid: { Length: > 0 } plant } ? GetPlantData(plant) : null;

    public bool InStorage(string gId) => _cultivationDataList?.Exists(bed => bed.plantGid == gId) != true;

    /// <summary>Whether a plant has sown itself and nobody knows yet what it will be.</summary>
    public bool IsRandomSeed(RespGarden.PlantData? plant_data) =>
        plant_data is { IsGrown: false, endTime: 0 }
        && moduleTpl.GetGardenSeedTpl(plant_data.seedId) is { type: Gardening.STRAYS };

    /// <summary>Another stored plant of the same family; empty when there is none.</summary>
    public string GetNextPlantFromSameType(string gId) =>
        moduleTpl.GetGardenPlantTpl(GetPlantData(gId)?.plantId) is { } row
            ? GetPlantGIdsByType(row.type, isTrading: false)?.FirstOrDefault() ?? ""
            : "";

    /// <summary>The name of a plant's model: its own when it has grown up, before that the one of its family.</summary>
    public string GetPlantResName(string gId)
    {
        if (GetPlantData(gId) is not { } plant || moduleTpl.GetGardenPlantTpl(plant.plantId) is not { } row) return "";
        return plant.IsGrown ? row.resName : $"m_plant_pfb{row.type}_{plant.status}";
    }

    /// <summary>The middle of all beds.</summary>
    public Vector2i GetFieldCenter() =>
        MapManager.Instance.GetGroupCenterPos([.. MapManager.Instance.FindCultivationData().Select(static bed => bed.m_data)]);

    /// <summary>Whether a plant was hurried, and the server has yet to report its next stage.</summary>
    public bool IsPlantWaitingSpeedUp(string gId) => _dictCultivatingPlants?.ContainsKey(gId) == true;
}
