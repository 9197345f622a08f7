namespace Town;

// Requests to the server. Nothing changes here before the answer.
public partial class ModuleMapBuilding
{
    const int OTHER_REWARDS = 6;

    /// <summary>Claims a reward for having many parts of a building.</summary>
    public async Task<bool> GetBuildingPartUnlockReward(string buildingId, int index)
    {
        if (await moduleNet.SendAsync(new ReqGetBuildingPartUnlockReward(buildingId, index)) is not { } reply) return false;
        _dictBuildPartUnlockReward[buildingId] = reply.rewardProcess;
        DispatchEvent(EVENT_BUILD_PART_UNLOCK_REWARD_CHANGE);
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), OTHER_REWARDS, null);
        return true;
    }

    /// <summary>Puts parts at places; the two lists belong together entry by entry.</summary>
    public async Task<bool> SetBuildingPart(string buildingId, string[] placeIds, string[] partIds)
    {
        if (!await moduleNet.SendAsync(new ReqSetBuildingPart(buildingId, placeIds, partIds))) return false;
        var places = PlacesOf(buildingId);
        foreach (var (place, part) in placeIds.Zip(partIds)) places[place] = part;
        DispatchEvent(EVENT_BUILD_PLACE_CHANGE);
        return true;
    }

    [ForScripts] public async Task<bool> _BuildBuildingPart(string partId, int stage) =>
        await moduleNet.SendAsync(new ReqBuildBuildingPart(partId, stage));

    /// <summary>Strikes the tree of the felling game. Returns false if the server refuses, or still works on the same request.</summary>
    public async Task<bool> Lumber(int mapId, int itemId, int toolIdx, string toolId, int dmgIdx)
    {
        if (await moduleNet.SendOnceAsync(new ReqLumber(mapId, itemId, toolIdx, toolId, dmgIdx)) is not { } reward) return false;
        if (reward.AsPlayerDropOut() is { ItemDrops.Count: > 0 } drop) BagDataManager.Instance.OnMineOutput(drop, OTHER_REWARDS, null);
        TimerManager.Instance.DelayCallFunc(static _ => EventManager.Instance.PostEvent(EventConfig.PLAYER_POWER_CHANGE), 0.3f);
        return true;
    }
}
