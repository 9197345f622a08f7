namespace Town;

// Puzzles that the player solves over many visits: lines drawn in one stroke, and torn pictures.
public partial class ModuleUser
{
    /// <summary>Puzzles to be drawn in one stroke, by map, then by the object that holds them.</summary>
    readonly Dictionary<string, Dictionary<string, RespCommon.OneStrokeData>> _oneStrokes = [];
    readonly Dictionary<string, RespCommon.PictureData> _pictures = [];

    // ---- one stroke, always on the current map

    RespCommon.OneStrokeData? OneStroke(string itemId) => _oneStrokes.GetValueOrDefault(moduleMap.curMapId)?.GetValueOrDefault(itemId);

    /// <summary>The level that the player has reached; below 0 when the puzzle is solved.</summary>
    public int GetOneStrokeLevel(string itemId) => OneStroke(itemId)?.idx ?? 0;

    public Dictionary<string, int> GetOneStrokeRewardStatus(string itemId) => OneStroke(itemId)?.rewardStatus ?? [];

    public bool HasGotOneStrokeReward(string itemId, string rewardId) => GetOneStrokeRewardStatus(itemId).GetValueOrDefault(rewardId) == 1;

    /// <summary>Whether it is solved and every reward has been taken.</summary>
    public bool HasFinishOneStroke(string itemId, TplOneStroke? tplOneStroke = null)
    {
        if (GetOneStrokeLevel(itemId) >= 0) return false;
        tplOneStroke ??= moduleTpl.GetOneStrokeTpl(moduleTpl.GetMapBuildingParamTpl(moduleMap.GetMapItem(itemId)?.resourceId)?.strokeId);
        return moduleTpl.GetOneStrokeRewardLib(tplOneStroke?.rewardLibId ?? "")?.All(reward => HasGotOneStrokeReward(itemId, reward.id))
            ?? true;
    }

    public async Task<bool> SubmitOneStrokeData(string itemId)
    {
        string mapId = moduleMap.curMapId;
        var rewardStatus = GetOneStrokeRewardStatus(itemId);
        if (await moduleNet.SendAsync(new ReqSubmitOneStrokeData(mapId, itemId)) is not { } reply) return false;
        Keep(new RespCommon.OneStrokeData { mapId = mapId, itemId = itemId, idx = reply.idx, rewardStatus = rewardStatus });
        return true;
    }

    /// <param name="list">What the player wants instead of goods of which there are too many already.</param>
    public async Task<RespGetCommonReward?> GetOneStrokeReward(string itemId, string rewardId, IEnumerable<TplReproductionConversion>? list)
    {
        var convertRewards = new Dictionary<string, int>();
        foreach (var row in list ?? []) convertRewards[row.resourceId] = row.resourceType;
        string mapId = moduleMap.curMapId;
        int idx = GetOneStrokeLevel(itemId);
        var rewardStatus = GetOneStrokeRewardStatus(itemId);
        if (await moduleNet.SendAsync(new ReqGetOneStrokeReward(mapId, itemId, rewardId, convertRewards)) is not { } reply) return null;
        rewardStatus[rewardId] = 1;
        Keep(new RespCommon.OneStrokeData { mapId = mapId, itemId = itemId, idx = idx, rewardStatus = rewardStatus });
        if (HasFinishOneStroke(itemId)) DispatchEvent(EVENT_ONESTROKE_STAGECLEAR, itemId);
        return reply;
    }

    void Keep(RespCommon.OneStrokeData puzzle)
    {
        _oneStrokes.GetOrAdd(puzzle.mapId)[puzzle.itemId] = puzzle;
    }

    // ---- pictures

    public RespCommon.PictureData? GetPictureData(string pictureId) => _pictures.GetValueOrDefault(pictureId);

    public async Task<bool> InitPicture(string pictureId)
    {
        if (await moduleNet.SendAsync(new ReqInitPicture(pictureId)) is not { } reply) return false;
        if (reply.data is { } picture) Update(picture);
        return true;
    }

    public async Task<RespPutFragmentIn?> PutFragment(string pictureId, int fragmentIndex, int positionIndex)
    {
        if (await moduleNet.SendAsync(new ReqPutFragmentIn(pictureId, fragmentIndex, positionIndex)) is not { } reply) return null;
        if (GetPictureData(pictureId) is not { } picture) return reply;
        picture.process = reply.process;
        picture.fragments = reply.fragments;
        Keep(picture);
        bool isWhole = picture.process.Index().All(static slot => slot.Item == slot.Index + 1);
        picture.status = isWhole ? RespCommon.PictureData.WHOLE : RespCommon.PictureData.TORN;
        DispatchEvent(EVENT_PICTURE_UPDATE, pictureId);
        return reply;
    }

    /// <summary>Takes over a picture that has changed. Pieces that were found aren't kept in the bag but with their picture.</summary>
    void _OnPictureUpdate(JObject? body)
    {
        if (Json.Read<RespCommon.PictureData>(body?["data"]) is { } picture) Update(picture);
    }

    void Update(RespCommon.PictureData picture)
    {
        Keep(picture);
        DispatchEvent(EVENT_PICTURE_UPDATE, picture.pictureId);
    }

    /// <summary>Stores a picture. A fragment that has its place is no longer in the player's hand.</summary>
    void Keep(RespCommon.PictureData picture)
    {
        picture.fragments = [.. picture.fragments.Where(fragment => !picture.process.Contains(fragment))];
        _pictures[picture.pictureId] = picture;
    }
}
