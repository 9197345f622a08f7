namespace Town;

/// <summary>The queues of workshops as buildings and windows read them. It also makes sure that each good is collected only once.</summary>
public sealed class ComposeDataManager
{
    /// <summary>How many seconds after a refusal the server isn't asked again.</summary>
    const int PATIENCE = 5;

    public static ComposeDataManager Instance { get; } = new();

    [ForScripts] readonly Dictionary<int, Player.ComposeItem> compose_list = [];

    /// <summary>The place of the good that the player last looked at in each building's window.</summary>
    public readonly Dictionary<int, int> compose_index_cache = [];

    /// <summary>The good for which a go button has led to a building. Its place in the window depends on season and trade,
    /// so the window looks it up.</summary>
    public readonly Dictionary<int, int> wanted_items = [];

    /// <summary>Buildings from which something is just being collected.</summary>
    public readonly List<int> request_ids = [];

    readonly Dictionary<int, int> _refusedUntil = [];

    /// <summary>Takes over the queues. News of a building ends its request.</summary>
    public void UpdateComposeList(List<Player.ComposeItem> list)
    {
        foreach (var item in list)
        {
            request_ids.Remove(item.Id);
            if (!compose_list.TryGetValue(item.Id, out var known)) compose_list[item.Id] = item;
            else if (item.ProductionStatus == QMConfig.PRODUCT_STATUS_IDLE) compose_list.Remove(item.Id);
            else known.EndTime = item.EndTime;
        }
    }

    [ForScripts] public void DeleteComposeObj(int id) => compose_list.Remove(id);

    public void ClearComposeList() => compose_list.Clear();

    public void ClearListOnSwitchScene()
    {
        request_ids.Clear();
        _refusedUntil.Clear();
    }

    public void Clear()
    {
        ClearComposeList();
        ClearListOnSwitchScene();
        compose_index_cache.Clear();
        wanted_items.Clear();
    }

    public List<Player.ComposeItem> GetAllComposeList() => moduleOtherUser.Viewing ? [] : moduleProduct.AsPlayerComposeList().ComposeItems;

    /// <summary>The queue of a building, in the order in which its goods will be done.</summary>
    public List<Player.ComposeItem> GetComposeListByBuilding(int buildingId) =>
        [.. GetAllComposeList().Where(item => item.ItemId == buildingId).OrderBy(static item => item.EndTime)];

    /// <summary>What is done and waits in a building.</summary>
    public List<int> GetFinished(int buildingId)
    {
        int now = Now;
        return [.. GetComposeListByBuilding(buildingId).Where(item => item.EndTime <= now).Select(static item => item.ResourceId)];
    }

    public bool MayHarvest(int buildingId) => NextToHarvest(buildingId) is not null;

    /// <summary>What was done first; null while nothing can be collected, also because something is already on its way.</summary>
    RespCommon.ProductInfo? NextToHarvest(int buildingId) =>
        !request_ids.Contains(buildingId) && Now >= _refusedUntil.GetValueOrDefault(buildingId)
            && moduleProduct.GetProductByItem(buildingId, QMConfig.PRODUCT_STATUS_DONE) is [var first, ..]
            && !moduleProduct.IsBeingHarvested(first.gId)
            ? first : null;

    /// <summary>Collects what was done first. Windows call this in every frame.</summary>
    /// <returns>The good, or null when none has come.</returns>
    public async Task<string?> RequestGetProduction(int buildingId)
    {
        if (NextToHarvest(buildingId) is not { } first) return null;
        request_ids.Add(buildingId);
        bool isThere = await moduleProduct.ProductHarvest(first.gId);
        if (!isThere) _refusedUntil[buildingId] = Now + PATIENCE;
        request_ids.Remove(buildingId);
        return isThere ? first.resourceId : null;
    }
}
