namespace Town;

// What the player has met in rifts, and what the last chain was like.
public partial class ModuleRift
{
    const int TRIES = 3, BETWEEN_TRIES = 1000;

    List<RespCommon.RespRiftEventHistroy>? _riftEventHistoryList;
    List<RespCommon.RespRiftChainEventRewardStatus>? _riftChainEventRewardStatusList;
    RespCommon.RespRiftReport? _riftReport;

    void ForgetHistory() => (_riftEventHistoryList, _riftChainEventRewardStatusList, _riftReport) = (null, null, null);

    /// <summary>What is noted about an event; null while the player has not met it.</summary>
    public RespCommon.RespRiftEventHistroy? GetRiftEventHistory(string eventId) =>
        _riftEventHistoryList?.Find(known => known.eventId == eventId);

    static string NewKey(string eventId) => $"RiftEventNew_{moduleUser.userId}_{eventId}";

    /// <summary>Whether the player has not looked at it in the book yet.</summary>
    public bool GetRiftEventNew(string eventId) => Preferences.GetInt(NewKey(eventId)) == 1;

    public void SetRiftEventNew(string eventId, bool isNew)
    {
        Preferences.Set(NewKey(eventId), isNew ? 1 : 0);
        DispatchEvent(EVENT_RIFT_EVENT_HISTORY_UPDATE);
    }

    void _OnUpdateMapRiftEventHistory(JObject? data)
    {
        if (Json.Read<RespCommon.RespRiftEventHistroy>(data) is not { } news) return;
        if (GetRiftEventHistory(news.eventId) is not { } known)
        {
            (_riftEventHistoryList ??= []).Add(news);
            SetRiftEventNew(news.eventId, isNew: true);
        }
        else if (news.times != 0) known.times = news.times;
        else _riftEventHistoryList!.Remove(known);
        DispatchEvent(EVENT_RIFT_EVENT_HISTORY_UPDATE);
    }

    /// <summary>0 while the chain isn't complete, 1 while its reward waits, 2 when it was taken.</summary>
    public int GetChainEventRewardStatus(string typeId)
    {
        if (_riftChainEventRewardStatusList is not { } taken) return 0;
        if (taken.Exists(chain => chain.eventType == typeId)) return 2;
        var events =
            moduleTpl.GetRiftEventChaptersByTypeId(typeId).SelectMany(static id => moduleTpl.GetRiftEventChapterTpl(id)?.eventIds ?? []);
        return events.All(id => GetRiftEventHistory(id) is not null) ? 1 : 0;
    }

    public async Task<bool> GetChainEventRewards(string type)
    {
        if (!await moduleNet.SendOnceAsync(new ReqGetMapRiftEventTypeReward(type))) return false;
        _riftChainEventRewardStatusList?.Add(new() { eventType = type });
        DispatchEvent(EVENT_RIFT_CHAIN_EVENT_REWARD_UPDATE);
        return true;
    }

    // ---- the report

    public async Task<bool> GetMapRiftReport()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMapRiftReport()) is not { } reply) return false;
        _riftReport = reply;
        return true;
    }

    /// <summary>Returns the report, which is loaded once for each rift. Null if the server doesn't answer.</summary>
    public async Task<RespCommon.RespRiftReport?> GetRiftReport()
    {
        for (int i = 0; i < TRIES && _riftReport is null; i++)
        {
            if (i > 0) await Delay(BETWEEN_TRIES);
            if (_riftReport is null) await GetMapRiftReport();
        }
        return _riftReport;
    }
}
