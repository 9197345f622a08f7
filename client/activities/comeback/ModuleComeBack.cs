/*
 * Keeps the server's data about a returning player's week and answers what can be shown, claimed
 * or bought. The data is loaded at game start; after that, pushes and the replies to claims change
 * it in place, and EVENT_COMEBACK_UPDATE tells the views to read it again. Most answers rest on
 * IsComeBack, which needs both the data and its table row. The status of the chest decides between
 * the letter and the window with the gifts.
 */
namespace Town;

/// <summary>The week of a player who was away for long: a letter with a chest, days, tasks and packs.
/// The server decides who gets one.</summary>
public sealed class ModuleComeBack : ModuleBase
{
    public const string EVENT_COMEBACK_UPDATE = nameof(EVENT_COMEBACK_UPDATE);

    /// <summary>
    /// Null means that there is no week: Row is then null too, and GetRemainTime gives 0.
    /// </summary>
    RespComeBackData? _comeBackData;

    /// <summary>Whether the letter was shown since the map was loaded, so that it doesn't come again as soon as it is closed.</summary>
    bool _isLetterShown;

    public override void Init()
    {
        WatchState<RespComeBackData>(StoreNews);
        WatchState<UpdateTaskList>(StoreTask);
        // Entering a map lets an unopened letter come once more.
        WatchEvent(moduleMap, ModuleMap.EVENT_MAP_ENTER, (_, _) => _isLetterShown = false);
    }

    public override void ClearUserCache() => (_comeBackData, _isLetterShown) = (null, false);

    public override Task<bool> OnGameInit() => Load(new ReqGetComeBackData(), reply => _comeBackData = reply);

    /// <summary>Takes over what has changed. A number of -1 is unchanged.</summary>
    void StoreNews(RespComeBackData news)
    {
        // News only changes what was loaded. Without a first load there is nothing to merge it
        // into, and it is dropped.
        if (_comeBackData is not { } data) return;
        if (news.comeBackId is { Length: > 0 }) data.comeBackId = news.comeBackId;
        if (news.startTime >= 0) data.startTime = news.startTime;
        if (news.chestStatus >= 0) data.chestStatus = news.chestStatus;
        if (news.score >= 0) data.score = news.score;
        if (news.scoreRewardsIdx >= 0)
        {
            data.scoreRewardsIdx = news.scoreRewardsIdx;
            // Goes with each change of scoreRewardsIdx, here and after a claim, as a mark on the
            // data that the index is new.
            data.needCalculate = true;
        }
        if (news.giftSignDay >= 0) data.giftSignDay = news.giftSignDay;
        if (news.giftSignStatus >= 0) data.giftSignStatus = news.giftSignStatus;
        data.giftList = news.giftList ?? data.giftList;
        DispatchEvent(EVENT_COMEBACK_UPDATE);
    }

    void StoreTask(UpdateTaskList push)
    {
        if (push.data is not { } news || GetTaskData(news.taskSubId) is not { } task) return;
        task.status = news.status;
        task.current = news.current;
        DispatchEvent(EVENT_COMEBACK_UPDATE);
    }

    public RespComeBackData? GetComeBackData() => _comeBackData;

    TplComeBackBase? Row => _comeBackData is { comeBackId: { Length: > 0 } id } ? moduleTpl.GetComeBackBaseTpl(id) : null;

    /// <summary>The seconds that are left of the week; 0 or less once it is over.</summary>
    public int GetRemainTime() => Row is { } row ? _comeBackData!.startTime + row.durationDay * DAY - Now : 0;

    public bool IsComeBack() => GetRemainTime() > 0;

    /// <summary>Whether the window with the gifts can be shown. The letter comes first.</summary>
    public bool CanShowFuncView() => IsComeBack() && _comeBackData!.chestStatus != 0;

    public bool CheckComeBack()
    {
        // A chestStatus of 0 means that the letter's chest is still unclaimed. The result tells
        // the caller whether the letter was opened.
        if (!IsComeBack() || _comeBackData!.chestStatus != 0 || _isLetterShown) return false;
        _isLetterShown = true;
        ComeBackView.Show();
        return true;
    }

