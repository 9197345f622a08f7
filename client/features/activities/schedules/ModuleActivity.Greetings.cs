namespace Town;

// When an event speaks up by itself. Whoever asks several of these stops at the first that had something to say.
public sealed partial class ModuleActivity
{
    /// <summary>How long the main menu tells of a new event map, and how long it is silent from then on.</summary>
    public static int BUBBLE_SHOW_TIME => ModuleTemplate.GetConfigValue("account.ActivityBubbleShowTime", 10);
    public static int BUBBLE_INTERVAL => ModuleTemplate.GetConfigValue("account.ActivityBubbleInterval", 120);

    /// <summary>A moment for the map or the server's news to settle.</summary>
    const int BREATH_MS = 50;

    /// <summary>How long nobody speaks up after an announcement.</summary>
    const int QUIET = 600;

    int _nextNewsTime;

    static bool IsViewing => ZOZire.moduleOtherUser.Viewing;

    static bool IsStoryPlaying => StoryDataManager.Instance.IsCurrentStoryPlaying();

    /// <summary>The player looks at his town and is not busy with anything.</summary>
    public static bool IsTownFree =>
        !IsStoryPlaying && ZOZire.moduleView.GetLayout(LayoutType.MainMenuView) is not null
        && !GUIManager.Instance.HasViewOpenExceptMainMenu();

    /// <summary>
    /// For windows that bring nothing but news: sales, prizes on show, seasons, a question for stars. One may open, and then none for a
    /// while. Whoever has to wait asks again on the next map, or at the next visit.
    /// </summary>
    /// <param name="news">Whether it had something to show.</param>
    public bool Announce(Func<bool> news)
    {
        int now = TimeManager.Instance.GetServerTime();
        if (now < _nextNewsTime || !news()) return false;
        _nextNewsTime = now + QUIET;
        return true;
    }

    public void SetCheck(bool check)
    {
        _isCheck = check;
        DispatchEvent(EVENT_ACTIVITY_CHECK);
    }

    /// <summary>Something is on that the player has not looked at yet.</summary>
    public bool GetShowBell() =>
        PlayerDataManager.Instance.Player is { } player && player.Level >= MinReqLevel && !_isCheck
        && GetActivityInfoList(includeNotShow: false).Count > 0;

    /// <summary>An event map that the player could enter and never has. 0: none.</summary>
    public int GetAlertBubbleActivityMapId() =>
        ZOZire.moduleUser.GetLevel() < MinReqLevel
            ? 0
            : FindOpenMap(static map => ZOZire.moduleTpl.GetMapTpl(map) is { bubbleDesc: not "" } && !IsEntered(map));

    // ---- once for each run of an event

    /// <summary>Waits for a quiet moment. Whoever leaves before it sees it the next time.</summary>
    /// <returns>Whether it had still to be shown.</returns>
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
        _actiDict.Values.FirstOrDefault(static schedule => schedule is { status: RUNNING, actTpl.rewardShowList.Length: > 0 }
            && IsOldEnough(schedule) && UtilsFunc.GetInt(schedule.scheduleId + "_showActivityReward") != 1);

    public bool CheckActivityRewardShow() =>
        !IsViewing && !IsStoryPlaying && GetNeedShowRewardScheduleData() is { } schedule && AutoShowActivityReward(schedule.scheduleId);

    public bool AutoShowActivityReward(string scheduleId) =>
        Once(scheduleId, "_showActivityReward", () => ActivityRewardShowView.Show(scheduleId));

    public bool CheckShowPayPreferential() => GetPayPreferentialScheduleData() is { } sale && AutoShowPayPreferential(sale.scheduleId);

    /// <summary>The counter stays shut during a story: then it opens another time.</summary>
    public bool AutoShowPayPreferential(string scheduleId)
    {
        const int GEMS = 2;
        return !IsStoryPlaying
            && Once(scheduleId, "_showPayPreferential", static () => PaymentView.Show(GEMS, showMore: false, isActivity: false));
    }

    // ---- stories

    /// <summary>The season of dreams has begun, and this player can go there.</summary>
    public bool CheckActivityOpenStory()
    {
        var mine = ZOZire.moduleGuildMine;
        if (IsViewing || GetActivityGuildMineData(getMap: false) is not { status: RUNNING } || mine.GetBaseData() is not { status: 1 })
            return false;
        if (mine.GetGuildMineEntryMapId() is not 0 and var gate
                && MapChapterDataManager.Instance.GetMapStatusByID(gate) != QMConfig.MAP_STATUS_UNLOCK)
            return false;
        return !ZOZire.moduleMap.GuildMineEntryMapIsEnter()
            && _openActivityLogicList.Exists(StoryDataManager.Instance.CheckActivityOpenSaveStory);
    }

