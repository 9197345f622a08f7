namespace Town;

// What the map on the screen asks of its module.
public partial class ModuleMap
{
    public void AddUnfinishBuildingData(BaseGameObjectData data) { }

    public void SetLastClickTime() { }

    public bool checkNeedExclusiveItem() => false;

    public bool CheckMapEvaluatePop(string mapId) => false;

    public Task<bool> MapAirShipInit(int posId) => Task.FromResult(false);

    public Task<bool> GetForceUnlockFog(string mapId) => Task.FromResult(true);

    public Task<bool> CheckIceFloes(string mapId) => Task.FromResult(true);

    public void CheckIceFloesPassStatus() { }

    /// <summary>On a map or in the bag.</summary>
    public bool HasBuildingByBuildingId(string buildingId) => false;
}
