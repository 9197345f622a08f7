namespace Town;

/// <summary>Rewarded adverts.</summary>
public sealed class ModuleAd : ModuleBase
{
    public const string EVENT_AD_STATUS_UPDATE = "EVENT_AD_STATUS_UPDATE", EVENT_OFFER_WALL_UPDATE = "EVENT_OFFER_WALL_UPDATE";

    public bool IsAdEnabledForBuilding(string tplId) => false;

    /// <summary>Offers an advert that speeds something up.</summary>
    public void TryTriggerAd(string type, string itemId) { }

    /// <summary>Calls back when the player has watched an advert to its end.</summary>
    public void WatchStaticAd(Action? call_back) { }

    public bool CanWatch(string logic, string param) => false;

    public bool UsingTempAdWorker() => false;

    public bool IsAdEnabled(string logic) => false;

    /// <summary>A gift without a price waits in the shop.</summary>
    public bool HasFreePack() => false;

    public float GetBarValue(string logic) => 0;

    /// <summary>A button offers such an advert now.</summary>
    public bool IsShowingAdBtn(string logic) => false;

    public string[] GetShowingAdParam(string logic) => [];

    public void ResetAdFunction(string logic) { }

    public void WatchAd(string logic, Action callback) { }

    public Task<bool> FinishWatchAdvertisement(string logic, string mapId, string itemId, string partitionId, string productGid, int index, string scheduleId) => Task.FromResult(false);

    public bool GetOfferWallNew(string placement) => false;

    public void SetOfferWallNew(string placement) { }

    public Task<bool> StartWatchOfferWall(string placement) => Task.FromResult(false);
}
