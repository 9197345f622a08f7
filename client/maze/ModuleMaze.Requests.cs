/*
 * Sends the maze's requests and stores what comes back. Without a reply a request method returns
 * false and leaves the module's state alone; otherwise new data is stored before its event is
 * raised, so that listeners read the new values. _GetMazeData and _GetTaskMazeData run side by
 * side when a run loads, and both must succeed. FinishMazeMap leads through _CreateMazeMap either
 * to EnterMap or home.
 */
namespace Town;

// What the player does in the maze.
public sealed partial class ModuleMaze
{
    async Task<bool> _GetMazeData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMazeData()) is not { } reply) return false;
        _goodsIds = reply.goodsIds;
        _refreshTime = reply.refreshTime;
        _CreateMazeMap(reply.mapId, reply.resourceRandom, reply.resourceRandom0, reply.time);
        DispatchEvent(EVENT_MAZE_GOODS_UPDATE);
        return true;
    }

    async Task<bool> _GetTaskMazeData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetTaskMazeData()) is not { } reply) return false;
        StoreTask(reply.data);
        return true;
    }

    /// <summary>Takes the player to their map of the maze. After the last one, the maze begins again.</summary>
    public void EnterMap() => Enter().Forget();

    async Task Enter()
    {
        // A known map needs no request. The reply can still leave _mapId empty, hence the second
        // check.
        if (_mapId == "" && !await _GetMazeData()) return;
        if (_mapId != "" && _mapId != moduleMap.curMapId) moduleMap.SwitchMap(_mapId, force: false);
    }

    public async Task<bool> FinishMazeMap()
    {
        if (await moduleNet.SendOnceAsync(new ReqFinishMazeMap()) is not { } reply) return false;
        // If the map or its time differs, this deletes the finished map's file before the next one
        // is saved.
        _CreateMazeMap(reply.mapId, reply.resourceRandom, reply.resourceRandom0, reply.time);
        if (_mapId == "") moduleMap.SwitchMap(moduleTpl.GetHomeMapId(), force: false);
        else EnterMap();
        return true;
    }

    static void Present(RespCommon.RewardsInfo? rewards) =>
        BagDataManager.Instance.OnMineOutput(new RespGetCommonReward { rewards = rewards ?? new() }.AsPlayerDropOut(),
            QMConfig.MAPITEM_TYPE_ITEM, null);

    public async Task<bool> BuyMazeGoods(int index, string goodsId)
    {
        if (await moduleNet.SendOnceAsync(new ReqBuyMazeGoods(index, goodsId)) is not { } reply) return false;
        SoundManager.Instance.PlayEffect("till");
        Present(reply.rewards);
        // Shop items compare this array by reference to notice a new list, so replace it rather
        // than editing it.
        _goodsIds = reply.goodsIds;
        DispatchEvent(EVENT_MAZE_GOODS_UPDATE, index);
        return true;
    }

    public async Task<bool> RefreshMazeGoods(bool useItem)
    {
        if (await moduleNet.SendOnceAsync(new ReqRefreshMazeGoods(useItem)) is not { } reply) return false;
        StoreGoods(reply);
        return true;
    }

    public Task<bool> GetTaskMazeReward() => Claim(static taskId => new ReqGetTaskMazeReward(taskId));

    public Task<bool> GetTaskMazeSubReward() => Claim(static taskId => new ReqGetTaskMazeSubReward(taskId));

    async Task<bool> Claim(Func<string, Request<RespGetCommonReward>> request)
    {
        // Without a loaded maze row no request is sent. The goal's state isn't changed here but in
        // StoreTask.
        if (_tpl is not { } maze || await moduleNet.SendOnceAsync(request(maze.taskId)) is not { } reply) return false;
        Present(reply.rewards);
        return true;
    }

    public async Task<bool> GetMazeExclusiveItemReward()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMazeExclusiveItemReward()) is not { } reply) return false;
        Present(reply.rewards);
        // Cleared only after a reply, so the items of a failed claim stay listed.
        _exclusiveItems.Clear();
        return true;
    }
}
