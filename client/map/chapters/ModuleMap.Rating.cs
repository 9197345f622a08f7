namespace Town;

// How the player liked a map that has closed.
public partial class ModuleMap
{
    const int RATING_CATEGORIES = 4;

    Dictionary<string, Dictionary<int, int>>? _dictMapEvaluate;

    /// <param name="type">One of QMConfig.MAP_EVALUATE_TYPE_…</param>
    /// <param name="score">1 to 5.</param>
    public void SetMapEvaluate(string mapId, int type, int score)
    {
        _dictMapEvaluate ??= [];
        _dictMapEvaluate.GetOrAdd(mapId)[type] = score;
    }

    /// <summary>Forgets the stars of an unsent rating: each one begins without any.</summary>
    public void ForgetMapEvaluate(string mapId) => _dictMapEvaluate?.Remove(mapId);

    /// <summary>Whether every category has its stars.</summary>
    public bool GetSubmitStatus(string mapId) => _dictMapEvaluate?.GetValueOrDefault(mapId)?.Count >= RATING_CATEGORIES;

    /// <summary>Sends the rating and returns what all players think of the map; null if it was skipped or not answered.</summary>
    public async Task<RespMapEvaluateData?> SubmitMapEvaluate(string mapId, bool skip, string? desc)
    {
        if (moduleNet.IsWaiting<ReqSetMapScore>(ask => ask.mapId == mapId)) return null;
        if (skip)
        {
            await moduleNet.SendAsync(new ReqSetMapScore(mapId, skip: true));
            return null;
        }
        var scores = _dictMapEvaluate![mapId];
        return await moduleNet.SendAsync(new ReqSetMapScore(mapId,
            rewardScore: scores[QMConfig.MAP_EVALUATE_TYPE_PRIZE],
            imageScore: scores[QMConfig.MAP_EVALUATE_TYPE_IMAGE],
            storyScore: scores[QMConfig.MAP_EVALUATE_TYPE_STORY],
            difficultyScore: scores[QMConfig.MAP_EVALUATE_TYPE_DIFFICULTY],
            desc ?? ""));
    }

    /// <summary>Asks for a rating when one is due, at home only.</summary>
    /// <param name="mapId">Empty: the first map that is due.</param>
    public bool CheckMapEvaluatePop(string mapId) =>
        IsHomeMap()
        && (mapId == "" ? _dictMapInfo.Values.Any(OnCheckMapEvaluatePop) : GetMapInfo(mapId) is { } map && OnCheckMapEvaluatePop(map));

    public bool OnCheckMapEvaluatePop(RespCommon.MapInfo map)
    {
        if (map is not { isScore: 0, status: QMConfig.MAP_STATUS_DONE, isEnter: not 0 }) return false;
        if (moduleTpl.GetMapTpl(map.mapId) is not { evaluation: not 0 }) return false;
        if (Now >= map.endTime + Settings.MapScoreTime) return false;
        MapEvaluateView.Show(map.mapId);
        return true;
    }
}
