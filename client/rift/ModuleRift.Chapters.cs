namespace Town;

// How many chains of rifts were finished, who was first, and the rewards for that.
public partial class ModuleRift
{
    /// <summary>How many names a milestone has room for.</summary>
    const int TOP = 5;
    const int BETWEEN_ASKS = 5;

    RespCommon.RespRiftEventRewardData? _riftEventRewardData;
    List<RespCommon.RespRiftTopFinishSelfData> _riftSelfTopFinishList = [];
    RespCommon.RespRiftFriendChapter? _riftFriendChapterData;
    Dictionary<int, RespCommon.RespRiftTopFinishPlayerData[]> _dictTopPlayerData = [];
    int _riftMaxChapter;
    bool _gettingGlobalReward;

    public int lastMaxChapterRequestTime;

    /// <summary>The station of the last chest taken in this chain; -1 before the first.</summary>
    public int rewardIdx => _rift.rewardIdx;

    /// <summary>How many chains the player has finished.</summary>
    public int finishChapterNum => _rift.finishChapterNum;

    [ForScripts] public int finishChapterTime => _rift.finishChapterTime;

    void ForgetChapters()
    {
        _riftEventRewardData = null;
        _riftFriendChapterData = null;
        _riftMaxChapter = 0;
        _gettingGlobalReward = false;
        _riftSelfTopFinishList = [];
        _dictTopPlayerData = [];
    }

    void StoreChapters(RespCommon.RespRiftEventRewardData? reply)
    {
        _riftEventRewardData = reply;
        _riftSelfTopFinishList = [.. reply?.topFinishList ?? []];
    }

    // ---- chests on the way

    /// <summary>Claims the chest of a station. Returns what was in it, or null if the server refused.</summary>
    public Task<RespGetCommonReward?> GetRiftChapterReward(int rewardIdx) =>
        moduleNet.SendOnceAsync(new ReqGetRiftChapterReward(rewardIdx));

    public int GetHighestClaimedChapterRewardNum() => _riftEventRewardData?.chapterReward ?? 0;

    public bool HasChapterStepReward(int chapter) => baseTpl.HasStep(chapter);

    /// <summary>The next finished chain whose chest waits; 0 when there is none.</summary>
    public int GetFirstChapterNumWithReward() => baseTpl.DueStep(finishChapterNum, GetHighestClaimedChapterRewardNum());

    public bool CanGetAnyRiftChapterReward() => GetFirstChapterNumWithReward() != 0;

