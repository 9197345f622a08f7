using System.Globalization;

namespace Town;

/// <summary>The sorting puzzle, coloured layers in jars: the state of each game, its requests to the server, and its levels.</summary>
public sealed partial class ModuleWaterSort : ModuleBase
{
    /// <summary>The games of the current map, by the id of the object that holds them.</summary>
    readonly Dictionary<string, RespCommon.RespWaterSortData> _dictRespDatas = [];

    /// <inheritdoc cref="GameSettings.WaterSortingLiquidStorage"/>
    public static int WaterCount => GetGlobalInt("account.WaterSortingLiquidStorage", Settings.WaterSortingLiquidStorage);

    /// <inheritdoc cref="GameSettings.WaterSortingItemAddTime"/>
    public static int TimeAdd => GetGlobalInt("account.WaterSortingItemAddTime", Settings.WaterSortingItemAddTime);

    /// <inheritdoc cref="GameSettings.WaterSortingExtraVialCost"/>
    public static int BottleCost => GetGlobalInt("account.WaterSortingExtraVialCost", Settings.WaterSortingExtraVialCost);

    /// <summary>Scripts can replace this to change the settings of the jars.</summary>
    public static int GetGlobalInt(string key, int def) => moduleTpl.GetConfigValue(key) is int value ? value : def;

    public override void ClearUserCache() => _dictRespDatas.Clear();

    public override void OnMapEntered(RespEnterMap reply) => HandleWaterSortingDatas(reply.waterSortingData);

    /// <summary>Takes over the games of a map, which arrive with it.</summary>
    public void HandleWaterSortingDatas(RespCommon.RespWaterSortData[]? datas)
    {
        _dictRespDatas.Clear();
        foreach (var data in datas ?? []) _dictRespDatas[data.itemId] = data;
    }

    public RespCommon.RespWaterSortData GetRespData(string itemId) =>
        _dictRespDatas.GetOrAdd(itemId, static id => new() { mapId = moduleMap.curMapId, itemId = id });

    // ---- requests

    public async Task<bool> RequestStartGame(string itemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqWaterSortingStart(moduleMap.curMapId, itemId)) is not { } reply) return false;
        GetRespData(itemId).status = reply.status;
        return true;
    }

    /// <summary>Reports a solved game with the rewards that it has earned. Either id may be "" for none.</summary>
    public Task<bool> RequestFinish(string itemId, string rewardId, string taskRewardId) =>
        Update(new ReqWaterSortingFinish(moduleMap.curMapId, itemId, rewardId, taskRewardId));

    public Task<bool> RequestReward(string itemId, bool isAd) => Update(new ReqWaterSortingReward(moduleMap.curMapId, itemId, isAd));

    async Task<bool> Update(Request<RespCommonUpdate<RespCommon.RespWaterSortData>> request)
    {
        if (await moduleNet.SendOnceAsync(request) is not { } reply) return false;
        if (reply.data is not { } data) return true;
        if (_dictRespDatas.TryGetValue(data.itemId, out var known))
        {
            known.status = data.status;
            known.finishCount = data.finishCount;
            known.rewardId = data.rewardId;
            known.taskRewardId = data.taskRewardId;
        }
        else _dictRespDatas[data.itemId] = data;
        return true;
    }

    /// <summary>Sells one more empty jar for gems. If the player has too few gems, the shop opens instead.</summary>
    /// <returns>Whether a jar was bought.</returns>
    public async Task<bool> BuyBottle(string itemId)
    {
        if (moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY) < BottleCost)
        {
            PaymentView.Show(PaymentView.GEMS);
            await moduleView.Closed(LayoutType.PaymentView);
            return false;
        }
        return await CostGemConfirmView.Ask(BottleCost)
            && await moduleNet.SendOnceAsync(new ReqWaterSortingAddVial(moduleMap.curMapId, itemId));
    }

    // ---- levels

    /// <summary>The player's next level, which stays the same until its reward is claimed. Null if the tables are wrong.</summary>
    public WaterSortData? GenerateData(string itemId)
    {
        var record = GetRespData(itemId);
        if (MapManager.Instance.GetGameObjectData(itemId.ToInt()) is not { } place) return Miss($"当前地图找不到 id 为 {itemId} 的建筑数据");
        if (moduleTpl.GetWaterSortingTpl(place.resource_id) is not { } row) return Miss($"WaterSorting 表找不到 id 为 {place.resource_id} 的配置");
        if (row.levelLibId.Length == 0 || row.levelNums.Length == 0)
            return Miss($"WaterSorting 表 id 为 {place.resource_id} 的数据没有配置 level_lib_id 或 level_nums");
        if (row.levelLibId.Length != row.levelNums.Length)
            return Miss($"WaterSorting 表 id 为 {place.resource_id} 的数据 level_lib_id 和 level_nums 的长度不同");
        string library = WaterSortRules.LibraryOf(row, record.finishCount);
        if (moduleTpl.GetWaterSortingLevelTplsByLibId(library) is not { Length: > 0 } levels)
            return Miss($"WaterSortingLevel 表找不到 id 为 {library} 的数据");

        string user = moduleUser.userId;
        int.TryParse(user[(user.LastIndexOf('-') + 1)..], NumberStyles.Integer, CultureInfo.InvariantCulture, out int number);
        var (level, bottles) = WaterSortRules.Draw(row, levels, WaterCount, number, itemId.ToInt(), record.finishCount,
            record.HasPassedBefore());
        return new(record, row, level, bottles);
    }

    /// <summary>Says in the log which row or column is missing or wrong.</summary>
    static WaterSortData? Miss(string what)
    {
        Log.Error(what);
        return null;
    }
}
