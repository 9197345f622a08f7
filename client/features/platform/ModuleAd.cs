namespace Town;

/// <summary>Rewarded adverts.</summary>
public sealed class ModuleAd : ModuleBase
{
    public const string EVENT_AD_STATUS_UPDATE = "EVENT_AD_STATUS_UPDATE", EVENT_OFFER_WALL_UPDATE = "EVENT_OFFER_WALL_UPDATE";

    [Unbuilt] public bool IsAdEnabledForBuilding(string tplId) => false;

    /// <summary>Offers an advert that speeds something up.</summary>
    [Unbuilt] public void TryTriggerAd(string type, string itemId) { }

    /// <summary>Calls back when the player has watched an advert to its end.</summary>
    [Unbuilt] public void WatchStaticAd(Action? call_back) { }

    [Unbuilt] public bool CanWatch(string logic, string param) => false;

    [Unbuilt] public bool UsingTempAdWorker() => false;

    [Unbuilt] public bool IsAdEnabled(string logic) => false;

    /// <summary>A gift without a price waits in the shop.</summary>
    [Unbuilt] public bool HasFreePack() => false;

    [Unbuilt] public float GetBarValue(string logic) => 0;

    /// <summary>A button offers such an advert now.</summary>
    [Unbuilt] public bool IsShowingAdBtn(string logic) => false;

    /// <summary>The bubbles that offer it look anew whether they are wanted.</summary>
    [Unbuilt] public void RefreshAdHud(string logic) { }

    [Unbuilt] public string[] GetShowingAdParam(string logic) => [];

    [Unbuilt] public void ResetAdFunction(string logic) { }

    [Unbuilt] public void WatchAd(string logic, Action callback) { }

    [Unbuilt] public Task<bool> FinishWatchAdvertisement(string logic, string mapId, string itemId, string partitionId, string productGid, int index, string scheduleId) => Task.FromResult(false);

    [Unbuilt] public bool GetOfferWallNew(string placement) => false;

    [Unbuilt] public void SetOfferWallNew(string placement) { }

    [Unbuilt] public Task<bool> StartWatchOfferWall(string placement) => Task.FromResult(false);
}
