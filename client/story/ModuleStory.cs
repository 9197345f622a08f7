namespace Town;

/// <summary>What the server knows of told stories, and of the pages of the diary.</summary>
public sealed partial class ModuleStory : ModuleBase
{
    public const string EVENT_MAP_ENTER_STORY_CHECK_END = nameof(EVENT_MAP_ENTER_STORY_CHECK_END),
        EVENT_STORY_START = nameof(EVENT_STORY_START), EVENT_STORY_END = nameof(EVENT_STORY_END);

    /// <summary>Sent with false for lists to stand still, and with true when they may scroll again.</summary>
    public const string EVENT_BTNTRIGGER_SLIDE = nameof(EVENT_BTNTRIGGER_SLIDE);

    readonly Dictionary<string, int> _dicStroyServerData = [];

    /// <summary>Stories that have become due while the player was elsewhere.</summary>
    readonly Dictionary<string, bool> _dictInitStory = [];

    // Stories on which other features depend. 0 where a setting is missing: no story has that number.

    public static int STORY_ID_FREESPEEDITEM => Settings.FreeSpeedItem.ToInt();
    [ForScripts] public static int STORY_ID_SHOP_OPEN => Settings.ShopOpen.ToInt();
    [ForScripts] public static int STORY_ID_TASK_OPEN => Settings.TaskOpen.ToInt();
    [ForScripts] public static int STORY_ID_BAG_OPEN => Settings.BagOpen.ToInt();
    [ForScripts] public static int STORY_ID_ORDER_BOARD => Settings.OrderBoardAnimOpen.ToInt();
    [ForScripts] public static int STORY_ID_TASK_BTN_ANIM => Settings.TaskBtnAnimOpen.ToInt();
    public static int STORY_ID_GUIDE_START => Settings.GuideStart.ToInt();
    public static int STORY_ID_GUIDE_END => Settings.GuideEnd.ToInt();
    public static int STORY_ID_GUIDE_AIRSHIP_BOMB => Settings.AirshipBombGuide.ToInt();

    public static string FirstFreighterStory => Settings.FristFreighterRewardStoryId;

    public override void Init()
    {
        WatchState<RespDiaryUpdate>(_UpdateDiaryData);
        WatchState<RespGetNoviceGuideData.NovideGuideData>(_UpdateStoryData);
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, TellWaitingStoryLater);
    }

    public override void OnDestroy()
    {
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_HIDE, TellWaitingStoryLater);
        StoryDataManager.Instance.Clear(); // otherwise the title screen would answer no taps
        base.OnDestroy();
    }

    /// <summary>Asks whether a story has waited for this window to close.</summary>
    static void TellWaitingStoryLater(object?[] _) =>
        TimerManager.Instance.DelayCallFunc(static _ => StoryDataManager.Instance.TellWaitingStory(), 0);

    /// <summary>Calls back when a story has been told to its end.
    /// One that is broken off calls nobody, however many others follow.</summary>
    public void WhenTold(string storyId, Action call)
    {
        RegistListener(EVENT_STORY_END, Hear);

        void Hear(string name, object?[] param)
        {
            if ($"{param[0]}" != storyId) return;
            RemoveListener(EVENT_STORY_END, Hear);
            call();
        }
    }

    public override void ClearUserCache()
    {
        _dicStroyServerData.Clear();
        ClearDiary();
    }

    public override Task<bool> OnGameInit()
    {
        _InitDiaryData();
        return Load(Need(new ReqGetNoviceGuideData(), _InitStoryData), For(new ReqGetDiaryList(), _InitDiaryUnlockList));
    }

    void _InitStoryData(RespGetNoviceGuideData reply)
    {
        if (moduleUser.account is not { } account) return;
        _dicStroyServerData.Clear();
        foreach (var story in reply.data ?? []) _dicStroyServerData[story.nodeId] = story.status;
        var record = reply.AsPlayerFte();
        string free = $"{STORY_ID_FREESPEEDITEM}";
        if (account.speedUpCultivateCount > 0 && free != "0" && _dicStroyServerData.GetValueOrDefault(free) != QMConfig.STORY_STATUS_FINISH)
        {
            // Players who have paid for speed before need no free taste of it.
            _dicStroyServerData[free] = QMConfig.STORY_STATUS_FINISH;
            record.FteItems.Add(new() { Node = free.ToInt(), IsFinish = QMConfig.STORY_STATUS_FINISH });
            SetNoviceGuide(free, 0, QMConfig.STORY_STATUS_FINISH);
        }
        StoryDataManager.Instance.OnRpFTEData(record);
    }

    void _UpdateStoryData(JObject? data)
    {
        if (Json.Read<RespGetNoviceGuideData.NovideGuideData>(data) is not { } story) return;
        _dictInitStory[story.nodeId] = true;
        StoryDataManager.Instance.InitStory(story.nodeId.ToInt());
    }

    [ForScripts] public Dictionary<string, bool> GetInitStorys() => _dictInitStory;

    [ForScripts] public int GetInitStoryCount() => _dictInitStory.Count;

    public bool IsStoryTriggeredAndFinished(string storyId) =>
        _dicStroyServerData.GetValueOrDefault(storyId) == QMConfig.STORY_STATUS_FINISH;

    public void RemoveRiftStoryData()
    {
        foreach (string id in _dicStroyServerData.Keys.Where(ModuleRift.IsRiftMapStory).ToArray()) _dicStroyServerData.Remove(id);
    }

    /// <summary>Notes how far a story has come. Some features keep that themselves.</summary>
    public void SetNoviceGuide(object nodeId, object childNodeId, int status)
    {
        string id = $"{nodeId}";
        if (OwnerOf(id) is { } owner) owner.SetStoryStatus(id, status);
        else Save(id, $"{childNodeId}", status).Forget();
    }

    /// <summary>Whether the server notes that it was told. Some features keep that themselves,
    /// others tell theirs again and again.</summary>
    public bool IsSavedByServer(string id) => OwnerOf(id) is null;

    static ModuleBase? OwnerOf(string id) => ZOZire.Modules.OfType<ModuleBase>().FirstOrDefault(module => module.IsOwnStory(id));

    async Task Save(string nodeId, string childNodeId, int status)
    {
        bool isNoted = await moduleNet.SendAsync(new ReqSetNoviceGuide(nodeId, childNodeId, status));
        _dictInitStory.Remove(nodeId);
        if (!isNoted) return;
        if (!IsStoryTriggeredAndFinished(nodeId)) _dicStroyServerData[nodeId] = status; // what was told once stays told
        moduleAnalyze.ReportGuide(moduleMap.curMapId, nodeId, childNodeId);
    }
}