    public bool CanGetReward()
    {
        if (!IsComeBack() || _comeBackData is not { } data) return false;
        // Any one of three is enough: today's gift is open, a reached score is unclaimed, or a
        // task is done but not yet claimed. Row can't be null after IsComeBack.
        return data.giftSignStatus == 0
            || Row!.rewardScores.Where((score, i) => data.score >= score && data.GetScoreRewardStatus(data.comeBackId, i) == 0).Any()
            || Array.Exists(data.taskList ?? [], static task => task.status == TaskState.DONE);
    }

    /// <summary>The packs that can still be bought, each with how often that is.</summary>
    public List<TplComeBackGift> GetComeBackGiftTplList()
    {
        var gifts = moduleTpl.GetComeBackGiftTplList(_comeBackData?.comeBackId ?? "");
        if (!IsComeBack()) return gifts;
        // What was bought is taken off the row's own count: with buyTimes 3 and one bought, 2
        // remain. At 0 the pack drops out below.
        foreach (var bought in _comeBackData!.giftList ?? [])
            foreach (var gift in gifts.Where(gift => gift.id == bought.giftId)) gift.buyTimes -= bought.buyTimes;
        gifts.RemoveAll(static gift => gift.buyTimes <= 0);
        return gifts;
    }

    /// <summary>
    /// Tasks without a table row are left out. The sort is stable, so tasks of one type keep the
    /// order of the server's list.
    /// </summary>
    public List<TplComeBackTask> GetDoingTaskList() =>
        [.. (_comeBackData?.taskList ?? [])
            .Select(static task => moduleTpl.GetComeBackTaskTpl(task.taskSubId)).OfType<TplComeBackTask>()
            .OrderBy(static row => row.type)];

    public RespCommon.TaskSubData? GetTaskData(string taskSubId) =>
        Array.Find(_comeBackData?.taskList ?? [], task => task.taskSubId == taskSubId);

    // ---- claims

    public Task<bool> GetComeBackFreeGift() => Claim(new ReqGetComeBackFreeGift(), static (data, reply) =>
    {
        data.chestStatus = reply.chestStatus;
        return reply.rewards;
    });

    public Task<bool> GetComeBackGiftSign() => Claim(new ReqGetComeBackGiftSign(), static (data, reply) =>
    {
        data.giftSignStatus = reply.giftSignStatus;
        return reply.rewards;
    });

    public Task<bool> GetComeBackScoreRewards(int index) => Claim(new ReqGetComeBackScoreRewards(index), static (data, reply) =>
    {
        data.scoreRewardsIdx = reply.scoreRewardsIdx;
        data.needCalculate = true;
        return reply.rewards;
    });

    /// <summary>Claims the reward of a task. Another task may follow in its place.</summary>
    public Task<bool> GetComeBackTaskRewards(string taskSubId) => Claim(new ReqGetComeBackTaskRewards(taskSubId), (data, reply) =>
    {
        if (GetTaskData(taskSubId) is { } task)
        {
            // The next task takes over the same record, so it keeps its place in the list, with
            // its progress back at 0. From then on the old id finds nothing. Without a new id, the
            // task is over.
            if (reply.taskSubId is { Length: > 0 } next && next != taskSubId)
            {
                task.taskSubId = next;
                task.status = reply.status;
                task.current = 0;
            }
            else task.status = TaskState.OVER;
        }
        data.score = reply.score;
        return reply.rewards;
    });

    public Task<bool> BuyComeBackGift(string giftId) => Claim(new ReqBuyComeBackGift(giftId), (data, reply) =>
    {
        // The reply's number replaces the stored one and isn't added to it. A first purchase has
        // no entry yet, so one is appended.
        if (Array.Find(data.giftList ?? [], gift => gift.giftId == giftId) is { } bought) bought.buyTimes = reply.buyTimes;
        else data.giftList = [.. data.giftList ?? [], new() { giftId = giftId, buyTimes = reply.buyTimes }];
        return reply.rewards;
    });

    /// <summary>
    /// Shared by the claims above: each passes only how its reply changes the data and which
    /// rewards it holds. If the data was cleared while the request was under way, nothing is
    /// changed and no rewards are passed on.
    /// </summary>
    Task<bool> Claim<T>(Request<T> request, Func<RespComeBackData, T, RespCommon.RewardsInfo?> take) where T : class =>
        this.Claim(request, reply => _comeBackData is { } data ? take(data, reply) : null, EVENT_COMEBACK_UPDATE);
}
