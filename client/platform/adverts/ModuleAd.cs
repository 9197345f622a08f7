namespace Town;

/// <summary>
/// Favours for watching an advert. The server says which there are and how often; features say when one would help, and ask here whether
/// its button shows. There is one at a time, for a minute, and it belongs to the thing it was offered for.
/// </summary>
public sealed partial class ModuleAd : ModuleBase
{
    public const string EVENT_AD_STATUS_UPDATE = "EVENT_AD_STATUS_UPDATE", EVENT_OFFER_WALL_UPDATE = "EVENT_OFFER_WALL_UPDATE";

    List<RespCommon.RespAdData>? _adDataList = [];
    bool _isAdReady, _hasTapJoyDiamond, _hasTapJoyEnergy, _hasFreePack;
    float elapsed;

    /// <inheritdoc cref="GameSettings.AdFunctionButtonCycleTime"/>
    public static int AD_BUTTON_TIME => Settings.AdFunctionButtonCycleTime;

    /// <inheritdoc cref="GameSettings.DailyAdFunctionCap"/>
    public static int AD_TOTAL_TRIGGER_LIMIT => Settings.DailyAdFunctionCap;

    /// <inheritdoc cref="GameSettings.AdFunctionTypeInterval"/>
    public static int AD_INTERVAL => Settings.AdFunctionTypeInterval;

    /// <inheritdoc cref="GameSettings.AdMaxWaitTime"/>
    public static int AD_MAX_WAIT_TIME => Settings.AdMaxWaitTime;

    static PlatformSDK Platform => PlatformManager.Instance.PlatformSDK;

    public override void Init() => Watch<RespCommon.RespAdData>(_OnAdFunctionUpdate);

    public override void ClearUserCache() => (_adDataList, _isAdReady) = (null, false);

    public override async Task<bool> OnGameInit()
    {
        await GetAdFunctionData();
        return true;
    }

    public async Task<bool> GetAdFunctionData()
    {
        if (await moduleNet.SendAsync(new ReqGetAdFunctionData()) is not { } reply) return false;
        _adDataList = [.. reply.data ?? []];
        return true;
    }

    void _OnAdFunctionUpdate(RespCommon.RespAdData record)
    {
        if (_adDataList is not { } all) return;
        int index = all.FindIndex(other => other.logic == record.logic);
        if (index < 0) all.Add(record);
        else all[index] = record;
    }

    public override void OnUpdate()
    {
        elapsed += Clock.Delta;
        if (elapsed < 1) return;
        elapsed %= 1;
        if (_adDataList is { } all) Look(all);
    }

    /// <summary>Checks which adverts there are. It does so once a second, as no event tells when that changes.</summary>
    void Look(List<RespCommon.RespAdData> all)
    {
        bool isWallOpen = IsAdEnabled(QMConfig.AD_LOGIC_OFFER_WALL);
        var now = (isWallOpen && Platform.TapJoyIsAdReady(QMConfig.OFFERWALL_DIAMONDS),
            isWallOpen && Platform.TapJoyIsAdReady(QMConfig.OFFERWALL_STAMINA), HasFreePack());
        if (now != (_hasTapJoyDiamond, _hasTapJoyEnergy, _hasFreePack))
        {
            (_hasTapJoyDiamond, _hasTapJoyEnergy, _hasFreePack) = now;
            DispatchEvent(EVENT_OFFER_WALL_UPDATE);
        }
        foreach (string logic in all.Select(static record => record.logic).ToArray())
        {
            if (!IsShowingAdBtn(logic)) continue;
            if (!_isAdReady && moduleSDK.IsAdRewardReady())
            {
                _isAdReady = true;
                RefreshAdHud(logic);
            }
            if (logic == QMConfig.AD_LOGIC_MARKET_HIRE && !CanWatch(logic, "")) ResetAdFunction(logic);
        }
    }

    // ---- what the server allows

    public RespCommon.RespAdData? GetAdData(string logic) => _adDataList?.Find(record => record.logic == logic);

    public bool IsAdEnabled(string logic) => GetAdData(logic) is { openStatus: 1 };

    public bool IsAdEnabledForBuilding(string id) => id != "" && moduleTpl.GetMapBuildingParamTpl(id)?.disableAd != true;

    /// <summary>Whether the server allows it, and there is an advert to watch.</summary>
    public bool IsAdReady(string logic) => moduleUser.IsAdOpen() && IsAdEnabled(logic) && moduleSDK.IsAdRewardReady();

    public bool TotalTriggerTimesExceeded() => _adDataList?.Sum(static record => record.openTimes) >= AD_TOTAL_TRIGGER_LIMIT;

    public int GetLatestTriggerTime() => _adDataList is { Count: > 0 } all ? all.Max(static record => record.lastTriggerTime) : 0;

    /// <summary>Whether a free gift is waiting in the shop.</summary>
    public bool HasFreePack() =>
        IsAdEnabled(QMConfig.AD_LOGIC_OFFER_WALL) && Platform.TapJoyIsAdReady(QMConfig.OFFERWALL_DIAMONDS)
        && GetAdData(QMConfig.AD_LOGIC_GIFT_BAG) is { openStatus: 1, leftTimes: > 0 };

    /// <summary>Whether a worker who came for an advert is still working.</summary>
    public bool UsingTempAdWorker() =>
        moduleTpl.GetAdFunctionTpl(QMConfig.AD_LOGIC_WORKER)?.amount is > 0 and var worker
        && moduleProduct.GetWorkerInfo(worker)?.expireTime > Now;
}
