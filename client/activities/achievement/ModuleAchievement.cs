/*
 * Keeps the player's achievement records and turns server news about them into events and banners.
 * OnGameInit fills the records, and later news goes through _OnUpdateAchievementData, which stores
 * the count, tells listeners and queues a banner for each stage passed. What can be claimed isn't
 * stored: it follows from a record's curr and rewardIdx, compared with the stage tables.
 */
namespace Town;

/// <summary>What the player has reached for good: achievements, levels of the adventurer, and albums.</summary>
public sealed partial class ModuleAchievement : ModuleBase
{
    public const string EVENT_ACHIEVEMENT_UPDATE = nameof(EVENT_ACHIEVEMENT_UPDATE),
        EVENT_ADVENTURER_UPDATE = nameof(EVENT_ADVENTURER_UPDATE),
        EVENT_ACTIVITYILLUSTRATION_UPDATE = nameof(EVENT_ACTIVITYILLUSTRATION_UPDATE);

    readonly Dictionary<string, AchievementData> _achievements = [];

    public override void Init()
    {
        WatchState<RespAchievementUpdate>(_OnUpdateAchievementData);
        WatchState<RespActivityIllustrationUpdata>(_OnUpdataActivityIllustration);
        WatchState<RespAdventurerDataUpdate>(_OnUpdateAdventurerData);
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, CheckLater);
    }

    public override void OnDestroy()
    {
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_HIDE, CheckLater);
        base.OnDestroy();
    }

    /// <summary>
    /// All of this belongs to one player. A new per-player field has to be reset here as well, or
    /// the next player to sign in would see it.
    /// </summary>
    public override void ClearUserCache()
    {
        _achievements.Clear();
        _banners.Clear();
        _progress.Clear();
        _albums.Clear();
        _advLevelData = null;
        _claimed = null;
    }

    public override Task<bool> OnGameInit() => Load(
        For(new ReqGetAchievementData(), StoreAchievements),
        For(new ReqGetActivityIllustrationData(), StoreAlbums),
        For(new ReqGetAdventurerByOnlineData(), reply => _advLevelData = reply?.data),
        For(new ReqGetAdventurerData(), StoreAdventurer));

    void StoreAchievements(RespAchievementData? reply)
    {
        // Returns before the clear, so a missing reply leaves the known records in place.
        if (reply?.data is not { } all) return;
        _achievements.Clear();
        foreach (var record in all) _achievements[record.tplId] = record;
    }

    /// <summary>Loads the achievements from the server again.</summary>
    public async Task<bool> GetAsyncAchievementData()
    {
        var reply = await moduleNet.SendOnceAsync(new ReqGetAchievementData());
        StoreAchievements(reply);
        return reply is not null;
    }

    /// <summary>
    /// An unknown id gives a new record that isn't put into _achievements. Callers can read it
    /// without a null check, but changes to it are lost.
    /// </summary>
    public AchievementData GetAchievementData(string id) => _achievements.GetValueOrDefault(id) ?? new() { tplId = id };

    /// <summary>The stage that is to be reached or claimed next; null when all are claimed.</summary>
    TplAchievementStage? NextStage(string id) => moduleTpl.GetAchievementStageTplById(id, GetAchievementData(id).rewardIdx);

    /// <summary>
    /// Once all stages are claimed, NextStage is null, and a comparison with a null count is false.
    /// </summary>
    bool IsClaimable(TplAchievement row) => GetAchievementData(row.id).curr >= NextStage(row.id)?.count;

    /// <summary>The achievements to show: first those that can be claimed, then those that are going on, then finished ones.
    /// Some stay a secret until their first stage is reached.</summary>
    public List<TplAchievement> GetShowAchievementList()
    {
        // The numbers are the sort order. Finished ones all get 0 as their second key, and as the
        // sort is stable, they keep the order of the table.
        const int CLAIMABLE = 0, GOING_ON = 1, DONE = 2;
        return
        [
            .. from row in moduleTpl.achievementTpls
               where moduleTpl.GetAchievementStageTplList(row.id) is not []
               let order = NextStage(row.id) is null ? DONE : IsClaimable(row) ? CLAIMABLE : GOING_ON
               where order != GOING_ON || row.hide == 0 || StageOf(row.id, GetAchievementData(row.id).curr) > 1
               orderby order, order == DONE ? 0 : row.sort
               select row
        ];
    }

    static int StageOf(string id, long curr) => moduleTpl.GetAchievementStageTplByCurr(id.ToInt(), curr);

    /// <summary>Whether any achievement can be claimed.</summary>
    public bool GetRewardStatus() => Array.Exists(moduleTpl.achievementTpls, IsClaimable);

    public Task<bool> GetAchievementReward(string tplId) => this.Claim(new ReqGetAchievementReward(tplId), reply =>
    {
        // Moving rewardIdx on makes NextStage look for the stage after the claimed one.
        if (_achievements.TryGetValue(tplId, out var record)) record.rewardIdx = reply.rewardIdx;
        return reply.rewards;
    }, EVENT_ACHIEVEMENT_UPDATE);

    void _OnUpdateAchievementData(JObject? body)
    {
        if (Json.Read<RespAchievementUpdate>(body)?.data is not { } news) return;
        var record = _achievements.GetOrAdd(news.tplId, _ => new() { tplId = news.tplId });
        // Read before the new count overwrites it; otherwise both ends of the banner loop would be
        // equal and no banner would come.
        long before = record.curr;
        record.curr = news.curr;
        DispatchEvent(EVENT_ACHIEVEMENT_UPDATE);
        // The record and the event don't depend on the building; only the banners do.
        if (moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), $"{QMConfig.BUILDING_ID_ACHIEVEMENT}"))
            OnCheckAchievementDone(record, before);
    }

    /// <summary>Shows a banner for every stage that has just been reached, one after the other.</summary>
    public void OnCheckAchievementDone(AchievementData data, long oldCurr)
    {
        // Going from stage 1 to 3 passes stages 1 and 2, so achievement 12 queues 1201 and 1202.
        // An unchanged stage queues nothing.
        for (int stage = StageOf(data.tplId, oldCurr); stage < StageOf(data.tplId, data.curr); stage++)
        {
            string id = $"{data.tplId.ToInt() * 100 + stage}";
            _banners.Enqueue(gone => AchievementWindowView.Show(id, gone));
        }
        CheckAchievementDone();
    }
}
