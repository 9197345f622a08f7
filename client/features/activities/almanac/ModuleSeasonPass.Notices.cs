namespace Town;

// Windows and stories that come by themselves, each once for a season.
public sealed partial class ModuleSeasonPass
{
    const int FIRST_LOOK = 2000, WEEK = 6;

    static string StoryIdSeasonPassReward => ModuleTemplate.GetConfigValue("account.SeasonPassGetRewardStoryId", "");

    static string StoryIdSeasonPassShow => ModuleTemplate.GetConfigValue("account.SeasonPassShowRewardStoryId", "");

    /// <summary>A story and the page at which it is told.</summary>
    public static string[] StoryInfoReceiveSeasonLevel => ModuleTemplate.GetConfigValue<string[]>("account.ReceiveSeasonLevelStory", []);

    /// <summary>One of its own stories; nobody else keeps whether it was told.</summary>
    public bool IsSeasonPassStoryId(string storyId) =>
        storyId != ""
        && (storyId == StoryIdSeasonPassReward || storyId == StoryIdSeasonPassShow
            || storyId == StoryInfoReceiveSeasonLevel.FirstOrDefault());

    public override bool IsOwnStory(string id) => IsSeasonPassStoryId(id);

    /// <summary>Seasons come again under the same name, so their beginning belongs to what is remembered.</summary>
    static string KeyOf(string notice, SeasonPassData pass) => $"{notice}{ZOZire.moduleUser.userId}_{pass.seasonId}_{pass.startTime}";

    public static bool IsSeen(string notice, SeasonPassData pass) => Preferences.GetInt(KeyOf(notice, pass)) == 1;

    public static void SetSeen(string notice, SeasonPassData pass) => Preferences.Set(KeyOf(notice, pass), 1);

    /// <summary>Not while the player looks at something else: then it comes with the next map.</summary>
    async Task Announce(SeasonPassData? pass)
    {
        await ZOZire.Delay(FIRST_LOOK);
        if (ModuleActivity.IsTownFree && pass is not null && pass == GetSeasonPassData())
            ZOZire.moduleActivity.Announce(() => CheckOpening(pass));
    }

    static bool CheckOpening(SeasonPassData pass)
    {
        if (pass.status != RUNNING || IsSeen(SeasonPassOpenView.SEEN, pass)) return false;
        ShowOnce(SeasonPassOpenView.SEEN, pass, () => SeasonPassOpenView.Show(pass.seasonId));
        return true;
    }

    static void TellLevel(int level)
    {
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) SeasonPassUpGradeView.Show(level);
    }

    /// <summary>The season has ended: somebody says so, until the player has looked at the end.</summary>
    public bool CheckSeasonPassShowStatusReward() =>
        !ZOZire.moduleOtherUser.Viewing && GetSeasonPassData() is { status: ENDED, isShowEnd: 0 }
        && StoryDataManager.Instance.TriggerStoryById(GetSeasonPassRewardStatus() ? StoryIdSeasonPassReward : StoryIdSeasonPassShow);

    /// <summary>A new season, its last week and its last day are announced on the player's own maps.</summary>
    public bool CheckSeasonPassCountDown()
    {
        if (ZOZire.moduleOtherUser.Viewing || ZOZire.moduleGuildMine.GetGuildMineMap() || GetSeasonPassData() is not { } pass) return false;
        int left = TimeManager.Instance.GetRemainTime(pass.endTime);
        if (left == 0) return false;
        if (CheckOpening(pass)) return true;
        bool isLastDay = left < DAY;
        string notice = SeasonPassCountDownView.SeenAs(isLastDay);
        if (left / DAY > WEEK || IsSeen(notice, pass)) return false;
        ShowOnce(notice, pass, () => SeasonPassCountDownView.Show(isLastDay));
        return true;
    }

    /// <summary>Until the moment has come it may have been shown already.</summary>
    static void ShowOnce(string notice, SeasonPassData pass, Action show) =>
        GUIManager.Instance.WhenWelcome(() => { if (!IsSeen(notice, pass)) show(); }).Forget();
}
