namespace Town;

// When an event opens a window or tells a story by itself. Callers try several of these, and stop at the first that does.
public sealed partial class ModuleActivity
{
    /// <inheritdoc cref="GameSettings.ActivityBubbleShowTime"/>
    public static int BUBBLE_SHOW_TIME => Settings.ActivityBubbleShowTime;

    /// <inheritdoc cref="GameSettings.ActivityBubbleInterval"/>
    public static int BUBBLE_INTERVAL => Settings.ActivityBubbleInterval;

    /// <summary>Milliseconds to let a new map or the server's news settle.</summary>
    const int BREATH_MS = 50;

    /// <summary>Seconds after an announcement without another one.</summary>
    const int QUIET = 600;

    int _nextNewsTime;

    static bool Viewing => moduleOtherUser.Viewing;

    static bool IsStoryPlaying => StoryDataManager.Instance.IsCurrentStoryPlaying();

    /// <summary>Whether the player is looking at their town and isn't busy with anything.</summary>
    public static bool IsTownFree =>
        !IsStoryPlaying && moduleView.GetLayout(LayoutType.MainMenuView) is not null && !GUIManager.Instance.HasViewOpenExceptMainMenu();

    /// <summary>
    /// For windows that bring nothing but news: sales, prizes on show, seasons, a request for a rating. One may open, and then none for a
    /// while. Those that have to wait try again on the next map, or when the player next starts the game.
    /// </summary>
    /// <param name="news">Opens the window, and returns whether there was anything to show.</param>
    public bool Announce(Func<bool> news)
    {
        int now = Now;
        if (now < _nextNewsTime || !news()) return false;
        _nextNewsTime = now + QUIET;
        return true;
    }

    public void SetCheck(bool check)
    {
        _isCheck = check;
        DispatchEvent(EVENT_ACTIVITY_CHECK);
    }

    /// <summary>Whether there are events that the player has not looked at yet.</summary>
    public bool GetShowBell() =>
        PlayerDataManager.Instance.Player is { } player && player.Level >= MinReqLevel && !_isCheck
        && GetActivityInfoList(includeNotShow: false).Count > 0;

    /// <summary>An event map that the player could enter and never has. 0: none.</summary>
    public int GetAlertBubbleActivityMapId() =>
        moduleUser.GetLevel() < MinReqLevel
            ? 0
            : FindOpenMap(static map => moduleTpl.GetMapTpl(map) is { bubbleDesc: not "" } && !IsEntered(map));

    // ---- once for each run of an event

    /// <summary>Shows something once, at a quiet moment. If the player leaves before that, it is shown the next time.</summary>
    /// <returns>Whether it was still to be shown.</returns>
    bool Once(string scheduleId, string what, Action show)
    {
        string key = scheduleId + what;
        if (UtilsFunc.GetInt(key) == 1) return false;
        GUIManager.Instance.WhenWelcome(() =>
        {
            if (UtilsFunc.GetInt(key) == 1 || !_actiDict.ContainsKey(scheduleId)) return;
            UtilsFunc.SetInt(key, 1);
            show();
        }).Forget();
        return true;
    }

    /// <summary>The first event with prizes to admire that the player has not seen yet.</summary>
    public RespCommon.OperationScheduleData? GetNeedShowRewardScheduleData() =>
        _actiDict.Values.FirstOrDefault(static schedule => schedule is { status: ActivityState.RUNNING, actTpl.rewardShowList.Length: > 0 }
            && HasLevelFor(schedule) && UtilsFunc.GetInt(schedule.scheduleId + "_showActivityReward") != 1);

    public bool CheckActivityRewardShow() =>
        !Viewing && !IsStoryPlaying && GetNeedShowRewardScheduleData() is { } schedule && AutoShowActivityReward(schedule.scheduleId);

    public bool AutoShowActivityReward(string scheduleId) =>
        Once(scheduleId, "_showActivityReward", () => ActivityRewardShowView.Show(scheduleId));

    public bool CheckShowPayPreferential() => GetPayPreferentialScheduleData() is { } sale && AutoShowPayPreferential(sale.scheduleId);

    /// <summary>Opens the shop once for each sale. During a story, that waits for another time.</summary>
    public bool AutoShowPayPreferential(string scheduleId) =>
        !IsStoryPlaying && Once(scheduleId, "_showPayPreferential", static () => PaymentView.Show(PaymentView.GEMS));

    // ---- stories

    /// <summary>Tells a story as soon as the hand rests. If another one begins before, perhaps the same on the next map, it is left to the
    /// greetings there.</summary>
    public static void TellWhenFree(Func<bool> tell)
    {
        int free = StoryDataManager.Instance.Telling + (IsStoryPlaying ? 1 : 0); // the end of a story counts it up
        GUIManager.Instance.WhenFree(() => { if (free == StoryDataManager.Instance.Telling) tell(); }).Forget();
    }

