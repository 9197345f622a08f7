namespace Town;

// Albums: the buildings that an activity can bring. A full one has a prize.
public sealed partial class ModuleAchievement
{
    /// <summary>The albums by activity, in the order in which the server named them.</summary>
    readonly Dictionary<string, ActivityIllustrationData> _albums = [];

    void StoreAlbums(RespActivityIllustrationData? reply)
    {
        if (reply?.data is not { } all) return;
        _albums.Clear();
        foreach (var album in all) _albums[album.tplId] = album;
    }

    void _OnUpdataActivityIllustration(JObject? body)
    {
        if (Json.Read<RespActivityIllustrationUpdata>(body)?.data is not { } news) return;
        var album = _albums.GetOrAdd(news.tplId, _ => new() { tplId = news.tplId, libList = [] });
        if (news.libId != "" && !album.libList.Contains(news.libId)) album.libList = [.. album.libList, news.libId];
        DispatchEvent(EVENT_ACTIVITYILLUSTRATION_UPDATE);
    }

    /// <summary>All albums, those whose activity is running first.</summary>
    public List<string> GetActivityIllustrationIdList() =>
        [.. _albums.Keys.OrderBy(static id => moduleActivity.GetOperationScheduleDataByActId(id) is null)];

    /// <summary>The entries that the player has.</summary>
    public string[] GetActivityIllustrationLib(string id) => _albums.GetValueOrDefault(id)?.libList ?? [];

    /// <summary>All entries, those that the player has first.</summary>
    public List<TplActivityIllustrationLib> GetSortActivityIllustrationLibList(string id) =>
        [.. moduleTpl.GetActivityIllustrationStageList(id).OrderByDescending(entry => GetActivityIllustrationLib(id).Contains(entry.id))];

    /// <summary>The status of an album: 0 until its prize is claimed.</summary>
    public int GetActivityIllustrationStatus(string id) => _albums.GetValueOrDefault(id)?.status ?? 0;

    /// <summary>Whether an album is full and its prize still to be claimed.</summary>
    public bool IsAlbumClaimable(string id) =>
        GetActivityIllustrationStatus(id) == 0 && moduleTpl.GetActivityIllustrationStageList(id) is { Length: > 0 } entries
        && GetActivityIllustrationLib(id).Length == entries.Length;

    public bool GetHasIllustrationReward() => _albums.Keys.Any(IsAlbumClaimable);

    /// <summary>Whether the player has won this building in this activity.</summary>
    public bool IsInAlbum(string actId, string buildingId) =>
        GetActivityIllustrationLib(actId).Any(entry => moduleTpl.GetActivityIllustrationStageTpl(entry)?.IsTargetId(buildingId) == true);

    public Task<bool> GetActivityIllustrationReward(string tplId) => this.Claim(new ReqGetActivityIllustrationReward(tplId), reply =>
    {
        if (_albums.TryGetValue(tplId, out var album)) album.status = reply.status;
        return reply.rewards;
    }, EVENT_ACTIVITYILLUSTRATION_UPDATE);
}
