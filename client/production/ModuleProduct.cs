namespace Town;

/// <summary>What buildings make, and their queues.</summary>
public sealed class ModuleProduct : ModuleBase
{
    /// <summary>A helper who was hired for a while.</summary>
    [Unbuilt] public RespCommon.WorkerInfo? GetWorkerInfo(int workerNum) => null;

    [Unbuilt] public Task<bool> ProductSeed(int itemId, string resourceId, int resourceType) => Task.FromResult(false);

    [Unbuilt] public Task<bool> ProductHarvest(string gId) => Task.FromResult(false);

    /// <summary>The building has one place more for a while.</summary>
    [Unbuilt] public bool HasTempQueue(string id) => false;

    [Unbuilt] public List<RespCommon.ProductInfo> GetProductByItem(object itemId, int status) => [];
}
