/*
 * Sends the garden's requests and files the replies that carry data. Everything goes through the
 * two Ask methods, whose false or null makes the loading and claiming methods end before they
 * touch a record. The loading methods fill the lists that the push handlers need, so they have to
 * run before reports can take effect. Selling and planting change nothing here, while claims from
 * the handbook and of the weekly reward change their flag on the spot and raise an event.
 */
namespace Town;

// Requests to the server. Most replies are empty, as changes come as a push. All return false while one like it is waiting.
public partial class ModuleGarden
{
    static Task<bool> Ask(Request request) => moduleNet.SendOnceAsync(request);

    static Task<T?> Ask<T>(Request<T> request) where T : class => moduleNet.SendOnceAsync(request);

    // ---- the records

    public Task<bool> CheckGardenStatus() => Ask(new ReqCheckGardenStatus());

    public async Task<bool> GetGardenBaseData()
    {
        if (await Ask(new ReqGetGardenBaseData()) is not { } reply) return false;
        // While this is null, _updateGarden ignores its reports and GetGardenMaxLevel gives 0.
        _baseData = reply.data is { maxLevel: > 0 } garden ? garden : null; // an empty one: the garden hasn't begun
        return true;
    }

    public async Task<bool> GetGardenData()
    {
        if (await Ask(new ReqGetGardenData()) is not { data: { } data }) return false;
        foreach (var fairy in data.fairies ?? []) fairy.isWorking = false;
        // Missing arrays become empty lists, not null, as null makes the push handlers ignore
        // their reports.
        _cultivationDataList = [.. data.cultivationFields ?? []];
        _seedDataList = [.. data.seeds ?? []];
        _plantDataList = [.. (data.plants ?? []).Where(Complete)];
        _fairyDataList = [.. data.fairies ?? []];
        moduleReagent.SetData(data.reagentOrders ?? []);
        return true;
    }

    public async Task<bool> GetPlantHandbookData()
    {
        if (await Ask(new ReqGetPlantHandbookData()) is not { } reply) return false;
        _handbookPlantDataList = [.. reply.plants ?? []];
        _handbookTypeDataList = [.. reply.types ?? []];
        DispatchEvent(EVENT_GARDEN_HANDBOOK_UPDATE);
        return true;
    }

    // ---- rewards

    /// <summary>Claims the rewards of all levels between these two, and shows them after whatever else greets the player.</summary>
    public async Task<bool> GetGardenLevelUpReward(int oldLevel, int newLevel)
    {
        if (await Ask(new ReqGetGardenLevelUpReward()) is not { } reply) return false;
        // The window opens once the GUI is free, and isn't waited for. The two levels go only to
        // the window; the request doesn't carry them.
        GUIManager.Instance.WhenFree(() => GardenLevelUpView.Show(oldLevel, newLevel, reply.rewards)).Forget();
        return true;
    }

    public async Task<bool> GetPlantCollectionReward(string type)
    {
        if (!await Ask(new ReqGetPlantCollectionReward(type))) return false;
        // The reply is a bare success, so the flag is cleared here; otherwise CountNotices would
        // go on counting this reward.
        foreach (var entry in _handbookTypeDataList ?? []) if (entry.type == type) entry.HasReward = false;
        DispatchEvent(EVENT_GARDEN_HANDBOOK_UPDATE);
        return true;
    }

    public async Task<bool> GetPlantHandbookReward(string plantId)
    {
        if (await Ask(new ReqGetPlantHandbookReward(plantId)) is not { } reply) return false;
        ShowWon([new() { ItemId = QMConfig.ITEM_SUPERMONEY.ToInt(), ItemNum = reply.count }]);
        foreach (var entry in _handbookPlantDataList ?? []) if (entry.plantId == plantId) entry.HasReward = false;
        DispatchEvent(EVENT_GARDEN_HANDBOOK_UPDATE);
        return true;
    }

    public async Task<bool> GetGardenWeeklyReward()
    {
        if (!await Ask(new ReqGetGardenWeeklyReward())) return false;
        // CanClaimReward reads this status. Without a base record nothing is set, but the event is
        // still sent.
        _baseData?.rewardStatus = Gardening.HAMPER_TAKEN;
        DispatchEvent(EVENT_GARDEN_BASE_UPDATE);
        return true;
    }

    static void ShowWon(List<Player.StructIDNum> items) => ClaimRewardsView.Show(items);

    // ---- seeds and plants

    public Task<bool> SellSeed(string seedId, string parentTplId, int amount) => Ask(new ReqSellSeed(seedId, parentTplId, amount));

    public Task<bool> SellPlant(string gId) => Ask(new ReqSellPlant(gId));

    public Task<bool> UseSeed(string mapId, string itemId, string seedId, string parentTplId) =>
        Ask(new ReqUseSeed(mapId, itemId, seedId, parentTplId));

    public Task<bool> PutPlant(string gId, string mapId, string itemId, int position) => Ask(new ReqPutPlant(gId, mapId, itemId, position));

    public Task<bool> CultivatePlant(string gId) => Ask(new ReqCultivatePlant(gId));

    public Task<bool> PackUpPlant(string gId) => Ask(new ReqPackUpPlant(gId));

    /// <param name="resourceType">"item" for strong tea, "superMoney" for gems.</param>
    public async Task<bool> SpeedUpPlantCultivation(string gId, string resourceType)
    {
        if (IsPlantWaitingSpeedUp(gId)) return false;
        // Noted before sending, so that the mark is there if the push arrives before the reply. It
        // also blocks a second hurry of the same plant until _updateGardenPlant sees another
        // stage. A plant that GetPlantData doesn't find gets no mark, but the request still goes
        // out.
        if (GetPlantData(gId) is { } plant) (_dictCultivatingPlants ??= [])[gId] = plant.status;
        if (await Ask(new ReqSpeedUpPlantCultivation(gId, resourceType))) return true;
        // After a failure the mark has to go, or the plant would stay blocked with no new stage on
        // its way.
        _dictCultivatingPlants?.Remove(gId);
        return false;
    }

    /// <param name="reducedExp">The experience that the brambles had taken, to be shown as won back.</param>
    public async Task<bool> ExterminateBramble(string mapId, string itemId, int reducedExp)
    {
        if (await Ask(new ReqExterminateBramble(mapId, itemId)) is not { } reply) return false;
        List<Player.StructIDNum> won = [.. (reply.resItems ?? [])
            .Select(static item => new Player.StructIDNum { ItemId = item.itemId.ToInt(), ItemNum = item.count })];
        // Example: two reward items and a reducedExp of 30 give three entries; with 0 the
        // experience is left out, and with nothing won no window opens.
        if (reducedExp >= 1) won.Add(new() { ItemId = GardenExpItemId.ToInt(), ItemNum = reducedExp });
        if (won.Count > 0) ShowWon(won);
        return true;
    }

    /// <param name="parentTplId">The formula by which the seed is bred.</param>
    public Task<bool> GetHybridSeed(string parentTplId) => Ask(new ReqGetHybridSeed(parentTplId));

    // ---- fairies

    public Task<bool> CollectPollen(string gId, string idx) => Ask(new ReqCollectPollen(gId, idx));

    /// <param name="speedUpType">"superMoney" or "advertisement".</param>
    public Task<bool> SpeedUpFairyRest(string speedUpType) => Ask(new ReqSpeedUpFairyRest(speedUpType));
}
