namespace Town;

/// <summary>The Honesty Shelf: what the player offers there, and what neighbours do.</summary>
public sealed partial class ModulePlantTrading : ModuleBase
{
    public const string PLANTING_TRADING_INFO_UPDATE = nameof(PLANTING_TRADING_INFO_UPDATE);

    /// <summary>With the moonpennies before and after something was bought.</summary>
    public const string PlANTING_TRADING_GOLD_UPDATE = nameof(PlANTING_TRADING_GOLD_UPDATE);

    /// <summary>No place yet, but there could be one.</summary>
    public const int PLACEHOLDER = -1;

    /// <summary>The player himself comes first.</summary>
    readonly OrderedDictionary<string, PlantingPlayerData> _dictPlayerData = [];
    readonly OrderedDictionary<int, PlantingStallData> _dictPlantingDataSelf = [];
    readonly Dictionary<string, OrderedDictionary<int, PlantingStallData>> _dictPlantingDataPlayer = [];

    int totalSales;

    /// <summary>Until then the list of neighbours counts.</summary>
    int showTime = -1;

    /// <summary>What plants are paid with.</summary>
    public static string RiftGoldItemId => ModuleItem.ConfigText("garden.RiftGoldItemId");

    public static int Coins => BagDataManager.Instance.GetItemCountById(RiftGoldItemId.ToInt());

    static string Me => ZOZire.moduleUser.userId;

    public override void Init()
    {
        WatchProtocol("updatePlantingTradingData", _OnUpdatePlantingTrading);
        WatchProtocol("updatePlantingTradingBox", _OnUpdatePlantingTradingBox);
    }

    public override void ClearUserCache()
    {
        _dictPlayerData.Clear();
        _dictPlantingDataSelf.Clear();
        _dictPlantingDataPlayer.Clear();
    }

    public override void OnMapReady()
    {
        if (ZOZire.moduleMap.curMapId == ModuleTemplate.GetConfigValue("garden.GardenMapId", "")) GetPlantingTradingDataBySelf();
    }

    /// <summary>Something was sold, or nobody wanted it.</summary>
    void _OnUpdatePlantingTrading(JObject? body)
    {
        if (Json.Read<RespUpdatePlantingTrading>(body) is not { } news
                || _dictPlantingDataSelf.GetValueOrDefault(news.index) is not { } place)
            return;
        (place.status, place.playerId, place.name, place.icon) = (news.status, news.playerId, news.name, news.icon);
        Tell();
    }

    void _OnUpdatePlantingTradingBox(JObject? body)
    {
        if (Json.Read<RespUnlockPlantingStall>(body)?.data is not { } place) return;
        _dictPlantingDataSelf[place.index] = place;
        Tell();
    }

    void Tell() => DispatchEvent(PLANTING_TRADING_INFO_UPDATE);

    // ---- questions

    /// <summary>Moonpennies wait.</summary>
    public bool GetHasReward() => _dictPlantingDataSelf.Values.Any(static place => place.status == QMConfig.PLANTINGSTALL_STATUS_REWARD);

    public int GetTotalSales(bool isSelf, string playerId) =>
        isSelf ? totalSales : _dictPlayerData.GetValueOrDefault(playerId)?.totalSales ?? 0;

    /// <summary>Seconds; below 0 when there is no list any more.</summary>
    public int GetRemainTime() => showTime == 0 ? 0 : showTime - TimeManager.Instance.GetServerTime();

    public List<PlantingPlayerData> GetPlayerPlantingData() => [.. _dictPlayerData.Values];

    public List<PlantingStallData> GetPlayerPlantingData(string playerId) =>
        [.. _dictPlantingDataPlayer.GetValueOrDefault(playerId)?.Values ?? Enumerable.Empty<PlantingStallData>()];

    /// <summary>The player's places, and what could become one.</summary>
    public List<PlantingStallData> GetSelfPlantingData()
    {
        List<PlantingStallData> places = [.. _dictPlantingDataSelf.Values];
        if (ZOZire.moduleTpl.GetPlantingTradingTpl() is not { } rules) return places;
        foreach (var (type, most) in ((int, int)[])[(QMConfig.PLANTINGSTALL_TYPE_COST, rules.buyBoxNum),
            (QMConfig.PLANTINGSTALL_TYPE_BEAUTY, rules.gardenLevelBox.Length)])
            if (places.Count(place => place.type == type) < most) places.Add(new() { type = type });
        return places;
    }
}
