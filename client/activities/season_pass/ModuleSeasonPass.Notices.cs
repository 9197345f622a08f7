namespace Town;

// Windows and stories that open by themselves, each once a season.
public sealed partial class ModuleSeasonPass
{
    const int FIRST_LOOK = 2000, WEEK = 6;

    static string StoryIdSeasonPassReward => Settings.SeasonPassGetRewardStoryId;

    static string StoryIdSeasonPassShow => Settings.SeasonPassShowRewardStoryId;

    /// <inheritdoc cref="GameSettings.ReceiveSeasonLevelStory"/>
    public static string[] StoryInfoReceiveSeasonLevel => Settings.ReceiveSeasonLevelStory;

    /// <summary>Whether a story is one of the season pass's own. For these, the story module doesn't keep whether they were told.</summary>
    public bool IsSeasonPassStoryId(string storyId) =>
        storyId != ""
        && (storyId == StoryIdSeasonPassReward || storyId == StoryIdSeasonPassShow
            || storyId == StoryInfoReceiveSeasonLevel.FirstOrDefault());

    public override bool IsOwnStory(string id) => IsSeasonPassStoryId(id);

    /// <summary>The key under which a notice is remembered. It holds the season's start, as seasons come again with the same id.</summary>
    static string KeyOf(string notice, SeasonPassData pass) => $"{notice}{moduleUser.userId}_{pass.seasonId}_{pass.startTime}";

    public static bool IsSeen(string notice, SeasonPassData pass) => Preferences.GetInt(KeyOf(notice, pass)) == 1;

    public static void SetSeen(string notice, SeasonPassData pass) => Preferences.Set(KeyOf(notice, pass), 1);

    /// <summary>Announces a new season. If the player is looking at something else, that waits for the next map.</summary>
    async Task Announce(SeasonPassData? pass)
    {
        await Delay(FIRST_LOOK);
        if (ModuleActivity.IsTownFree && pass is not null && pass == GetSeasonPassData()) moduleActivity.Announce(() => CheckOpening(pass));
    }

    static bool CheckOpening(SeasonPassData pass)
    {
        if (pass.status != SeasonPassData.RUNNING || IsSeen(SeasonPassOpenView.SEEN, pass)) return false;
        ShowOnce(SeasonPassOpenView.SEEN, pass, () => SeasonPassOpenView.Show(pass.seasonId));
        return true;
    }

    static void ShowLevelUp(int level)
    {
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) SeasonPassUpGradeView.Show(level);
    }

    /// <summary>Tells a story if the season has ended, until the player has looked at what it brought.</summary>
    public bool CheckSeasonPassShowStatusReward() =>
        !moduleOtherUser.Viewing && GetSeasonPassData() is { status: SeasonPassData.ENDED, isShowEnd: 0 }
        && StoryDataManager.Instance.TriggerStoryById(GetSeasonPassRewardStatus() ? StoryIdSeasonPassReward : StoryIdSeasonPassShow);

    /// <summary>Announces a new season, its last week and its last day, but only on the player's own maps.</summary>
    public bool CheckSeasonPassCountDown()
    {
        if (moduleOtherUser.Viewing || moduleGuildMine.GetGuildMineMap() || GetSeasonPassData() is not { } pass) return false;
        int left = TimeManager.Instance.GetRemainTime(pass.endTime);
        if (left == 0) return false;
        if (CheckOpening(pass)) return true;
        bool isLastDay = left < DAY;
        string notice = SeasonPassCountDownView.SeenAs(isLastDay);
        if (left / DAY > WEEK || IsSeen(notice, pass)) return false;
        ShowOnce(notice, pass, () => SeasonPassCountDownView.Show(isLastDay));
        return true;
    }

    /// <summary>Shows a notice at the next good moment, unless the player has seen it or the season has ended by then.</summary>
    static void ShowOnce(string notice, SeasonPassData pass, Action show) =>
        GUIManager.Instance.WhenWelcome(() => { if (pass.status == SeasonPassData.RUNNING && !IsSeen(notice, pass)) show(); }).Forget();
}
