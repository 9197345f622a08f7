using static Town.QMConfig;

namespace Town;

/// <summary>Other looks for buildings: which the player owns, which is worn, and which is being tried on.</summary>
public sealed partial class ModuleBuildingAppearance : ModuleBase
{
    /// <summary>Sent with whether the look is new to the player, or without an argument if buildings only have to refresh theirs.</summary>
    public const string EVENT_BUILD_APPEARANCE_UPDATE = nameof(EVENT_BUILD_APPEARANCE_UPDATE);

    /// <summary>Sent with the look and the building when a look is tried on, and without arguments when that ends.</summary>
    public const string EVENT_BUILD_APPEARANCE_PREVIEW = nameof(EVENT_BUILD_APPEARANCE_PREVIEW);

    /// <summary>What the player owns, by look; null before the login.</summary>
    Dictionary<string, BuildingAppearanceData>? _dictBuildingAppearance;

    /// <summary>By building, the look that is tried on.</summary>
    readonly Dictionary<string, string> _dictAppearanceIdByBuildingId = [];

    /// <summary>Whether the player is trying on a look.</summary>
    public bool isPreview { get; private set; }

    /// <summary>Grows whenever a building may look different. Whatever was cached for an older version is stale.</summary>
    public int Version { get; private set; }

    public override void Init()
    {
        Watch<RespUpdateBuildingAppearance>(OnUpdateBuildAppearance, "updateBuildingAppearance");
        Watch<RespUpdateBuildingAppearance>(OnUpdateBuildAppearance, "unlockBuildingAppearance");
    }

    public override void ClearUserCache()
    {
        _dictBuildingAppearance = null;
        _dictAppearanceIdByBuildingId.Clear();
        isPreview = false;
        Version++;
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetBuildingAppearanceData(), reply =>
    {
        var early = _dictBuildingAppearance;
        _dictBuildingAppearance = [];
        foreach (var look in reply?.list ?? []) _dictBuildingAppearance[look.appearanceId] = look;
        // What was pushed before this reply arrived is newer.
        foreach (var look in early?.Values ?? Enumerable.Empty<BuildingAppearanceData>()) _dictBuildingAppearance[look.appearanceId] = look;
        Version++;
    });

    void OnUpdateBuildAppearance(JObject? body)
    {
        if (Json.Read<RespUpdateBuildingAppearance>(body) is not { data: { } look }) return;
        bool isNew = Store(look);
        if (look.isUse == 1) DispatchEvent(EVENT_BUILD_APPEARANCE_UPDATE, isNew);
    }

    /// <summary>Stores a look and returns whether the player didn't own it before.</summary>
    bool Store(BuildingAppearanceData look)
    {
        var owned = _dictBuildingAppearance ??= [];
        bool isNew = !owned.ContainsKey(look.appearanceId);
        owned[look.appearanceId] = look;
        Version++;
        return isNew;
    }

    // ---- questions

    /// <summary>Null when the player doesn't own this look.</summary>
    public BuildingAppearanceData? GetBuildAppearanceById(string appearanceId) => _dictBuildingAppearance?.GetValueOrDefault(appearanceId);

    /// <summary>Whether the player could have another look of this building now.</summary>
    public bool GetNewBuildingAppearance(string buildingId) =>
        PlayerDataManager.Instance.Player is not null
        && moduleTpl.GetMapBuildingAppearanceListById(buildingId)
            .Any(row => GetBuildAppearanceById(row.id) is null && StockOf(row.unlockLogic) >= row.unlockParam);

    /// <summary>How much the player has of what unlocks a look; null for what isn't counted.</summary>
    public static int? StockOf(string unlockLogic) => unlockLogic switch
    {
        BUILDING_UNLOCK_LOGIC_LIKE => moduleUser.GetLikedCount(),
        BUILDING_UNLOCK_LOGIC_MONEY => PlayerDataManager.Instance.Player?.GoldNum,
        BUILDING_UNLOCK_LOGIC_SUPERMONEY => PlayerDataManager.Instance.Player?.GemNum,
        BUILDING_UNLOCK_LOGIC_PRESTIGELEVEL => moduleGarden.GetBaseData()?.maxLevel,
        BUILDING_UNLOCK_LOGIC_RIFTGOLD => BagDataManager.Instance.GetItemCountById(ModulePlantTrading.RiftGoldItemId.ToInt(), 0),
        _ => null
    };

    /// <summary>The price of a look, in words.</summary>
    public static string PriceOf(TplMapBuildingAppearance row) => UtilsFunc.I18n($"ui.appearance.price.{row.unlockLogic}", row.unlockParam);

    /// <summary>All looks of a building in the order of the shop. If the server says that none is in use, the first row is.</summary>
    public List<TplMapBuildingAppearance>? GetMapBuildingAppearanceList(string buildingId)
    {
        var rows = moduleTpl.GetMapBuildingAppearanceListById(buildingId);
        if (rows is not [var first, ..] || _dictBuildingAppearance is null) return null;
        var used = rows.LastOrDefault(row => GetBuildAppearanceById(row.id) is { isUse: not 0 });
        if (GetBuildAppearanceById(first.id) is { } standard) standard.isUse = used is null || used == first ? 1 : 0;
        return [.. rows.OrderBy(static row => row.order)];
    }

    /// <summary>The look that the player is trying on; empty when there is none.</summary>
    public string GetPreviewAppearanceIdByBuildingId(string buildingId) => _dictAppearanceIdByBuildingId.GetValueOrDefault(buildingId, "");
}