    public async Task<bool> GetMapRiftFinishChapterReward(int chapter)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMapRiftFinishChapterReward(chapter)) is not { } reply) return false;
        _riftEventRewardData?.chapterReward = reply.chapterReward ?? chapter;
        DispatchEvent(EVENT_RIFT_MILESTONE_REWARD_UPDATE);
        return true;
    }

    // ---- milestones

    /// <summary>The first players at a milestone; null while they aren't loaded.</summary>
    public RespCommon.RespRiftTopFinishPlayerData[]? GetRiftMilestoneTopPlayerData(int chapter) =>
        _dictTopPlayerData.GetValueOrDefault(chapter);

    public int GetRiftMilestoneFinishedRewardChapterCount() => _dictTopPlayerData.Count;

    /// <summary>Whether the player can still claim what everybody gets for a milestone. Each milestone has its bit.</summary>
    public bool CanClaimRiftFirstFinishReward(int chapter) =>
        moduleTpl.GetRiftGlobalRewardTpl(chapter) is { index: var bit }
        && (bit >= Math.Min(moduleTpl.GetRiftGlobalRewardNum(), 32) || ((_riftEventRewardData?.globalFinish ?? 0) >> bit & 1) == 0);

    public async Task<bool> GetMapRiftFirstFinishReward(int chapter)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMapRiftFirstFinishReward(chapter)) is not { } reply) return false;
        Present(reply.rewards);
        _riftEventRewardData?.globalFinish = reply.globalFinish ?? _riftEventRewardData.globalFinish;
        DispatchEvent(EVENT_RIFT_MILESTONE_REWARD_UPDATE);
        return true;
    }

    static void Present(RespCommon.RewardsInfo? rewards) =>
        BagDataManager.Instance.OnMineOutput(rewards?.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);

    public async Task<bool> GetMapRiftTopFinishList(int chapter)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMapRiftTopFinishList(chapter)) is not { } reply) return false;
        _dictTopPlayerData[reply.chapter ?? chapter] = [.. (reply.list ?? []).OrderBy(static player => player.time)];
        DispatchEvent(EVENT_RIFT_MILESTONE_REWARD_UPDATE);
        return true;
    }

    /// <summary>Loads how far anybody has come, but only once in some seconds, however often the page is opened.</summary>
    public async Task<bool> GetMapRiftMaxChapter()
    {
        if (moduleNet.IsWaiting<ReqGetMapRiftMaxChapter>() || Now - lastMaxChapterRequestTime <= BETWEEN_ASKS) return false;
        lastMaxChapterRequestTime = Now;
        if (await moduleNet.SendAsync(new ReqGetMapRiftMaxChapter()) is not { } reply) return false;
        _riftMaxChapter = reply.riftMaxChapter;
        foreach (int chapter in moduleTpl.GetRiftGlobalRewardTpls().Select(static milestone => milestone.id.ToInt()))
            if (chapter <= _riftMaxChapter && !_dictTopPlayerData.ContainsKey(chapter)) GetMapRiftTopFinishList(chapter).Forget();
        return true;
    }

    /// <summary>Loads the list of a milestone that the player has just reached, if it had room for more names.</summary>
    void TryUpdateCurChapterTopFinishList()
    {
        if (_dictTopPlayerData.GetValueOrDefault(finishChapterNum) is { Length: >= TOP }
                || moduleTpl.GetRiftGlobalRewardTpl(finishChapterNum) is null)
            return;
        GetMapRiftTopFinishList(finishChapterNum).Forget();
    }

    // ---- one of the first

    void _OnUpdateMapRiftTopFinish(JObject? data)
    {
        if (Json.Read<RespCommon.RespRiftTopFinishSelfData>(data) is not { } news) return;
        if (_riftSelfTopFinishList.Find(entry => entry.chapter == news.chapter) is { } known)
        {
            known.finishTime = news.finishTime;
            known.status = news.status;
        }
        else
        {
            _riftSelfTopFinishList.Add(news);
            GetMapRiftTopFinishList(news.chapter).Forget();
        }
        DispatchEvent(EVENT_RIFT_MILESTONE_REWARD_UPDATE);
    }

    public bool CanGetAnyRiftGlobalReward() => _riftSelfTopFinishList.Exists(static entry => entry.HasReward);

    /// <summary>Claims the next reward for being one of the first at a milestone. Its window claims the one after it.</summary>
    public async Task TryGetRiftGlobalReward()
    {
        if (_gettingGlobalReward || _riftSelfTopFinishList.Find(static entry => entry.HasReward) is not { } entry) return;
        using (Meanwhile.On(on => _gettingGlobalReward = on)) await GetMapRiftTopFinishReward(entry.chapter);
    }

    public async Task<bool> GetMapRiftTopFinishReward(int chapter)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMapRiftTopFinishReward(chapter)) is not { } reply) return false;
        foreach (var entry in _riftSelfTopFinishList.Where(entry => entry.chapter == chapter)) entry.HasReward = false;
        RiftGlobalRewardView.Show(chapter, reply);
        return true;
    }

    // ---- a friend

    public RespCommon.RespRiftFriendChapter? GetRiftFriendChapterData() => _riftFriendChapterData;

    public async Task<bool> GetMapRiftFriendChapter()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMapRiftFriendChapter()) is not { } reply) return false;
        if (reply.playerId is { Length: > 0 }) _riftFriendChapterData = reply;
        return true;
    }

    // ---- what the buttons ask

    /// <summary>Whether a reward waits behind the button of the chains.</summary>
    public bool NeedNotifyAnyRiftChapterReward() =>
        moduleTpl.CanGetRiftMilestoneReward() || CanGetAnyRiftGlobalReward() || CanGetAnyRiftChapterReward();

    /// <summary>Whether everything in the chapter before this one was found. Its hints can be read then.</summary>
    public bool IsPrevChapterUnlocked(string chapterId) =>
        moduleTpl.GetRiftEventChapterTpl(chapterId.ToInt() - 1) is not { } before
        || before.eventIds.All(id => GetRiftEventHistory(id) is not null);
}
