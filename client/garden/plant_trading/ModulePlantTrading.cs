namespace Town;

/// <summary>The garden's market for seeds and plants (Honesty Shelf): what the player offers there, and what neighbours do.</summary>
public sealed partial class ModulePlantTrading : ModuleBase
{
    public const string PLANTING_TRADING_INFO_UPDATE = nameof(PLANTING_TRADING_INFO_UPDATE);

    /// <summary>Sent with the moonpennies before and after something was bought.</summary>
    public const string PlANTING_TRADING_GOLD_UPDATE = nameof(PlANTING_TRADING_GOLD_UPDATE);

    /// <summary>Stands for the number of a place that the player doesn't have yet, but can get.</summary>
    public const int PLACEHOLDER = -1;

    /// <summary>The player, who comes first, and the neighbours on the list.</summary>
    readonly OrderedDictionary<string, PlantingPlayerData> _dictPlayerData = [];
    readonly OrderedDictionary<int, PlantingStallData> _dictPlantingDataSelf = [];
    readonly Dictionary<string, OrderedDictionary<int, PlantingStallData>> _dictPlantingDataPlayer = [];

    int totalSales;

    /// <summary>The time until which the list of neighbours is valid.</summary>
    int showTime = -1;

    /// <inheritdoc cref="GameSettings.RiftGoldItemId"/>
    public static string RiftGoldItemId => Settings.RiftGoldItemId;

    public static int Coins => BagDataManager.Instance.GetItemCountById(RiftGoldItemId.ToInt());

    static string Me => moduleUser.userId;

    public override void Init()
    {
        Watch<RespUpdatePlantingTrading>(_OnUpdatePlantingTrading);
        Watch<RespUnlockPlantingStall>(_OnUpdatePlantingTradingBox);
    }

    public override void ClearUserCache()
    {
        _dictPlayerData.Clear();
        _dictPlantingDataSelf.Clear();
        _dictPlantingDataPlayer.Clear();
    }

    public override void OnMapReady()
    {
        if (moduleMap.curMapId == Settings.GardenMapId) GetPlantingTradingDataBySelf();
    }

    /// <summary>Takes over that something was sold, or that nobody wanted it.</summary>
    void _OnUpdatePlantingTrading(JObject? body)
    {
        if (Json.Read<RespUpdatePlantingTrading>(body) is not { } news
                || _dictPlantingDataSelf.GetValueOrDefault(news.index) is not { } place)
            return;
        place.status = news.status;
        place.playerId = news.playerId;
        place.name = news.name;
        place.icon = news.icon;
        RaiseChanged();
    }

    void _OnUpdatePlantingTradingBox(JObject? body)
    {
        if (Json.Read<RespUnlockPlantingStall>(body)?.data is not { } place) return;
        _dictPlantingDataSelf[place.index] = place;
        RaiseChanged();
    }

    void RaiseChanged() => DispatchEvent(PLANTING_TRADING_INFO_UPDATE);

    // ---- questions

    /// <summary>Whether money waits on the player's places for something that was sold.</summary>
    public bool GetHasReward() => _dictPlantingDataSelf.Values.Any(static place => place.status == QMConfig.PLANTINGSTALL_STATUS_REWARD);

    public int GetTotalSales(bool isSelf, string playerId) =>
        isSelf ? totalSales : _dictPlayerData.GetValueOrDefault(playerId)?.totalSales ?? 0;

    /// <summary>Seconds until there are other neighbours; below 0 when a new list is due.</summary>
    public int GetRemainTime() => showTime == 0 ? 0 : showTime - Now;

    public List<PlantingPlayerData> GetPlayerPlantingData() => [.. _dictPlayerData.Values];

    public List<PlantingStallData> GetPlayerPlantingData(string playerId) =>
        [.. _dictPlantingDataPlayer.GetValueOrDefault(playerId)?.Values ?? Enumerable.Empty<PlantingStallData>()];

    /// <summary>The player's places, and those that they could still get.</summary>
    public List<PlantingStallData> GetSelfPlantingData()
    {
        List<PlantingStallData> places = [.. _dictPlantingDataSelf.Values];
        if (moduleTpl.GetPlantingTradingTpl() is not { } rules) return places;
        foreach (var (type, most) in ((int, int)[])[(QMConfig.PLANTINGSTALL_TYPE_COST, rules.buyBoxNum),
            (QMConfig.PLANTINGSTALL_TYPE_BEAUTY, rules.gardenLevelBox.Length)])
            if (places.Count(place => place.type == type) < most) places.Add(new() { type = type });
        return places;
    }
}
