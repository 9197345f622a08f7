namespace Town;

/// <summary>
/// The player's garden as the server knows it: levels, seeds and plants, beds, fairies, and the handbook. The lists are null until they
/// have been loaded after a login, and pushes for them are ignored before that.
/// </summary>
public sealed partial class ModuleGarden : ModuleBase
{
    /// <summary>Sent without an argument after a message from the server, with 0 when a fairy has only set out or come back.</summary>
    public const string EVENT_GARDEN_FAIRY_UPDATE = nameof(EVENT_GARDEN_FAIRY_UPDATE);

    /// <summary>Sent with a plant's id, and 1 if it has just grown up; without arguments when a plant has come or gone.</summary>
    public const string EVENT_GARDEN_PLANT_UPDATE = nameof(EVENT_GARDEN_PLANT_UPDATE);

    /// <summary>Sent with the number of a new bed, and without arguments for all others.</summary>
    public const string EVENT_GARDEN_C_FIELD_UPDATE = nameof(EVENT_GARDEN_C_FIELD_UPDATE);

    public const string EVENT_GARDEN_BASE_UPDATE = nameof(EVENT_GARDEN_BASE_UPDATE),
        EVENT_GARDEN_SEED_UPDATE = nameof(EVENT_GARDEN_SEED_UPDATE),
        EVENT_GARDEN_ENTRY_TIPS_UPDATE = nameof(EVENT_GARDEN_ENTRY_TIPS_UPDATE),
        EVENT_GARDEN_HANDBOOK_UPDATE = nameof(EVENT_GARDEN_HANDBOOK_UPDATE);

    RespGarden.BaseData? _baseData = new();
    List<RespGarden.SeedData>? _seedDataList = [];
    List<RespGarden.PlantData>? _plantDataList = [];
    List<RespGarden.CultivationFieldData>? _cultivationDataList = [];
    List<RespGarden.FairyData>? _fairyDataList = [];
    RespGarden.StatusData[]? _statusDataList;
    List<RespGarden.HandbookPlantData>? _handbookPlantDataList = [];
    List<RespGarden.HandbookTypeData>? _handbookTypeDataList = [];

    /// <summary>Plants that the player has hurried, with the stage that they had then.
    /// Until it changes, they must not be hurried again.</summary>
    Dictionary<string, int>? _dictCultivatingPlants = [];

    public override void Init()
    {
        Watch<RespGarden.Base>(_updateGarden);
        Watch<RespGarden.Seed>(_updateGardenSeed);
        Watch<RespGarden.Plant>(_updateGardenPlant);
        Watch<RespGarden.CultivationField>(_gardenCultivationFieldUpdate);
        Watch<RespGarden.Fairy>(_updateGardenFairy);
        Watch<RespGarden.PlantDelete>(_gardenPlantDelete);
        Watch<RespGarden.Status>(_updateGardenStatus);
        Watch<RespGarden.HandbookPlantData>(_updateGardenPlantHandbook);
        Watch<RespGarden.HandbookTypeData>(_updateGardenPlantType);
        WatchEvent(moduleMap, ModuleMap.EVENT_MAP_ENTER, _OnMapEnter);
        WatchEvent(moduleMap, ModuleMap.EVENT_MAP_INIT_FINISH, (_, _) => CheckLevelUpReward());
    }

    public override void ClearUserCache()
    {
        _baseData = null;
        _seedDataList = null;
        _plantDataList = null;
        _cultivationDataList = null;
        _fairyDataList = null;
        _statusDataList = null;
        _handbookPlantDataList = null;
        _handbookTypeDataList = null;
        _dictCultivatingPlants = null;
        _fairyConfig = null;
        _awaited.Clear();
    }

    /// <summary>Loads the garden. Players without one, or with one that can't be read, can still play.</summary>
    public override async Task<bool> OnGameInit()
    {
        try
        {
            await CheckGardenStatus();
            await GetGardenBaseData();
        }
        catch (Exception failure) { Log.Error("the garden can't be read", failure); }
        return true;
    }

    void _OnMapEnter(string name, params object?[] param)
    {
        if (!moduleOtherUser.Viewing && param is [var map, ..] && $"{map}" == moduleTpl.GetGardenMapId()) ResetAllFairyWorkingStatus();
    }

    public RespGarden.BaseData? GetBaseData() => _baseData;

    [ForScripts] public List<RespGarden.SeedData>? GetSeedDatas() => _seedDataList;

    public List<RespGarden.PlantData>? GetPlantDatas() => _plantDataList;

    public List<RespGarden.CultivationFieldData>? GetCultivationFieldDatas() => _cultivationDataList;

    [ForScripts] public List<RespGarden.FairyData>? GetFairyDatas() => _fairyDataList;

    /// <summary>What waits in the garden, as the gate shows it, in the order of <see cref="Gardening.NEWS"/>.</summary>
    public RespGarden.StatusData[] GetStatus()
    {
        if (_statusDataList is null) InitStatusData();
        return _statusDataList!;
    }

    public void InitStatusData() => _statusDataList = [.. Gardening.NEWS.Select(static type => new RespGarden.StatusData { type = type })];
}