    /// <summary>Tells a story if the season of the guild mine has begun, and the player can go there but hasn't yet.</summary>
    public bool CheckActivityOpenStory()
    {
        if (Viewing || GetActivityGuildMineData(getMap: false) is not { status: ActivityState.RUNNING }
                || moduleGuildMine.GetBaseData() is not { status: QMConfig.GUILDMINE_STATUS_TYPE_JOIN })
            return false;
        if (moduleGuildMine.GetGuildMineEntryMapId() is not 0 and var gate
                && MapChapterDataManager.Instance.GetMapStatusByID(gate) != QMConfig.MAP_STATUS_UNLOCK)
            return false;
        return !moduleMap.GuildMineEntryMapIsEnter() && _openActivityLogicList.Exists(StoryDataManager.Instance.CheckActivityOpenSaveStory);
    }

    /// <summary>Tells a story if the season of the guild mine is over and has left prizes for the player.</summary>
    public bool CheckActivityRewardStory()
    {
        if (Viewing || IsStoryPlaying || GetActivityGuildMineData(getMap: false) is not { status: ActivityState.ENDED }
                || moduleGuildMine.GetScoreData() is not { } score)
            return false;
        return (score.rankStatus == 1 || score.globalStatus == 1) && TellStory(Settings.GuildMineActEndStoryId);
    }

    /// <returns>Whether it plays now.</returns>
    static bool TellStory(string story) => StoryDataManager.Instance.TriggerStoryById(story);

    /// <summary>Ends a story about an event that is over, as there is nothing left to explain.</summary>
    async Task CheckScheduleEndStory(RespCommon.OperationScheduleData schedule)
    {
        if (schedule.status != ActivityState.OVER || !IsStoryPlaying
                || StoryDataManager.Instance.GetCurrentStoryConfig() is not { id: var story })
            return;
        bool isItsOwn = schedule.actTpl?.logic switch
        {
            QMConfig.LOGIC_ACTIVITY_MARATHON => moduleMarathon.IsMarathonStoryId(story),
            QMConfig.LOGIC_ACTIVITY_MAZE => moduleMaze.IsMazeStoryId(story),
            QMConfig.LOGIC_ACTIVITY_SEASONPASS => moduleSeasonPass.IsSeasonPassStoryId(story),
            QMConfig.LOGIC_ACTIVITY_GUILDACT => moduleGuildAct.IsGuildActStoryId(story),
            _ => false
        };
        if (isItsOwn) await StoryDataManager.Instance.ForceEndCurrentStory();
    }

    // ---- the marathon

    /// <summary>Explains the marathon to players who have never begun a job.</summary>
    public bool CheckScoreActivityStart()
    {
        string id = GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON);
        if (Viewing || id == "" || GetOperationSchedeleDataByScheduleId(id) is not { status: ActivityState.RUNNING } schedule
                || !HasLevelFor(schedule))
            return false;
        if (MarathonContractStartView.HasEverStarted || GetScoreInfo(id).score != 0 || moduleMarathon.GetMarathonOrderIndex(id) != -1)
            return false;
        if (moduleMarathon.GetMarathonOrderList(id) is not [var first, ..] || first.orderId != Settings.MarathonContractInitId)
            return false;
        _CheckMarathonStart().Forget();
        return true;
    }

    static async Task _CheckMarathonStart()
    {
        await Delay(BREATH_MS);
        if (!IsStoryPlaying && StoryDataManager.Instance.CheckOperationActivityStart())
            GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
    }

    /// <summary>Leads to the marathon, or to what it has left for the player.</summary>
    /// <param name="isClick">Whether the player has asked for it.</param>
    /// <param name="isUpdate">Whether it has only just ended.</param>
    /// <returns>Whether rewards are being shown.</returns>
    public bool CheckScoreActivityReward(bool isClick, bool isUpdate)
    {
        if (Viewing) return false;
        var schedule = GetOperationSchedeleDataByScheduleId(GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON));
        if (schedule is { status: ActivityState.RUNNING })
        {
            if (isClick && !HasLevelFor(schedule))
                moduleView.ShowStaticTips(UtilsFunc.I18n("ui.marathon.info", schedule.actTpl?.minLevel ?? 0));
            else if (isClick) MarathonView.Show(schedule.scheduleId);
            return false;
        }
        int status = schedule is null ? 0 : GetRewardStatus(schedule);
        if (status == 0)
        {
            EventManager.Instance.PostEvent(EventConfig.ACTIVITY_REWARD_FINISH);
            return false;
        }
        if (!isUpdate) SwitchShowView(status, schedule!.scheduleId).Forget();
        else if (!IsStoryPlaying && !isOpenScoreRewardView) TellStory(Settings.GuideBtnMarathonRewardStoryId);
        return true;
    }

    public static async Task SwitchShowView(int rewardStatus, string scheduleId)
    {
        await Delay(BREATH_MS);
        if (!IsStoryPlaying) StoryDataManager.Instance.CheckOpeartionActivityTerminate($"{rewardStatus}");
        if (rewardStatus is QMConfig.ACTIVITY_REWARD_STATUS_SCORE or QMConfig.ACTIVITY_REWARD_STATUS_GROUP)
            ScoreRewardView.Show(scheduleId);
        else if (rewardStatus == QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL) ScoreActivityGroupRankView.Show(scheduleId);
    }
}
