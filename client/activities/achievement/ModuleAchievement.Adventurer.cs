namespace Town;

// The adventurer's levels, which are buttons on a coat, and the chests on the way to each.
public sealed partial class ModuleAchievement
{
    /// <summary>Whether the adventurer's window is open, which shows new chests by itself.</summary>
    public bool isAdvShow;

    readonly Dictionary<string, AdventurerTplData> _progress = [];

    /// <summary>The level and the points; null until the server has sent them.</summary>
    AdventurerLevelData? _advLevelData;

    /// <summary>The last chest that was claimed before others were opened on the screen; null if none were.</summary>
    int? _claimed;

    void StoreAdventurer(RespAdventurerData? reply)
    {
        if (reply?.data is not { } news) return;
        foreach (var record in news.list ?? []) _progress[record.tplId] = record;
        if (_advLevelData is not null)
        {
            _advLevelData.level = news.level;
            _advLevelData.exp = news.exp;
        }
    }

    public async Task<bool> GetAdventurerListData()
    {
        var reply = await moduleNet.SendOnceAsync(new ReqGetAdventurerData());
        StoreAdventurer(reply);
        return reply is not null;
    }

    public AdventurerLevelData GetAdvLevelData() => _advLevelData ?? new();

    public AdventurerTplData GetAdvData(string id) => _progress.GetValueOrDefault(id) ?? new() { tplId = id };

    public bool IsReached(TplAdventurerTarget target) => GetAdvData(target.advId).curr >= target.count;

    /// <summary>All targets, those still to be reached first.</summary>
    public List<TplAdventurerTarget> GetAdventurerDataList() =>
        [.. moduleTpl.adventurerTarget.OrderBy(IsReached).ThenBy(static target => target.order)];

    /// <summary>The chest that can be opened next.</summary>
    public AdventurerChests.Chest? NextChest => _advLevelData is { } player ? moduleTpl.GetNextChest(player, player.rewardIdx) : null;

    /// <summary>The id of that chest, or for "realIndex" its place among those of its level; -1 if there is none.</summary>
    public int GetNextRewardIdx(string type) =>
        NextChest is not { } chest ? -1 : type == "realIndex" ? chest.Place : chest.Id.ToInt();

    /// <summary>The level of the last chest that was opened.</summary>
    [ForScripts] public int GetLevelByCurrRewardIdx() => _advLevelData switch
    {
        null => int.MaxValue,
        { rewardIdx: 0 } => 1,
        var player => Array.Find(moduleTpl.adventurerLevel, row => row.rewardList.Contains($"{player.rewardIdx}"))?.level.ToInt()
            ?? player.level
    };

    /// <summary>Whether the player has the points for a chest.</summary>
    /// <param name="curLevelMaxRewardId">The last chest of its level. It makes no difference, as each level begins with no points.</param>
    [ForScripts] public bool CanReward(int level, int rewardIdx, string curLevelMaxRewardId) =>
        _advLevelData is { } player && AdventurerChests.IsReached(player, level, moduleTpl.GetAdventurerRewardTpl(rewardIdx));

    public bool GetHasAdvReward() => GetNextRewardIdx("") >= 0;

    /// <summary>Counts the next chest as opened, as it has been on the screen. The server is asked once for all of them.</summary>
    public void SetAdvRewardId()
    {
        if (GetNextRewardIdx("") is not (>= 0 and var chest)) return;
        _claimed ??= _advLevelData!.rewardIdx;
        _advLevelData!.rewardIdx = chest;
    }

    /// <summary>Whether chests were opened on the screen that the server hasn't been asked for yet.</summary>
    public bool HasOpenedChests => _claimed is not null;

    /// <summary>Claims the chests that were opened on the screen. If that fails, asks the server which are claimed, as it may have paid
    /// although its answer was lost.</summary>
    public async Task<bool> GetAdventurerReward()
    {
        int before = _claimed ?? GetAdvLevelData().rewardIdx;
        _claimed = null;
        var net = moduleNet;
        var reply = await net.SendOnceAsync(new ReqGetAdventurerReward());
        int taken = reply?.rewardIdx ?? (await net.SendOnceAsync(new ReqGetAdventurerByOnlineData()))?.data?.rewardIdx ?? before;
        _advLevelData?.rewardIdx = taken;
        _claimed = null; // what was opened meanwhile is among these chests, or opens again
        DispatchEvent(EVENT_ADVENTURER_UPDATE);
        return reply is not null;
    }

    /// <summary>Takes over new points. The server sends them for each target that is reached.</summary>
    void _OnUpdateAdventurerData(JObject? body)
    {
        if (Json.Read<RespAdventurerDataUpdate>(body)?.data is not { } news) return;
        var player = _advLevelData ??= new();
        bool mayPop = !StoryDataManager.Instance.IsCurrentStoryPlaying();
        if (news.level > player.level && mayPop) GUIManager.Instance.WhenFree(() => AdventureLevelUpView.Show(news.level)).Forget();
        else if (mayPop && !isAdvShow
                && moduleTpl.GetAdventurerLevelTpl(news.level)
                    ?.rewardList.LastOrDefault(id => Score(id) is var score && score > player.exp && score <= news.exp) is { } chest)
            GUIManager.Instance.WhenFree(() => { if (GetAdvLevelData().rewardIdx < chest.ToInt()) AdventureRewardView.Show(chest); }).Forget();
        player.level = news.level;
        player.exp = news.exp;
        _progress[news.tplId] = new() { tplId = news.tplId, curr = news.curr };
        _banners.Enqueue(gone => AdventureWindowView.Show(news.tplId, gone));
        CheckAchievementDone();
        DispatchEvent(EVENT_ADVENTURER_UPDATE);

        static int Score(string id) => moduleTpl.GetAdventurerRewardTpl(id)?.score ?? 0;
    }
}
