namespace Town;

// What happens while the player is there: neighbours, packs, tasks and chests, each told in its turn.
public partial class ModuleSlot
{
    readonly Queue<RespSlot.Log> _logQueue = new();
    readonly Queue<RespSlot.GiftBag> _giftBagQueue = new();

    List<RespSlot.Log>? _logData;
    List<RespSlot.GiftBag>? _giftBagData;
    RespSlot.Task? _taskData;
    List<string> _completedTasks = [];

    /// <summary>Whether news of neighbours may be shown.</summary>
    bool _isStopPop;

    /// <summary>Whether such a piece of news is on the screen.</summary>
    bool _isPopupWindow;

    // ---- who was here

    public async Task<bool> GetSlotMachineLogData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetSlotMachineLogData()) is not { data: { } list }) return false;
        _logData = Sorted(list);
        return true;
    }

    static List<RespSlot.Log> Sorted(IEnumerable<RespSlot.Log> log) =>
        [.. log.OrderByDescending(static entry => entry.time).ThenBy(static entry => entry.idx)];

    void _slotMachineLogUpdate(JObject? body)
    {
        if (Json.Read<RespSlot.Log>(body?["data"]) is not { } entry) return;
        if (IsInSlot && moduleView.GetLayout(LayoutType.SlotLogView) is null)
        {
            _logQueue.Enqueue(entry);
            _isStopPop = true;
            CheckDisplayWindow();
            GUIManager.Instance.ShakeUICamera(1, 20, 5, 0);
        }
        if (_logData is null) return;
        if (_logData.Count >= LOG_COUNT) _logData.RemoveAt(_logData.Count - 1);
        _logData = Sorted(_logData.Append(entry));
        DispatchEvent(EVENT_LOG_UPDATE);
        DispatchEvent(EVENT_LOG_RP_UPDATE);
    }

    public List<RespSlot.Log>? GetLogData() => _logData;

    public int GetLatestLogTime() => _logData is { Count: > 0 } log ? log.Max(static entry => entry.time) : 0;

    public int GetLatestReadLogTime() => _scheduleData is null ? 0 : UtilsFunc.GetInt(OfPlayer("slotlogtime"));

    public void SetLatestReadLogTime()
    {
        if (_scheduleData is null) return;
        UtilsFunc.SetInt(OfPlayer("slotlogtime"), GetLatestLogTime());
        DispatchEvent(EVENT_LOG_RP_UPDATE);
    }

    public bool HasUnreadLog() => GetLatestLogTime() != GetLatestReadLogTime();

    public static string ConvertLogDataToText(RespSlot.Log log) => log switch
    {
        { type: SlotMapView.RAID } => UtilsFunc.I18n("ui.slot.log.thief", UtilsFunc.Number(log.param)),
        { type: SlotMapView.ATTACK, param: 0 } => UtilsFunc.I18n("ui.slot.log.attack.success"),
        { type: SlotMapView.ATTACK } => UtilsFunc.I18n("ui.slot.log.attack.fail"),
        _ => ""
    };

    public string[]? ConvertLogDataToIcon(RespSlot.Log log) => log switch
    {
        { type: SlotMapView.RAID } => _activeTpl?.thiefIcon,
        { type: SlotMapView.ATTACK, param: 0 } => _activeTpl?.hammerIcon,
        { type: SlotMapView.ATTACK } => _activeTpl?.shieldIcon,
        _ => null
    };

    public override void OnWindowsAllowed(bool allowed)
    {
        SetWindowPopStatus(allowed);
        if (allowed) CheckDisplayWindow();
    }

    /// <summary>Says whether news may be shown. False when a story or a journey begins, which also ends the visit to the machine.</summary>
    public void SetWindowPopStatus(bool allowed)
    {
        _isStopPop = allowed;
        if (!allowed) Visit++;
    }

    public void SetWindowPopShowStatus(bool isShown) => _isPopupWindow = isShown;

    /// <summary>Shows the next piece of news; the one after it follows when that has gone. Outside the machine none is shown.</summary>
    public void CheckDisplayWindow()
    {
        if (!IsInSlot) _logQueue.Clear();
        else if (_logQueue.Count > 0 && _isStopPop && !_isPopupWindow && !StoryDataManager.Instance.IsCurrentStoryPlaying())
        {
            _isPopupWindow = true; // it takes a moment to open
            SlotLogWindowView.Show(_logQueue.Dequeue(), CheckDisplayWindow);
        }
    }

    public void ClearLogQueue() => _logQueue.Clear();

    // ---- packs

    public List<RespSlot.GiftBag>? GetAllGiftBagData() => _giftBagData?.FindAll(static bag => bag.expireTime > Now);

    void _slotMachineGiftBagUpdate(JObject? body)
    {
        if (_giftBagData is null || Json.Read<RespSlot.GiftBag>(body?["data"]) is not { } pushed) return;
        if (_giftBagData.Find(bag => bag.tplId == pushed.tplId) is { } known) known.expireTime = pushed.expireTime;
        else _giftBagData.Add(pushed);
        _giftBagQueue.Enqueue(pushed);
        DispatchEvent(EVENT_GIFTBAG_UPDATE);
    }

    /// <summary>How many packs wait to be shown. Expired ones don't count, or they would stop the automatic spins for nothing.</summary>
    public int GetGiftBagQueueCount()
    {
        while (_giftBagQueue.TryPeek(out var bag) && bag.expireTime <= Now) _giftBagQueue.Dequeue();
        return _giftBagQueue.Count;
    }

    [ForScripts] public void ResetGiftBagQueue() => _giftBagQueue.Clear();

    /// <summary>Shows the next pack that waits or, when there is none, a multiplier that has just been reached.</summary>
    /// <param name="lastId">The pack that was shown just now, and isn't shown again.</param>
    public void CheckGiftBagAutoDisplay(string lastId)
    {
        if (moduleView.GetLayout(LayoutType.SlotView) is not SlotView view
                || StoryDataManager.Instance.IsCurrentStoryPlaying() || IsBlockingInput)
            return;
        if (GetGiftBagQueueCount() == 0)
        {
            if (_queuedMaxMultiplier == 0) return;
            view.ShowMaxMultiplierChange(_queuedMaxMultiplier);
            SetMultiplierNoticeProgress(_queuedMaxMultiplier);
            _queuedMaxMultiplier = 0;
            return;
        }
        if (moduleView.GetLayout(LayoutType.SlotGiftBagView) is not null) return;
        while (_giftBagQueue.TryDequeue(out var bag))
        {
            if (bag.tplId == lastId || bag.expireTime <= Now) continue;
            DispatchEvent(EVENT_GIFTBAG_POPUP);
            SlotGiftBagView.Show(bag);
            return;
        }
    }

    // ---- chests and tasks

    static void _slotMachineStarReward(JObject? body)
    {
        if (Json.Read<RespSlot.StarReward>(body) is not { } won) return;
        if (moduleTpl.GetSlotMachineStarRewardTpl(won.tplId) is not { } row)
        {
            BagDataManager.Instance.OnMineOutput(won.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
            return;
        }
        GUIManager.Instance.HideLayout(LayoutType.SlotUpgradeView);
        GUIManager.Instance.HideLayout(LayoutType.SlotBuildingTipsView);
        CommonChestRewardAnimView.ShowRewards([.. won.rewards?.AsPlayerRewardList() ?? []], row.icon, canOpen: true,
            chestOpenIcon: row.openIcon, hideMainMenu: false);
    }

    public RespSlot.Task? GetTaskData() => _taskData;

    void _slotMachineTaskUpdate(JObject? body)
    {
        if (Json.Read<RespSlot.Task>(body?["data"]) is not { } task) return;
        _taskData = task;
        DispatchEvent(EVENT_TASK_UPDATE);
    }

    void _slotMachineTaskComplete(JObject? body) =>
        _completedTasks = Json.Read<RespSlot.TaskCompletion>(body)?.completedTasks ?? _completedTasks;

    public int GetCurCompletedTasksCount() => _completedTasks.Count;

    /// <summary>Returns the completed task after <paramref name="prevTask"/>, which has been shown; "" when that was the last.</summary>
    public string GetNextCompletedTaskId(string prevTask)
    {
        _completedTasks.Remove(prevTask);
        return _completedTasks.FirstOrDefault("");
    }

    public void ClearCompletedTask() => _completedTasks = [];

    /// <summary>Whether the event is over and the player's rank has won something.</summary>
    public bool HasReward() => _scheduleData is { status: ActivityState.ENDED } schedule
        && moduleActivity.GetRewardStatus(schedule) is QMConfig.ACTIVITY_REWARD_STATUS_GROUP or QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL;
}
