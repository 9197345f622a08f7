/*
 * Keeps the client's copy of the slot event in step with the server and decides which window the
 * player gets. Init subscribes to activity news and server pushes. UpdateInfo picks the schedule
 * and its template, fetches the player's records when the event is new or none are loaded, and
 * announces a changed status. Between loads, pushes replace the base record, which spins also
 * change locally. SelectSlotView is the way in, and does nothing until schedule, template and an
 * unlocked base record are there.
 */
namespace Town;

/// <summary>A slot machine that comes for a few days (Feather Annie): what the player has in it, and every request to the server about it.
/// Its windows replace each other in the dark, see <see cref="SwapWindows"/>.</summary>
public sealed partial class ModuleSlot : ModuleBase
{
    public const string EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE), EVENT_MULTIPLIER_UPDATE = nameof(EVENT_MULTIPLIER_UPDATE),
        EVENT_BUILDING_UPDATE = nameof(EVENT_BUILDING_UPDATE), EVENT_TASK_UPDATE = nameof(EVENT_TASK_UPDATE),
        EVENT_GIFTBAG_UPDATE = nameof(EVENT_GIFTBAG_UPDATE), EVENT_GIFTBAG_POPUP = nameof(EVENT_GIFTBAG_POPUP),
        EVENT_LOG_UPDATE = nameof(EVENT_LOG_UPDATE), EVENT_LOG_RP_UPDATE = nameof(EVENT_LOG_RP_UPDATE),
        EVENT_REVENGE_UPDATE = nameof(EVENT_REVENGE_UPDATE), EVENT_STATUS_UPDATE = nameof(EVENT_STATUS_UPDATE),
        EVENT_SPIN_LOCAL_UPDATE = nameof(EVENT_SPIN_LOCAL_UPDATE), EVENT_SPIN_FINISH = nameof(EVENT_SPIN_FINISH),
        EVENT_BLOCK_DISABLED = nameof(EVENT_BLOCK_DISABLED), EVENT_STORY_SPIN_FINISH = nameof(EVENT_STORY_SPIN_FINISH),
        EVENT_STORY_ATTACK_FINISH = nameof(EVENT_STORY_ATTACK_FINISH), EVENT_STORY_STEAL_FINISH = nameof(EVENT_STORY_STEAL_FINISH);

    [ForScripts] public const int BIGMONEY_MULTIPLIER = RespSlot.BIGMONEY_MULTIPLIER;

    /// <summary>
    /// Null until the first answer or push, and replaced as a whole by later ones. HandleSpin
    /// compares the reference after its waits to see whether a newer record has come, so a push
    /// must not write into the old object.
    /// </summary>
    RespSlot.Base? _baseData;
    RespCommon.OperationScheduleData? _scheduleData;
    TplSlotMachine? _activeTpl;

    /// <summary>How much stamina the server has reported last. A spin takes its price away before that.</summary>
    int _toldStamina;

    /// <summary>The event and its status as announced last. The record can't tell: it is shared, and already has the new one.</summary>
    (string Id, int Status) _known = ("", -1);

    public static int STEAL_COUNT => Settings.SlotMachineStealCount;

    public static int LOG_COUNT => Settings.SlotMachineLogCount;

    /// <inheritdoc cref="GameSettings.SlotMachineGuideStoryId"/>
    public static string GUIDE_ID => Settings.SlotMachineGuideStoryId;

    /// <inheritdoc cref="GameSettings.SlotMachineNPCFields"/>
    public static int[] NPC_FIELDS => Settings.SlotMachineNPCFields;

    /// <inheritdoc cref="GameSettings.SlotMachineNPCBuildings"/>
    public static string[] NPC_BUILDINGS => Settings.SlotMachineNPCBuildings;

    /// <inheritdoc cref="GameSettings.SlotMachineStoryLogic"/>
    public static string[] STORY_SPIN_LOGIC => Settings.SlotMachineStoryLogic;

    public override void Init()
    {
        WatchEvent(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, _OnActivityUpdate);
        // The handler ignores players below MinReqLevel, so reaching that level has to start the
        // load that earlier news didn't.
        WatchEvent(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, _OnActivityUpdate);
        Watch<RespSlot.TargetUpdate>(_slotMachineTargetUpdate);
        Watch<RespSlot.Base>(_slotMachineBaseDataUpdate);
        Watch<RespSlot.Building>(_slotMachineBuildingUpdate);
        Watch<RespSlot.Task>(_slotMachineTaskUpdate);
        Watch<RespSlot.TaskCompletion>(_slotMachineTaskComplete);
        Watch<RespSlot.StarReward>(_slotMachineStarReward);
        Watch<RespSlot.GiftBag>(_slotMachineGiftBagUpdate);
        Watch<RespSlot.Log>(_slotMachineLogUpdate);
        Watch<RespSlot.RevengeDeletion>(_slotMachineRevengeDataDelete);
        Watch<RespSlot.Revenge>(_slotMachineRevengeDataAdd);
    }

    public override void ClearUserCache()
    {
        _isStopPop = false;
        _isPopupWindow = false;
        _scheduleData = null;
        _activeTpl = null;
        _baseData = null;
        _buildingData = null;
        _taskData = null;
        _giftBagData = null;
        _logData = null;
        _revengeData = null;
        _curTargetData = null;
        _curAttackResult = null;
        _logQueue.Clear();
        _giftBagQueue.Clear();
        _completedTasks = [];
        // UpdateInfo builds this same pair when there is no schedule, so a first load without an
        // event announces nothing.
        _known = ("", -1);
        _initMaxMultiplier = _queuedMaxMultiplier = _storyLogicIndex = _toldStamina = 0;
        IsInSlot = false;
        AutoPlay = false;
        // Waits that began earlier in Pause or SwapWindows find another number and don't carry on
        // for the next player.
        Visit++;
    }

    /// <summary>Loads the event. If the calendar isn't there yet, the rest follows with its first news.</summary>
    public override async Task<bool> OnGameInit()
    {
        await UpdateInfo(isInit: true);
        IsBlockingInput = false;
        AutoPlay = false;
        return true;
    }

    // ---- the event

    public RespSlot.Base? GetBaseData() => _baseData;

    public TplSlotMachine? GetActiveTpl() => _activeTpl;

    public RespCommon.OperationScheduleData? GetScheduleData() => _scheduleData;

    public string GetActiveScheduleId() => _scheduleData?.scheduleId ?? "";

    /// <summary>
    /// A schedule flagged as new is passed over here. UpdateInfo offers the guide itself, after
    /// loading the records that CanPlayGuideStory looks at.
    /// </summary>
    public override void OnEventChanged(RespCommon.OperationScheduleData schedule, bool isNew)
    {
        if (!isNew && schedule is { status: ActivityState.RUNNING, actTpl.logic: QMConfig.LOGIC_ACTIVITY_SLOT }) OfferGuide();
    }

    void _OnActivityUpdate(string name, params object?[] param)
    {
        if (moduleUser.GetLevel() >= ModuleActivity.MinReqLevel) UpdateInfo(isInit: false).Forget();
    }

    /// <summary>
    /// Gives true even when a request got no answer. While there is a schedule and _baseData is
    /// still null, each later call asks again.
    /// </summary>
    public async Task<bool> UpdateInfo(bool isInit)
    {
        string id = GetActiveScheduleId();
        _scheduleData = moduleActivity.GetActivityScheduleIds(QMConfig.LOGIC_ACTIVITY_SLOT) is [var first, ..]
            ? moduleActivity.GetOperationSchedeleDataByScheduleId(first)
            : null;
        // A guide that is still playing is broken off, and awaited, before the template and the
        // records under it change.
        if (_scheduleData is not { status: ActivityState.RUNNING } && IsPlayingGuide())
            await StoryDataManager.Instance.ForceEndCurrentStory();
        if (_scheduleData is null) _activeTpl = null;
        else
        {
            _activeTpl = moduleTpl.GetSlotMachineTpl(_scheduleData.actTpl?.configId);
            if (id != _scheduleData.scheduleId)
            {
                // Revenges and the cached multiplier belong to the former schedule; 0 makes
                // initMaxMultiplier work it out again from the new template.
                _revengeData = null;
                _initMaxMultiplier = 0;
            }
            if (isInit || id != _scheduleData.scheduleId || _baseData is null)
            {
                await GetSlotMachineData();
                await GetSlotMachineLogData();
                await GetSlotMachineTargetData();
            }
            OfferGuide();
        }
        (string Id, int Status) now = (GetActiveScheduleId(), _scheduleData?.status ?? -1), before = _known;
        if (now == before) return true;
        // Stored before the event goes out, so a call to UpdateInfo that overlaps or comes from a
        // listener doesn't announce the same change twice.
        _known = now;
        if (IsInSlot && before.Status == ActivityState.RUNNING && now.Status != ActivityState.RUNNING) LeadOut();
        DispatchEvent(EVENT_STATUS_UPDATE);
        return true;
    }

    /// <summary>Takes the player home when the event ends during a visit, and on to the ranking as long as it can be seen.</summary>
    void LeadOut()
    {
        // SelectSlotView returns at once while IsInSlot is set, so the visit has to be over before
        // it is called.
        GUIManager.Instance.HideAllSlotView();
        GUIManager.Instance.WhenFree(SelectSlotView, rest: 0).Forget();
    }

    public async Task<bool> GetSlotMachineData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetSlotMachineData()) is not { data: { } all }) return false;
        _baseData = all.baseData;
        _toldStamina = _baseData?.stamina ?? 0;
        _buildingData = all.buildingData;
        _taskData = all.taskData;
        _giftBagData = all.giftBagData;
        DispatchEvent(EVENT_BASE_UPDATE); // the building on the map has waited for it
        NoticeMultiplier();
        return true;
    }

    void _slotMachineBaseDataUpdate(JObject? body)
    {
        if (Json.Read<RespSlot.Base>(body?["data"]) is not { } pushed) return;
        var before = _baseData;
        pushed.spinMultiplier = before?.spinMultiplier ?? 1; // it is chosen here
        _baseData = pushed;
        // Compares with what the server said last, not with the local count. Say it told 3 and a
        // spin at multiplier 3 took the local stamina to 0: the push with 0 still counts as
        // running out, and the bags that may be shown again are queued. A second push with 0
        // queues nothing.
        if (_toldStamina > 0 && pushed.stamina == 0)
            foreach (var bag in GetAllGiftBagData() ?? [])
                if (moduleTpl.GetSlotMachineGiftBagTpl(bag.tplId) is { canReshow: 1 }) _giftBagQueue.Enqueue(bag);
        _toldStamina = pushed.stamina;
        // Needs the new record in place, as GetMaxMultiplier reads maxStamina from it.
        NoticeMultiplier();
        if (pushed.unlocked == 1 && before?.unlocked != 1) OfferGuide();
        DispatchEvent(EVENT_BASE_UPDATE);
    }

    // ---- ways in

    public bool CanOpenSlotView() =>
        _scheduleData is { status: ActivityState.RUNNING or ActivityState.ENDED } && _baseData is { unlocked: 1 }
        && _activeTpl is not null;

    /// <summary>
    /// Any stamina counts, whatever the multiplier: with 2 left and a multiplier of 5 this is true,
    /// though CanSpin is false.
    /// </summary>
    public bool NeedShowEntranceTips() =>
        _scheduleData is { status: ActivityState.RUNNING } && _activeTpl is not null && _baseData is { stamina: > 0, unlocked: > 0 };

    /// <summary>Opens the machine, or the fort where the player was interrupted. Once the event is over, opens the ranking.</summary>
    public void SelectSlotView()
    {
        if (!CanOpenSlotView() || IsInSlot) return;
        InitMultiplier();
        // When CheckGuideStory gives true, the guide or its question has taken over and no window
        // may be swapped in. If the player skips it there, Skip calls SelectSlotView again, and
        // the finished guide no longer stands in the way.
        if (_scheduleData!.status == ActivityState.ENDED) SlotRankView.Show();
        else if (!CheckGuideStory(isEnter: true)) SwapWindows(Enter);

        void Enter()
        {
            // Time may have passed while it grew dark, so the status is checked anew. Starting
            // over leads to the ranking, or nowhere if the event is gone.
            if (_scheduleData is not { status: ActivityState.RUNNING })
            {
                SelectSlotView(); // it has just ended
                return;
            }
            if (!IsTargetOpen) ClearTargetData();
            if (_curTargetData is { } target) SlotMapView.Show(target.type == SlotMapView.ATTACK ? SlotMapView.ATTACK : SlotMapView.RAID);
            else if (IsPlayingGuide()) SlotMapView.Show(SlotMapView.HOME);
            else SlotView.Show();
            // Not awaited, so the window doesn't depend on the reply. IsInSlot is set before the
            // request goes out, which turns away a second SelectSlotView.
            SlotMachineEnter().Forget();
        }
    }
}
