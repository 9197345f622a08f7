namespace Town;

// What the player has seen and read in this season. It is kept on this machine, apart from what is asked only once.
public partial class ModuleGuildAct
{
    const string START = "GuildActActivityStartHudViewed", SHOP = "GuildActShopRefreshHudViewed", CHECKED = "checkJoinAct";

    /// <summary>The number noted under a key; null if there is none, or if it belongs to another season.</summary>
    int? Noted(string key, bool anySeason = false) =>
        _scheduleInfo is { } schedule && UtilsFunc.GetString(key).Split('|') is [var season, var value]
        && (anySeason || season == schedule.scheduleId) && int.TryParse(value, out int number) ? number : null;

    void Note(string key, int value)
    {
        if (_scheduleInfo is { } schedule) UtilsFunc.SetString(key, $"{schedule.scheduleId}|{value}");
    }

    // ---- signs

    public bool IsStartHudVisible() => GetSeasonStatus() == SeasonStatus.Active && !_IsActStartHudViewed();

    bool _IsActStartHudViewed() => _scheduleInfo is null || Noted(START) == GetActIndex();

    public void ResetStartHud()
    {
        if (_IsActStartHudViewed()) return;
        Note(START, GetActIndex());
        DispatchEvent(EVENT_GUILD_ACT_HUD_CHANGE);
    }

    /// <summary>Whether the shop has new goods that the player hasn't seen, as it does with every season.</summary>
    public bool IsShopHudVisible() => _scheduleInfo is { } schedule && UtilsFunc.GetString(SHOP) != schedule.scheduleId;

    public void ResetShopHud()
    {
        if (!IsShopHudVisible()) return;
        UtilsFunc.SetString(SHOP, _scheduleInfo!.scheduleId);
        DispatchEvent(EVENT_GUILD_ACT_HUD_CHANGE);
    }

    /// <summary>Whether the player has gone through the results and rewards of that kind.</summary>
    public bool HasSettled(RewardType type) => Noted($"GuildActSettleStatus_{type}") == GetActIndex();

    public void SetSettled(RewardType type)
    {
        Note($"GuildActSettleStatus_{type}", GetActIndex());
        DispatchEvent(EVENT_GUILD_ACT_REWARD_CHANGE);
    }

    public bool HasCheckedJoinAct() => moduleUser.GetConfig(CHECKED, 0) == 1;

    public void SetCheckedJoinAct()
    {
        if (!HasCheckedJoinAct()) moduleUser.SetConfig(CHECKED, 1);
    }

    // ---- lines in the chat: the number of the round, below 0 once it was read

    static string ChatKey(int type) => $"GuildActChatPushIndex_type{type}";

    int _GetLastChatPushIndex(int type) => Noted(ChatKey(type)) ?? 0;

    void _SetLastChatPushIndex(int type, int index) => Note(ChatKey(type), index);

    /// <summary>Whether the line of this round was not only sent, but also read.</summary>
    bool _HasPushedChatMessage(int type) => _GetLastChatPushIndex(type) == -GetActIndex();

    public void SetActChatPushRead() => Read(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_ACT);

    public void SetRewardChatPushRead() => Read(QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_SCORE_REWARD);

    void Read(int type)
    {
        if (_GetLastChatPushIndex(type) is > 0 and var index) _SetLastChatPushIndex(type, -index);
    }

    // ---- stories

    /// <summary>Whether a story belongs to the contest, which keeps its state.</summary>
    public bool IsGuildActStoryId(string storyId) => storyId != "" && (storyId == StoryIdForFirstOpen || storyId == StoryIdForGlobalRank);

    public override bool IsOwnStory(string id) => IsGuildActStoryId(id);

    /// <summary>Whether a story is told only once, and not again in every season.</summary>
    public bool IsShowOnlyOnceGuildActStoryId(string storyId) => storyId != "" && storyId == StoryIdForFirstOpen;

    static string StoryKey(string storyId) => $"GuildActStoryStatus_{storyId}";

    public int GetStoryStatus(string storyId) => storyId == "" ? 0 : Noted(StoryKey(storyId), IsShowOnlyOnceGuildActStoryId(storyId)) ?? 0;

    public override void SetStoryStatus(string storyId, int status)
    {
        if (storyId != "") Note(StoryKey(storyId), status);
    }

    public bool IsStoryFinish(string storyId) => GetStoryStatus(storyId) == 1;

    /// <returns>True if the story has begun.</returns>
    public bool TriggerStory(string storyId)
    {
        if (storyId == "" || IsStoryFinish(storyId) || StoryDataManager.Instance.IsCurrentStoryPlaying()) return false;
        return StoryDataManager.Instance.TriggerStoryById(storyId);
    }

    /// <summary>Starts the story about the season's ranking, if the last round is over.</summary>
    public void TriggerGlobalRankStory()
    {
        if (GetActTpl() is { } season && IsGetRewardTime() && GetActIndex() == season.times) TriggerStory(StoryIdForGlobalRank);
    }
}
