namespace Town;

/// <summary>The state of a map's stacking game. The server keeps the score; the client only reports how each layer fell.</summary>
public sealed class FlyingCakeInfo
{
    public string mapId = "";
    public int score;

    /// <summary>See <see cref="FlyingCakeRules"/>.</summary>
    public int status;

    /// <summary>Extra lives used in this game, layers that still count double, and misses that will be forgiven.</summary>
    public int lifeTimes, doubleScore, revive;

    /// <summary>The target up to which rewards were claimed.</summary>
    public int targetScore;

    /// <summary>The score of all games together.</summary>
    public int totalScore;

    public bool IsRunning => status == FlyingCakeRules.RUNNING;
}

/// <summary>The stacking game (cake tower): its state on each map, and its requests to the server.</summary>
public sealed class ModuleFlyingCake : ModuleBase
{
    public const string EVENT_FLYINGCAKE_REWARD = nameof(EVENT_FLYINGCAKE_REWARD);

    readonly Dictionary<string, FlyingCakeInfo> _dicFlyingCakeInfo = [];

    static int Map => MapManager.CurMapId;

    public override void Init() => WatchState<RespCommon.RespFlyingCakeScoreInfo>(data =>
    {
        if (!_dicFlyingCakeInfo.TryGetValue($"{Map}", out var info)) return;
        info.score = data.score;
        info.totalScore = data.totalScore;
        info.targetScore = data.targetScore;
        DispatchEvent(EVENT_FLYINGCAKE_REWARD);
    });

    public override void ClearUserCache() => _dicFlyingCakeInfo.Clear();

    public override Task<bool> OnGameInit() => Load(new ReqFlyingCakeInfo(), reply =>
    {
        _dicFlyingCakeInfo.Clear();
        foreach (var game in reply?.list ?? [])
            _dicFlyingCakeInfo[game.mapId] = new()
            {
                mapId = game.mapId, status = game.status, score = game.score, totalScore = game.totalScore, targetScore = game.targetScore
            };
    });

    /// <summary>The game of the current map.</summary>
    public FlyingCakeInfo GetFlyingCakeData() => _dicFlyingCakeInfo.GetOrAdd($"{Map}");

    public Task<bool> FlyingCakeStart(string buinding_item_id) => moduleNet.SendOnceAsync(new ReqFlyingCakeStart(Map, buinding_item_id));

    /// <param name="result">See <see cref="FlyingCakeRules"/>.</param>
    /// <returns>Whether the game goes on; null if the server didn't answer.</returns>
    public async Task<bool?> FlyingCakePlay(string buinding_item_id, int result)
    {
        if (await moduleNet.SendAsync(new ReqFlyingCakePlay(Map, buinding_item_id, result)) is not { } reply) return null;
        var info = GetFlyingCakeData();
        info.score = reply.score;
        info.totalScore = reply.totalScore;
        StoreHelps(info, reply.info);
        return reply.status == FlyingCakeRules.RUNNING;
    }

    public async Task<bool> FlyingCakeUseItem(string buinding_item_id, string useItemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqFlyingCakeUseItem(Map, buinding_item_id, useItemId)) is not { } reply) return false;
        StoreHelps(GetFlyingCakeData(), reply);
        return true;
    }

    static void StoreHelps(FlyingCakeInfo info, RespCommon.RespFlyingCakeInfo? helps)
    {
        if (helps is not null)
        {
            info.lifeTimes = helps.lifeTimes;
            info.doubleScore = helps.doubleScore;
            info.revive = helps.revive;
        }
    }

    public async Task<bool> FlyingCakeGetTargetReward(string buinding_item_id)
    {
        if (await moduleNet.SendOnceAsync(new ReqFlyingCakeGetTargetReward(Map, buinding_item_id)) is not { } reply) return false;
        GetFlyingCakeData().targetScore = reply.targetScore;
        DispatchEvent(EVENT_FLYINGCAKE_REWARD);
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }
}