    /// <summary>The season of dreams is over and has left something.</summary>
    public bool CheckActivityRewardStory()
    {
        if (IsViewing || IsStoryPlaying || GetActivityGuildMineData(getMap: false) is not { status: ENDED }
                || ZOZire.moduleGuildMine.GetScoreData() is not { } score)
            return false;
        return (score.rankStatus == 1 || score.globalStatus == 1) && Tell("account.GuildMineActEndStoryId");
    }

    /// <returns>Whether it plays now.</returns>
    static bool Tell(string setting) => StoryDataManager.Instance.TriggerStoryById(ModuleTemplate.GetConfigValue(setting, ""));

    /// <summary>What has ended needs no explaining any more.</summary>
    async Task CheckScheduleEndStory(RespCommon.OperationScheduleData schedule)
    {
        if (schedule.status != OVER || !IsStoryPlaying || StoryDataManager.Instance.GetCurrentStoryConfig() is not { id: var story })
            return;
        bool isItsOwn = schedule.actTpl?.logic switch
        {
            QMConfig.LOGIC_ACTIVITY_MARATHON => ZOZire.moduleMarathon.IsMarathonStoryId(story),
            QMConfig.LOGIC_ACTIVITY_MAZE => ZOZire.moduleMaze.IsMazeStoryId(story),
            QMConfig.LOGIC_ACTIVITY_SEASONPASS => ZOZire.moduleSeasonPass.IsSeasonPassStoryId(story),
            QMConfig.LOGIC_ACTIVITY_GUILDACT => ZOZire.moduleGuildAct.IsGuildActStoryId(story),
            _ => false
        };
        if (isItsOwn) await StoryDataManager.Instance.ForceEndCurrentStory();
    }

    // ---- the marathon

    /// <summary>Whoever has never begun a job is told how it goes.</summary>
    public bool CheckScoreActivityStart()
    {
        string id = GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON);
        if (IsViewing || id == "" || GetOperationSchedeleDataByScheduleId(id) is not { status: RUNNING } schedule || !IsOldEnough(schedule))
            return false;
        if (MarathonContractStartView.HasEverStarted || GetScoreInfo(id).score != 0
                || ZOZire.moduleMarathon.GetMarathonOrderIndex(id) != -1)
            return false;
        if (ZOZire.moduleMarathon.GetMarathonOrderList(id) is not [var first, ..]
                || first.orderId != ModuleTemplate.GetConfigValue("account.marathonContractInitId", ""))
            return false;
        _CheckMarathonStart().Forget();
        return true;
    }

    static async Task _CheckMarathonStart()
    {
        await ZOZire.Delay(BREATH_MS);
        if (!IsStoryPlaying && StoryDataManager.Instance.CheckOperationActivityStart())
            GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
    }

    /// <summary>Leads to the marathon, or to what it has left for the player.</summary>
    /// <param name="isClick">The player has asked for it.</param>
    /// <param name="isUpdate">It has ended just now.</param>
    /// <returns>Whether rewards are being shown.</returns>
    public bool CheckScoreActivityReward(bool isClick, bool isUpdate)
    {
        if (IsViewing) return false;
        var schedule = GetOperationSchedeleDataByScheduleId(GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON));
        if (schedule is { status: RUNNING })
        {
            if (isClick && !IsOldEnough(schedule))
                ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n("ui.marathon.info", schedule.actTpl?.minLevel ?? 0));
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
        else if (!IsStoryPlaying && !isOpenScoreRewardView) Tell("account.guideBtnMarathonRewardStoryId");
        return true;
    }

    public static async Task SwitchShowView(int rewardStatus, string scheduleId)
    {
        await ZOZire.Delay(BREATH_MS);
        if (!IsStoryPlaying) StoryDataManager.Instance.CheckOpeartionActivityTerminate($"{rewardStatus}");
        if (rewardStatus is QMConfig.ACTIVITY_REWARD_STATUS_SCORE or QMConfig.ACTIVITY_REWARD_STATUS_GROUP)
            ScoreRewardView.Show(scheduleId);
        else if (rewardStatus == QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL) ScoreActivityGroupRankView.Show(scheduleId);
    }
}
